#include "general/clsMiniGesObj.h"

#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/text.h"

namespace general {
namespace {

QString nameOf(const QString &text)
{
    return core::upper(core::trimmed(text));
}

core::Value defaultOf(const QString &property, const QString &type, const QString &text)
{
    if (type == clsMiniGesObj::strTipoString)
        return text;
    const core::Value number = core::blank(text) ? core::Value(0) : core::Value(text);
    if (type == clsMiniGesObj::strTipoCurrency)
        return number.toCurrency();
    if (type == clsMiniGesObj::strTipoLong)
        return number.toInt();
    if (type == clsMiniGesObj::strTipoBoolean)
        return nameOf(text) == "S" || nameOf(text) == "X";
    throw core::Error(core::Error::InvalidCall,
                      "La propiedad '" + property + "' tiene un tipo desconocido: '" + type + "'.");
}

} // namespace

const clsMiniGesObj::Object &clsMiniGesObj::objectNamed(const QString &object) const
{
    if (const Object *found = colObjetos.find(nameOf(object)))
        return *found;
    throw core::Error(core::Error::InvalidCall,
                      "El objeto '" + nameOf(object) + "' no se encuentra definido.");
}

const clsMiniGesObj::Property &clsMiniGesObj::propertyNamed(const QString &object,
                                                            const QString &property) const
{
    if (const Property *found = objectNamed(object).colPropiedades.find(nameOf(property)))
        return *found;
    throw core::Error(core::Error::InvalidCall, "La propiedad '" + nameOf(property) +
                                                    "' del objeto '" + nameOf(object) +
                                                    "' no se encuentra definida.");
}

const QString &clsMiniGesObj::keyOf(const QString &object, const QString &property,
                                    const QString &type) const
{
    const Property &found = propertyNamed(object, property);
    if (found.strTipo != type)
        throw core::Error(core::Error::TypeMismatch,
                          "El tipo de la propiedad '" + found.strNombre + "' del objeto '" +
                              nameOf(object) + "' es '" + found.strTipo +
                              "' y pretende utilizarla como '" + type + "'");
    return found.strNombre;
}

bool clsMiniGesObj::booAgregarObjeto(const QString &object, const QString &description,
                                     const QString &table)
{
    return core::Steps("Agregar Objeto").run([&] {
        colObjetos.add({description, table, {}}, nameOf(object));
    });
}

bool clsMiniGesObj::booAgregarPropiedad(const QString &object, const QString &property,
                                        const QString &description, const QString &type,
                                        bool obligatory, const QString &defaultValue,
                                        const QString &column, const std::optional<QString> &quotes)
{
    return core::Steps("Agregar Propiedad").run([&] {
        const QString name = nameOf(property);
        const bool number = nameOf(type) == strTipoCurrency || nameOf(type) == strTipoLong;
        Object *owner = colObjetos.find(nameOf(object));
        if (!owner)
            throw core::Error(core::Error::InvalidCall, "Antes de agregar la propiedad '" + name +
                                                            "', debe crear el objeto '" +
                                                            nameOf(object) + "'.");
        owner->colPropiedades.add({name,
                                   core::trimmed(description),
                                   nameOf(type),
                                   defaultOf(name, nameOf(type), defaultValue),
                                   obligatory,
                                   column.isEmpty() ? name : column,
                                   quotes.value_or(number ? "" : "'"),
                                   {}},
                                  name);
    });
}

bool clsMiniGesObj::booCrearObjeto(const QString &object, Values &values) const
{
    values.clear();
    return core::Steps("Crear Objeto").run([&] {
        for (const Property &property : objectNamed(object).colPropiedades)
            values.add(property.varValorDefecto, property.strNombre);
    });
}

void clsMiniGesObj::write(const QString &title, Values &values, const QString &object,
                          const QString &property, const QString &type,
                          const core::Value &value) const
{
    core::Steps(title).run([&] { values[keyOf(object, property, type)] = value; });
}

QString clsMiniGesObj::strValorSQL(const Values &values, const QString &object,
                                   const QString &property) const
{
    return core::Steps("Property get strValor").value([&] {
        const Property &found = propertyNamed(object, property);
        const core::Value &value = values[found.strNombre];
        if (found.strTipo == strTipoBoolean)
            return QString(value.toBool() ? "S" : "");
        if (found.strTipo == strTipoString)
            return core::trimmed(value.toText()).replace('\'', "''");
        return core::plainText(value.toCurrency());
    });
}

bool clsMiniGesObj::booValidarDatosObligatorios(const QString &object, const Values &values,
                                                std::vector<Fault> &faults) const
{
    faults.clear();
    const bool checked = core::Steps("Validar Datos Obligatorios").run([&] {
        for (const Property &property : objectNamed(object).colPropiedades) {
            const core::Value &value = values[property.strNombre];
            const bool empty = property.strTipo == strTipoString ? core::blank(value.toText())
                               : property.strTipo == strTipoBoolean
                                   ? false
                                   : value.toCurrency() == core::Currency();
            if (property.booObligatorio && empty)
                faults.push_back(
                    {property.strNombre, property.strDescripcion, "Falta dato obligatorio."});
        }
    });
    return checked && faults.empty();
}

void clsMiniGesObj::MostrarError(const QString &title, const Fault &fault)
{
    const QString field =
        fault.strDescripcion.isEmpty() ? QString() : "Campo: " + fault.strDescripcion + "\r\n";
    core::notices().inform(title, field + "Error: " + fault.strError);
}

} // namespace general
