#include "models/deductions/applicationdate.h"

#include "services/clsDefRegistro.h"

namespace models {

bool applicationDate(const PageContext &c, const Item &mark, const Item &date, QDate last)
{
    static const QDate first(1996, 1, 1);
    // The date may stand in a record that several pages show; the texts are those of the page.
    const auto fault = [&](int code, const QString &tag = {}) {
        c.nota(code, date, tag, c.registro().objDefinicion()->strNombre());
        return false;
    };
    const bool marked = c.registro(mark.record).booValor(mark.name);
    if (c.holds(empty(date)))
        return !marked || fault(1);
    if (c.holds(badDate(date)))
        return fault(15);
    const QDate day = c.registro(date.record).datValor(date.name);
    return !marked || (day >= first && (!last.isValid() || day <= last)) ||
           fault(227, entreFechas(first, last));
}

} // namespace models
