#pragma once

#include <QString>

#include <vector>

namespace registry {

// An item of the annual accounts, as a line of a master describes it.
struct ClsRegistroMaestro {
    // A box of the return or another item of the same master, added or taken off.
    struct Operando {
        bool booResta = false;
        bool booPartidaRM = false;
        int lngNumero = 0;
    };

    // Every master has two counters a line: that of this year's column and that of last year's.
    enum class Columna { Actual, Anterior };
    // Throws when the line cannot be read.
    static ClsRegistroMaestro deLinea(const QString &linea, Columna columna);

    int lngPartida = 0;  // its number in the accounts; 0 for what only stands on paper
    int lngContador = 0; // of its place on paper
    std::vector<Operando> Calculos;
    QString strTipoValor;            // "CUR" an amount, "STR" a text
    bool booPositiva = false;        // nothing below 0
    bool booValorEnNegativo = false; // shown as taken off
    QString strDescripcion;
};

} // namespace registry
