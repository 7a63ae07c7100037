#pragma once

#include "platform/core/collection.h"
#include "platform/core/steps.h"
#include "platform/core/value.h"

#include <QString>

#include <optional>
#include <vector>

namespace general {

// A small store of object definitions: named objects with typed properties. The values of an object
// belong to the caller, in a collection by property name; the store fills it with the defaults and
// checks the type of what is read and written. Whatever fails is told in a box.
class clsMiniGesObj {
public:
    using Values = core::Collection<core::Value>;

    struct Property {
        QString strNombre;
        QString strDescripcion;
        QString strTipo;
        core::Value varValorDefecto;
        bool booObligatorio = false;
        QString strCampoBD;                           // the column of a database
        QString strSeparadorBD;                       // the quotes of its values in SQL
        core::Collection<QString> colValoresPosibles; // descriptions by code; nothing checks them
    };
    struct Object {
        QString strDescripcion;
        QString strTabla;
        core::Collection<Property> colPropiedades;
    };
    struct Fault {
        QString strCampo;
        QString strDescripcion;
        QString strError;
    };

    static constexpr const char *strTipoString = "STR";
    static constexpr const char *strTipoCurrency = "CUR";
    static constexpr const char *strTipoLong = "LNG";
    static constexpr const char *strTipoBoolean = "BOO";

    core::Collection<Object> colObjetos;

    bool booAgregarObjeto(const QString &object, const QString &description,
                          const QString &table = {});
    // The default is text of that type, for a Boolean "S" or "X". Without a column it is the one
    // named like the property; without quotes they are those of the type.
    bool booAgregarPropiedad(const QString &object, const QString &property,
                             const QString &description, const QString &type, bool obligatory,
                             const QString &defaultValue = {}, const QString &column = {},
                             const std::optional<QString> &quotes = {});

    // Empties the values and fills them with the defaults.
    bool booCrearObjeto(const QString &object, Values &values) const;

    // The value of a property that has the type of the member; empty after a fault.
    QString strValor(const Values &values, const QString &object, const QString &property) const
    {
        return read("Property get strValor", values, object, property, strTipoString,
                    &core::Value::toText);
    }
    core::Currency curValor(const Values &values, const QString &object,
                            const QString &property) const
    {
        return read("Property get curValor", values, object, property, strTipoCurrency,
                    &core::Value::toCurrency);
    }
    qint32 lngValor(const Values &values, const QString &object, const QString &property) const
    {
        return read("Property get lngValor", values, object, property, strTipoLong,
                    &core::Value::toInt);
    }
    bool booValor(const Values &values, const QString &object, const QString &property) const
    {
        return read("Property get booValor", values, object, property, strTipoBoolean,
                    &core::Value::toBool);
    }

    void strValor(Values &values, const QString &object, const QString &property,
                  const QString &value) const
    {
        write("Property Let strValor", values, object, property, strTipoString, value);
    }
    void curValor(Values &values, const QString &object, const QString &property,
                  core::Currency value) const
    {
        write("Property Let curValor", values, object, property, strTipoCurrency, value);
    }
    void lngValor(Values &values, const QString &object, const QString &property,
                  qint32 value) const
    {
        write("Property Let lngValor", values, object, property, strTipoLong, value);
    }
    void booValor(Values &values, const QString &object, const QString &property, bool value) const
    {
        write("Property Let booValor", values, object, property, strTipoBoolean, value);
    }

    // The value as it stands between its quotes in SQL. A Boolean is "S" or empty.
    QString strValorSQL(const Values &values, const QString &object, const QString &property) const;

    // Lists the obligatory properties without a value. A Boolean always has one.
    bool booValidarDatosObligatorios(const QString &object, const Values &values,
                                     std::vector<Fault> &faults) const;
    static void MostrarError(const QString &title, const Fault &fault);

private:
    const Object &objectNamed(const QString &object) const;
    const Property &propertyNamed(const QString &object, const QString &property) const;
    // The key of the property's value, if it has this type.
    const QString &keyOf(const QString &object, const QString &property, const QString &type) const;

    template<class Type>
    Type read(const QString &title, const Values &values, const QString &object,
              const QString &property, const QString &type,
              Type (core::Value::*convert)() const) const
    {
        return core::Steps(title).value(
            [&] { return (values[keyOf(object, property, type)].*convert)(); });
    }
    void write(const QString &title, Values &values, const QString &object, const QString &property,
               const QString &type, const core::Value &value) const;
};

} // namespace general
