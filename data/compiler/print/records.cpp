#include "data/compiler/print/records.h"

#include "data/compiler/print/objects.h"

#include <algorithm>
#include <set>

namespace data {
namespace {

struct Field {
    const PrintObject *object = nullptr; // none for a value without a property
    const Property *property = nullptr;
    QString name;
    int length = 0;
};

// "PDF VERSION GRUPO" is two properties, "PDF" all of the object, "TABLA 260" a text of that
// length.
std::vector<Field> fieldsOf(const Sheets &sheets, const Line &line, const QString &cell,
                            Faults &faults)
{
    const QStringList words = cell.simplified().split(u' ');
    const PrintObject *object = sheets.objects.find(words[0]);
    std::vector<Field> result;
    if (!object) {
        const int length = words.value(1).toInt();
        if (words.size() != 2 || length < 1)
            faults.add(line.place, QString("there is no object %1").arg(words[0]));
        return {{nullptr, nullptr, words[0], length}};
    }
    if (words.size() == 1)
        for (const Property &property : object->properties)
            result.push_back({object, &property, property.name});
    for (const QString &name : words.sliced(1)) {
        const Property *property = object->properties.find(name);
        if (!property)
            faults.add(line.place, QString("there is no property %1.%2").arg(words[0], name));
        else
            result.push_back({object, property, name});
    }
    return result;
}

// The record of the data file that fills the columns of a list: "A113".
QString formatOf(const QStringList &formats, const FormList &list, Faults &faults)
{
    QString result;
    QStringList missing;
    const QStringList columns = list.line.cell(2).simplified().split(u' ');
    for (qsizetype i = 0; i < columns.size(); i += 2) {
        const QString end = u'|' + list.object + u'|' + columns[i];
        const auto filled = std::ranges::find_if(
            formats, [&](const QString &line) { return line.endsWith(end, Qt::CaseInsensitive); });
        if (filled == formats.end())
            missing += list.object + u'.' + columns[i];
        else
            result = filled->section(u'|', 0, 0);
    }
    for (const QString &name : result.isEmpty() ? QStringList(list.object) : missing)
        faults.add(list.line.place, QString("no format fills %1").arg(name));
    return result;
}

// The line that puts a list into the bar code, under that name if there is one.
const Line *codeOf(const Sheets &sheets, const QString &code, const QString &object)
{
    for (const Line &line : sheets.codes)
        if (code.isEmpty() || line.cell(0) == code)
            for (const QString &cell : line.cells.mid(2))
                if (cell.section(u' ', 0, 0) == object)
                    return &line;
    return nullptr;
}

// A list that takes its values from boxes stands on paper on every form that has them.
void checkForms(const Sheets &sheets, const std::vector<FormPage> &pages, Faults &faults)
{
    for (const PrintObject &object : sheets.objects) {
        if (object.kind != PrintObject::Rows)
            continue;
        Forms missing = 0;
        for (const Property &property : object.properties)
            if (const Record *record = sheets.record(property.source.section(u'.', 0, 0)))
                missing |= record->forms;
        for (const FormPage &page : pages)
            for (const FormList &list : page.lists)
                if (core::sameText(list.object, object.name))
                    missing &= ~page.forms();
        if (missing)
            faults.add(
                object.place,
                QString("%1 stands on no page of form %2").arg(object.name, formNames(missing)));
    }
}

} // namespace

QStringList codeLines(const Sheets &sheets, Faults &faults)
{
    QStringList result;
    for (const Line &line : sheets.codes) {
        const QString format = line.cell(0);
        if (const QString constant = line.cell(1); !constant.isEmpty())
            result +=
                QString("%1|-|REGISTRO|TXT|%2|%3|S").arg(format).arg(constant.size()).arg(constant);
        for (const QString &cell : line.cells.mid(2))
            for (const Field &field : fieldsOf(sheets, line, cell, faults)) {
                const bool known = field.property;
                result += QString("%1|%2|%3|TXT|%4")
                              .arg(format)
                              .arg(known ? QString::number(field.property->counter) : "-")
                              .arg(field.name)
                              .arg(known ? codeLength(sheets, *field.object, *field.property)
                                         : field.length);
            }
    }
    return result;
}

void checkLists(const Sheets &sheets, const QStringList &formats,
                const std::vector<FormPage> &pages, Faults &faults)
{
    // The print module writes them into the records "S10" itself.
    static const QStringList grouped = {"COM_VOL_OPER", "VOL_OPER_NO_RES"};
    std::set<QString> seen;
    for (const FormPage &page : pages)
        for (const FormList &list : page.lists) {
            if (list.line.kind != u"rows" || !seen.insert(list.object).second)
                continue;
            const QString format = formatOf(formats, list, faults);
            if (format.isEmpty() || grouped.contains(list.object))
                continue;
            const QString code = format.startsWith("A11") ? u'S' + format.sliced(1) : QString();
            const QString number = code.mid(3);
            const Line *line = codeOf(sheets, code, list.object);
            if (!line)
                faults.add(list.line.place,
                           QString("no code %1 names %2").arg(code, list.object).simplified());
            else if (!number.isEmpty() && line->cell(1) != number)
                faults.add(line->place, QString("the rows of %1 begin with %2").arg(code, number));
        }
    checkForms(sheets, pages, faults);
}

QStringList filingLines(const Sheets &sheets, Faults &faults)
{
    QStringList result;
    std::set<QString> common; // what stands in the parts that every form has
    for (const Line &line : sheets.filings) {
        const QStringList groups = line.cell(0).split(u' ', Qt::SkipEmptyParts);
        for (const QString &group : groups) {
            std::set<QString> own;
            for (const QString &cell : line.cells.mid(1))
                for (const Field &field : fieldsOf(sheets, line, cell, faults)) {
                    if (groups.size() > 1 && common.contains(field.name))
                        continue;
                    if (!own.insert(field.name).second)
                        faults.add(line.place, QString("%1 stands there twice").arg(field.name));
                    result += QString("%1|%2|%3||||S|S")
                                  .arg(group, field.name)
                                  .arg(field.property ? field.property->counter : 0);
                }
            if (groups.size() == 1)
                common.merge(own);
        }
    }
    return result;
}

} // namespace data
