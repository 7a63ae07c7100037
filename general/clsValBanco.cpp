#include "general/clsValBanco.h"

#include "general/clsValidacion.h"
#include "platform/core/numbers.h"
#include "platform/core/text.h"

namespace general {
namespace {

// The digit of a text of ten digits.
QString controlDigit(QStringView digits)
{
    static constexpr int weights[] = {1, 2, 4, 8, 5, 10, 9, 7, 3, 6};
    int sum = 0;
    for (int i = 0; i < 10; ++i)
        sum += weights[i] * digits[i].digitValue();
    const int digit = 11 - sum % 11;
    return QString::number(digit == 10 ? 1 : digit == 11 ? 0 : digit);
}

// As a whole number of at least so many digits.
QString part(const QString &text, int digits)
{
    QString number = core::trimmed(text);
    if (core::allDigits(number))
        while (number.size() > digits && number.front() == u'0')
            number.remove(0, 1);
    return padWithZeros(number, digits);
}

} // namespace

QString strDigitosControl(const QString &bankAndBranch, const QString &account)
{
    const QString first = "00" + bankAndBranch.left(8);
    const QString second = account.left(10);
    if (first.size() < 10 || second.size() < 10 || !core::allDigits(first + second))
        return {};
    return controlDigit(first) + controlDigit(second);
}

void clsValBanco::strEntidad(const QString &text)
{
    bank_ = part(text, 4);
}

void clsValBanco::strSucursal(const QString &text)
{
    branch_ = part(text, 4);
}

void clsValBanco::strDC(const QString &text)
{
    control_ = part(text, 2);
}

void clsValBanco::strCuenta(const QString &text)
{
    account_ = part(text, 10);
}

bool clsValBanco::booValidar() const
{
    if (core::leadingNumber(bank_) == 0 || core::leadingNumber(account_) == 0)
        return false;
    const QString digits = strDigitosControl(bank_ + branch_, account_);
    return !digits.isEmpty() && digits == control_;
}

} // namespace general
