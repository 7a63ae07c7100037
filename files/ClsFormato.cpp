#include "files/ClsFormato.h"

#include "files/texts.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

namespace files {
namespace {

constexpr const char *emptyField = "CPO_KKK";

QString stored(const QString &name)
{
    return core::trimmed(core::upper(name));
}

// The field or table of this name.
template<class Part, class Items>
auto &part(Items &items, const QString &name)
{
    auto *found = std::get_if<Part>(&items[name]);
    return found ? *found : throw core::Error::keyNotFound(name);
}

} // namespace

void ClsFormato::strNombre(const QString &nombre)
{
    strNombre_ = stored(nombre);
}

qsizetype ClsFormato::lnglongitud() const
{
    qsizetype length = 0;
    for (const Item &item : colCampos_) {
        const auto *tabla = std::get_if<clsTabla>(&item);
        length += tabla ? tabla->lngLongRealTabla() : std::get<ClsCampo>(item).lngLongRealCampo();
    }
    return length;
}

bool ClsFormato::booDesmedido() const
{
    qsizetype length = 0;
    for (const Item &item : colCampos_) {
        const auto *tabla = std::get_if<clsTabla>(&item);
        const qsizetype row = tabla ? std::max<qsizetype>(1, tabla->lngLongitudFila())
                                    : std::get<ClsCampo>(item).lngLongRealCampo();
        // In this order, because a product of two such numbers may be none.
        if (row > longestRecord || (tabla && tabla->lngFilas() > longestRecord / row))
            return true;
        length += tabla ? row * tabla->lngFilas() : row;
    }
    return length > longestRecord;
}

bool ClsFormato::booTieneTabla() const
{
    for (const Item &item : colCampos_)
        if (std::holds_alternative<clsTabla>(item))
            return true;
    return false;
}

int ClsFormato::lngNumFilasTabla(const QString &tabla) const
{
    if (tabla.isEmpty()) {
        core::notices().inform("Número de Filas Tabla", "Nombre de Tabla vacío");
        return 0;
    }
    core::Steps steps("Número filas Tabla");
    return steps.value([&] { return part<clsTabla>(colCampos_, tabla).lngFilas(); });
}

bool ClsFormato::booAgregarCampo(const Values &datos, bool conClave, const QString &campoPosterior)
{
    core::Steps steps("Agregar Campo");
    steps.run([&] {
        ClsCampo campo;
        campo.AsignarPropiedades(datos, conClave);
        const QString name = campo.strNombreCampo();
        if (campoPosterior.isEmpty())
            colCampos_.add(std::move(campo), name);
        else
            colCampos_.insertBefore(campoPosterior, std::move(campo), name);
    });
    return steps.ok();
}

void ClsFormato::AgregarTabla(const clsTabla &tabla)
{
    if (tabla.strNombre().isEmpty())
        return;
    core::Steps steps("Agregar Tabla");
    steps.run([&] { colCampos_.add(tabla, tabla.strNombre()); });
}

int ClsFormato::AgregarCampoTabla(const QString &tabla, const Values &datos)
{
    core::Steps steps("Agregar Tabla_Campo ");
    return steps.value([&] {
        auto &found = part<clsTabla>(colCampos_, tabla);
        found.AgregarCampo(datos);
        return found.intCamposEsperados();
    });
}

void ClsFormato::AgregarCampoVacio(const QString &campoPosterior)
{
    ++intCamposVacios_;
    core::Steps steps = core::Steps::silent();
    if (!steps.run([&] { colCampos_.insertBefore(campoPosterior, ClsCampo(), emptyField); }))
        core::notices().inform("Agregar Vacío", "No puede insertar dos Campos vacíos a la vez");
}

bool ClsFormato::booBorrarCampo(const QString &nombre)
{
    const QString name = nombre.isEmpty() && intCamposVacios_ > 0 ? QString(emptyField) : nombre;
    if (!colCampos_.contains(name)) {
        core::notices().inform("Error del Campo",
                               "No existe '" + name + "' en la Colección de Formato");
        return false;
    }
    colCampos_.remove(name);
    return true;
}

bool ClsFormato::booModificarCampo(const QString &campo, const Values &datos)
{
    core::Steps steps("Modificar Campo");
    steps.run([&] {
        if (stored(datos.text("CPO_NOM")) == stored(campo))
            part<ClsCampo>(colCampos_, campo).AsignarPropiedades(datos, true);
        else if (!booAgregarCampo(datos, true, campo) || !booBorrarCampo(campo))
            steps.fail();
    });
    return steps.ok();
}

bool ClsFormato::booAgregar_LngIni_Campos()
{
    qsizetype inicial = 1;
    for (Item &item : colCampos_) {
        auto *tabla = std::get_if<clsTabla>(&item);
        if (!(tabla ? tabla->booAgregar_LngIni_Campos(inicial)
                    : std::get<ClsCampo>(item).booAgregar_LngIni_Campos(false, inicial, 0)))
            return false;
    }
    return true;
}

bool ClsFormato::booIdentificarRegistro(const QString &registro) const
{
    for (const Item &item : colCampos_) {
        const auto *campo = std::get_if<ClsCampo>(&item);
        if (campo && campo->booDefineTipo() &&
            stored(campo->strExtraerValor(registro, 0)) != campo->strCampoCiego())
            return false;
    }
    return true;
}

QString ClsFormato::strExtraerCampo(const QString &registro, const QString &campo,
                                    const QString &tabla, int fila) const
{
    const ClsCampo *found = buscarCampo("Extraer Campo", campo, tabla);
    if (!found)
        return {};
    const QString text = found->strExtraerValor(registro, fila);
    // Outside tables a field counts only when its last character is there.
    const bool whole = text.size() == found->lngLongRealCampo();
    return whole || !core::blank(tabla) ? text : QString();
}

bool ClsFormato::BooAsignarValor(QString &registro, const QString &valor, const QString &campo,
                                 const QString &tabla, int fila) const
{
    const ClsCampo *found = buscarCampo("Asignar Valor", campo, tabla);
    if (!found)
        return false;
    // A row behind the last one would lie in the fields that follow the table.
    const bool outside = !core::blank(tabla) && fila > part<clsTabla>(colCampos_, tabla).lngFilas();
    return found->BooAsignarValor(registro, valor, outside ? 0 : fila);
}

bool ClsFormato::booVerificarRegistro(const QString &registro, Values &errores) const
{
    return recorrer(errores, Tables::Flat, Failure::GoesOn,
                    [&](const ClsCampo &campo, Place place, Values &datos) {
                        return campo.booVerificarRegistro(registro, place.fila, datos);
                    });
}

bool ClsFormato::booCargar_Maestro(const QString &registro, Values &datos, TipoMaestro modo) const
{
    const bool grouped = modo == TipoMaestro::COL || modo == TipoMaestro::MAO;
    const bool flat = modo == TipoMaestro::CAMPO;
    const bool goesOn = modo == TipoMaestro::COL || modo == TipoMaestro::CAMPO;
    return recorrer(datos,
                    grouped ? Tables::Grouped
                    : flat  ? Tables::Flat
                            : Tables::Skipped,
                    goesOn ? Failure::GoesOn : Failure::Stops,
                    [&](const ClsCampo &campo, Place place, Values &target) {
                        return campo.booCargar_Maestro(registro, place.fila, target, modo);
                    });
}

QString ClsFormato::strConstruirRegistro(const Values &datos, TipoMaestro modo) const
{
    // All fields have their turn, so that every refused value is shown at once.
    TextoCampo record{{}, true};
    int position = 0;
    for (const Item &item : colCampos_) {
        ++position;
        const auto *tabla = std::get_if<clsTabla>(&item);
        const TextoCampo text =
            tabla ? tabla->strValorFichero(datos, modo)
                  : std::get<ClsCampo>(item).strValorFichero(datos, modo, position);
        record.texto += text.texto;
        record.aceptado &= text.aceptado;
    }
    return record.aceptado ? record.texto : QString();
}

void ClsFormato::ObtenerInforme(Values &lineas) const
{
    cabecera(lineas);
    int number = 0;
    recorrer(lineas, Tables::Flat, Failure::GoesOn,
             [&](const ClsCampo &campo, Place place, Values &datos) {
                 datos.add(campo.strLineaInforme(++number, place.fila));
                 return true;
             });
    lineas.add("");
    lineas.add(QString("    Formato: %1  tiene longitud de Registro %2")
                   .arg(strNombre_)
                   .arg(lnglongitud()));
}

void ClsFormato::ObtenerResumen(Values &lineas) const
{
    cabecera(lineas);
    recorrer(lineas, Tables::Flat, Failure::GoesOn,
             [](const ClsCampo &campo, Place place, Values &datos) {
                 if (place.fila <= 1)
                     datos.add("    " + campo.strResumenPropiedades());
                 return true;
             });
}

bool ClsFormato::booGridCampos(Values &lineas) const
{
    bool ok = true;
    for (const Item &item : colCampos_) {
        if (const auto *campo = std::get_if<ClsCampo>(&item)) {
            lineas.add(campo->strLineaGrid());
            continue;
        }
        core::notices().inform("Carga de Campos",
                               "Está intentando cargar una Tabla en un Grid Campos");
        ok = false;
    }
    return ok;
}

bool ClsFormato::booLstbox_Maestro_For(const Values &maestro, Values &lineas) const
{
    lineas.clear();
    cabecera(lineas);

    // The rows of tables stand in the master without a key, one behind the other.
    const Values *values = &maestro;
    Place current{};
    int rowPosition = 0;
    const auto nextRow = [&]() -> const Values & {
        do
            ++rowPosition;
        while (!maestro.key(rowPosition).isEmpty());
        return maestro.inner(rowPosition);
    };

    core::Steps steps("Carga de Listbox");
    QString object;
    recorrer(
        lineas, Tables::Flat, Failure::GoesOn,
        [&](const ClsCampo &campo, Place place, Values &datos) {
            if (!campo.booConObjeto())
                return true;
            if (campo.strObjeto() != object) {
                object = campo.strObjeto();
                for (const QString &line : {QString(" "), "    Objeto: " + object, QString(" ")})
                    datos.add(line);
            }
            if (maestro.isEmpty()) {
                core::notices().inform("Carga de Listbox",
                                       "La colección está incompleta, faltan datos");
                return true;
            }
            return steps.run([&] {
                if (place.fila == 0)
                    values = &maestro;
                else if (place != current)
                    values = &nextRow();
                current = place;
                datos.add("    Propiedad  " + campo.strPropiedad() + u' ' +
                          values->inner(campo.strObjeto()).text(campo.strPropiedad()));
            });
        });
    return steps.ok();
}

void ClsFormato::ObtenerDatosFormato(Values &datos) const
{
    int number = 0;
    recorrer(datos, Tables::Flat, Failure::GoesOn,
             [&](const ClsCampo &campo, Place place, Values &target) {
                 Values &row = target.addInner();
                 row.add(strNombre_);
                 campo.ObtenerDatosCampo(++number, place.fila, row);
                 return true;
             });
}

bool ClsFormato::booExiste_Si_No_Tabla(Values &datos) const
{
    if (colCampos_.isEmpty())
        return false;
    core::Steps steps("Formato-Tabla");
    steps.run([&] {
        Values &entry = datos.addInner(strNombre_);
        entry.add(strNombre_, strNombre_);
        entry.add(booTieneTabla() ? "TAB" : "", "TAB");
    });
    return steps.ok();
}

bool ClsFormato::booFicheroFormato(const QString &separador, Values &lineas) const
{
    lineas.add(" ");
    for (const Item &item : colCampos_)
        if (!std::visit(
                [&](const auto &part) {
                    return part.booFicheroFormato(strNombre_, separador, lineas);
                },
                item))
            return false;
    return true;
}

bool ClsFormato::recorrer(Values &datos, Tables tables, Failure failure, const Visit &visit) const
{
    const bool stops = failure == Failure::Stops;
    bool ok = true;
    int position = 0;
    for (const Item &item : colCampos_) {
        ++position;
        if (const auto *campo = std::get_if<ClsCampo>(&item)) {
            ok &= visit(*campo, {position, 0}, datos);
        } else if (tables != Tables::Skipped) {
            const auto &tabla = std::get<clsTabla>(item);
            for (int fila = 1; fila <= tabla.lngFilas(); ++fila) {
                const auto row = std::make_shared<Values>();
                for (const ClsCampo &field : tabla.colCampos()) {
                    const bool good =
                        visit(field, {position, fila}, tables == Tables::Grouped ? *row : datos);
                    ok &= good;
                    if (!good && stops)
                        break;
                }
                if (!row->isEmpty())
                    datos.add(row);
            }
        }
        if (!ok && stops)
            break;
    }
    return ok;
}

const ClsCampo *ClsFormato::buscarCampo(const QString &titulo, const QString &campo,
                                        const QString &tabla) const
{
    if (campo.isEmpty()) {
        core::notices().inform(titulo, "Nombre de Campo vacío");
        return nullptr;
    }
    const ClsCampo *found = nullptr;
    core::Steps steps = core::Steps::silent();
    if (!steps.run([&] { found = &this->campo(campo, tabla); }))
        core::notices().inform("Identificar Campo", "El Nombre del Campo " + campo +
                                                        " no existe en el Formato " + strNombre_);
    return found;
}

const ClsCampo &ClsFormato::campo(const QString &nombre, const QString &tabla) const
{
    if (!core::blank(tabla))
        return part<clsTabla>(colCampos_, tabla).colCampos()[nombre];
    return part<ClsCampo>(colCampos_, nombre);
}

void ClsFormato::cabecera(Values &lineas) const
{
    const QString rule(100, u'-');
    lineas.add(rule);
    lineas.add("    Formato: " + strNombre_);
    lineas.add(rule);
}

} // namespace files
