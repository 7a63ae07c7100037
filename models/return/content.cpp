#include "models/return/content.h"

#include "services/clsDefRegistro.h"

namespace models {

bool content(const std::shared_ptr<services::clsRegistro> &registro, bool recursivo,
             const services::Registros &locales, bool vaciar)
{
    bool found = false;
    std::vector<const services::clsDefRegistroItem *> below;
    for (const auto &item : *registro->objDefinicion()) {
        if (item.kind() == services::kind::Record) {
            below.push_back(&item);
            continue;
        }
        if (registro->booVacio(item.intIndice))
            continue;
        found = true;
        if (!vaciar)
            return true;
        if (item.kind() == services::kind::Records)
            registro->objSubLista(item.intIndice)->Clear();
        else
            registro->strXValor(item.intIndice, {});
    }
    if (!recursivo)
        return found;
    for (const auto *item : below) {
        const auto *own = locales.find(item->strNombre);
        const auto sub = own ? *own : registro->objSubRegistro(item->intIndice);
        if (content(sub, true, locales, vaciar)) {
            found = true;
            if (!vaciar)
                return true;
        }
    }
    return found;
}

int moveRows(services::clsListaRegistros &from, services::clsListaRegistros &to,
             const QString &item, const QStringList &values)
{
    const int before = from.intCount();
    for (int n = 1; n <= from.intCount();) {
        if (!item.isEmpty() && !values.contains(from.strValor(n, item))) {
            ++n;
            continue;
        }
        to.intAddRegistro(0, from.objRegistro(n));
        from.intRemove(n);
    }
    return before - from.intCount();
}

} // namespace models
