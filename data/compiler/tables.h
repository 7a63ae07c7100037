#pragma once

#include "data/compiler/sheets.h"
#include "platform/core/value.h"

#include <list>

// The databases as they will be written, while they are put together.
namespace data {

struct Table {
    struct Column {
        QString name;
        QString type; // "TX", "NE", "ND" or "NB"
    };
    struct Index {
        QStringList columns;
        bool unique = false;
    };
    QString name;
    std::vector<Column> columns;
    std::vector<Index> indexes;
    std::vector<std::vector<core::Value>> rows;
    bool described = false; // by a table line

    const Column *column(const QString &wanted) const;
};

class Tables {
public:
    // Column names with blanks between them, whole numbers with a "#" behind. Found by the first.
    Table &add(const QString &name, const QString &columns);
    Table &add(Table table) { return tables_.emplace_back(std::move(table)); }

    Table *find(const QString &name);
    const std::list<Table> &all() const { return tables_; }

    // Makes a new database, which must not exist yet.
    void write(const QString &path) const;

private:
    std::list<Table> tables_;
};

struct Databases {
    std::map<QString, Tables> files; // by the name that `table` lines give them
    Tables &definitions = files["definitions"];

    Databases() = default;
    Databases(const Databases &) = delete;

    // A row of a table that the sheets describe, its values by item.
    void install(const Sheets &sheets, const QString &access,
                 const std::map<QString, core::Value> &values);
};

} // namespace data
