#include "files/clsProcesadorFicheros.h"

#include "files/ClsFormato.h"
#include "files/texts.h"
#include "general/descomponerRegistro.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

namespace files {
namespace {

constexpr int itemsOfLine = 14;

QString noFormat()
{
    return core::inLanguage("El registro no pertenece a ninguno de los formatos posibles.",
                            "Erregistroa ez dator bat formatu posibleetako batekin ere.");
}

void showIncompleteTable(const QString &title, const QString &table)
{
    core::notices().inform(title, "La tabla '" + table + "' no ha sido cargada correctamente");
}

bool hasName(const QString &file)
{
    if (file.isEmpty())
        core::notices().inform("Guardar Cambios", "No se puede abrir el fichero: nombre vacío");
    return !file.isEmpty();
}

// The number in a field by one of the readers; blank is 0.
template<class Number>
Number fieldNumber(std::optional<Number> (*read)(const QString &), const QString &text)
{
    core::Steps steps("FTO_ExtraerCampo");
    return steps.value([&] {
        if (core::blank(text))
            return Number();
        const std::optional<Number> number = read(text);
        return number ? *number : throw core::Error(core::Error::TypeMismatch);
    });
}

Values collectionOf(const QStringList &items)
{
    Values values;
    for (const QString &item : items)
        values.add(item);
    return values;
}

// Whether a record of this kind may follow: INI, one record of another kind, and then INI again or
// the closing FIR.
bool nextInSequence(const QString &kind, QChar &state)
{
    const bool first = kind == "INI";
    const bool last = kind == "FIR";
    QChar next;
    if (state == u' ' || state == u'D')
        next = first ? u'I' : state == u'D' && last ? u' ' : QChar();
    else if (!first && !last)
        next = u'D';
    if (next.isNull())
        return false;
    state = next;
    return true;
}

} // namespace

clsProcesadorFicheros::clsProcesadorFicheros() = default;
clsProcesadorFicheros::~clsProcesadorFicheros() = default;

QString clsProcesadorFicheros::strNombreFormato(int formato) const
{
    const bool exists = formato >= 1 && formato <= colFormatos_.count();
    return exists ? colFormatos_[formato].strNombre() : QString();
}

bool clsProcesadorFicheros::booFormatos_Cargar(const QString &fichero)
{
    ficheroCargado_.clear();
    colFormatos_.clear();

    core::Steps steps("Carga Formatos");
    QString openTable;
    steps.run([&] {
        for (const QString &line : core::readLines(fichero)) {
            if (cargarLinea(line, openTable))
                continue;
            steps.fail();
            break;
        }
    });
    if (!openTable.isEmpty()) {
        showIncompleteTable("Procesador Ficheros", openTable);
        steps.fail();
    }
    steps.run([&] {
        for (const ClsFormato &formato : colFormatos_)
            if (formato.booDesmedido()) {
                const QString name = formato.strNombre();
                colFormatos_.clear();
                refuseLength(name);
            }
    });
    for (ClsFormato &formato : colFormatos_)
        if (steps.ok() && !formato.booAgregar_LngIni_Campos())
            steps.fail();
    if (steps.ok())
        ficheroCargado_ = fichero;
    return steps.ok();
}

bool clsProcesadorFicheros::cargarLinea(const QString &linea, QString &tablaAbierta)
{
    const QStringList items = general::descomponerRegistro(linea, strSeparador_, itemsOfLine);
    if (items[0].isEmpty())
        return true;
    const Values datos = collectionOf(items);
    if (strNombreFormato(colFormatos_.count()) != core::upper(items[0])) {
        if (!tablaAbierta.isEmpty()) {
            showIncompleteTable("Procesador Ficheros", tablaAbierta);
            tablaAbierta.clear();
            return false;
        }
        if (!booAgregarFormato(items[0]))
            return false;
    }

    ClsFormato &formato = colFormatos_[colFormatos_.count()];
    if (core::upper(items[1]) == "TAB") {
        clsTabla tabla;
        tabla.AsignarPropiedades(datos);
        formato.AgregarTabla(tabla);
        tablaAbierta = tabla.strNombre();
    } else if (tablaAbierta.isEmpty()) {
        formato.booAgregarCampo(datos, false);
    } else if (formato.AgregarCampoTabla(tablaAbierta, datos) == 0) {
        tablaAbierta.clear();
    }
    return true;
}

bool clsProcesadorFicheros::booFormatos_Guardar(const QString &fichero)
{
    if (strSeparador_.size() != 1 || QString("\t\r\n").contains(strSeparador_)) {
        core::notices().inform("Guardar Formatos", "El separador debe ser un solo carácter");
        return false;
    }
    Values lines;
    for (const ClsFormato &formato : colFormatos_)
        if (!formato.booFicheroFormato(strSeparador_, lines))
            return false;
    return booGenerarFichero(fichero, lines);
}

bool clsProcesadorFicheros::booTratarFicheroFor(const QString &fichero)
{
    return hasName(fichero) && booFormatos_Cargar(fichero);
}

bool clsProcesadorFicheros::booFicheroFor_Guardar(const QString &fichero)
{
    return hasName(fichero) && booFormatos_Guardar(fichero);
}

bool clsProcesadorFicheros::booFicheroFor_GuardarCambios()
{
    if (!ficheroCargado_.isEmpty())
        return booFicheroFor_Guardar(ficheroCargado_);
    core::notices().inform(
        "Guardar Cambios",
        "No se pueden guardar los cambios si no se ha cargado previamente el formato");
    return false;
}

bool clsProcesadorFicheros::booAgregarFormato(const QString &formato)
{
    if (formato.isEmpty())
        return false;
    ClsFormato added;
    added.strNombre(formato);
    const QString name = added.strNombre();
    if (colFormatos_.contains(name)) {
        core::notices().inform("Error del Formato", "Ya hay un formato con el mismo código");
        return false;
    }
    colFormatos_.add(std::move(added), name);
    return true;
}

bool clsProcesadorFicheros::booBorrarFormato(const QString &formato)
{
    if (!colFormatos_.contains(formato)) {
        core::notices().inform("Error del Formato",
                               "No existe '" + formato + "' en la Colección de Formatos");
        return false;
    }
    colFormatos_.remove(formato);
    return true;
}

bool clsProcesadorFicheros::booModificarFormato(const QString &viejo, const QString &nuevo)
{
    core::Steps steps("Modificar Formato");
    steps.run([&] {
        ClsFormato renamed = colFormatos_[viejo];
        renamed.strNombre(nuevo);
        const QString name = renamed.strNombre();
        colFormatos_.insertBefore(viejo, std::move(renamed), name);
        colFormatos_.remove(viejo);
    });
    if (!steps.ok())
        core::notices().inform("Error del Formato", "El Formato " + nuevo + " ya existe");
    return steps.ok();
}

bool clsProcesadorFicheros::booABM_Campo(const QString &formato, const QString &campo,
                                         const Values &datos, bool borrar)
{
    ClsFormato *found = colFormatos_.find(formato);
    if (!found)
        return false;
    if (borrar)
        return found->booBorrarCampo(campo);
    return campo.isEmpty() ? found->booAgregarCampo(datos, true)
                           : found->booModificarCampo(campo, datos);
}

void clsProcesadorFicheros::InsertarCampoVacio(const QString &formato, const QString &campo)
{
    core::Steps steps("Insertar Campo Vacío");
    if (!steps.run([&] { colFormatos_[formato].AgregarCampoVacio(campo); }))
        core::notices().plain("No se encuentra el formato '" + formato + "'");
}

bool clsProcesadorFicheros::booValidarCampo(const Values &datos, Values &errores) const
{
    const core::Value *formato = datos.find("FOR_NOM");
    return formato && colFormatos_.contains(Values::recordText(*formato)) &&
           ClsCampo::booValidarCampo(datos, errores);
}

void clsProcesadorFicheros::ColeccionFormato(Values &datos) const
{
    datos.clear();
    for (const ClsFormato &formato : colFormatos_)
        datos.add(formato.strNombre());
}

bool clsProcesadorFicheros::booFormat_Con_Sin_Tabla(Values &datos) const
{
    datos.clear();
    bool ok = true;
    for (const ClsFormato &formato : colFormatos_)
        ok &= formato.booExiste_Si_No_Tabla(datos);
    return ok;
}

bool clsProcesadorFicheros::booGridCampos_Formato(const QString &formato, Values &lista) const
{
    core::Steps steps("Grid Campos");
    return steps.met([&] { return colFormatos_[formato].booGridCampos(lista); });
}

void clsProcesadorFicheros::ResumenFormatos(Values &lista) const
{
    lista.clear();
    for (const ClsFormato &formato : colFormatos_)
        formato.booGridCampos(lista);
}

void clsProcesadorFicheros::ListaTiposDeCampo(Values &tipos) const
{
    tipos.clear();
    for (const FieldType &type : FieldType::all())
        tipos.add(type.name);
}

void clsProcesadorFicheros::ObtenerDatosFormato(const QString &formato, Values &datos) const
{
    core::Steps steps("Obtener Datos Formato");
    steps.run([&] { colFormatos_[formato].ObtenerDatosFormato(datos); });
}

int clsProcesadorFicheros::lngLongitudCampo(const QString &formato, const QString &tabla,
                                            const QString &campo) const
{
    core::Steps steps("Longitud Campo");
    return steps.value([&] { return colFormatos_[formato].campo(campo, tabla).intLongCampo(); });
}

int clsProcesadorFicheros::lngContadorCampo(const QString &formato, const QString &campo) const
{
    core::Steps steps("Contador Campo");
    return steps.value([&] { return colFormatos_[formato].campo(campo).lngContador(); });
}

int clsProcesadorFicheros::lngNumFilasTabla(const QString &formato, const QString &tabla) const
{
    if (formato.isEmpty()) {
        core::notices().inform("Número Filas Tabla", "Nombre de Formato vacío");
        return 0;
    }
    core::Steps steps("Número Filas Tabla ");
    return steps.value([&] { return colFormatos_[formato].lngNumFilasTabla(tabla); });
}

QString clsProcesadorFicheros::strFTO_ExtraerCampo(const QString &registro, const QString &campo,
                                                   const QString &tabla, int fila,
                                                   const QString &formato) const
{
    core::Steps steps("FTO_ExtraerCampo");
    return steps.value([&] {
        const ClsFormato *found = elegir(registro, formato);
        return found ? found->strExtraerCampo(registro, campo, tabla, fila) : QString();
    });
}

int clsProcesadorFicheros::lngFTO_ExtraerCampo(const QString &registro, const QString &campo,
                                               const QString &tabla, int fila) const
{
    return fieldNumber(wholeNumber, strFTO_ExtraerCampo(registro, campo, tabla, fila));
}

bool clsProcesadorFicheros::booFTO_ExtraerCampo(const QString &registro, const QString &campo,
                                                const QString &tabla, int fila) const
{
    const QString text =
        core::upper(core::trimmed(strFTO_ExtraerCampo(registro, campo, tabla, fila)));
    return text == "X" || text == "S";
}

core::Currency clsProcesadorFicheros::curFTO_ExtraerCampo(const QString &registro,
                                                          const QString &campo,
                                                          const QString &tabla, int fila,
                                                          bool centimos) const
{
    const core::Currency value = curFTO_ExtraerCampoDecimal(registro, campo, tabla, fila);
    return centimos ? core::Currency::scaled(value.scaled() / 100) : value;
}

core::Currency clsProcesadorFicheros::curFTO_ExtraerCampoDecimal(const QString &registro,
                                                                 const QString &campo,
                                                                 const QString &tabla,
                                                                 int fila) const
{
    return fieldNumber(amount, strFTO_ExtraerCampo(registro, campo, tabla, fila));
}

bool clsProcesadorFicheros::booFTO_AsignarValor(QString &registro, const QString &valor,
                                                const QString &campo, const QString &tabla,
                                                int fila, const QString &formato) const
{
    core::Steps steps("FTO_AsignarValor");
    return steps.met([&] {
        const ClsFormato *found = elegir(registro, formato);
        return found && found->BooAsignarValor(registro, valor, campo, tabla, fila);
    });
}

bool clsProcesadorFicheros::booFTO_Validar(const QString &registro, Values &errores) const
{
    QString formato;
    return booFTO_Validar_Extendida(registro, errores, formato);
}

bool clsProcesadorFicheros::booFTO_Validar_Extendida(const QString &registro, Values &errores,
                                                     QString &formato) const
{
    formato.clear();
    core::Steps steps("FTO_Validar");
    return steps.met([&] {
        const ClsFormato *found = elegir(registro, {});
        if (!found) {
            errores.add(noFormat());
            return false;
        }
        formato = found->strNombre();
        return found->booVerificarRegistro(registro, errores);
    });
}

bool clsProcesadorFicheros::booFTO_VerificarRegistro(const QString &registro, Values &errores,
                                                     const QString &formato) const
{
    core::Steps steps("FTO_VerificarRegistro");
    const bool ok =
        steps.met([&] { return colFormatos_[formato].booVerificarRegistro(registro, errores); });
    if (!ok)
        errores.add(noFormat());
    return ok;
}

bool clsProcesadorFicheros::booFTO_COL(const QString &registro, Values &datos) const
{
    datos.clear();
    return leer("FTO_COL", TipoMaestro::COL, registro, datos, {});
}

bool clsProcesadorFicheros::booFTO_MAC(const QString &registro, Values &datos,
                                       QString &formato) const
{
    datos.clear();
    return leer("FTO_MAC", TipoMaestro::MAC, registro, datos, formato, &formato);
}

bool clsProcesadorFicheros::booFTO_MAO(const QString &registro, Values &datos,
                                       QString &formato) const
{
    datos.clear();
    formato.clear();
    return leer("FTO_MAO", TipoMaestro::MAO, registro, datos, {}, &formato);
}

bool clsProcesadorFicheros::booFTO_MAP(const QString &registro, Values &datos) const
{
    datos.clear();
    return leer("FTO_MAO", TipoMaestro::MAP, registro, datos, {});
}

bool clsProcesadorFicheros::booFTO_CamposValoresCOL(const QString &registro, Values &datos,
                                                    const QString &formato) const
{
    return leer("FTO_Campos ValoresCOL", TipoMaestro::CAMPO, registro, datos, formato);
}

bool clsProcesadorFicheros::booLstbox_Maestro_For(const QString &formato, const Values &maestro,
                                                  Values &lista) const
{
    core::Steps steps("Listbox_MAO");
    return steps.met([&] { return colFormatos_[formato].booLstbox_Maestro_For(maestro, lista); });
}

QString clsProcesadorFicheros::strMAC_FTO(const QString &formato, const Values &datos) const
{
    return construir("MAC_FTO", TipoMaestro::MAC, formato, datos);
}

QString clsProcesadorFicheros::strCOL_FTO(const QString &formato, const Values &datos) const
{
    return construir("strCOL_FTO", TipoMaestro::COL, formato, datos);
}

QString clsProcesadorFicheros::strMAO_FTO(const QString &formato, const Values &datos) const
{
    return construir("MAO_FTO", TipoMaestro::MAO, formato, datos);
}

QString clsProcesadorFicheros::strMAVAC_FTO(const QString &formato) const
{
    return construir("MAC_FTO", TipoMaestro::VAC, formato, {});
}

bool clsProcesadorFicheros::booFSP_COL(const QString &registro, Values &datos,
                                       const QString &separador, int campos) const
{
    datos = collectionOf(general::descomponerRegistro(registro, separador, campos));
    return true;
}

QString clsProcesadorFicheros::strCUR_FIC(core::Currency valor, int decimales,
                                          const QString &separadorDecimales) const
{
    const core::Decimal number = core::Decimal(valor).rounded(decimales);
    const QString separator = separadorDecimales.isEmpty() ? "," : separadorDecimales.left(1);
    return (valor < 0 ? "-" : "") + number.whole + separator +
           number.fraction.leftJustified(decimales, u'0');
}

bool clsProcesadorFicheros::booObtenerInforme(const QString &formato, Values &informe) const
{
    informe.clear();
    const QString name = core::trimmed(core::upper(formato));
    for (const ClsFormato &found : colFormatos_)
        if (name.isEmpty() || name == found.strNombre())
            found.ObtenerInforme(informe);
    return true;
}

bool clsProcesadorFicheros::booFormato_A_Impresora(core::LinePrinter &impresora,
                                                   const QString &formato) const
{
    bool ok = true;
    Values names;
    if (formato.isEmpty())
        ColeccionFormato(names);
    else
        names.add(formato);
    for (const core::Value &name : names) {
        Values informe;
        booObtenerInforme(name.toText(), informe);
        ok &= booGenerarImpreso(impresora, informe, true);
    }
    return ok;
}

bool clsProcesadorFicheros::booFormato_A_Fichero(const QString &formato,
                                                 const QString &fichero) const
{
    Values informe;
    booObtenerInforme(formato, informe);
    return booGenerarFichero(fichero, informe);
}

bool clsProcesadorFicheros::booCOL_IMP(core::LinePrinter &impresora, const Values &lineas,
                                       bool finalizarImpreso) const
{
    core::Steps steps("COL_IMP");
    steps.run([&] {
        for (const core::Value &line : lineas)
            impresora.line(Values::recordText(line), {.points = 8});
        if (finalizarImpreso && !impresora.endDocument())
            steps.fail();
    });
    return steps.ok();
}

bool clsProcesadorFicheros::booCOL_FTX(const QString &fichero, const Values &lineas,
                                       bool sinSaltoFinal) const
{
    core::Steps steps("COL_FXT");
    steps.run([&] {
        QStringList lines;
        for (const core::Value &line : lineas)
            lines += Values::recordText(line);
        core::writeLines(fichero, lines,
                         sinSaltoFinal ? core::LastLineEnd::Omitted : core::LastLineEnd::Written);
    });
    return steps.ok();
}

void clsProcesadorFicheros::TratarFicheroDatos(const QString &fichero, Values &contenedor) const
{
    contenedor.clear();
    core::Steps steps("Tratamiento Datos");
    steps.run([&] {
        QChar state = u' ';
        for (const QString &line : core::readLines(fichero)) {
            if (core::blank(line))
                continue;
            Values datos;
            booDescomponerRegistroDatos(line, datos);
            if (datos.isEmpty())
                return;
            const QString kind = datos.text(1);
            if (!nextInSequence(kind, state))
                continue;
            const QString rule(100, u'-');
            contenedor.add(rule);
            contenedor.add("    Formato: " + kind);
            contenedor.add(rule);
            contenedor.addInner() = datos;
        }
    });
}

const ClsFormato *clsProcesadorFicheros::elegir(const QString &registro,
                                                const QString &formato) const
{
    if (!formato.isEmpty())
        return &colFormatos_[formato];
    for (const ClsFormato &candidate : colFormatos_)
        if (candidate.booIdentificarRegistro(registro))
            return &candidate;
    return nullptr;
}

bool clsProcesadorFicheros::leer(const QString &titulo, TipoMaestro modo, const QString &registro,
                                 Values &datos, const QString &formato, QString *elegido) const
{
    core::Steps steps(titulo);
    return steps.met([&] {
        const ClsFormato *found = elegir(registro, formato);
        if (!found)
            return false;
        if (elegido && formato.isEmpty())
            *elegido = found->strNombre();
        return found->booCargar_Maestro(registro, datos, modo);
    });
}

QString clsProcesadorFicheros::construir(const QString &titulo, TipoMaestro modo,
                                         const QString &formato, const Values &datos) const
{
    const QString name = core::trimmed(core::upper(formato));
    if (datos.isEmpty() && modo != TipoMaestro::VAC) {
        core::notices().inform("Generar Registro",
                               "Intenta generar un registro del tipo '" + name + "' sin datos.");
        return {};
    }
    core::Steps steps(titulo);
    const ClsFormato *found = steps.value([&] { return &colFormatos_[name]; });
    if (!found) {
        core::notices().inform("Generar registro", "No se encuentra el formato '" + name + "'.");
        return {};
    }
    const QString record = steps.value([&] { return found->strConstruirRegistro(datos, modo); });
    return record.size() == found->lnglongitud() ? record : QString();
}

} // namespace files
