#pragma once

#include "general/clsValidacion.h"

namespace general {

// Checks a number as it is typed: an optional sign, digits, and one of the valid separators before
// the decimals. Thousands separators are not taken.
//
// intError: 1 begins with neither digit nor sign, 2 wrong character in the integer part, 3 wrong
// character in the decimals, 100 too large for a number.
class clsValNumero : public clsValidacion {
public:
    using clsValidacion::strValor;
    void strValor(const QString &text);

    // Each character is a valid separator; without any, whatever is not a digit. A change analyses
    // the text again.
    const QString &strSeparadores_Decimales_Validos() const { return separators_; }
    void strSeparadores_Decimales_Validos(const QString &separators);

    bool booTiene_Signo() const { return !found_.sign.isEmpty(); }
    const QString &strSigno() const { return found_.sign; } // "+", "-" or " "
    bool booNegativo() const { return found_.sign == "-"; }
    bool booPositivo() const { return booFmt_Correcto() && !booNegativo(); }
    bool booEs_Cero() const;

    // The integer part without its leading zeros.
    const QString &strValor_Entero() const { return found_.whole; }
    double dblValor_Entero() const { return found_.wholeValue; }
    int intNum_Enteros() const { return static_cast<int>(found_.whole.size()); }
    int intNum_Ceros_Izquierda() const { return found_.leadingZeros; }
    QString strEntero_con_miles(const QString &separator = QStringLiteral(".")) const;

    // The decimals, as written and read as a whole number.
    bool booEs_Decimal() const { return booFmt_Correcto() && found_.separator != " "; }
    const QString &strSeparador_Decimal() const { return found_.separator; } // a blank for none
    const QString &strValor_Decimal() const { return found_.decimals; }
    double dblValor_Decimal() const { return found_.decimalsValue; }
    int intNum_Decimales() const { return static_cast<int>(found_.decimals.size()); }

    double dblValor_Numerico() const;

private:
    struct Found {
        QString sign;
        QString whole;
        double wholeValue = 0;
        int leadingZeros = 0;
        QString separator;
        QString decimals;
        double decimalsValue = 0;
    };
    int analyse(Found &found) const;

    QString separators_ = QStringLiteral(".,");
    Found found_;
};

} // namespace general
