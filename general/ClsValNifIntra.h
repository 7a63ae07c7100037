#pragma once

#include <QString>

namespace general {

// Checks the length of a VAT number of another member state, and for some countries its digits. It
// checks no control character, and Spanish numbers are not for it.
class ClsValNifIntra {
public:
    const QString &strCodPais() const { return country_; } // two capital letters
    void strCodPais(const QString &country) { country_ = country; }
    const QString &strNifIntraComunitario() const { return number_; } // without the country
    void strNifIntraComunitario(const QString &number) { number_ = number; }

    bool booValidarNifIntracomunitario() const;

private:
    QString country_ = QStringLiteral("DK");
    QString number_;
};

} // namespace general
