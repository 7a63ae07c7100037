/*
 * Maps the items of a record to the columns of a table and tells which keys they belong to. Items
 * are added one by one and numbered in that order; one that belongs to a key is also entered in a
 * second definition, so that key values can be held as a record of their own.
 */
#include "services/clsDefAccesoBD.h"

#include "platform/core/database.h"
#include "services/clsAccesoBD.h"

namespace services {

bool clsDefAccesoBDItem::booEsClave(int intClave) const
{
    if (intClave == 0)
        return !core::blank(strClaves);
    // A digit stands for one key: "12" means keys 1 and 2. Without the limit, asking for key 12
    // would match that text.
    return intClave > 0 && intClave < 10 && strClaves.contains(QString::number(intClave));
}

QString clsDefAccesoBDItem::strSQLField() const
{
    return core::Database::quoted(strField);
}

clsDefAccesoBD::clsDefAccesoBD() : objDefRegistro_(std::make_shared<clsDefRegistro>()) {}

QString clsDefAccesoBD::strSQLTabla() const
{
    return core::Database::quoted(strTabla_);
}

const clsDefAccesoBDItem *clsDefAccesoBD::objDefItem(const Clave &clave) const
{
    for (const clsDefAccesoBDItem &item : items_)
        if (clave.porNombre() ? core::sameText(item.strNombre, clave.nombre().toString())
                              : item.intIndice == clave.posicion())
            return &item;
    return nullptr;
}

void clsDefAccesoBD::AddDefItem(clsDefAccesoBDItem item)
{
    if (objDefItem(item.strNombre))
        return;
    item.intIndice = intCount() + 1;
    // The key record numbers its items itself. If a plain item came between two key items, the
    // second would be 3 here but 2 there.
    if (item.booEsClave()) {
        clsDefRegistroItem key;
        key.strNombre = item.strNombre;
        key.objTipo = item.objTipo;
        objDefRegistro_->AddDefItem(key);
    }
    items_.push_back(std::move(item));
}

clsAccesoBD clsDefAccesoBD::objCrearAccesoBD() const
{
    return clsAccesoBD(shared_from_this());
}

int clsDefAccesoBD::lngDependenciasActivas() const
{
    // Leaves out the cache's own share: 3 owners give 2. Without a shared owner the result is 0,
    // not -1.
    return static_cast<int>(qMax(0L, weak_from_this().use_count() - 1));
}

} // namespace services
