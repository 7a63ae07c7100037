#pragma once

#include "pgc/ClsTablaPartidas.h"
#include "pgc/Mensajes.h"

#include <QString>

#include <vector>

namespace pgc {

// A formula over the balances of accounts.
//
//     430+431-436      accounts, added and taken off
//     A130 P572 N572   the absolute balance; only a positive one; only a negative one
//     570*2V           "V" ends a constant: without it, 2 is an account
//     (100+200)*0,5V   "*" and "/" apply to what stands before them
//
// Blanks do not count, and letters may be small.
class ClsExpresion {
public:
    explicit ClsExpresion(const Mensajes &mensajes) : mensajes_(&mensajes) {}

    // Compiles the text. What is wrong with it, and where (counted from 1), stays readable.
    void strCadena(const QString &strCadena);
    bool booCompilada() const { return booCompilada_; }
    const QString &strMsgError() const { return strMsgError_; }
    int intPosError() const { return intPosError_; }

    // Throws what cannot be computed: an amount out of range, a constant that is no number. A
    // division by 0 is told, and gives 0.
    core::Currency curEvaluarExpresion(const ClsTablaPartidas &partidas) const;

private:
    struct Operando {
        char operacion = '+';
        enum Clase { Partida, Absoluto, Positiva, Negativa, Valor, Expresion } clase = Partida;
        int partida = 0;
        QString valor = {};
        std::vector<Operando> interior;

        bool booProducto() const { return operacion == '*' || operacion == '/'; }
    };
    using Operandos = std::vector<Operando>;
    struct Fallo {
        QString mensaje;
        int posicion;
    };

    // These throw a Fallo.
    Operandos compilar(const QString &texto) const;
    Operando extraer(const QString &texto, int &posicion) const;
    void leer(Operando &operando, const QString &texto, int inicio) const;

    core::Currency evaluar(const Operandos &operandos, const ClsTablaPartidas &partidas) const;
    core::Currency evaluar(const Operando &operando, const ClsTablaPartidas &partidas) const;
    core::Currency aplicar(const Operando &operando, core::Currency antes,
                           const ClsTablaPartidas &partidas) const;

    const Mensajes *mensajes_;
    Operandos operandos_;
    bool booCompilada_ = false;
    QString strMsgError_;
    int intPosError_ = 0;
};

} // namespace pgc
