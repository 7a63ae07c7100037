#include "data/compiler/links.h"

namespace data {

const char *const rootRecord = "DECLARACION";

namespace {

class Tree {
public:
    Tree(Sheets &sheets, Faults &faults) : sheets_(sheets), faults_(faults) {}

    void build()
    {
        hang();
        Record *root = sheets_.records.find(rootRecord);
        if (root) {
            root->inReturn = true;
            walk(*root);
        }
        for (const Record &record : sheets_.records)
            if (!record.outside && !record.inReturn)
                faults_.add(record.place, unreached(record));
    }

private:
    // Each record becomes an item of the one that holds it.
    void hang()
    {
        std::map<QString, bool, core::TextLess> led;
        for (const Record &record : sheets_.records)
            for (const Item &item : record.items)
                led[item.record] = true;
        for (Record &record : sheets_.records) {
            if (record.outside || core::sameText(record.name, QString(rootRecord)))
                continue;
            if (record.holder.isEmpty() && led.contains(record.name))
                continue;
            const QString name = record.holder.isEmpty() ? rootRecord : record.holder;
            Record *holder = sheets_.records.find(name);
            record.inReturn = !holder; // told once
            if (!holder)
                faults_.add(record.place,
                            QString("%1 lies in %2, which has no sheet").arg(record.name, name));
            else if (const Item *other = holder->items.find(record.name))
                faults_.add(record.place, QString("%1 has an item %2 already (%3)")
                                              .arg(name, record.name, other->place.text()));
            else
                holder->items.add(held(record), record.name);
        }
    }

    static Item held(const Record &record)
    {
        Item item;
        item.place = record.place;
        item.kind = Item::Record;
        item.name = item.record = record.name;
        return item;
    }

    void walk(Record &holder)
    {
        above_.push_back(&holder);
        for (const Item &item : holder.items) {
            if (item.kind == Item::Value)
                continue;
            Record *record = sheets_.records.find(item.record);
            if (!record) {
                faults_.add(item.place, QString("there is no record %1").arg(item.record));
                continue;
            }
            if (std::ranges::find(above_, record) != above_.end()) {
                faults_.add(item.place, QString("%1 holds itself").arg(record->name));
                continue;
            }
            if (const auto [other, added] = places_.try_emplace(item.name, item.place); !added) {
                faults_.add(item.place,
                            QString("the return has a %1 already (%2): the programs find its "
                                    "records and lists by their names")
                                .arg(item.name, other->second.text()));
                record->inReturn = true;
                continue;
            }
            sheets_.routes[item.name] = record->name;
            if (item.kind == Item::List)
                row(holder, *record);
            else
                record_(holder, item, *record);
        }
        above_.pop_back();
    }

    void row(const Record &holder, Record &record)
    {
        if (!record.isRow)
            record.forms = 0;
        record.forms |= holder.forms;
        record.isRow = record.inReturn = true;
        for (const Item &item : record.items)
            if (item.kind != Item::Value)
                faults_.add(
                    item.place,
                    QString("%1 would never be saved: rows hold values only").arg(item.name));
    }

    void record_(const Record &holder, const Item &item, Record &record)
    {
        const Forms without = record.forms & ~holder.forms;
        if (!record.forms)
            faults_.add(record.place,
                        QString("%1 belongs to no form: a forms line is missing above it")
                            .arg(record.name));
        else if (without)
            faults_.add(record.place,
                        QString("%1 would never be saved on %2: %3, which holds it, is not there")
                            .arg(record.name, formNames(without), holder.name));
        if (record.inReturn)
            shared(item, record);
        record.inReturn = true;
        walk(record);
    }

    void shared(const Item &item, const Record &record)
    {
        for (const Item &box : record.items)
            if (box.number) {
                faults_.add(box.place, QString("box %1 has several places: %2 is held more than "
                                               "once (%3)")
                                           .arg(box.number)
                                           .arg(record.name, item.place.text()));
                return;
            }
    }

