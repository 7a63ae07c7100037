#include "services/clsListaValores.h"

#include "platform/core/error.h"
#include "platform/core/log.h"

namespace services {

void clsListaValores::AddItem(clsListaValoresItem item)
{
    const int position = intCount() + 1;
    const QString external = item.strValorExt;
    const QString internal = core::blank(item.strValorInt) ? external : item.strValorInt;
    const auto refuse = [&](const QString &key) {
        const core::Error error = core::Error::keyExists(key);
        core::log(QStringLiteral("[ListaValores]:AddRegistro: [%1]:%2")
                      .arg(error.number())
                      .arg(error.description()));
    };
    if (!porExterno_.emplace(external, position).second)
        return refuse(external);
    items_.push_back(std::move(item));
    if (!porInterno_.emplace(internal, position).second)
        refuse(internal);
}

const clsListaValoresItem &clsListaValores::Item(const Clave &clave) const
{
    const clsListaValoresItem *found = nullptr;
    if (clave.porNombre())
        found = buscar(porExterno_, clave.nombre());
    else if (clave.posicion() >= 1 && clave.posicion() <= intCount())
        found = &items_[clave.posicion() - 1];
    return found ? *found
                 : throw core::Error::keyNotFound(clave.porNombre()
                                                      ? clave.nombre().toString()
                                                      : QString::number(clave.posicion()));
}

QString clsListaValores::strValorInt(const Clave &clave) const
{
    const clsListaValoresItem &item = Item(clave);
    return core::blank(item.strValorInt) ? item.strValorExt : item.strValorInt;
}

void clsListaValores::booActivo(const Clave &clave, bool activo)
{
    const_cast<clsListaValoresItem &>(Item(clave)).booActivo = activo;
}

const clsListaValoresItem *clsListaValores::buscar(const Indices &indices,
                                                   QAnyStringView valor) const
{
    const auto found = indices.find(valor);
    return found == indices.end() ? nullptr : &items_[found->second - 1];
}

int clsListaValores::intIndValorInt(QAnyStringView strValorInt) const
{
    const auto found = porInterno_.find(strValorInt);
    return found == porInterno_.end() ? 0 : found->second;
}

bool clsListaValores::booExisteValorExt(QAnyStringView strValorExt) const
{
    const clsListaValoresItem *item = buscar(porExterno_, strValorExt);
    return item && item->booActivo;
}

QString clsListaValores::strValorExtToInt(QAnyStringView strValorExt) const
{
    const clsListaValoresItem *item = buscar(porExterno_, strValorExt);
    if (!item)
        return {};
    if (core::blank(item->strValorInt))
        return item->strValorExt;
    return item->booActivo ? item->strValorInt : QString();
}

QString clsListaValores::strValorIntToExt(QAnyStringView strValorInt) const
{
    const clsListaValoresItem *item = buscar(porInterno_, strValorInt);
    return item && item->booActivo ? item->strValorExt : QString();
}

QString clsListaValores::strValorIntToTexto(QAnyStringView strValorInt) const
{
    const clsListaValoresItem *item = buscar(porInterno_, strValorInt);
    return item ? item->strTexto : QString();
}

} // namespace services
