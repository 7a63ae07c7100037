#include "general/clsColPropiedades.h"

namespace general {

core::Value clsColPropiedades::Propiedad(const QString &clave) const
{
    core::Value valor;
    if (!booExiste(clave, &valor))
        throw core::Error::keyNotFound(clave);
    return valor;
}

bool clsColPropiedades::booExiste(const QString &clave, core::Value *valor) const
{
    const core::Value *found = col_ ? col_->find(clave) : nullptr;
    if (found && valor)
        *valor = *found;
    return found;
}

bool clsColPropiedades::booTieneValor(const QString &clave, core::Value *valor) const
{
    core::Value found;
    if (!booExiste(clave, &found) || found.isEmpty() || found.isNull())
        return false;
    if (valor)
        *valor = found;
    return true;
}

core::Value clsColPropiedades::valor(const QString &clave) const
{
    core::Value found;
    booTieneValor(clave, &found);
    return found;
}

} // namespace general
