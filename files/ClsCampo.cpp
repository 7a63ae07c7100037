#include "files/ClsCampo.h"

#include "files/texts.h"
#include "platform/core/codepage.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

namespace files {

using core::inLanguage;

namespace {

// The keys of a definition, in the order of a line's items from the second on.
constexpr const char *keys[] = {"CPO_CON", "CPO_NOM", "CPO_TIP", "CPO_LON", "CPO_CIE", "CPO_DEF",
                                "CPO_DES", "CPO_OBL", "CPO_OBJ", "CPO_PRO", "CPO_VIS"};

QString stored(const QString &text)
{
    return core::trimmed(core::upper(text));
}

bool isFixedValue(const QString &text)
{
    return !core::blank(text) && stored(text) != "FILLER";
}

QString refusal(const FieldType &type, const QString &value, const QString &name)
{
    if (type.kind == FieldType::ImpliedPoint)
        return "Intenta asignar un valor incorrecto '" + value + "' en el campo '" + name + "'";
    const QString kind = type.kind == FieldType::WrittenPoint ? " con 3 decimales"
                         : type.sign                          ? " con signo"
                                                              : "";
    return "Intenta asignar un valor no numérico" + kind + " '" + value +
           "' en un campo numérico '" + name + "'";
}

} // namespace

void ClsCampo::AsignarPropiedades(const Values &datos, bool conClave)
{
    core::Steps steps("Asignar Propiedades");
    // An item that cannot be read leaves its attribute as it was.
    const auto read = [&](int position, const auto &take) {
        steps.run([&] { take(conClave ? datos.text(keys[position - 2]) : datos.text(position)); });
    };
    lngContador_ = 0;
    booDefineTipo_ = false;
    booObligatorio_ = false;
    read(2, [&](const QString &text) { lngContador_ = wholeNumber(text).value_or(0); });
    read(3, [&](const QString &text) { strNombreCampo_ = stored(text); });
    read(4, [&](const QString &text) { strTipoCampo_ = stored(text); });
    read(5, [&](const QString &text) {
        intLongCampo_ = qMax(0, wholeNumber(text).value_or(intLongCampo_));
    });
    read(6, [&](const QString &text) { strCampoCiego_ = stored(text); });
    read(7, [&](const QString &text) { booDefineTipo_ = stored(text) == "S"; });
    read(8, [&](const QString &text) { strCampoDescripcion_ = text; });
    read(9, [&](const QString &text) { booObligatorio_ = stored(text) == "S"; });
    read(10, [&](const QString &text) { strObjeto_ = stored(text); });
    read(11, [&](const QString &text) { strPropiedad_ = stored(text); });
    read(12, [&](const QString &text) { strTipoVisor_ = stored(text); });
    tipo_ = FieldType::find(strTipoCampo_);
}

bool ClsCampo::booValidarCampo(const Values &datos, Values &errores)
{
    errores.clear();
    core::Steps steps("Validar Campo");
    const auto item = [&](const char *key) { return steps.value([&] { return datos.text(key); }); };
    const auto note = [&](const char *key, const QString &message) {
        Values &error = errores.addInner();
        error.add(key, "CAMPO");
        error.add(message, "MENSAJE");
    };

    const QString counter = item("CPO_CON");
    if (core::blank(counter))
        note("CPO_CON", "Falta Dato Obligatorio");
    else if (stored(counter) != "-" && stored(counter) != "TAB" && !core::allDigits(counter))
        note("CPO_CON", "Dato No Numérico, Ni Guión");
    if (item("CPO_NOM").isEmpty())
        note("CPO_NOM", "Falta Dato Obligatorio");
    const bool withProperty = !core::blank(item("CPO_PRO"));
    const bool withObject = !core::blank(item("CPO_OBJ"));
    if (withProperty && !withObject)
        note("CPO_OBJ", "Falta Dato Obligatorio");
    if (withObject && !withProperty)
        note("CPO_PRO", "Falta Dato Obligatorio");

    const QString typeName = item("CPO_TIP");
    const FieldType *type = FieldType::find(typeName);
    if (!type)
        note("CPO_TIP", "No se encuentra el tipo del campo '" + typeName + "'");

    const QString lengthText = item("CPO_LON");
    const double length = lengthText.toDouble();
    const int smallest = type ? type->smallestLength() : 1;
    const bool signCounts = type && type->sign && type->kind != FieldType::ImpliedPoint;
    if (!core::allDigits(lengthText))
        note("CPO_LON", "Dato no Numérico");
    else if (length == 0 && !signCounts)
        note("CPO_LON", "La longitud de un campo no puede ser 0");
    else if (length < smallest)
        note("CPO_LON", QString("La longitud del campo no puede ser inferior a %1").arg(smallest));

    const QString fixed = stored(item("CPO_CIE"));
    if (errores.isEmpty() && isFixedValue(fixed)) {
        if (!type->accepts(fixed))
            note("CPO_CIE", type->kind == FieldType::WrittenPoint
                                ? "Dato no Numérico con 3 decimales"
                            : type->sign ? "Dato no Numérico con signo"
                                         : "Dato no Numérico");
        if (length < fixed.size())
            note("CPO_CIE", "La longitud del valor ciego no puede superar la longitud del campo");
    }
    return steps.ok() && errores.isEmpty();
}

Values ClsCampo::propiedades() const
{
    const core::Value values[] = {lngContador_ ? QString::number(lngContador_) : "-",
                                  strNombreCampo_,
                                  strTipoCampo_,
                                  intLongCampo_,
                                  strCampoCiego_,
                                  booDefineTipo_ ? "S" : "",
                                  strCampoDescripcion_,
                                  booObligatorio_ ? "S" : "N",
                                  strObjeto_,
                                  strPropiedad_,
                                  strTipoVisor_};
    Values datos;
    for (std::size_t i = 0; i < std::size(keys); ++i)
        datos.add(values[i], keys[i]);
    return datos;
}

bool ClsCampo::booValorFijo() const
{
    return isFixedValue(strCampoCiego_);
}

QStringList ClsCampo::ObtenerAtributosTipoVisor() const
{
    // Each ends with a comma; what follows the last one is none.
    QStringList pieces = strTipoVisor_.split(u',');
    pieces.removeLast();
    QStringList attributes;
    for (const QString &piece : pieces) {
        const QString attribute = core::trimmed(piece);
        if (attributes.contains(attribute))
            core::notices().inform("Obtener Atributos Tipo Visor",
                                   core::Error::keyExists(attribute).description() + u'\n' +
                                       strNombreCampo_ + u'(' + strTipoVisor_ + u'|' + attribute +
                                       u')');
        else if (!attribute.isEmpty())
            attributes += attribute;
    }
    return attributes;
}

bool ClsCampo::booImportable() const
{
    const QStringList attributes = ObtenerAtributosTipoVisor();
    return !attributes.contains("FILLER") && !attributes.contains("OCULTO") &&
           !attributes.contains("IMPORTACION_OCULTO");
}

bool ClsCampo::booAgregar_LngIni_Campos(bool enTabla, qsizetype &inicial, qsizetype longitudFila)
{
    booCampoTabla_ = enTabla;
    lngPosicionInicial_ = inicial;
    lngLongitudFila_ = enTabla ? longitudFila : 0;
    inicial += lngLongRealCampo();
    if (enTabla && longitudFila == 0) {
        core::notices().inform("Establecer posiciones iniciales",
                               "La longitud de la fila no puede ser 0 en un campo de una tabla.");
        return false;
    }
    return true;
}

qsizetype ClsCampo::lngPosicionInicial(int fila) const
{
    if (!booCampoTabla_)
        return lngPosicionInicial_;
    if (fila < 1) {
        core::notices().inform(
            "Posición Inicial",
            "Debe especificar el número de la fila del campo que desea recuperar.");
        return 0;
    }
    return lngPosicionInicial_ + (fila - 1) * lngLongitudFila_;
}

qsizetype ClsCampo::lngLongRealCampo() const
{
    return intLongCampo_ + (tipo_ ? tipo_->prefix.size() + tipo_->suffix.size() : 0);
}

QString ClsCampo::strExtraerValor(const QString &registro, int fila) const
{
    const qsizetype inicial = lngPosicionInicial(fila);
    return inicial < 1 ? QString() : registro.mid(inicial - 1, lngLongRealCampo());
}

bool ClsCampo::BooAsignarValor(QString &registro, const QString &valor, int fila) const
{
    const qsizetype inicial = lngPosicionInicial(fila);
    if (inicial < 1)
        return false;
    const TextoCampo texto = strFormatearValorFichero(valor);
    if (registro.size() < inicial - 1)
        registro = registro.leftJustified(inicial - 1);
    registro.replace(inicial - 1, lngLongRealCampo(), texto.texto);
    return texto.aceptado;
}

bool ClsCampo::booVerificarRegistro(const QString &registro, int fila, Values &errores) const
{
    const int before = errores.count();
    const QString text = strExtraerValor(registro, fila);
    const QString place = strNombreCampo_ + u' ' + QString::number(lngPosicionInicial(fila));
    const FieldType &type = tipo();
    if (booObligatorio_ && text.isEmpty())
        errores.add(strFaltaValor() + u'.');
    if (!text.startsWith(type.prefix))
        errores.add(
            inLanguage("El prefijo de campo no es correcto ", "Eremuaren aurrizkia ez da zuzena ") +
            place);
    if (!text.endsWith(type.suffix))
        errores.add(
            inLanguage("El sufijo de campo no es correcto ", "Eremuaren atzizkia ez da zuzena ") +
            place);
    if (!type.accepts(text.mid(type.prefix.size(), intLongCampo_)))
        errores.add((type.kind == FieldType::WrittenPoint
                         ? inLanguage("Contenido erróneo en un campo numérico con 3 decimales ",
                                      "Eduki okerra 3 hamartarreko zenbakizko eremu batean ")
                     : type.sign ? inLanguage("Contenido erróneo en un campo numérico con signo ",
                                              "Eduki okerra zeinudun zenbakizko eremu batean ")
                                 : inLanguage("Contenido alfanumérico en un campo numérico ",
                                              "Eduki alfanumerikoa zenbakizko eremu batean ")) +
                    place);
    return errores.count() == before;
}

bool ClsCampo::booCargar_Maestro(const QString &registro, int fila, Values &datos,
                                 TipoMaestro modo) const
{
    const QString text = strExtraerValor(registro, fila);
    const bool inOrder = modo == TipoMaestro::COL || modo == TipoMaestro::CAMPO;
    if (inOrder && booObligatorio_ && text.isEmpty()) {
        core::notices().inform(modo == TipoMaestro::COL ? "Carga Maestro"
                                                        : "Carga Maestro Campos Valores",
                               strFaltaValor());
        return false;
    }

    core::Steps steps("Carga Maestro");
    steps.run([&] {
        if (modo == TipoMaestro::COL) {
            datos.add(text);
        } else if (modo == TipoMaestro::CAMPO) {
            Values &entry = datos.addInner();
            entry.add(fila ? strNombreCampo_ + QString::number(fila) : strNombreCampo_, "CAMPO");
            entry.add(text, "VALOR");
        } else if (modo == TipoMaestro::MAC && lngContador_ != 0) {
            datos.add(text, strClaveContador());
        } else if (modo == TipoMaestro::MAO && booConObjeto()) {
            Values &object =
                datos.contains(strObjeto_) ? datos.inner(strObjeto_) : datos.addInner(strObjeto_);
            object.add(text, strPropiedad_);
        } else if (modo == TipoMaestro::MAP && booConObjeto()) {
            Values &entry = datos.addInner();
            entry.add(strObjeto_, "OBJETO");
            entry.add(strPropiedad_, "PROPIEDAD");
            entry.add(text, "VALOR");
        }
    });
    return steps.ok();
}

TextoCampo ClsCampo::strValorFichero(const Values &datos, TipoMaestro modo, int posicion) const
{
    const bool silent = modo == TipoMaestro::MAC || modo == TipoMaestro::COL;
    core::Steps steps("Valor Fichero",
                      silent ? core::Steps::Box::None : core::Steps::Box::Description);
    QString value = strValorPorDefecto();
    steps.run([&] {
        if (const core::Value *found = buscar(datos, modo, posicion))
            value = Values::recordText(*found);
    });
    if (modo != TipoMaestro::VAC && booObligatorio_ && value.isEmpty()) {
        core::notices().inform("Carga Maestro", strFaltaValor());
        steps.fail();
    }
    if (!steps.ok() && modo != TipoMaestro::COL) {
        const QString sought = modo == TipoMaestro::MAC
                                   ? QString("el contador '%1'").arg(lngContador_)
                               : modo == TipoMaestro::MAO ? "la propiedad '" + strPropiedad_ + "'"
                                                          : "el Campo '" + strNombreCampo_ + "'";
        core::notices().inform("Valor Fichero",
                               "No se encuentra " + sought + " en el objeto '" + strObjeto_ + "'.");
    }
    return strFormatearValorFichero(value);
}

// Nothing when the mode has no value for this field; a value that should be there and is not is an
// error.
const core::Value *ClsCampo::buscar(const Values &datos, TipoMaestro modo, int posicion) const
{
    switch (modo) {
    case TipoMaestro::MAC:
        return lngContador_ ? &datos[strClaveContador()] : nullptr;
    case TipoMaestro::COL:
        return posicion <= datos.count() ? &datos[posicion] : nullptr;
    case TipoMaestro::MAO:
        return strObjeto_.isEmpty() && strPropiedad_.isEmpty()
                   ? nullptr
                   : &datos.inner(strObjeto_)[strPropiedad_];
    case TipoMaestro::CAMPO:
        return datos.isEmpty() ? nullptr : &datos[strNombreCampo_];
    case TipoMaestro::MAP:
    case TipoMaestro::VAC:
        break;
    }
    return nullptr;
}

const FieldType &ClsCampo::tipo() const
{
    if (tipo_)
        return *tipo_;
    core::notices().plain("Tipo de campo desconocido '" + strTipoCampo_ + "'");
    return FieldType::all().front();
}

QString ClsCampo::strValorPorDefecto() const
{
    if (booValorFijo())
        return strCampoCiego_;
    return tipo_ ? tipo_->standard : QString();
}

TextoCampo ClsCampo::strFormatearValorFichero(const QString &valor) const
{
    // Measured as it will stand in the file, where one character is one byte.
    QString value = core::ansiText(valor);
    value.remove(u'\t').remove(u'\r').remove(u'\n');
    const FieldType &type = tipo();
    const auto text = type.format(value, intLongCampo_);
    if (!text)
        core::notices().inform("Formatear Valor Fichero", refusal(type, value, strNombreCampo_));
    return {type.prefix + (text ? *text : type.zero(intLongCampo_)) + type.suffix,
            text.has_value()};
}

QString ClsCampo::strClaveContador() const
{
    return "K_" + QString::number(lngContador_);
}

QString ClsCampo::strFaltaValor() const
{
    return inLanguage("El campo %1 es obligatorio. No tiene valor",
                      "%1 eremua nahitaezkoa da. Ez du baliorik")
        .arg(strNombreCampo_);
}

QString ClsCampo::strLineaGrid() const
{
    return QStringList{lngContador_ ? QString::number(lngContador_) : "-",
                       strNombreCampo_,
                       strTipoCampo_,
                       QString::number(intLongCampo_),
                       strCampoCiego_,
                       booDefineTipo_ ? "S" : " ",
                       strCampoDescripcion_,
                       booObligatorio_ ? "S" : " ",
                       strObjeto_,
                       strPropiedad_,
                       strTipoVisor_}
        .join(u'\t');
}

QString ClsCampo::strResumenPropiedades() const
{
    const QString counter = core::fit(QString::number(lngContador_), 3);
    return counter + core::fit(strNombreCampo_, 18) + core::fit(strTipoCampo_, 1) + u' ' +
           core::fit(QString::number(intLongCampo_), 2) + counter + core::fit(strCampoCiego_, 6) +
           core::fit(strCampoDescripcion_, 32) + core::fit(strObjeto_, 15) +
           core::fit(strPropiedad_, 18);
}

QString ClsCampo::strLineaInforme(int numero, int fila) const
{
    QString line;
    for (const qsizetype number :
         {qsizetype(numero), lngPosicionInicial(fila), lngPosicionFinal(fila) - 1,
          qsizetype(intLongCampo_), qsizetype(lngContador_)})
        line += numberColumn(number, 5).left(5) + u' ';
    return line + core::fit(strTipoCampo_, 5) + core::fit(strValorPorDefecto(), 10) +
           core::fit(strNombreCampo_, 40);
}

void ClsCampo::ObtenerDatosCampo(int numero, int fila, Values &datos) const
{
    for (const core::Value &value : std::initializer_list<core::Value>{
             numero, lngPosicionInicial(fila), lngPosicionFinal(fila) - 1, intLongCampo_,
             strTipoCampo_, strValorPorDefecto(), strNombreCampo_, strCampoDescripcion_,
             booObligatorio_, booDefineTipo_, intLongCampo_, strTipoVisor_})
        datos.add(value);
}

bool ClsCampo::booFicheroFormato(const QString &formato, const QString &separador,
                                 Values &lineas) const
{
    Values errores;
    if (!booValidarCampo(propiedades(), errores)) {
        if (!errores.isEmpty())
            core::notices().inform("Campo", errores.inner(1).text("CAMPO") + " - " +
                                                errores.inner(1).text("MENSAJE"));
        return false;
    }
    return addFormatLine(
        lineas, separador,
        {{"FOR_NOM", formato.leftJustified(5)},
         {"CPO_CON", lngContador_ ? numberColumn(lngContador_, 5) + u' ' : " -    "},
         {"CPO_NOM", strNombreCampo_.leftJustified(32)},
         {"CPO_TIP", strTipoCampo_.leftJustified(4)},
         {"CPO_LON", numberColumn(intLongCampo_, 5) + u' '},
         {"CPO_CIE", strCampoCiego_.leftJustified(7)},
         {"CPO_DEF", booDefineTipo_ ? "S " : "  "},
         {"CPO_DES", strCampoDescripcion_.leftJustified(2) + u' '},
         {"CPO_OBL", booObligatorio_ ? "S " : "  "},
         {"CPO_OBJ", strObjeto_.leftJustified(2) + u' '},
         {"CPO_PRO", strPropiedad_.leftJustified(2)},
         {"CPO_VIS", strTipoVisor_.leftJustified(2)}});
}

} // namespace files
