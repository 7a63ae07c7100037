/*
 * Gives the balance of an account with its sign settled. A lookup takes the account's own balance
 * or sums those below it, tests over the whole table whether balances carry signs, and lets
 * clsMaestro turn the result round. Account numbers form a tree: without its last digit, a number
 * names its group.
 */
#include "pgc/ClsTablaPartidas.h"

namespace pgc {

using core::Currency;

void clsMaestro::booAddPartida(int lngContador)
{
    cuentas_.insert(lngContador);
    for (int grupo = lngContador / 10; grupo > 0; grupo /= 10)
        grupos_.insert(grupo);
}

bool clsMaestro::booAdmiteSigno(int lngContador) const
{
    if (grupos_.contains(lngContador))
        return true;
    for (int cuenta = lngContador; cuenta > 0; cuenta /= 10)
        if (cuentas_.contains(cuenta))
            return true;
    return false;
}

Currency clsMaestro::curNormalizarSigno(int lngContador, Currency curValor, bool booConSignos) const
{
    // With signs, 700 at -500 becomes 500 and 600 at 300 becomes -300, unless the master admits
    // their sign.
    const bool invertido = curValor < 0 || booConSignos;
    return invertido && !booAdmiteSigno(lngContador) ? -curValor : curValor;
}

Currency ClsTablaPartidas::curValor(int lngNum) const
{
    return maestro_.curNormalizarSigno(lngNum, saldo(lngNum), booConSignos());
}

bool ClsTablaPartidas::booConSignos() const
{
    // The balance of a group holds those of its accounts.
    const auto dentro = [this](int cuenta) {
        while ((cuenta /= 10) > 0)
            if (valores_.contains(cuenta))
                return true;
        return false;
    };
    Currency suma;
    for (const auto &[cuenta, valor] : valores_)
        if (!dentro(cuenta))
            suma += valor;
    // Balances that were rounded one by one miss it by some cents.
    return suma > -1 && suma < 1;
}

Currency ClsTablaPartidas::saldo(int lngNum) const
{
    if (const auto propio = valores_.find(lngNum); propio != valores_.end())
        return propio->second;
    Currency suma;
    // 0 has to stay out: its first sub-account would be 0 again, without end.
    if (lngNum > 0 && lngNum < 1000)
        for (int dentro = lngNum * 10; dentro < lngNum * 10 + 10; ++dentro)
            suma += saldo(dentro);
    return suma;
}

} // namespace pgc
