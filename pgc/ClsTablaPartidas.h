#pragma once

#include "platform/core/currency.h"

#include <map>
#include <set>

namespace pgc {

// The accounts that keep the sign of their balance. All others usually stand on the credit side,
// and that balance counts as positive.
class clsMaestro {
public:
    void booAddPartida(int lngContador);
    // An account admits a sign with the group that it belongs to, and with the accounts in it.
    bool booAdmiteSigno(int lngContador) const;
    // A debit balance of such an account reduces its box, where the signs tell which one is a
    // debit.
    core::Currency curNormalizarSigno(int lngContador, core::Currency curValor,
                                      bool booConSignos) const;

private:
    std::set<int> cuentas_;
    std::set<int> grupos_; // above them
};

// The balances of a company, by account.
class ClsTablaPartidas {
public:
    explicit ClsTablaPartidas(clsMaestro maestro = {}) : maestro_(std::move(maestro)) {}

    // The last balance of an account holds.
    void curValor(int lngNum, core::Currency valor) { valores_[lngNum] = valor; }
    // As a formula sees it. An account without a balance of its own has the sum of those in it,
    // level by level.
    core::Currency curValor(int lngNum) const;
    int ListCount() const { return static_cast<int>(valores_.size()); }

private:
    core::Currency saldo(int lngNum) const;
    // Many programs write all balances without a sign. Those with signs add up to 0.
    bool booConSignos() const;

    clsMaestro maestro_;
    std::map<int, core::Currency> valores_;
};

} // namespace pgc
