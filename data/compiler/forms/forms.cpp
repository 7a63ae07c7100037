#include "data/compiler/forms/forms.h"

#include "data/compiler/boxes.h"
#include "data/compiler/forms/accounts.h"
#include "data/compiler/forms/layout.h"
#include "data/compiler/print/objects.h"

#include <algorithm>
#include <list>
#include <set>

namespace data {
namespace {

constexpr int firstContinuation = 41;
constexpr int mostLists = 4; // that the print module can continue

struct FormSheet {
    Line line;
    std::vector<Line> below;
};

// Annexes follow the last page of their form.
QString pageName(int code)
{
    const int number = code % 100;
    const int annex = number - (code / 100 == 200 ? 35 : 12);
    return annex >= 1 && annex <= 4 ? QString("A%1").arg(annex) : QString::number(number);
}

FormPage newPage(const FormDocument &document, const Line &sheet, const QString &code,
                 Faults &faults)
{
    FormPage page;
    page.place = sheet.place;
    page.code = code.toInt();
    page.ofReturn = document.isReturn();
    page.bilingual = !document.basque;
    page.name = page.ofReturn ? pageName(page.code) : accountsPageName(page.code);
    page.titles = {sheet.cell(1), sheet.cell(2)};
    if (!page.forms())
        faults.add(sheet.place, QString("\"%1\" is no page of form 200 or 201").arg(code));
    if (sheet.cell(3) == u"lying")
        std::swap(page.width, page.height);
    else if (!sheet.cell(3).isEmpty())
        faults.add(sheet.place, QString("\"%1\" is not \"lying\"").arg(sheet.cell(3)));
    return page;
}

// Lays out the pages of a document, all with the same head and foot.
class DocumentLayout {
public:
    DocumentLayout(const Sheets &sheets, const FormDocument &document, Faults &faults)
        : sheets_(sheets), faults_(faults), values_(sheets, document.isReturn(), faults),
          accounts_(sheets, values_, faults), document_(document)
    {
    }

    const FormDocument &document() const { return document_; }
    void read(const Line &line);
    FormDocument layOut();

private:
    void add(const FormSheet &sheet);
    void fill(FormPage &page, const std::vector<Line> &lines);
    // Gives the lists of all pages the pages on which they go on.
    void continueLists();
    FormPage continuation(const FormPage &page, const FormList &list);
    // A code that no written page has.
    int freeCode(const FormPage &page);

