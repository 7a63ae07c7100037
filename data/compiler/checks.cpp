#include "data/compiler/checks.h"

#include "data/compiler/boxes.h"
#include "general/menucommands.h"

#include <QSet>

#include <algorithm>

namespace data {

namespace {

// Under these numbers the print module holds what only the printed forms know.
constexpr int PRINT_NUMBERS_FROM = 5000;
constexpr int PRINT_NUMBERS_TO = 6099;

// Tells where the first thing of a name stands when a second one comes.
class Once {
public:
    explicit Once(Faults &faults) : faults_(faults) {}

    void see(const QString &name, const Place &place, const QString &what)
    {
        if (const auto [first, added] = places_.try_emplace(name, place); !added)
            faults_.add(place, QString("%1 stands in %2 already").arg(what, first->second.text()));
    }

private:
    Faults &faults_;
    std::map<QString, Place, core::TextLess> places_;
};

void checkTypes(const Sheets &sheets, Faults &faults)
{
    static const QSet<QString> settings = {
        "LONGITUD",   "ENTEROS",      "DECIMALES",   "SEPARADORDECIMAL", "SEPARADORMILES",
        "SEPARADOR",  "FORMATO",      "CONSIGLO",    "MASCARA",          "MAYUSCULAS",
        "CARACTERES", "SIGNO",        "RELLENOIZQ",  "MAXIMO",           "MOSTRARCERO",
        "LISTAFIJA",  "LISTAVALORES", "TABLAVALORES"};
    for (const Type &type : sheets.types) {
        if (!storageKind(type.kind))
            faults.add(type.place, QString("there is no storage kind %1").arg(type.kind));
        for (const auto &[name, value] : type.settings)
            if (!settings.contains(name))
                faults.add(type.place, QString("types have no setting %1").arg(name));
        if (type.setting("CONSIGLO") == u"N")
            faults.add(type.place, "CONSIGLO=N: a year of two digits would be read back a century "
                                   "early");
        if (const QString list = type.setting("LISTAVALORES");
            !list.isEmpty() && !sheets.valueLists.contains(list))
            faults.add(type.place, QString("there is no value list %1").arg(list));
        if (const QString table = type.setting("TABLAVALORES");
            !table.isEmpty() && !sheets.storages.contains(table))
            faults.add(type.place, QString("there is no table of values %1").arg(table));
    }
    for (const Record &record : sheets.records)
        for (const Item &item : record.items)
            if (item.kind == Item::Value && !sheets.type(item))
                faults.add(item.place, QString("there is no type %1").arg(item.type));
}

void checkValueLists(const Sheets &sheets, Faults &faults)
{
    for (const ValueList &list : sheets.valueLists) {
        if (list.entries.empty())
            faults.add(list.place, QString("the value list %1 is empty").arg(list.name));
        Once internals(faults);
        Once externals(faults);
        for (const auto &[place, internal, external, texts] : list.entries) {
            internals.see(internal.isEmpty() ? external : internal, place,
                          QString("the internal value \"%1\"").arg(internal));
            externals.see(external, place, QString("the external value \"%1\"").arg(external));
        }
    }
}

QString printedAs(const Item &item)
{
    return QString("prints %1, is carried as \"%2\"").arg(item.printed).arg(item.carried);
}

// Forms share numbers, but then the box is the same.
void checkSameNumber(const Sheets &sheets, const Box &box, const Box &other, Faults &faults)
{
    const QString also = QString("box %1 is also %2 (%3)")
                             .arg(box.item->number)
                             .arg(other.name(), other.item->place.text());
    const Forms both = box.record->forms & other.record->forms;
    if (both)
        faults.add(box.item->place, QString("%1, both on form %2").arg(also, formNames(both)));
    else if (printedAs(*box.item) != printedAs(*other.item))
        faults.add(box.item->place, QString("%1: this one %2, the other %3")
                                        .arg(also, printedAs(*box.item), printedAs(*other.item)));
    else if (sheets.kind(*box.item) != sheets.kind(*other.item))
        faults.add(box.item->place, also + ": they are stored in different ways");
}

void checkPrintedNumbers(const std::map<int, std::vector<Box>> &numbers, Faults &faults)
{
    std::map<std::pair<QString, int>, Box> printed;
    for (const auto &[number, shared] : numbers) {
        Forms forms = 0;
        for (const Box &box : shared)
            forms |= box.record->forms;
        const Box &box = shared.front();
        if (!box.item->printed)
            continue;
        const auto [first, added] =
            printed.try_emplace({countingLetter(forms), box.item->printed}, box);
        if (!added)
            faults.add(box.item->place,
                       QString("the printed number %1 is also that of %2 (%3)")
                           .arg(box.item->printed)
                           .arg(first->second.name(), first->second.item->place.text()));
    }
}

void checkBoxNumbers(const Sheets &sheets, Faults &faults)
{
    for (const Record &record : sheets.records)
        for (const Item &item : record.items)
            if (item.number && (record.isRow || record.outside))
                faults.add(item.place, QString("box %1 is not in the return: %2 is stored in a "
                                               "table and needs no number")
                                           .arg(item.number)
                                           .arg(record.name));
            else if (item.number >= PRINT_NUMBERS_FROM && item.number <= PRINT_NUMBERS_TO)
                faults.add(item.place, QString("the numbers from %1 to %2 belong to the print "
                                               "module: nothing is stored under %3")
                                           .arg(PRINT_NUMBERS_FROM)
                                           .arg(PRINT_NUMBERS_TO)
                                           .arg(item.number));

    // The ticks of a list are carried with its table.
    QStringList reasons = {"FILIACION", "CARACTER", "PLANTILLA"};
    if (const Storage *tables = sheets.storages.find("TABLA_IMPORTACION"))
        for (const Storage::Row &row : tables->rows)
            reasons += row.values.value(0);
    std::map<int, std::vector<Box>> numbers;
    for (const Box &box : boxes(sheets)) {
        if (!box.item->carried.isEmpty() && !reasons.contains(box.item->carried))
            faults.add(box.item->place,
                       QString("\"%1\" is no mark, or one too many").arg(box.item->carried));
        for (const Box &other : numbers[box.item->number])
            checkSameNumber(sheets, box, other, faults);
        numbers[box.item->number].push_back(box);
    }
    checkPrintedNumbers(numbers, faults);
}

QStringList sectionNames(const Sheets &sheets)
{
    QStringList names;
    if (const Storage *sections = sheets.storages.find("GE_APARTADO"))
        for (const Storage::Row &row : sections->rows)
            names += row.values.value(0);
    return names;
}

void checkNotes(const Sheets &sheets, Faults &faults)
{
    const QStringList sections = sectionNames(sheets);
    const auto checkCodes = [&](const Block &block) {
        Once codes(faults);
        for (const Message &note : block.notes)
            codes.see(note.code, note.place,
                      QString("the code %1 of %2").arg(note.code, block.name));
    };
    for (const Block &block : sheets.blocks) {
        checkCodes(block);
        if (block.sections.empty())
            faults.add(block.place,
                       QString("the faults of %1 belong to no section").arg(block.name));
        if (block.sections.size() > 1)
            faults.add(block.sections[1].place,
                       QString("the faults of %1 belong to two sections, "
                               "%2 and %3 (%4)")
                           .arg(block.name, block.sections[1].text, block.sections[0].text,
                                block.sections[0].place.text()));
        for (const Name &section : block.sections)
            if (!sections.contains(section.text))
                faults.add(section.place, QString("there is no section %1").arg(section.text));
    }
    for (const auto &[table, blocks] : sheets.messages)
        for (const Block &block : blocks)
            checkCodes(block);
}

void checkChoice(const Sheets &sheets, const Control &control, const Item &item, Faults &faults)
{
    const Type *type = sheets.type(item);
    if (!type)
        return;
    const ValueList *list = sheets.valueLists.find(type->setting("LISTAVALORES"));
    const int entries = list ? static_cast<int>(list->entries.size()) : 0;
    if (!list && type->kind != u"BO")
        faults.add(control.place,
                   QString("%1 is neither yes or no nor has a value list").arg(control.item));
    else if (!list && control.last != control.index)
        faults.add(control.place,
                   QString("a range of controls, but %1 has no value list").arg(control.item));
    else if (list &&
             (control.last >= entries || (control.last != control.index &&
                                          (control.index != 0 || control.last != entries - 1))))
        faults.add(control.place, QString("%1 has %2 entries: its controls are %3 0-%4")
                                      .arg(list->name)
                                      .arg(entries)
                                      .arg(control.name)
                                      .arg(entries - 1));
}

void checkControl(const Sheets &sheets, const Control &control, Faults &faults)
{
    const bool choice = control.kind == u"CHK" || control.kind == u"OPB";
    if (!choice && control.last != control.index)
        faults.add(control.place, "only ticks and options have a range");
    const Item *item = sheets.item(control.record, control.item);
    if (!item)
        return;
    if ((control.kind == u"LSV") != (item->kind == Item::List))
        faults.add(control.place, QString("%1 cannot show %2").arg(control.name, control.item));
    else if (control.kind == u"BOT")
        faults.add(control.place, "a button shows no value");
    else if (item->kind == Item::List && !sheets.columns.contains(item->name))
        faults.add(control.place,
                   QString("%1 has no columns in %2").arg(item->name, item->place.text()));
    else if (choice)
        checkChoice(sheets, control, *item, faults);
}

void checkScreens(const Sheets &sheets, Faults &faults)
{
    for (const Screen &screen : sheets.screens) {
        Once controls(faults);
        const auto see = [&](const Control &control, const QString &name, int index) {
            controls.see(QString("%1 %2").arg(name).arg(index), control.place,
                         QString("the control %1 %2").arg(name).arg(index));
        };
        for (const Control &control : screen.controls) {
            for (int index = control.index; index <= control.last; ++index)
                see(control, control.name, index);
            if (!control.label.isEmpty() && control.label != control.name)
                see(control, control.label, control.labelIndex);
            checkControl(sheets, control, faults);
        }
        for (const Name &name : screen.uses)
            if (!sheets.record(name.text))
                faults.add(name.place, QString("there is no record %1").arg(name.text));
    }
}

void checkColumns(const Sheets &sheets, Faults &faults)
{
    for (const Columns &columns : sheets.columns) {
        const Record *record = sheets.records.find(columns.record);
        if (!record) {
            faults.add(columns.place, QString("there is no record %1").arg(columns.record));
            continue;
        }
        if (columns.columns.empty())
            faults.add(columns.place, QString("%1 is shown without a column").arg(columns.name));
        int width = 0;
        for (const Column &column : columns.columns) {
            const Item *item = record->items.find(column.item);
            if (!item || item->kind != Item::Value)
                faults.add(column.place,
                           QString("there is no item %1.%2").arg(record->name, column.item));
            else if (column.captions.otherwise(item->captions).isEmpty())
                faults.add(column.place, QString("%1 has no text").arg(column.item));
            width += column.width;
        }
        if (width > 100 && columns.kind == Columns::List)
            faults.add(columns.place, QString("the columns take %1 per cent").arg(width));
    }
}

void checkStorages(const Sheets &sheets, Faults &faults)
{
    Once lists(faults); // each would read the rows of the other one
    for (const Storage &storage : sheets.storages) {
        const Record &record = sheets.records[storage.record];
        if (record.isRow && storage.file == u"return")
            lists.see(storage.table, storage.place,
                      QString("a list in the table %1").arg(storage.table));
        const auto known = [&](const QString &name, const Place &place) {
            if (!record.items.contains(name))
                faults.add(place, QString("there is no item %1.%2").arg(record.name, name));
        };
        for (const auto &[name, column] : storage.names)
            known(name, storage.place);
        for (const Key &key : storage.keys)
            for (const QString &name : key.items)
                known(name, key.place);
        for (const Storage::Row &row : storage.rows)
            if (row.values.size() > record.items.count())
                faults.add(row.place, QString("more values than %1 has items").arg(record.name));
    }
    for (const Record &record : sheets.records) {
        const auto stores = [&](const Storage &storage) {
            return storage.file == u"return" && core::sameText(storage.record, record.name);
        };
        bool stored = false;
        for (const Storage &storage : sheets.storages)
            stored = stored || stores(storage);
        if (record.isRow && !stored)
            faults.add(record.place,
                       QString("the rows of %1 would never be saved: they have no table in the "
                               "return")
                           .arg(record.name));
    }
}

void checkMenus(const Sheets &sheets, Faults &faults)
{
    for (const Menu &menu : sheets.menus) {
        Once actions(faults);
        std::map<QString, MenuEntry, core::TextLess> groups;
        for (const MenuEntry &entry : menu.entries) {
            if (!entry.action.isEmpty()) {
                actions.see(entry.control + u' ' + entry.action, entry.place,
                            QString("the action %1 of %2").arg(entry.action, entry.control));
                if (!sheets.screens.contains(entry.action) &&
                    !std::ranges::count(general::MENU_COMMANDS, entry.action.toStdString()))
                    faults.add(
                        entry.place,
                        QString("there is neither a page nor a command %1").arg(entry.action));
            }
            const MenuEntry &first = groups.try_emplace(entry.control, entry).first->second;
            if (first.level != entry.level || first.control != entry.control)
                faults.add(entry.place, QString("%1 has another level or letter case in %2")
                                            .arg(entry.control, first.place.text()));
        }
    }
}

void checkCalculations(const Sheets &sheets, Faults &faults)
{
    Once pages(faults);
    for (const Calculation &step : sheets.calculations) {
        pages.see(step.page, step.place, QString("the calculation of %1").arg(step.page));
        if (!sheets.screens.contains(step.page) && !sheets.record(step.page))
            faults.add(step.place, QString("there is no page %1").arg(step.page));
    }
}

// What is typed, and printed under a number, can follow from accounts.
void checkFormulas(const Sheets &sheets, Faults &faults)
{
    const auto typed = [&](const Formula &formula) {
        for (const Screen &screen : sheets.screens)
            for (const Control &control : screen.controls)
                if (core::sameText(control.record, formula.record) &&
                    core::sameText(control.item, formula.item) && !control.output)
                    return true;
        return false;
    };
    Once boxes(faults);
    for (const Formula &formula : sheets.formulas) {
        const QString name = formula.record + u'.' + formula.item;
        const Item *item = sheets.item(formula.record, formula.item);
        boxes.see(name, formula.place, "the formula of " + name);
        if (!item || item->kind != Item::Value)
            faults.add(formula.place, QString("there is no item %1").arg(name));
        else if (!item->printed)
            faults.add(formula.place, QString("%1 has no printed number").arg(name));
        else if (!typed(formula))
            faults.add(formula.place, QString("%1 is computed").arg(name));
    }
}

void checkDeductions(const Sheets &sheets, Faults &faults)
{
    const auto checkValue = [&](const QString &list, const QString &value, const Place &place) {
        const ValueList *known = sheets.valueLists.find(list);
        if (!value.isEmpty() &&
            (!known || std::ranges::find(known->entries, value, &ValueList::Entry::internal) ==
                           known->entries.end()))
            faults.add(place, QString("%1 has no value %2").arg(list, value));
    };
    // Its record in the return; each group has one of its own.
    const auto checkRecord = [&](const Deduction &kind, const QString &suffix) {
        for (const QString &item : {kind.totals, kind.lines})
            if (!sheets.item(kind.record + suffix, item + suffix))
                faults.add(
                    kind.place,
                    QString("there is no item %1.%2").arg(kind.record + suffix, item + suffix));
    };
    Once kinds(faults);
    for (const Deduction &kind : sheets.deductions) {
        const QString name = (kind.deferral ? "the deferral " : "the deduction ") + kind.kind;
        kinds.see(name, kind.place, name);
        checkRecord(kind, {});
        Once codes(faults);
        QStringList groups;
        for (const auto &item : kind.concepts) {
            codes.see(item.code, item.place, "the concept " + item.code);
            checkValue("DEDUCCION_NORMATIVA", item.rule, item.place);
            checkValue("DEDUCCION_TIPO", item.type, item.place);
            if (!item.group.isEmpty() && !groups.contains(item.group))
                checkRecord(kind, u'_' + groups.emplace_back(item.group));
        }
    }
}

} // namespace

void check(const Sheets &sheets, Faults &faults)
{
    checkTypes(sheets, faults);
    checkValueLists(sheets, faults);
    checkBoxNumbers(sheets, faults);
    checkNotes(sheets, faults);
    checkScreens(sheets, faults);
    checkColumns(sheets, faults);
    checkStorages(sheets, faults);
    checkMenus(sheets, faults);
    checkCalculations(sheets, faults);
    checkDeductions(sheets, faults);
    checkFormulas(sheets, faults);
}

} // namespace data
