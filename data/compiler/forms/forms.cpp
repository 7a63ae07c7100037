#include "data/compiler/forms/forms.h"

#include "data/compiler/boxes.h"
#include "data/compiler/forms/layout.h"

#include <algorithm>
#include <set>

namespace data {
namespace {

constexpr int firstContinuation = 41; // the pages before it are written
constexpr int mostLists = 4;          // that the print module can continue

struct FormSheet {
    Line line;
    std::vector<Line> below;
};

FormPage newPage(const Line &sheet, const QString &code, Faults &faults)
{
    FormPage page;
    page.place = sheet.place;
    page.code = code.toInt();
    page.titles = {sheet.cell(1), sheet.cell(2)};
    if (!page.forms())
        faults.add(sheet.place, QString("\"%1\" is no page of form 200 or 201").arg(code));
    if (sheet.cell(3) == u"lying")
        std::swap(page.width, page.height);
    else if (!sheet.cell(3).isEmpty())
        faults.add(sheet.place, QString("\"%1\" is not \"lying\"").arg(sheet.cell(3)));
    return page;
}

// Lays out pages with the same head and foot.
class FormPages {
public:
    FormPages(const Sheets &sheets, FormValues &values, const std::vector<Line> &common,
              Faults &faults)
        : sheets_(sheets), values_(values), common_(common), faults_(faults)
    {
    }

    void add(const FormSheet &sheet);
    // Gives the lists of all pages the pages on which they go on.
    void continueLists();
    std::vector<FormPage> take();

private:
    void layOut(FormPage &page, const std::vector<Line> &lines) const;
    FormPage continuation(const FormPage &page, const FormList &list);

    const Sheets &sheets_;
    FormValues &values_;
    const std::vector<Line> &common_;
    Faults &faults_;
    std::vector<FormPage> pages_;
    std::map<int, int> next_; // number of a continuation, by form
};

void FormPages::layOut(FormPage &page, const std::vector<Line> &lines) const
{
    FormLayout layout(sheets_, values_, page, faults_);
    for (const Line &line : common_)
        layout.common(line);
    for (const Line &line : lines)
        layout.place(line);
    layout.check();
    if (page.lists.size() > mostLists)
        faults_.add(page.place,
                    QString("page %1 has more than %2 lists").arg(page.code).arg(mostLists));
}

void FormPages::add(const FormSheet &sheet)
{
    for (const QString &code : sheet.line.cell(0).split(u' ', Qt::SkipEmptyParts)) {
        FormPage page = newPage(sheet.line, code, faults_);
        const auto same = std::ranges::find(pages_, page.code, &FormPage::code);
        if (same != pages_.end())
            faults_.add(page.place, QString("page %1 is also in %2").arg(code, same->place.text()));
        layOut(page, sheet.below);
        pages_.push_back(std::move(page));
    }
}

void FormPages::continueLists()
{
    std::ranges::stable_sort(pages_, {}, &FormPage::code);
    std::vector<FormPage> made;
    for (FormPage &page : pages_)
        for (FormList &list : page.lists) {
            const bool alone = std::ranges::all_of(page.values, [&](const PrintedValue &value) {
                return value.use == 'N' || value.name.startsWith(list.object + u'.');
            });
            if (!alone)
                made.push_back(continuation(page, list));
            list.continuation = alone ? page.code : made.back().code;
        }
    std::ranges::move(made, std::back_inserter(pages_));
}

// The same list alone, with as many rows as there is room for.
FormPage FormPages::continuation(const FormPage &page, const FormList &list)
{
    int &number = next_.try_emplace(page.form(), firstContinuation).first->second;
    FormPage result;
    result.place = list.line.place;
    result.code = page.form() * 100 + number++;
    result.first = page.code;
    result.titles = {page.titles.spanish + " (continuación)", page.titles.basque + " (jarraipena)"};
    result.annex = "A"; // never printed for its own sake
    Line rows = list.line;
    rows.cells[1].clear();
    std::vector<Line> lines{{rows.place, "stack", {"full"}}, rows};
    if (!list.heading.isEmpty())
        lines.insert(lines.end() - 1,
                     {rows.place, "heading", {list.heading.spanish, list.heading.basque}});
    layOut(result, lines);
    for (FormList &again : result.lists)
        again.continuation = result.code;
    return result;
}

std::vector<FormPage> FormPages::take()
{
    std::ranges::stable_sort(pages_, {}, &FormPage::code);
    return std::move(pages_);
}

} // namespace

Forms FormPage::forms() const
{
    return form() == 200   ? Ordinary | Insurer | Bank
           : form() == 201 ? static_cast<Forms>(Simplified)
                           : 0;
}

QString FormPage::name() const
{
    const int number = (first ? first : code) % 100;
    const int behind = number - (form() == 200 ? 35 : 12); // they follow these pages
    return behind >= 1 && behind <= 4 ? QString("A%1").arg(behind) : QString::number(number);
}

std::vector<FormPage> layForms(const Sheets &sheets, Faults &faults)
{
    FormValues values(sheets, faults);
    std::vector<Line> head;
    std::vector<FormSheet> all;
    std::vector<Line> *below = nullptr;
    for (const Line &line : sheets.forms) {
        if (line.kind == u"signs")
            values.addSigns(line);
        else if (line.kind == u"common")
            below = &head;
        else if (line.kind == u"sheet")
            below = &all.emplace_back(FormSheet{line, {}}).below;
        else if (below)
            below->push_back(line);
        else
            faults.add(line.place, QString("%1 belongs to no sheet").arg(line.kind));
    }

    FormPages pages(sheets, values, head, faults);
    for (const FormSheet &sheet : all)
        pages.add(sheet);
    pages.continueLists();
    return pages.take();
}

QStringList boxesWithoutPage(const Sheets &sheets, const std::vector<FormPage> &pages)
{
    std::map<int, std::set<int>> printed; // by form
    std::map<int, Forms> forms;
    for (const FormPage &page : pages) {
        forms[page.form()] = page.forms();
        for (const PrintedValue &value : page.values)
            printed[page.form()].insert(value.counter);
    }
    QStringList result;
    for (const auto &[form, counters] : printed)
        for (const Box &box : boxes(sheets))
            if (box.record->forms & forms[form] && box.item->printed &&
                !counters.contains(box.item->number))
                result += QString("form %1: box %2 %3 (%4)")
                              .arg(form)
                              .arg(box.item->number)
                              .arg(box.name(), box.item->place.text());
    return result;
}

} // namespace data
