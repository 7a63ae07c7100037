#include "general/clsValidacion.h"

#include "platform/core/text.h"

namespace general {

void clsValidacion::start(const QString &text)
{
    strValor_ = text;
    formatCorrect_ = false;
    valueCorrect_ = false;
    intError_ = 0;
}

bool clsValidacion::refuse(int error)
{
    intError_ = error;
    return false;
}

void clsValidacion::accept(bool valueCorrect)
{
    formatCorrect_ = true;
    valueCorrect_ = valueCorrect;
    if (valueCorrect)
        intError_ = 0;
}

QString padWithZeros(const QString &number, int digits)
{
    if (number.isEmpty())
        return number;
    if (!core::isDigit(number.front()))
        return number.first(1) + number.sliced(1).rightJustified(digits, u'0');
    return number.rightJustified(core::isDigit(number.back()) ? digits : digits + 1, u'0');
}

} // namespace general
