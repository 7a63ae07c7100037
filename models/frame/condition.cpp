#include "models/frame/condition.h"

#include "general/basVAL_GEN.h"
#include "models/frame/context.h"
#include "models/return/entityDeclaracion.h"
#include "platform/core/dates.h"

#include <algorithm>

namespace models {

namespace {

QString joined(const Condition &a, const Condition &b)
{
    return a.reads() + ' ' + b.reads();
}

Condition ofItem(Item item, bool (*test)(const services::clsRegistro &, const QString &))
{
    return Condition(
        [item, test](const PageContext &c) { return test(c.registro(item.record), item.name); },
        Terms(item).text());
}

} // namespace

Condition operator&&(const Condition &a, const Condition &b)
{
    return {[a, b](const PageContext &c) { return a.holds(c) && b.holds(c); }, joined(a, b)};
}

Condition operator||(const Condition &a, const Condition &b)
{
    return {[a, b](const PageContext &c) { return a.holds(c) || b.holds(c); }, joined(a, b)};
}

Condition operator!(const Condition &a)
{
    return {[a](const PageContext &c) { return !a.holds(c); }, a.reads()};
}

Condition anyTicked(std::vector<Item> ticks)
{
    QString reads;
    for (auto &tick : ticks) {
        if (tick.record.isEmpty())
            tick.record = "REG_FIS";
        reads += Terms(tick).text() + ' ';
    }
    return {[ticks](const PageContext &c) {
                return std::any_of(ticks.begin(), ticks.end(), [&c](const Item &tick) {
                    return c.registro(tick.record).booValor(tick.name);
                });
            },
            reads};
}

Condition anyForm(std::vector<QString> forms)
{
    return [forms](const PageContext &c) {
        return std::find(forms.begin(), forms.end(), c.declaracion().strModelo()) != forms.end();
    };
}

Condition empty(Item item)
{
    return ofItem(std::move(item),
                  [](const auto &record, const auto &name) { return record.booVacio(name); });
}

Condition zero(const Terms &sum)
{
    return {[sum](const PageContext &c) { return c.suma(sum) == 0; }, sum.text()};
}

Condition positive(const Terms &sum)
{
    return {[sum](const PageContext &c) { return c.suma(sum) > 0; }, sum.text()};
}

Condition badDate(Item date)
{
    return ofItem(std::move(date), [](const auto &record, const auto &name) {
        return !record.booVacio(name) &&
               !general::booValidarFecha(core::shortDate(record.datValor(name)));
    });
}

Condition yearBefore(Item date, int year)
{
    return {[date, year](const PageContext &c) {
                const auto &record = c.registro(date.record);
                return !record.booVacio(date.name) && record.datValor(date.name).year() < year;
            },
            Terms(date).text()};
}

Condition noRows(QString list)
{
    return {[list](const PageContext &c) { return c.lista(list).intCount() == 0; }, '#' + list};
}

static Condition ofKind(std::span<const char *const> ticks)
{
    return anyTicked({ticks.begin(), ticks.end()});
}

Condition patrimonial()
{
    return ofKind(PATRIMONIAL);
}

Condition transparente()
{
    return ofKind(TRANSPARENTE);
}

Condition tfEuropea()
{
    return ofKind(TF_EUROPEA);
}

Condition tfInternacional()
{
    return ofKind(TF_INTERNACIONAL);
}

Condition naviera()
{
    return ofKind(NAVIERA);
}

Condition iicUno()
{
    const Item rate("REG_FIS", TIPO_IIC);
    return {
        [rate](const PageContext &c) { return c.registro(rate.record).curValor(rate.name) == 1; },
        Terms(rate).text()};
}

} // namespace models
