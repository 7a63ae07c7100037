#include "data/compiler/print/files.h"

#include "data/compiler/boxes.h"
#include "data/compiler/print/objects.h"
#include "platform/core/files.h"
#include "platform/core/textfile.h"

#include <QDir>
#include <QFileInfo>

#include <set>

namespace data {
namespace {

// The rows of a table, by the names of its columns.
class Rows {
public:
    explicit Rows(const Table &table) : table_(table) {}

    std::size_t count() const { return table_.rows.size(); }
    QString text(std::size_t row, const char *column) const
    {
        const auto at = static_cast<std::size_t>(table_.column(column) - table_.columns.data());
        const core::Value &value = table_.rows[row][at];
        return value.isNull() ? QString() : value.toText();
    }

private:
    const Table &table_;
};

// How numbers are printed that are no amounts: a year has no thousands, and a percentage has the
// decimals of its box, as far as the data file of a return carries them.
std::map<QString, QString> patterns(const Sheets &sheets)
{
    constexpr int carried = 3;
    std::map<QString, QString> result;
    for (const Box &box : boxes(sheets)) {
        const QString kind = sheets.kind(*box.item);
        if (kind == u"NE")
            result[QString::number(box.item->number)] = "#############0";
        else if (kind == u"ND" || kind == u"NB")
            result[QString::number(box.item->number)] =
                "##,###,###,##0." +
                QString(qMin(sheets.type(*box.item)->setting("DECIMALES").toInt(), carried), u'0');
    }
    return result;
}

// Printed number, stored number, letter of the forms that count so, and pattern.
QStringList counterLines(const Sheets &sheets, const Rows &boxes)
{
    std::map<QString, QString> patternOf = patterns(sheets);
    QStringList result;
    for (std::size_t row = 0; row < boxes.count(); ++row) {
        const QString counter = boxes.text(row, "CONTADOR");
        result += QStringList{boxes.text(row, "PARTIDA"), counter,
                              boxes.text(row, "TIPODECLARACION"), patternOf[counter]}
                      .join(u'@');
    }
    return result;
}

// The texts that the bar code can hold as numbers: their value list offers nothing but digits.
std::set<int> numericTexts(const Sheets &sheets)
{
    std::set<int> result;
    for (const Box &box : boxes(sheets)) {
        const ValueList *list =
            sheets.valueLists.find(sheets.type(*box.item)->setting("LISTAVALORES"));
        if (list && itemKind(sheets, *box.item) == u"TX" &&
            std::ranges::all_of(list->entries, core::allDigits, &ValueList::Entry::internal))
            result.insert(box.item->number);
    }
    return result;
}

// The boxes by form and section, in the order in which the bar code has them. Texts belong to no
// form there.
QStringList sectionLines(const Sheets &sheets, const Rows &boxes)
{
    constexpr int ships = 21;
    const std::set<int> numeric = numericTexts(sheets);
    // Form, letter, section, stored number, kind.
    std::set<std::tuple<QString, QString, int, int, QString>> lines;
    for (std::size_t row = 0; row < boxes.count(); ++row) {
        const QString form = boxes.text(row, "MODELO");
        const QString kind = boxes.text(row, "TIPO");
        const int counter = boxes.text(row, "CONTADOR").toInt();
        const bool text = kind == u"TX" && !numeric.contains(counter);
        const QString letter = text ? "*" : form.size() > 3 ? form.last(1) : "N";
        lines.emplace(form.first(3), letter, boxes.text(row, "APARTADO").toInt(), counter,
                      kind == u"NE" ? "N0" : kind);
    }
    QStringList result;
    for (const auto &[form, letter, section, counter, kind] : lines)
        result +=
            QStringList{form,
                        section == ships ? "NAV"
                                         : QString("%1").arg(section, 3, 10, QLatin1Char('0')),
                        letter, QString::number(counter), kind}
                .join(u'@');
    return result;
}

QStringList sheetLines(const std::vector<FormPage> &pages)
{
    QStringList result;
    for (const FormPage &page : pages) {
        QStringList fields{QString::number(page.code), page.filing, page.annex, page.condition};
        for (const FormList &list : page.lists)
            fields += {QString::number(list.counter), QString::number(list.rows),
                       QString::number(list.continuation)};
        result += fields.join(u'|');
    }
    return result;
}

// What a deduction or deferral of other years may name: a line a concept and year.
QStringList conceptLines(const Sheets &sheets, bool deferrals)
{
    QStringList result;
    for (const Deduction &kind : sheets.deductions)
        if (kind.deferral == deferrals)
            for (const Deduction::Concept &one : kind.concepts)
                for (int year = one.first; year <= one.last; ++year)
                    for (const int first : kind.firstYears(year))
                        result += QStringList{kind.kind,
                                              one.group,
                                              one.code,
                                              one.texts.spanish,
                                              one.texts.basque,
                                              one.rule,
                                              QString::number(one.limit),
                                              QString::number(year),
                                              QString::number(year),
                                              QString::number(first),
                                              ""}
                                      .join(u'|');
    return result;
}

QStringList reportLines(const Reports &reports)
{
    QStringList result;
    for (const Reports::Report &report : reports.reports) {
        QStringList fields{report.code, report.type, report.texts.spanish, report.texts.basque};
        if (report.type.isEmpty())
            fields.remove(1);
        result += fields.join(u'|');
    }
    return result;
}

} // namespace

void writePrintFiles(const Sheets &sheets, const std::vector<FormPage> &pages, Tables &definitions,
                     const QString &folder)
{
    const QDir target(folder);
    const auto write = [&](const QString &path, const QStringList &lines) {
        core::createFolder(QFileInfo(target.filePath(path)).path());
        core::writeLines(target.filePath(path), lines);
    };
    write("MODIMP/_OBJ/OBJ_200.TXT", objectLines(sheets));
    write("MODIMP/_OBJ/PRO_200.TXT", propertyLines(sheets));
    write("MODIMP/_PRN/PAR200.PRN",
          counterLines(sheets, Rows(*definitions.find("PARTIDAS_MAESTRO"))));
    write("MODIMP/_PRN/APARTAD.PRN", sectionLines(sheets, Rows(*definitions.find("LST_MAESTRO"))));
    write("MODIMP/_PRN/DEF_HOJAS.TXT", sheetLines(pages));
    write("MODIMP/_PRN/DEDUC.PRN", conceptLines(sheets, false));
    write("MODIMP/_PRN/DIFER.PRN", conceptLines(sheets, true));
    for (const Reports &reports : sheets.reports)
        write(reports.file, reportLines(reports));
}

// Whether the pages of that form lead to the one with the record. One that no button opens is
// reached from the return itself.
static bool reachable(const Sheets &sheets, const Record &record, Forms form)
{
    const auto has = [&](const Screen &screen, const auto &wanted) {
        return std::ranges::any_of(screen.records, [&](const Name &name) {
            const Record *own = sheets.record(name.text);
            return own && wanted(*own);
        });
    };
    bool opened = false;
    for (const Screen &screen : sheets.screens) {
        if (!has(screen, [&](const Record &own) { return &own == &record; }))
            continue;
        for (const Screen &other : sheets.screens)
            if (std::ranges::any_of(other.controls, [&](const Control &control) {
                    return control.opens == screen.name;
                })) {
                opened = true;
                if (has(other, [&](const Record &own) { return own.forms & form; }))
                    return true;
            }
    }
    return !opened;
}

// Whether a return of that form can have something on the page.
static bool canHold(const Sheets &sheets, const FormPage &page, Forms form)
{
    return page.forms() & form && std::ranges::any_of(page.values, [&](const PrintedValue &value) {
               const QString record = value.name.section(u'.', 0, 0);
               const Record *box = value.use == 'P' ? sheets.record(record) : nullptr;
               return value.use != 'N' && value.use != 'B' &&
                      (!box || (box->forms & form && reachable(sheets, *box, form)));
           });
}

void makeLooseSheets(const Sheets &sheets, const std::vector<FormPage> &pages, Databases &made)
{
    for (const FormGroup &form : singleForms) {
        int order = 0;
        for (const FormPage &page : pages)
            if (page.annex != u"A" && page.filing == u"N" && page.condition != u"PDF" &&
                canHold(sheets, page, form.forms))
                made.install(sheets, "HOJAS_IMPRESO",
                             {{"MODELO", form.model},
                              {"ORDEN", ++order},
                              {"PAGINA", page.name},
                              {"DES_CAS", page.titles.spanish},
                              {"DES_EUS", page.titles.basque}});
    }
}

} // namespace data
