#pragma once

#include "general/taxreturn.h"
#include "models/frame/terms.h"

#include <concepts>
#include <functional>
#include <initializer_list>

namespace models {

using general::TAX_YEAR;

class PageContext;

// Something that holds or not for a page. Joined with &&, || and !. For what the functions below
// lack, a lambda over the context is a condition too.
//
// A bare name belongs to the page's first record; for ticks to REG_FIS.
class Condition {
public:
    // Holds always.
    Condition() = default;
    template<std::predicate<const PageContext &> Test>
    Condition(Test test, const QString &reads = {}) : test_(std::move(test)), reads_(reads)
    {
    }

    bool holds(const PageContext &context) const { return !test_ || test_(context); }
    // The items and lists that it looks at, written like terms.
    const QString &reads() const { return reads_; }

    friend Condition operator&&(const Condition &a, const Condition &b);
    friend Condition operator||(const Condition &a, const Condition &b);
    friend Condition operator!(const Condition &a);

private:
    std::function<bool(const PageContext &)> test_;
    QString reads_;
};

// Any of these yes/no items is true: ticked("COOP_PROT", "COOP_ESP_PROT").
Condition anyTicked(std::vector<Item> ticks);
template<class... Name>
Condition ticked(const Name &...ticks)
{
    return anyTicked({Item(ticks)...});
}
// None of them is.
template<class... Name>
Condition unticked(const Name &...ticks)
{
    return !anyTicked({Item(ticks)...});
}

// The return is on one of these forms: form("200", "200A"); besides them there are "200B" and
// "201".
Condition anyForm(std::vector<QString> forms);
template<class... Name>
Condition form(const Name &...forms)
{
    return anyForm({QString(forms)...});
}

Condition empty(Item item);
Condition zero(const Terms &sum);
Condition positive(const Terms &sum);
// There is a date, and it is not one that a user could have meant.
Condition badDate(Item date);
// There is a date, and it lies before this year.
Condition yearBefore(Item date, int year = TAX_YEAR);
Condition noRows(QString list);

// The kinds of company that entityDeclaracion tells.
Condition patrimonial();
Condition transparente();
Condition tfEuropea();
Condition tfInternacional();
Condition naviera();
Condition iicUno();

} // namespace models
