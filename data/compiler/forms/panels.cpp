#include "data/compiler/forms/panels.h"

#include <algorithm>

namespace data {
namespace {

// Totals of other years have no box, and the ceilings that a window writes beside a quota are only
// an aid.
bool isPrinted(const Control &control, Forms forms, const Sheets &sheets)
{
    const Record *record = sheets.record(control.record);
    const Item *item = record ? record->items.find(control.item) : nullptr;
    return item && item->number && item->printed && record->forms & forms && control.name != u"lbl";
}

// What stands on one line of the screen does so on paper, unless both need the same column.
TableLine &lineOf(FormTable &table, const Control &control, int column)
{
    std::vector<TableLine> &lines = table.lines;
    if (lines.empty() || lines.back().line != control.line || lines.back().values.contains(column))
        lines.push_back({.caption = control.captions,
                         .values = {},
                         .columns = table.columns,
                         .line = control.line,
                         .column = control.label.isEmpty() ? 0 : control.column});
    return lines.back();
}

void addHeading(FormTable &table, const Control &control)
{
    TableLine &line = lineOf(table, control, control.column);
    line.heads[control.column] = control.captions;
    line.columns = table.columns = qMax(table.columns, control.column);
}

void addValue(FormTable &table, const Screen &screen, const Control &control, const QString &holder,
              FormValue value, const FormValues &values)
{
    // The total of another page is only one of the amounts here, added or taken off.
    const auto own = [&](const Name &record) {
        return core::sameText(record.text, control.record);
    };
    if (value.sign == u'=' && std::ranges::none_of(screen.records, own))
        value.sign = values.sign(holder + u'.' + control.record);
    // Without headings every value has a line of its own.
    const int column = qMin(control.column, table.columns);
    lineOf(table, control, column).values[column] = value;
}

// The columns of a window without headings tell what is added up: the sum stands in the next one.
// On paper the parts are set in.
void setIn(std::vector<TableLine> &lines)
{
    const TableLine &sum = *std::ranges::max_element(lines, {}, &TableLine::column);
    if (!sum.values.empty() && sum.values.begin()->second.sign == u'=')
        for (TableLine &one : lines)
            one.level = one.column ? sum.column - one.column : 0;
}

// What follows the last line of several columns in their first one is no part of the table, unless
// a panel holds it together.
void endTable(std::vector<TableLine> &lines)
{
    for (auto one = lines.rbegin(); one->values.size() == 1 && one->values.contains(1); ++one)
        one->columns = 1;
}

} // namespace

std::vector<FormTable> panelTables(const Line &line, const Screen &screen, Forms forms,
                                   const Sheets &sheets, FormValues &values)
{
    const QStringList without = line.cell(2).split(u' ');
    std::vector<FormTable> result;
    int panel = -1;
    for (const Control &control : screen.controls) {
        const bool frame = control.kind == u"FRA";
        if (const int own = frame ? control.index : control.panel; own != panel) {
            result.emplace_back();
            panel = own;
        }
        if (frame) {
            result.back().title = control.captions;
            result.back().beside = control.beside;
        } else if (control.name == u"lblColumna") {
            addHeading(result.back(), control);
        } else if (isPrinted(control, forms, sheets) && !without.contains(control.record)) {
            addValue(result.back(), screen, control, sheets.record(control.record)->holder,
                     values.find(line, control.record + u'.' + control.item), values);
        }
    }
    std::erase_if(result, [](const FormTable &table) {
        return std::ranges::all_of(table.lines,
                                   [](const TableLine &one) { return one.values.empty(); });
    });
    for (FormTable &table : result)
        if (table.columns == 1)
            setIn(table.lines);
        else if (table.title.isEmpty())
            endTable(table.lines);
    return result;
}

} // namespace data
