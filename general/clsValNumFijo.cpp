#include "general/clsValNumFijo.h"

#include "platform/core/text.h"

namespace general {
namespace {

constexpr int digitCount = 7;

} // namespace

void clsValNumFijo::strValor(const QString &text)
{
    QString number = core::upper(core::trimmed(text));
    if (autoFormat_)
        number = padWithZeros(number, digitCount);
    start(number);
    kind_.clear();
    controlLetter_.clear();
    if (!number.isEmpty() && analyse())
        accept(number.endsWith(controlLetter_));
}

bool clsValNumFijo::analyse()
{
    QStringView rest = strValor();
    const bool hasKind = !core::isDigit(rest.front());
    if (hasKind)
        rest = rest.sliced(1);
    if (rest.size() != digitCount + 1)
        return refuse(rest.size() > digitCount + 1 ? 1 : 2);
    if (!core::allDigits(rest.first(digitCount)))
        return refuse(5);

    // The digits behind a fixed prefix, summed by odd and by even places.
    const QString digits = "1048" + rest.first(digitCount).toString();
    int sums[2] = {};
    for (qsizetype i = 0; i < digits.size(); ++i)
        sums[i % 2] += digits[i].digitValue();
    const int control = (sums[0] * 100 + sums[1]) % 23;
    controlLetter_ = QStringView(u"ABCDEFGHYJKLMNXPQRSTUVW")[control];
    if (hasKind)
        kind_ = strValor().first(1);
    return true;
}

} // namespace general
