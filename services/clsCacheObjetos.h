#pragma once

#include "platform/core/collection.h"
#include "services/clsDefRegistro.h"

#include <QString>

#include <memory>

namespace services {

// Keeps definitions, up to a number. When it is full a new one takes the place of the oldest of its
// kind, or is not kept; but record definitions are always kept, and those in use never go.
class clsCacheObjetos {
public:
    enum Tipo {
        Sencilla = 1, // access definitions, grids, menus and value lists
        Pantalla = 2, // screens, edit grids and list views
        Registro = 3
    };

    int lngMaxNumObjetosCache() const { return maximo_ == 0 ? 100 : maximo_; }
    void lngMaxNumObjetosCache(int maximo) { maximo_ = maximo; }
    int Count() const { return objetos_.count(); }

    // A key that is held already keeps its object. Each key belongs to one type of object.
    void Add(std::shared_ptr<void> objeto, const QString &strClave, Tipo tipo);
    // None when the key is not held.
    template<class Type>
    std::shared_ptr<Type> Objeto(const QString &strClave) const
    {
        const auto found = objetos_.find(strClave);
        return found ? std::static_pointer_cast<Type>(found->objeto) : nullptr;
    }
    void Clear() { objetos_.clear(); }

private:
    struct clsObjetoCache {
        std::shared_ptr<void> objeto;
        Tipo tipo;

        bool booEnUso() const;
    };
    bool booHacerSitio(Tipo tipo);

    core::Collection<clsObjetoCache> objetos_;
    int maximo_ = 0;
};

} // namespace services
