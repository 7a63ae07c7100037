#pragma once

#include "general/clsValidacion.h"

namespace general {

// Checks a fixed number: seven digits and a control letter, with or without a kind letter in front.
//
// intError: 1 too long, 2 too short, 5 a letter where a digit belongs. A wrong control letter has
// no number of its own.
class clsValNumFijo : public clsValidacion {
public:
    using clsValidacion::strValor;
    void strValor(const QString &text);

    bool booFmtCorrecto() const { return booFmt_Correcto(); }
    bool booValCorrecto() const { return booVal_Correcto(); }

    // Whether numbers typed without their leading zeros get them; from the next text on.
    bool booAutoFormato() const { return autoFormat_; }
    void booAutoFormato(bool autoFormat) { autoFormat_ = autoFormat; }

    const QString &strLetraControl() const { return controlLetter_; }
    const QString &strTipo() const { return kind_; } // empty without a kind letter

private:
    bool analyse();

    bool autoFormat_ = false;
    QString kind_;
    QString controlLetter_;
};

} // namespace general
