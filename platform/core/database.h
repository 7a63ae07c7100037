#pragma once

#include "platform/core/value.h"

#include <QStringList>

#include <memory>
#include <vector>

namespace core {

// The result of a query, read whole. Rows and columns are counted from 1, a column is also found by
// its name in any letter case; one that does not exist is error 5.
class Rows {
    struct Data {
        QStringList names;
        std::vector<Value> cells;
    };

public:
    // Stays valid without its Rows.
    class Row {
    public:
        // The value as stored: null for an empty column.
        const Value &operator[](int column) const;
        const Value &operator[](const QString &name) const;

        // For reading with a default: an absent or null column is an empty value, which reads as
        // "", 0, no date or false.
        Value value(const QString &name) const;

        int count() const { return static_cast<int>(data_->names.size()); }
        const QStringList &names() const { return data_->names; }

    private:
        friend class Rows;
        Row(std::shared_ptr<const Data> data, int at) : data_(std::move(data)), at_(at) {}
        const Value *find(const QString &name) const;

        std::shared_ptr<const Data> data_;
        int at_;
    };

    class Iterator {
    public:
        using difference_type = std::ptrdiff_t;
        using value_type = Row;

        Iterator() = default;
        Iterator(const Rows *rows, int at) : rows_(rows), at_(at) {}
        Row operator*() const { return (*rows_)[at_]; }
        Iterator &operator++() { return ++at_, *this; }
        Iterator operator++(int) { return Iterator(rows_, at_++); }
        bool operator==(const Iterator &) const = default;

    private:
        const Rows *rows_ = nullptr;
        int at_ = 0;
    };

    Rows() : data_(std::make_shared<Data>()) {}

    int count() const { return count_; }
    bool isEmpty() const { return count_ == 0; }
    Row operator[](int row) const;
    const QStringList &names() const { return data_->names; }

    Iterator begin() const { return {this, 1}; }
    Iterator end() const { return {this, count_ + 1}; }

private:
    friend class Database;

    std::shared_ptr<Data> data_;
    int count_ = 0;
};

// A database file. All failures throw: a second row with the same unique key is error 3022, all
// others 3000. Whoever opens it as well, here or elsewhere, is kept out or let in by Access, also
// while nobody reads or writes. While this process has a file open, nothing else in it may open
// that file by other means (it would lose its locks): use copyTo.
//
// Text columns are declared "TEXT COLLATE SPANISH": letter case is ignored, Ñ comes after N, and
// accents only break ties. LIKE ignores letter case too and takes "*" and "?" as well as "%" and
// "_".
class Database {
public:
    enum class Access { Shared, Exclusive, ReadOnly };
    enum class Opening {
        Opened,
        Missing,
        Foreign, // no database of ours; an empty file is none either
        Damaged,
        InUse,  // by somebody who needs it alone, or by anybody when opened exclusively
        Refused // no permission
    };
    using Values = std::vector<Value>;

    Database();
    ~Database();
    Database(const Database &) = delete;
    Database &operator=(const Database &) = delete;

    // Whether a file that begins like this may be a database.
    static bool recognises(QByteArrayView beginning);
    // Never creates or changes a file. Closes what was open before.
    Opening open(const QString &path, Access access = Access::Shared);
    // What to tell the user about an opening that failed.
    static QString description(Opening opening, const QString &path);

    // Makes a new database, where there is no file yet or an empty one, and opens it.
    void create(const QString &path);

    void close();
    bool isOpen() const;

    enum class State {
        Sound,
        Gone,         // deleted, or another file bears its name by now
        WrongIndexes, // all rows are there, but a statement may miss some: see reindex
        Damaged
    };
    enum class Check {
        Whole,
        Rows // in half the time: not whether the indexes agree with them
    };
    // What became of the file since it was opened. Reads all of it.
    State state(Check check = Check::Whole);
    // What to tell the user about a file that is not sound.
    static QString description(State state, const QString &path);
    // Makes all indexes anew from the rows. False when the rows or the disk do not allow it.
    bool reindex();

    // A table or column name as SQL takes it: in square brackets. Write names as they were defined,
    // accented capitals are not found by their small letters.
    static QString quoted(const QString &name);

    // Runs a statement with a value for each "?" and answers how many rows it matched. One that
    // fails leaves no trace. Repeat the same text with other values: it is prepared only once.
    // Without values several statements may stand in a text, each with a ";" behind it.
    int execute(const QString &sql, const Values &values = {});
    Rows query(const QString &sql, const Values &values = {});

    QStringList tables() { return named("table"); }
    // Of a table, also one of an attached file.
    QStringList columns(const QString &table, const QString &base = QStringLiteral("main"));
    QStringList views() { return named("view"); }

    // Adds the tables and columns that another database has and this one lacks. Others may have it
    // open; what is stored stays.
    void complete(Database &other);

    // The same as long as all tables hold the same rows in the same order.
    QByteArray digest();

    // A second file for statements between the two; its tables are called [name].[table].
    Opening attach(const QString &path, const QString &name);
    void detach(const QString &name);

    // Gives back the space of deleted rows.
    void compact();

    // A complete copy of the file, put in place of an older one only when it is complete.
    void copyTo(const QString &path);

    // Moves a database file, closed and complete, to a place where another one may be, sound or
    // damaged. Nobody may have that one open. What an interrupted change left beside it goes too:
    // the engine would play it into the new file.
    static void replace(const QString &file, const QString &target);
    // Deletes a database file that nobody has open, and what lies beside it.
    static void remove(const QString &path);

private:
    friend class Transaction;
    struct Connection;
    Opening openOnce(const QString &path, Access access);
    Connection &connection() const;
    QStringList named(const QString &type);
    QStringList missing(Database &other);

    std::unique_ptr<Connection> connection_;
};

// All or nothing: undoes everything since its beginning unless it is committed. Transactions nest;
// inner ones must end first. After an error that costs the database its transaction (a full disk)
// all further statements are refused until the outermost one has ended, and its commit throws.
class Transaction {
public:
    explicit Transaction(Database &database);
    ~Transaction();
    Transaction(const Transaction &) = delete;
    Transaction &operator=(const Transaction &) = delete;

    // Throws when the changes could not be kept; they are undone then.
    void commit();

private:
    Database *database_;
};

} // namespace core
