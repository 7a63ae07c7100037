#include "models/frame/references.h"

namespace models {

References::References(std::vector<QString> own) : own_(std::move(own))
{
    records.insert(own_.begin(), own_.end());
}

void References::record(const QString &name)
{
    records.insert(this->name(name));
}

void References::item(const Item &item)
{
    record(item.record);
    if (!item.name.isEmpty())
        items.insert({name(item.record), item.name});
}

void References::total(const Item &item)
{
    if (!item.name.isEmpty())
        totals.insert({name(item.record), item.name});
}

void References::note(const QString &record, int code)
{
    if (code)
        notes.insert({name(record), code});
}

void References::add(const Terms &terms, const QString &record)
{
    for (const auto &term : terms) {
        if (term.kind == Terms::Term::Rows)
            lists.insert(term.item.name);
        else if (term.kind == Terms::Term::Value)
            item({term.item.record.isEmpty() ? record : term.item.record, term.item.name});
    }
}

void References::add(const Condition &condition)
{
    add(Terms(condition.reads()));
}

void References::add(const Sums &sums)
{
    for (const auto &row : sums) {
        item(row.target);
        add(row.terms, row.target.record);
        add(row.less, row.target.record);
        item(row.opposite);
        for (const Terms *terms : {&row.terms, &row.less})
            for (const auto &term : *terms)
                if (term.minus != (terms == &row.less))
                    takenOff.insert(
                        {name(term.item.record.isEmpty() ? row.target.record : term.item.record) +
                             u'.' + term.item.name,
                         name(row.target.record) + u'.' + row.target.name});
        if (std::distance(row.terms.begin(), row.terms.end()) > 1 || !row.less.isEmpty()) {
            total(row.target);
            total(row.opposite);
        }
        add(row.when);
    }
}

void References::add(const Rules &rules)
{
    for (const auto &rule : rules) {
        add(rule.left);
        add(rule.right);
        add(rule.when);
        const Item field = rule.noteField(own_);
        item(field);
        note(rule.record.isEmpty() ? field.record : rule.record, rule.code);
    }
}

void References::add(const Page &page)
{
    pages.insert(page.inner.begin(), page.inner.end());
    add(page.sums);
    for (const auto &[mark, when] : page.dropped) {
        item(mark);
        add(when);
    }
    for (const auto &sign : page.signs) {
        record(sign.record);
        note(sign.block.isEmpty() ? sign.record : sign.block, sign.code);
    }
    for (const auto &pass : page.items) {
        record(pass.record);
        note(pass.record, pass.obligatory);
        for (const auto &[name, check] : pass.checks)
            item({pass.record, name});
    }
    add(page.rules);
    if (!page.content.container.isEmpty()) {
        record(page.content.container);
        note(page.content.record, 31);
        note(page.content.record, 32);
    }
}

} // namespace models
