/*
 * Keeps the items of one kind of record, by position and by name, and makes records and lists from
 * them. Names lead through an index to positions, which count from 1. New records and lists are
 * given shared ownership of the definition, so it must itself be held by a shared_ptr before any
 * are made.
 */
#include "services/clsDefRegistro.h"

#include "services/clsListaRegistros.h"
#include "services/clsRegistro.h"

namespace services {

const clsDefRegistroItem *clsDefRegistro::objDefItem(const Clave &clave) const
{
    int position = clave.posicion();
    if (clave.porNombre()) {
        const auto found = indices_.find(clave.nombre());
        // An unknown name becomes position 0, which the range check below turns into no item.
        position = found == indices_.end() ? 0 : found->second;
    }
    return position >= 1 && position <= intCount() ? &items_[position - 1] : nullptr;
}

// The item may be changed through this pointer, but not its name: indices_ would still hold the
// old one. Adding items can make the pointer invalid, since the vector may move.
clsDefRegistroItem *clsDefRegistro::objDefItem(const Clave &clave)
{
    return const_cast<clsDefRegistroItem *>(std::as_const(*this).objDefItem(clave));
}

void clsDefRegistro::AddDefItem(clsDefRegistroItem item)
{
    item.intIndice = intCount() + 1;
    // A repeated name is not inserted, so the item is dropped and its number goes to the next new
    // one.
    if (indices_.emplace(item.strNombre, item.intIndice).second)
        items_.push_back(std::move(item));
}

std::shared_ptr<clsRegistro> clsDefRegistro::objCrearRegistro()
{
    auto record = std::make_shared<clsRegistro>(shared_from_this());
    // Each sub-definition decides by its own flag whether to go deeper. A definition with the flag
    // set must not hold itself as a record item, or this would not end.
    if (booCargaRecursiva_)
        for (const clsDefRegistroItem &item : items_) {
            if (!item.objSubDefinicion)
                continue;
            if (item.kind() == kind::Records)
                record->objSubLista(item.intIndice,
                                    item.objSubDefinicion->objCrearListaRegistros());
            else if (item.kind() == kind::Record)
                record->objSubRegistro(item.intIndice, item.objSubDefinicion->objCrearRegistro());
        }
    // Comes after the filling, so that a new record counts as unchanged even with its sub-records
    // set.
    record->booChanged(false);
    return record;
}

std::shared_ptr<clsListaRegistros> clsDefRegistro::objCrearListaRegistros()
{
    return std::make_shared<clsListaRegistros>(shared_from_this());
}

std::shared_ptr<clsRegistro>
clsDefRegistro::objRutaRegistro(const clsRegistro &regDatosDeclaracion) const
{
    return regDatosDeclaracion.objRutaRegistro(strNombre_);
}

std::shared_ptr<clsListaRegistros>
clsDefRegistro::objRutaListaRegistros(const clsRegistro &regDatosDeclaracion) const
{
    return regDatosDeclaracion.objRutaListaRegistros(strNombre_);
}

int clsDefRegistro::lngDependenciasActivas() const
{
    return static_cast<int>(qMax(0L, weak_from_this().use_count() - 1));
}

} // namespace services
