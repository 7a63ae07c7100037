#include "platform/core/currency.h"

#include "platform/core/error.h"
#include "platform/core/numbers.h"

namespace core {

void Currency::throwOverflow()
{
    throw Error(Error::Overflow);
}

Currency::Currency(double number) : scaled_(toInt64(number * 10000)) {}

Currency Currency::operator-() const
{
    return Currency() - *this;
}

Currency operator+(Currency a, Currency b)
{
    qint64 sum = 0;
    if (__builtin_add_overflow(a.scaled_, b.scaled_, &sum))
        Currency::throwOverflow();
    return Currency::scaled(sum);
}

Currency operator-(Currency a, Currency b)
{
    qint64 difference = 0;
    if (__builtin_sub_overflow(a.scaled_, b.scaled_, &difference))
        Currency::throwOverflow();
    return Currency::scaled(difference);
}

Currency operator*(Currency a, Currency b)
{
    __extension__ using Wide = __int128;
    const Wide product = Wide(a.scaled_) * b.scaled_;
    Wide quotient = product / 10000;
    const Wide rest = product % 10000;
    const Wide distance = rest < 0 ? -rest : rest;
    if (distance > 5000 || (distance == 5000 && quotient % 2 != 0))
        quotient += product < 0 ? -1 : 1;
    const auto narrow = static_cast<qint64>(quotient);
    if (narrow != quotient)
        Currency::throwOverflow();
    return Currency::scaled(narrow);
}

} // namespace core
