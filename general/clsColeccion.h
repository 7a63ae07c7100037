#pragma once

#include "platform/core/collection.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/core/value.h"

namespace general {

// A collection of values that never fails: what cannot be added or removed stays as it is, what is
// absent reads as nothing. Positions count from 1.
class clsColeccion {
public:
    void Add(const core::Value &item, const QString &clave = {})
    {
        quiet().run([&] { items_.add(item, core::blank(clave) ? QString() : clave); });
    }
    void Remove(int indice)
    {
        quiet().run([&] { items_.remove(indice); });
    }
    void Remove(const QString &clave)
    {
        quiet().run([&] { items_.remove(clave); });
    }
    void Clear() { items_.clear(); }

    core::Value Item(int indice) const
    {
        return quiet().value([&] { return items_[indice]; });
    }
    core::Value Item(const QString &clave) const
    {
        return quiet().value([&] { return items_[clave]; });
    }
    QString strClave(int indice) const
    {
        return quiet().value([&] { return items_.key(indice); });
    }
    int lngIndice(const QString &clave) const { return items_.position(clave); }
    int lngCount() const { return items_.count(); }

    auto begin() const { return items_.begin(); }
    auto end() const { return items_.end(); }

private:
    static core::Steps quiet() { return core::Steps::silent(); }

    core::Collection<core::Value> items_;
};

} // namespace general