    QString unreached(const Record &record) const
    {
        const Record *holder = &record;
        for (int steps = 0; holder && steps < sheets_.records.count(); ++steps) {
            holder = sheets_.records.find(holder->holder);
            if (holder == &record)
                return QString("%1 holds itself").arg(record.name);
        }
        return QString("%1 would never be saved: the tree of the return does not reach it")
            .arg(record.name);
    }

    Sheets &sheets_;
    Faults &faults_;
    std::vector<const Record *> above_;
    std::map<QString, Place, core::TextLess> places_;
};

// Rows of the return are told apart by a key that the programs make.
void giveKeys(Sheets &sheets)
{
    const QString name = "CLAVE_INSERCION";
    for (Storage &storage : sheets.storages) {
        Record &record = sheets.records[storage.record];
        if (storage.file != u"return" || !record.isRow || !storage.keys.empty())
            continue;
        if (!record.items.contains(name)) {
            Item key;
            key.place = record.place;
            key.name = name;
            key.type = "TEXTO";
            record.items.add(key, name);
        }
        storage.keys.push_back({storage.place, 1, {name}, false});
    }
}

void giveLabel(const Sheets &sheets, Control &control, const Item *item)
{
    const bool choice = control.kind == u"CHK" || control.kind == u"OPB";
    const Type *type = item ? sheets.type(*item) : nullptr;
    const bool listed = choice && type && !type->setting("LISTAVALORES").isEmpty();
    const bool field = control.kind == u"TBX" || control.kind == u"CBO";
    const bool itself = !field && !listed && (!item || choice);
    const bool none = control.label == u"-"; // it follows another control on its line
    if (!control.label.isEmpty() && !none)
        return;
    control.label.clear();
    if (control.captions.isEmpty() || (none && !itself))
        return;
    if (itself)
        control.label = control.name;
    else if (field)
        control.label = "lbl";
    else if (listed)
        control.label = "lbl" + control.name; // its own text is that of the entry
    if (!control.label.isEmpty())
        control.labelIndex = control.index;
}

void linkControls(Sheets &sheets, Faults &faults)
{
    for (Screen &screen : sheets.screens)
        for (Control &control : screen.controls) {
            const Item *item = nullptr;
            if (!control.record.isEmpty()) {
                item = sheets.item(control.record, control.item);
                if (!item || item->kind == Item::Record) {
                    faults.add(control.place,
                               QString("there is no item %1.%2").arg(control.record, control.item));
                    continue;
                }
                control.captions = control.captions.otherwise(item->captions);
            }
            giveLabel(sheets, control, item);
        }
}

// A row is edited in the window that shows its record.
QString windowOf(const Sheets &sheets, const QString &record)
{
    for (const Screen &screen : sheets.screens)
        for (const Control &control : screen.controls)
            if (!screen.page && control.edits && core::sameText(control.record, record))
                return screen.name;
    return {};
}

void linkLists(Sheets &sheets, Faults &faults)
{
    for (Screen &screen : sheets.screens)
        for (Control &control : screen.controls) {
            const Item *list = sheets.item(control.record, control.item);
            const Record *row = list && list->kind == Item::List && control.edits
                                    ? sheets.records.find(list->record)
                                    : nullptr;
            if (!row)
                continue;
            control.opens = windowOf(sheets, row->name);
            const Columns *columns = sheets.columns.find(list->name);
            if (control.argument.isEmpty() && columns && !columns->columns.empty())
                control.argument = columns->columns.front().item;
            for (const QString &name : control.argument.split(u' ', Qt::SkipEmptyParts)) {
                const Item *item = row->items.find(name);
                if (!item || item->kind != Item::Value)
                    faults.add(control.place,
                               QString("there is no item %1.%2").arg(row->name, name));
            }
        }
}

} // namespace

void link(Sheets &sheets, Faults &faults)
{
    Tree(sheets, faults).build();
    giveKeys(sheets);
    linkControls(sheets, faults);
    linkLists(sheets, faults);
}

} // namespace data
