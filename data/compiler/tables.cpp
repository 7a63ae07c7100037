/*
 * Puts databases together in memory and writes them out with SQL. Tables are added with their
 * columns and indexes, rows are collected in them, and writing creates the table, then its
 * indexes, then its rows. A row holds its values by position, and this order is what links the
 * code that fills rows to the code that inserts them.
 */
#include "data/compiler/tables.h"

#include "platform/core/database.h"

namespace data {

const Table::Column *Table::column(const QString &wanted) const
{
    for (const Column &column : columns)
        if (core::sameText(column.name, wanted))
            return &column;
    return nullptr;
}

// For example, "code year#" makes a text column code and a whole number column year, with an index
// on code that allows duplicates. One blank must part the names, since a second would add a column
// without a name.
Table &Tables::add(const QString &name, const QString &columns)
{
    Table table;
    table.name = name;
    for (QString column : columns.split(u' ')) {
        const bool whole = column.endsWith(u'#');
        if (whole)
            column.chop(1);
        table.columns.push_back({column, whole ? "NE" : "TX"});
    }
    table.indexes.push_back({{table.columns.front().name}, false});
    return add(std::move(table));
}

Table *Tables::find(const QString &name)
{
    for (Table &table : tables_)
        if (core::sameText(table.name, name))
            return &table;
    return nullptr;
}

static QString names(const QStringList &columns)
{
    QStringList quoted;
    for (const QString &column : columns)
        quoted += core::Database::quoted(column);
    return quoted.join(u',');
}

static void create(core::Database &database, const Table &table)
{
    // A column type that is not listed here makes at() throw std::out_of_range.
    static const std::map<QString, QString> types = {
        {"TX", "TEXT COLLATE SPANISH"}, {"NE", "INTEGER"}, {"ND", "REAL"}, {"NB", "REAL"}};
    const QString name = core::Database::quoted(table.name);
    QStringList columns;
    QStringList places;
    for (const Table::Column &column : table.columns) {
        columns += core::Database::quoted(column.name) + u' ' + types.at(column.type);
        places += "?";
    }
    database.execute(QString("CREATE TABLE %1 (%2)").arg(name, columns.join(u',')));
    int number = 0;
    for (const Table::Index &index : table.indexes)
        database.execute(
            QString("CREATE %1 %2 ON %3 (%4)")
                .arg(index.unique ? "UNIQUE INDEX" : "INDEX",
                     core::Database::quoted(QString("%1 %2").arg(table.name).arg(++number)), name,
                     names(index.columns)));

    const QString insert = QString("INSERT INTO %1 VALUES (%2)").arg(name, places.join(u','));
    // Works on a copy, as the table is constant here. A short row is filled up with empty values,
    // which go in as null, as empty texts do.
    for (std::vector<core::Value> row : table.rows) {
        row.resize(table.columns.size());
        for (core::Value &value : row)
            if (value.isEmpty() || (value.isText() && value.toText().isEmpty()))
                value = core::Null();
        database.execute(insert, row);
    }
}

void Tables::write(const QString &path) const
{
    core::Database database;
    database.create(path);
    core::Transaction transaction(database);
    for (const Table &table : tables_)
        create(database, table);
    transaction.commit();
}

// The table must already be in its database. Columns for which no value is given are written as
// null.
void Databases::install(const Sheets &sheets, const QString &access,
                        const std::map<QString, core::Value> &values)
{
    const Storage &storage = sheets.storages[access];
    Table &table = *files[storage.file].find(storage.table);
    std::vector<core::Value> row(table.columns.size());
    for (const auto &[item, value] : values) {
        const auto name = storage.names.find(item);
        const Table::Column *column =
            table.column(name == storage.names.end() ? item : name->second);
        if (!column)
            throw core::Error::keyNotFound(access + u'.' + item);
        // The column lies in the table's own vector, so its distance from the start is its
        // position: 2 for the third column.
        row[static_cast<std::size_t>(column - table.columns.data())] = value;
    }
    table.rows.push_back(std::move(row));
}

} // namespace data
