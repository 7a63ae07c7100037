#include "models/deductions/applicationdate.h"

#include "platform/core/dates.h"

namespace models {

bool applicationDate(const PageContext &c, const Item &mark, const Item &date, QDate last)
{
    const auto fault = [&](int code, const QString &field = {}, const QString &tag = {}) {
        c.nota(code, field, tag);
        return false;
    };
    const auto outside = [&](const QString &first) {
        return fault(227, {}, " : [" + first + " - " + core::shortDate(last) + "]");
    };
    const bool marked = c.registro(mark.record).booValor(mark.name);
    if (c.holds(empty(date)))
        return !marked || fault(1, date.name);
    if (c.holds(badDate(date)))
        return fault(15);
    const QDate day = c.registro(date.record).datValor(date.name);
    // The two texts have always written the first day in different ways.
    if (marked && last.isValid() && day > last)
        return outside("1/1/96");
    if (marked && day < QDate(1996, 1, 1))
        return outside("1/1/1996");
    return true;
}

} // namespace models
