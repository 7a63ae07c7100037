#pragma once

#include "platform/core/collection.h"
#include "platform/core/value.h"

#include <memory>

namespace general {

// Reads the values of a collection by their names. What is absent, null or never set reads as an
// empty text or 0; a value that is no number is error 13 for those who ask for one.
class clsColPropiedades {
public:
    using Coleccion = core::Collection<core::Value>;

    clsColPropiedades() = default;
    explicit clsColPropiedades(std::shared_ptr<const Coleccion> col) : col_(std::move(col)) {}
    void colPropiedades(std::shared_ptr<const Coleccion> col) { col_ = std::move(col); }

    // The value as it is, null too; an absent one is error 5.
    core::Value Propiedad(const QString &clave) const;

    QString strPropiedad(const QString &clave) const { return valor(clave).toText(); }
    qint32 lngPropiedad(const QString &clave) const { return valor(clave).toInt(); }
    int intPropiedad(const QString &clave) const { return valor(clave).toInt(); }
    core::Currency curPropiedad(const QString &clave) const { return valor(clave).toCurrency(); }
    double dblPropiedad(const QString &clave) const { return valor(clave).toDouble(); }

    // Whether the name is there, and whether with a value: "" and 0 are values. The value goes into
    // the second argument, if given.
    bool booExiste(const QString &clave, core::Value *valor = nullptr) const;
    bool booTieneValor(const QString &clave, core::Value *valor = nullptr) const;

private:
    core::Value valor(const QString &clave) const;

    std::shared_ptr<const Coleccion> col_;
};

} // namespace general
