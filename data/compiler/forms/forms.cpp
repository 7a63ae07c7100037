#include "data/compiler/forms/forms.h"

#include "data/compiler/boxes.h"
#include "data/compiler/forms/layout.h"

#include <algorithm>

namespace data {
namespace {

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

} // namespace

Forms FormPage::forms() const
{
    return form() == 200   ? Ordinary | Insurer | Bank
           : form() == 201 ? static_cast<Forms>(Simplified)
                           : 0;
}

QString FormPage::name() const
{
    const int number = code % 100;
    const int annex = number - (form() == 200 ? 35 : 12); // they follow these pages
    return annex >= 1 && annex <= 4 ? QString("A%1").arg(annex) : QString::number(number);
}

std::vector<FormPage> layForms(const Sheets &sheets, Faults &faults)
{
    FormValues values(sheets, faults);
    std::vector<Line> head;
    std::vector<FormSheet> all;
    std::vector<Line> *below = nullptr;
    for (const Line &line : sheets.forms) {
        if (line.kind == u"counter")
            values.addCounter(line);
        else if (line.kind == u"signs")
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

    std::vector<FormPage> pages;
    for (const FormSheet &sheet : all)
        for (const QString &code : sheet.line.cell(0).split(u' ', Qt::SkipEmptyParts)) {
            FormPage page = newPage(sheet.line, code, faults);
            const auto same = std::ranges::find(pages, page.code, &FormPage::code);
            if (same != pages.end())
                faults.add(page.place,
                           QString("page %1 is also in %2").arg(code, same->place.text()));
            FormLayout layout(sheets, values, page, faults);
            for (const Line &line : head)
                layout.common(line);
            for (const Line &line : sheet.below)
                layout.place(line);
            layout.check();
            pages.push_back(std::move(page));
        }
    return pages;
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
