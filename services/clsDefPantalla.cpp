/*
 * Holds the controls of a screen in the order in which they were added and finds them by position,
 * by control and index, or by the item that they show. Adding a control builds its key and notes
 * its position under the item shown, which later lookups use. The columns of grids and lists are
 * kept apart from the controls, in two maps with keys of their own.
 */
#include "services/clsDefPantalla.h"

namespace services {
namespace {

QString key(const QString &control, int index)
{
    return control + QString::number(index);
}

} // namespace

const clsDefPantaItem *clsDefPantalla::Item(int intIndex) const
{
    return intIndex >= 1 && intIndex <= intCount() ? &items_[intIndex] : nullptr;
}

const clsDefPantaItem &clsDefPantalla::objDefItem(const QString &control, int index) const
{
    return items_[key(control, index)];
}

// Takes two lookups: the strAsociado of the first control is itself used as a key, so here it must
// hold a control followed by its index. Error 5 can come from either step.
const clsDefPantaItem &clsDefPantalla::objDefItemAsociado(const QString &control, int index) const
{
    return items_[objDefItem(control, index).strAsociado];
}

const clsDefPantaItem *clsDefPantalla::objDefItemByOrigenDato(const QString &strOrigenDato,
                                                              const QString &strAsociado) const
{
    if (!strAsociado.isEmpty()) {
        // porOrigen_ knows only the item's name, not its record, hence the search through the
        // controls. If it fails, the map is not tried, as it could answer a control of another
        // record.
        for (const clsDefPantaItem &item : items_)
            if (core::sameText(item.strOrigenDato, strOrigenDato) &&
                core::sameText(item.strAsociado, strAsociado))
                return &item;
        return nullptr;
    }
    const auto found = porOrigen_.find(strOrigenDato);
    return found == porOrigen_.end() ? nullptr : &items_[found->second];
}

std::shared_ptr<DefGrid> clsDefPantalla::objDefGrid(const QString &strClave) const
{
    const auto found = grids_.find(strClave);
    return found == grids_.end() ? nullptr : found->second;
}

std::shared_ptr<DefGrid> clsDefPantalla::objDefListView(const QString &strClave) const
{
    const auto found = listas_.find(strClave);
    return found == listas_.end() ? nullptr : found->second;
}

bool clsDefPantalla::booAddDefPantaItem(clsDefPantaItem item)
{
    item.strNombre = core::blank(item.strControl)
                         ? key(item.strControlEtiqueta, item.intIndexEtiqueta)
                         : key(item.strControl, item.intIndex);
    if (items_.contains(item.strNombre))
        return false;
    // Must run before the control is added: with 2 controls present, the new one gets position 3.
    // emplace keeps an earlier entry, so the first control that shows an item stays the one found.
    if (!core::blank(item.strOrigenDato))
        porOrigen_.emplace(item.strOrigenDato, intCount() + 1);
    // Copied first, because the item that holds the name is moved in the same call.
    const QString name = item.strNombre;
    items_.add(std::move(item), name);
    return true;
}

void clsDefPantalla::AddDefGrid(std::shared_ptr<DefGrid> grid, const QString &strClave)
{
    // A second grid under the same key is ignored; the first stays.
    grids_.emplace(strClave, std::move(grid));
}

void clsDefPantalla::AddDefListView(std::shared_ptr<DefGrid> lista, const QString &strClave)
{
    listas_.emplace(strClave, std::move(lista));
}

} // namespace services
