#pragma once

#include <QString>

namespace general {

// The two control digits of a Spanish bank account: of the eight digits of bank and branch, and of
// the ten of the account. Empty when a text is too short or holds anything but digits there.
QString strDigitosControl(const QString &bankAndBranch, const QString &account);

// Checks the control digits of a bank account given in its four parts. Each part gets its leading
// zeros.
class clsValBanco {
public:
    const QString &strEntidad() const { return bank_; }
    const QString &strSucursal() const { return branch_; }
    const QString &strDC() const { return control_; }
    const QString &strCuenta() const { return account_; }
    void strEntidad(const QString &text);
    void strSucursal(const QString &text);
    void strDC(const QString &text);
    void strCuenta(const QString &text);

    bool booValidar() const;

private:
    QString bank_ = QStringLiteral("0000");
    QString branch_ = QStringLiteral("0000");
    QString control_ = QStringLiteral("00");
    QString account_ = QStringLiteral("0000000000");
};

} // namespace general
