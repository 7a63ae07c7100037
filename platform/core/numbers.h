#pragma once

#include "platform/core/currency.h"

#include <QString>

#include <concepts>
#include <optional>

// Numbers and their texts. Nothing here follows the desktop's locale.
namespace core {

// The nearest whole number, halves to the even neighbour; error 6 beyond the range.
qint64 toInt64(double number);
qint32 toInt32(double number);

// The number at the beginning of a text: sign, digits, one ".", exponent. Blanks, tabs and line
// ends are skipped, the first other character ends it: "12abc" is 12, "1,5" is 1, "" is 0.
double leadingNumber(QStringView text);

// The whole text must be a number in Spanish form: "1.234,56", "-5", "0,5".
std::optional<double> strictNumber(QStringView text);
std::optional<Currency> strictAmount(QStringView text);

// An amount as databases and files hold it, with "." or "," before the decimals. What cannot be
// read or held is 0.
Currency storedAmount(const QString &text);

// A number as its decimal digits, made from any kind of number.
class Decimal {
public:
    template<std::integral Integer>
    Decimal(Integer number) : Decimal(Currency(number))
    {
    }
    Decimal(Currency amount);
    Decimal(double number); // its 15 significant digits

    // Halves away from zero, judged on the decimal digits.
    Decimal rounded(int decimals) const;
    Currency toCurrency() const; // error 6 beyond its range

    bool negative = false;
    QString whole;    // without leading zeros; "0" for none
    QString fraction; // without final zeros
};

// "1234.5", "-0.5"; very large and very small doubles with an exponent.
QString plainText(const Decimal &number);
QString plainText(Currency amount);
QString plainText(double number);

// "1.234,50"
QString spanishText(const Decimal &number, int decimals = 2);

// By a pattern of "0" (always a digit), "#" (a digit if there is one), "," (thousands), "."
// (decimal sign) and a leading "+" (always a sign), written in Spanish form: 1234.5 by "#,##0.00"
// is 1.234,50.
QString patternText(const Decimal &number, const QString &pattern);

} // namespace core
