#include "ZP200/return/clsListados.h"

#include "general/FuncConversionYColecciones.h"
#include "platform/core/text.h"

namespace ZP200 {
namespace {

QString strPantalla(const QString &tipoDato, const QString &valor, bool recortar)
{
    if (tipoDato == u"IMPORTE")
        return general::strCurrencyMEM_PAN(general::curFIC_MEM(valor), true, 2);
    if (tipoDato == u"PORCENTAJE")
        return general::strCurrencyMEM_PAN(general::curBAS_MEM(valor, 3), true, 3);
    if (tipoDato == u"ENTERO")
        return general::strCurrencyMEM_PAN(general::lngPAN_MEM(valor), true, 0);
    return tipoDato == u"TEXTO" && recortar ? core::trimmed(valor) : valor;
}

} // namespace

int clsListados::intGuardar(const QString &objeto, const QString &propiedad, const QString &valor,
                            bool recortar)
{
    QStringList &columna = columnas_[gestor_.lngContador(objeto, propiedad)];
    columna += strPantalla(gestor_.strTipoDato(objeto, propiedad), valor, recortar);
    return static_cast<int>(columna.size()) - 1;
}

const QStringList *clsListados::buscar(int contador) const
{
    const auto found = columnas_.find(contador);
    return found == columnas_.end() ? nullptr : &found->second;
}

QString clsListados::strValor(int contador, int fila) const
{
    const QStringList *columna = buscar(contador);
    return columna ? columna->value(fila) : QString();
}

QString clsListados::strUltimo(int contador) const
{
    return strValor(contador, intFilas(contador) - 1);
}

int clsListados::intFilas(int contador) const
{
    const QStringList *columna = buscar(contador);
    return columna ? static_cast<int>(columna->size()) : 0;
}

} // namespace ZP200