    const Sheets &sheets_;
    Faults &faults_;
    FormValues values_;
    Accounts accounts_;
    FormDocument document_;
    std::vector<Line> common_;
    std::vector<FormSheet> all_;
    std::vector<Line> *below_ = nullptr;
    std::map<int, int> next_; // code of a continuation, by form
};

void DocumentLayout::read(const Line &line)
{
    if (line.kind == u"signs")
        values_.addSigns(line);
    else if (line.kind == u"common")
        below_ = &common_;
    else if (line.kind == u"sheet")
        below_ = &all_.emplace_back(FormSheet{line, {}}).below;
    else if (below_)
        below_->push_back(line);
    else
        faults_.add(line.place, QString("%1 belongs to no sheet").arg(line.kind));
}

FormDocument DocumentLayout::layOut()
{
    for (const FormSheet &sheet : all_)
        for (const Line &line : sheet.below)
            if (line.kind == u"account")
                accounts_.add(line);
    for (const FormSheet &sheet : all_)
        add(sheet);
    std::ranges::stable_sort(document_.pages, {}, &FormPage::code);
    if (document_.isReturn())
        continueLists();
    document_.others = accounts_.masters(document_);
    return std::move(document_);
}

void DocumentLayout::fill(FormPage &page, const std::vector<Line> &lines)
{
    FormLayout layout(sheets_, values_, accounts_, page, faults_);
    for (const Line &line : common_)
        layout.common(line);
    for (const Line &line : lines)
        layout.place(line);
    layout.check();
    if (page.lists.size() > mostLists)
        faults_.add(page.place,
                    QString("page %1 has more than %2 lists").arg(page.code).arg(mostLists));
}

void DocumentLayout::add(const FormSheet &sheet)
{
    for (const QString &code : sheet.line.cell(0).split(u' ', Qt::SkipEmptyParts)) {
        FormPage page = newPage(document_, sheet.line, code, faults_);
        const auto same = std::ranges::find(document_.pages, page.code, &FormPage::code);
        if (same != document_.pages.end())
            faults_.add(page.place, QString("page %1 is also in %2").arg(code, same->place.text()));
        for (const Line &line : sheet.below)
            if (line.kind == u"account")
                page.accounts.push_back(line.cell(0).toInt());
        fill(page, sheet.below);
        document_.pages.push_back(std::move(page));
    }
}

void DocumentLayout::continueLists()
{
    std::vector<FormPage> made;
    for (FormPage &page : document_.pages)
        for (FormList &list : page.lists) {
            const bool alone = std::ranges::all_of(page.values, [&](const PrintedValue &value) {
                return value.use == 'N' || value.name.startsWith(list.object + u'.');
            });
            if (!alone)
                made.push_back(continuation(page, list));
            list.continuation = alone ? page.code : made.back().code;
        }
    std::ranges::move(made, std::back_inserter(document_.pages));
    std::ranges::stable_sort(document_.pages, {}, &FormPage::code);
}

int DocumentLayout::freeCode(const FormPage &page)
{
    int &next = next_.try_emplace(page.form(), page.form() * 100 + firstContinuation).first->second;
    const auto written = [&](const FormPage &other) { return other.code == next; };
    while (std::ranges::any_of(document_.pages, written))
        ++next;
    if (next / 100 != page.form())
        faults_.add(page.place, QString("form %1 has no number left").arg(page.form()));
    return next++;
}

// The same list alone, with as many rows as there is room for.
FormPage DocumentLayout::continuation(const FormPage &page, const FormList &list)
{
    FormPage result;
    result.place = list.line.place;
    result.code = freeCode(page);
    result.name = page.name;
    result.titles = {page.titles.spanish + " (continuación)", page.titles.basque + " (jarraipena)"};
    result.annex = "A"; // never printed for its own sake
    result.width = page.width;
    result.height = page.height;
    Line rows = list.line;
    rows.cells[1].clear();
    std::vector<Line> lines{{rows.place, "stack", {"full"}}, rows};
    if (!list.heading.isEmpty())
        lines.insert(lines.end() - 1,
                     {rows.place, "heading", {list.heading.spanish, list.heading.basque}});
    fill(result, lines);
    for (FormList &again : result.lists)
        again.continuation = result.code;
    return result;
}

FormDocument newDocument(const Line &line)
{
    return {.place = line.place,
            .drawings = line.cell(0),
            .definition = line.cell(1),
            .basque = line.cell(2).toInt()};
}

} // namespace

Forms FormPage::forms() const
{
    return !ofReturn || form() == 200 ? Ordinary | Insurer | Bank
           : form() == 201            ? static_cast<Forms>(Simplified)
                                      : 0;
}

std::vector<FormDocument> layForms(const Sheets &sheets, Faults &faults)
{
    // The lines of another document are those below its own, in the same sheet.
    std::list<DocumentLayout> layouts;
    DocumentLayout &theReturn = layouts.emplace_back(sheets, FormDocument{}, faults);
    for (const Line &line : sheets.forms) {
        if (line.kind == u"document")
            layouts.emplace_back(sheets, newDocument(line), faults);
        else if (layouts.back().document().place.file == line.place.file)
            layouts.back().read(line);
        else
            theReturn.read(line);
    }
    std::vector<FormDocument> result;
    for (DocumentLayout &layout : layouts)
        result.push_back(layout.layOut());
    return result;
}

QStringList boxesWithoutPage(const Sheets &sheets, const std::vector<FormPage> &pages)
{
    std::map<int, std::set<int>> printed;                    // by form
    std::map<int, std::set<QString, core::TextLess>> copied; // into a value of the print module
    std::map<int, Forms> forms;
    for (const FormPage &page : pages) {
        forms[page.form()] = page.forms();
        for (const PrintedValue &value : page.values) {
            printed[page.form()].insert(value.counter);
            if (const Property *one = property(sheets, value.name))
                copied[page.form()].insert(one->source);
        }
    }
    QStringList result;
    for (const auto &[form, counters] : printed)
        for (const Box &box : boxes(sheets))
            if (box.record->forms & forms[form] && box.item->printed &&
                !counters.contains(box.item->number) &&
                !copied[form].contains(box.record->name + u'.' + box.item->name))
                result += QString("form %1: box %2 %3 (%4)")
                              .arg(form)
                              .arg(box.item->number)
                              .arg(box.name(), box.item->place.text());
    return result;
}

} // namespace data
