#include "data/compiler/outputs/outputs.h"

namespace data {

namespace {

// An item that has a column.
struct Stored {
    const Item *item;
    Table::Column column;
    QString keys; // their digits
};

std::vector<Stored> storedItems(const Sheets &sheets, const Storage &storage)
{
    std::vector<Stored> result;
    for (const Item &item : sheets.records[storage.record].items) {
        const StorageKind *kind = storageKind(sheets.kind(item));
        if (!kind || !*kind->database)
            continue;
        const auto name = storage.names.find(item.name);
        Stored stored{
            &item, {name == storage.names.end() ? item.name : name->second, kind->database}, {}};
        for (const Key &key : storage.keys)
            if (key.items.contains(item.name, Qt::CaseInsensitive))
                stored.keys += QString::number(key.number);
        result.push_back(stored);
    }
    return result;
}

void addAccess(const Sheets &sheets, const Storage &storage, Table &table)
{
    std::vector<Stored> items = storedItems(sheets, storage);
    std::ranges::stable_partition(items, [](const Stored &item) { return !item.keys.isEmpty(); });
    int position = 0;
    table.rows.push_back({storage.access, position, storage.table});
    for (const Stored &stored : items)
        table.rows.push_back({storage.access, ++position, stored.column.name, stored.item->name,
                              sheets.kind(*stored.item), "", "", stored.keys});
}

// Several accesses may share a table: each brings its columns.
void addTable(const Sheets &sheets, const Storage &storage, Tables &tables, Faults &faults)
{
    Table *table = tables.find(storage.table);
    if (table && (table->name != storage.table || !table->described)) {
        faults.add(storage.place, QString("there is a table %1 already").arg(table->name));
        return;
    }
    if (!table) {
        table = &tables.add(Table{storage.table, {}, {}, {}, true});
    }
    std::map<QString, QString, core::TextLess> columns;
    for (const Stored &stored : storedItems(sheets, storage)) {
        columns[stored.item->name] = stored.column.name;
        const Table::Column *other = table->column(stored.column.name);
        if (!other)
            table->columns.push_back(stored.column);
        else if (other->name != stored.column.name || other->type != stored.column.type)
            faults.add(stored.item->place,
                       QString("the table %1 has a column %2 already, of type %3")
                           .arg(table->name, other->name, other->type));
    }
    for (const Key &key : storage.keys) {
        Table::Index index{{}, key.unique};
        for (const QString &item : key.items)
            index.columns += columns[item];
        table->indexes.push_back(index);
    }
}

core::Value installed(const QString &value, const QString &type)
{
    if (value.isEmpty() || type == u"TX")
        return value;
    return type == u"NE" ? core::Value(value.toInt()) : core::Value(value.toDouble());
}

void addRows(const Sheets &sheets, const Storage &storage, Databases &made, Faults &faults)
{
    const std::vector<Stored> items = storedItems(sheets, storage);
    for (const auto &[place, values] : storage.rows) {
        std::map<QString, core::Value> row;
        for (std::size_t i = 0; i < items.size() && i < static_cast<std::size_t>(values.size());
             ++i) {
            const QString &value = values[static_cast<qsizetype>(i)];
            bool number = true;
            if (items[i].column.type != u"TX" && !value.isEmpty())
                value.toDouble(&number);
            if (!number)
                faults.add(
                    place,
                    QString("%1 holds numbers, \"%2\" is none").arg(items[i].item->name, value));
            row[items[i].item->name] = installed(value, items[i].column.type);
        }
        made.install(sheets, storage.access, row);
    }
}

} // namespace

void makeStorage(const Sheets &sheets, Databases &made, Faults &faults)
{
    Table &accesses = made.definitions.add(
        "DefAccesoBD", "daNombre daPosicion# daField daCampo daTipo daValor daOperador daClave");
    for (const Storage &storage : sheets.storages) {
        addAccess(sheets, storage, accesses);
        addTable(sheets, storage, made.files[storage.file], faults);
    }
    if (faults.isEmpty())
        for (const Storage &storage : sheets.storages)
            addRows(sheets, storage, made, faults);
}

} // namespace data
