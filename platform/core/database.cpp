#include "platform/core/database.h"

#include "platform/core/bytefile.h"
#include "platform/core/collation.h"
#include "platform/core/dates.h"
#include "platform/core/filefailure.h"
#include "platform/core/filelock.h"
#include "platform/core/files.h"
#include "platform/core/fileserver.h"
#include "platform/core/log.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <QCache>
#include <QCryptographicHash>
#include <QDeadlineTimer>
#include <QFileInfo>
#include <QScopeGuard>
#include <QtEndian>

#include <SQLiteCpp/Column.h>
#include <SQLiteCpp/Database.h>
#include <SQLiteCpp/Statement.h>
#include <cerrno>
#include <cmath>
#include <map>
#include <optional>
#include <sqlite3.h>
#include <utility>

namespace core {
namespace {

constexpr int waitForWriters = 5000;

Error outOfReach()
{
    return Error(Error::Database,
                 inLanguage("No se puede leer ni escribir el fichero. Si está en la red, compruebe "
                            "la conexión con su carpeta",
                            "Ezin da fitxategia irakurri edo idatzi. Sarean badago, egiaztatu "
                            "haren karpetarekiko konexioa"));
}

// The user reads what can happen to a sound program. What the engine says about the rest is kept
// for those who look for the fault.
Error translated(const SQLite::Exception &exception)
{
    switch (exception.getExtendedErrorCode()) {
    case SQLITE_CONSTRAINT_UNIQUE:
    case SQLITE_CONSTRAINT_PRIMARYKEY:
    case SQLITE_CONSTRAINT_ROWID:
        return Error(Error::DuplicateRow);
    // A saving is complete when its journal has gone. The server may have removed it although its
    // answer was lost.
    case SQLITE_IOERR_DELETE:
    case SQLITE_IOERR_DELETE_NOENT:
        return Error(Error::Database,
                     inLanguage("Se ha perdido la conexión con la carpeta, y no se sabe si el "
                                "último cambio se ha guardado: compruébelo",
                                "Karpetarekiko konexioa galdu da, eta ez dakigu azken aldaketa "
                                "gorde den: egiaztatu"));
    case SQLITE_READONLY_DBMOVED:
        return Error(Error::Database,
                     inLanguage("El fichero ya no está en su carpeta, o es otro con su nombre",
                                "Fitxategia jada ez dago bere karpetan, edo beste bat da, izen "
                                "berekoa"));
    }
    switch (exception.getErrorCode()) {
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
        return Error(Error::Database,
                     inLanguage("Otro usuario está modificando los datos; inténtelo de nuevo",
                                "Beste erabiltzaile bat datuak aldatzen ari da; saiatu berriro"));
    case SQLITE_FULL:
        return Error(Error::Database,
                     inLanguage("No queda espacio en el disco", "Ez da lekurik geratzen diskoan"));
    case SQLITE_READONLY:
        return Error(Error::Database, inLanguage("La base de datos es de solo lectura",
                                                 "Datu-basea irakurtzeko soilik da"));
    case SQLITE_CORRUPT:
    case SQLITE_NOTADB:
        return Error(Error::Database,
                     inLanguage("La base de datos está dañada", "Datu-basea hondatuta dago"));
    }
    log(QString("database: ") + exception.what());
    switch (exception.getErrorCode()) {
    case SQLITE_IOERR:
    case SQLITE_CANTOPEN:
        return outOfReach();
    default:
        return Error(Error::Database);
    }
}

Database::Opening openingOf(const SQLite::Exception &exception)
{
    switch (exception.getErrorCode()) {
    case SQLITE_NOTADB:
    case SQLITE_ERROR: // a format that the engine does not know
        return Database::Opening::Foreign;
    case SQLITE_CORRUPT:
        return Database::Opening::Damaged;
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
        return Database::Opening::InUse;
    default:
        return Database::Opening::Refused;
    }
}

void bind(SQLite::Statement &statement, int index, const Value &value)
{
    if (value.isEmpty() || value.isNull() || (value.isDate() && value.toDate().isNull())) {
        statement.bind(index);
    } else if (value.isText()) {
        statement.bind(index, value.toText().toStdString());
    } else if (value.isDate()) {
        statement.bind(index, dateDigits(value.toDate()).toStdString());
    } else {
        // A whole number as such: in a column for texts it would become "5.0".
        const double number = value.toDouble();
        if (std::abs(number) < 1e15 && number == std::trunc(number))
            statement.bind(index, static_cast<int64_t>(number));
        else
            statement.bind(index, number);
    }
}

Value read(const SQLite::Column &column)
{
    switch (column.getType()) {
    case SQLITE_NULL:
        return Null();
    case SQLITE_INTEGER:
        return column.getInt64();
    case SQLITE_FLOAT:
        return column.getDouble();
    default:
        const char *text = column.getText();
        return QString::fromUtf8(text, column.getBytes());
    }
}

// What SQLite keeps of a text in its own functions ends with the call.
QString textOf(sqlite3_value *value)
{
    const auto text = reinterpret_cast<const char *>(sqlite3_value_text(value));
    return QString::fromUtf8(text, sqlite3_value_bytes(value));
}

void like(sqlite3_context *context, int, sqlite3_value **values)
{
    if (sqlite3_value_type(values[0]) == SQLITE_NULL ||
        sqlite3_value_type(values[1]) == SQLITE_NULL)
        return;
    sqlite3_result_int(context, fitsPattern(textOf(values[1]), textOf(values[0])));
}

int collate(void *, int lengthA, const void *a, int lengthB, const void *b)
{
    return compareSpanish({static_cast<const char *>(a), static_cast<std::size_t>(lengthA)},
                          {static_cast<const char *>(b), static_cast<std::size_t>(lengthB)});
}

// A file in use: held from opening to closing against those who need it alone, or against
// everybody.
class Hold {
public:
    Database::Opening take(const QString &path, Database::Access access)
    {
        const QFileInfo info(nativePath(path));
        if (!info.exists())
            return Steps::silent().met([&] { return fileMissing(path); })
                       ? Database::Opening::Missing
                       : Database::Opening::Refused;
        if (!info.isFile())
            return Database::Opening::Refused;
        return info.size() > 0 ? take(info, access) : Database::Opening::Foreign;
    }

    Database::Opening take(const QFileInfo &info, Database::Access access)
    {
        path_ = info.canonicalFilePath();
        if (path_.isEmpty()) // its server has just stopped answering
            return Database::Opening::Refused;
        if (onServer(path_))
            letEngineUseServers();
        const bool alone = access == Database::Access::Exclusive;
        try {
            if (!lock_.take(path_ + "-lock",
                            alone ? FileLock::Kind::Exclusive : FileLock::Kind::Shared))
                return Database::Opening::InUse;
        } catch (const Error &) {
            // Who only reads needs none where none can be made.
            if (access != Database::Access::ReadOnly)
                return Database::Opening::Refused;
        }
        return Database::Opening::Opened;
    }

    void renew()
    {
        Steps::silent().run([this] { lock_.renew(); });
    }

    const QString &path() const { return path_; }

private:
    QString path_;
    FileLock lock_;
};

// Undoes a change that a crash interrupted, which a read-only opening could not do.
void recover(const QString &path)
{
    if (QFileInfo(path + "-journal").size() > 0)
        SQLite::Database(path.toStdString(), SQLite::OPEN_READWRITE, waitForWriters)
            .exec("SELECT count(*) FROM sqlite_schema");
}

// Holds the place of a file that is about to be replaced, and clears away what an interrupted
// change left beside it. The old file is whole afterwards, if it can be, in case the new one does
// not come.
Hold vacated(const QString &target)
{
    const QFileInfo info(nativePath(target));
    const bool there = !fileMissing(target);
    Hold hold;
    if (there) {
        const auto opening = hold.take(info, Database::Access::Exclusive);
        if (opening != Database::Opening::Opened)
            throw Error(Error::FileFailure, Database::description(opening, target));
        try {
            recover(hold.path());
        } catch (const SQLite::Exception &) { // damaged
        }
    }
    deleteFile((there ? hold.path() : info.filePath()) + "-journal");
    return hold;
}

} // namespace

const Value &Rows::Row::operator[](int column) const
{
    if (column < 1 || column > count())
        throw Error::keyNotFound(QString::number(column));
    return data_->cells[static_cast<std::size_t>((at_ - 1) * count() + column - 1)];
}

const Value *Rows::Row::find(const QString &name) const
{
    for (int column = 1; column <= count(); ++column)
        if (sameText(names()[column - 1], name))
            return &(*this)[column];
    return nullptr;
}

const Value &Rows::Row::operator[](const QString &name) const
{
    const Value *value = find(name);
    return value ? *value : throw Error::keyNotFound(name);
}

Value Rows::Row::value(const QString &name) const
{
    const Value *value = find(name);
    return value && !value->isNull() ? *value : Value();
}

Rows::Row Rows::operator[](int row) const
{
    if (row < 1 || row > count_)
        throw Error::keyNotFound(QString::number(row));
    return Row(data_, row);
}

struct Database::Connection {
    Connection(Hold hold, Access how)
        : access(how), main(std::move(hold)), engine(opened(main.path()))
    {
    }

    SQLite::Database opened(const QString &path) const
    {
        SQLite::Database made(path.toStdString(),
                              readOnly() ? SQLite::OPEN_READONLY : SQLite::OPEN_READWRITE,
                              waitForWriters);
        sqlite3 *handle = made.getHandle();
        sqlite3_create_collation(handle, "SPANISH", SQLITE_UTF8, nullptr, collate);
        made.createFunction("like", 2, true, nullptr, like);
        // An unknown name in double quotes is an error and not a text.
        sqlite3_db_config(handle, SQLITE_DBCONFIG_DQS_DML, 0, nullptr);
        sqlite3_db_config(handle, SQLITE_DBCONFIG_DQS_DDL, 0, nullptr);
        // Our files hold data alone. In one from elsewhere a trigger would change what we write,
        // and a view in place of a table might never end.
        sqlite3_db_config(handle, SQLITE_DBCONFIG_ENABLE_TRIGGER, 0, nullptr);
        sqlite3_db_config(handle, SQLITE_DBCONFIG_ENABLE_VIEW, 0, nullptr);
        return made;
    }

    // Reads the schema, and finds out whether the end of the file is missing.
    Opening check(const QString &name)
    {
        const QByteArray head = beginning(name);
        if (!recognises(head))
            return Opening::Foreign;
        // The engine takes it for the format of a later version, which it would only read.
        if (static_cast<quint8>(head[18]) > 2)
            return Opening::Damaged;
        try {
            return checkSchema(name);
        } catch (const SQLite::Exception &exception) {
            const Opening opening = openingOf(exception);
            return opening == Opening::Foreign ? Opening::Damaged : opening;
        }
    }

    // By way of the engine: a file that is opened and closed beside it would cost it its locks.
    sqlite3_file *file(const QString &name = "main")
    {
        sqlite3_file *file = nullptr;
        sqlite3_file_control(engine.getHandle(), name.toUtf8().constData(),
                             SQLITE_FCNTL_FILE_POINTER, &file);
        return file;
    }

    int64_t size(const QString &name)
    {
        sqlite3_file *from = file(name);
        sqlite3_int64 size = 0;
        if (const int result = from->pMethods->xFileSize(from, &size); result != SQLITE_OK)
            throw SQLite::Exception(engine.getHandle(), result & 0xff);
        return size;
    }

    // Hands over the whole file, piece by piece, and answers what came in the way.
    template<class Take>
    int read(Take &&take)
    {
        sqlite3_file *from = file("main");
        sqlite3_int64 all = 0;
        int result = from->pMethods->xFileSize(from, &all);
        QByteArray block(1 << 20, Qt::Uninitialized);
        for (sqlite3_int64 at = 0; result == SQLITE_OK && at < all; at += block.size()) {
            block.resize(qMin<qsizetype>(block.size(), all - at));
            result = from->pMethods->xRead(from, block.data(), static_cast<int>(block.size()), at);
            if (result == SQLITE_OK)
                take(block);
        }
        return result;
    }

    QByteArray beginning(const QString &name = "main")
    {
        QByteArray head(28, '\0');
        sqlite3_file *from = file(name);
        const int result =
            from->pMethods->xRead(from, head.data(), static_cast<int>(head.size()), 0);
        if (result != SQLITE_OK && result != SQLITE_IOERR_SHORT_READ)
            throw SQLite::Exception(engine.getHandle(), result & 0xff);
        return head;
    }

    // Whether the system can tell if the file is there.
    bool reachable() const
    {
        return Steps::silent().run([this] { fileMissing(main.path()); });
    }

    // Whether another file bears its name by now, or none. A folder out of reach does not tell.
    bool moved()
    {
        int moved = 0;
        sqlite3_file_control(engine.getHandle(), "main", SQLITE_FCNTL_HAS_MOVED, &moved);
        return moved && reachable();
    }

    State state(Check check)
    {
        if (moved())
            return State::Gone;
        const auto passes = [this](const char *pragma) {
            return engine.execAndGet(pragma).getString() == std::string("ok");
        };
        try {
            // What is in memory, pages and definitions, may be sound while the file is not.
            sqlite3_db_release_memory(engine.getHandle());
            engine.exec("PRAGMA writable_schema = RESET");
            if (check == Check::Whole && passes("PRAGMA integrity_check(1)"))
                return State::Sound;
            if (!passes("PRAGMA quick_check(1)")) {
                // They answer like this too when the file cannot be read.
                const int result = read([](QByteArrayView) {});
                broken = result != SQLITE_OK;
                return broken && result != SQLITE_IOERR_CORRUPTFS ? State::Sound : State::Damaged;
            }
            return check == Check::Whole ? State::WrongIndexes : State::Sound;
        } catch (const SQLite::Exception &exception) {
            // A definition that has lost its sense is no more than an error to the engine.
            const int code = exception.getErrorCode();
            broken = broken || code == SQLITE_IOERR;
            return code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR
                       ? State::Damaged
                       : State::Sound;
        }
    }

    Opening checkSchema(const QString &name)
    {
        const std::string base = quoted(name).toStdString();
        // Columns that a file computes itself could fill all memory. As long as this statement
        // stands on its row nobody changes the file.
        SQLite::Statement computed(engine, "SELECT count(*) FROM " + base +
                                               ".sqlite_schema AS t, pragma_table_xinfo(t.name, ?) "
                                               "AS c WHERE t.type = 'table' AND c.hidden > 0");
        computed.bind(1, name.toStdString());
        computed.executeStep();
        if (computed.getColumn(0).getInt() > 0)
            return Opening::Foreign;
        const int64_t pages = engine.execAndGet("PRAGMA " + base + ".page_count").getInt64();
        const int64_t size = engine.execAndGet("PRAGMA " + base + ".page_size").getInt64();
        return this->size(name) < pages * size ? Opening::Damaged : Opening::Opened;
    }

    template<class Work>
    auto guarded(Work &&work)
    {
        if (lost)
            throw *lost;
        try {
            return work();
        } catch (const SQLite::Exception &exception) {
            const Error error = translated(exception);
            const int code = exception.getErrorCode();
            broken = broken || code == SQLITE_IOERR;
            if (depth > 0 && (code == SQLITE_FULL || code == SQLITE_IOERR || !inTransaction()))
                lost = error;
            throw error;
        }
    }

    // After a connection to a file server was lost, its open files may never work again. The file
    // itself does, opened anew. What needs it alone, or two at once, is over soon and begins anew.
    void renew()
    {
        if (!broken || depth > 0 || access == Access::Exclusive || !attached.empty())
            return;
        // A server that does not answer is asked once, and not for each step of a saving: each time
        // the system waits for ten seconds.
        if (!silent.hasExpired())
            throw outOfReach();
        if (!reachable()) {
            silent.setRemainingTime(1000);
            throw outOfReach();
        }
        // An SMB server opens nothing in the place of a removed file that is still open.
        statements.clear();
        engine = SQLite::Database(":memory:");
        const Opening opening = main.take(QString(main.path()), access);
        if (opening != Opening::Opened)
            throw Error(Error::Database, description(opening, main.path()));
        guarded([&] { engine = opened(main.path()); });
        // Its folder may come back for reading only, and be as it was a little later.
        broken = sqlite3_db_readonly(engine.getHandle(), "main") != readOnly();
    }

    // The same for the first step of all: what a lost connection has broken, it finds mended.
    template<class Work>
    auto first(Work &&work)
    {
        try {
            return guarded(work);
        } catch (const Error &) {
            if (!broken || depth > 0)
                throw;
        }
        renew();
        return guarded(work);
    }

    template<class Step>
    void run(const QString &sql, const Values &values, Step &&step)
    {
        SQLite::Statement *statement = statements.object(sql);
        if (!statement) {
            statement = new SQLite::Statement(engine, sql.toStdString());
            statements.insert(sql, statement);
        }
        const auto reset = qScopeGuard([=] { statement->tryReset(); });
        if (statement->getBindParameterCount() != static_cast<int>(values.size()))
            throw Error(Error::InvalidCall);
        for (std::size_t i = 0; i < values.size(); ++i)
            bind(*statement, static_cast<int>(i) + 1, values[i]);
        step(*statement);
    }

    bool inTransaction() const { return !sqlite3_get_autocommit(engine.getHandle()); }

    void begin()
    {
        if (depth == 0 && !readOnly())
            main.renew();
        first([&] {
            // Claims the right to write at once: two readers that both want to write later would
            // block each other.
            engine.exec(depth ? "SAVEPOINT inner" : readOnly() ? "BEGIN" : "BEGIN IMMEDIATE");
        });
        ++depth;
    }

    void commit()
    {
        try {
            guarded([&] {
                const int result = engine.tryExec(depth > 1 ? "RELEASE inner" : "COMMIT");
                const int reason = sqlite3_extended_errcode(engine.getHandle());
                // What fails behind the removal of the journal undoes nothing any more.
                const bool saved = result == SQLITE_OK || reason == SQLITE_IOERR_RDLOCK ||
                                   reason == SQLITE_IOERR_UNLOCK ||
                                   reason == SQLITE_IOERR_DIR_FSYNC;
                if (!saved)
                    throw SQLite::Exception(engine.getHandle(), result);
                broken = broken || result != SQLITE_OK;
            });
            --depth;
        } catch (...) {
            undo();
            throw;
        }
    }

    void undo() noexcept
    {
        if (depth == 0) // of a database that was closed meanwhile
            return;
        if (--depth == 0) {
            lost.reset();
            if (inTransaction())
                engine.tryExec("ROLLBACK");
        } else if (!lost && engine.tryExec("ROLLBACK TO inner; RELEASE inner") != SQLITE_OK) {
            lost = Error(Error::Database);
        }
    }

    bool readOnly() const { return access == Access::ReadOnly; }

    Access access;
    Hold main;
    std::map<QString, Hold, TextLess> attached;
    SQLite::Database engine;
    QCache<QString, SQLite::Statement> statements{100};
    bool broken = false;       // it could not be read or written
    QDeadlineTimer silent;     // its server did not answer a moment ago
    int depth = 0;             // of the transactions
    std::optional<Error> lost; // what cost the running transaction its changes
};

Database::Database() = default;
Database::~Database() = default;

bool Database::recognises(QByteArrayView beginning)
{
    return beginning.startsWith(QByteArrayView("SQLite format 3\0", 16));
}

Database::Opening Database::open(const QString &path, Access access)
{
    const Opening opening = openOnce(path, access);
    // What could not be read for a moment is no damage.
    return opening == Opening::Damaged ? openOnce(path, access) : opening;
}

Database::Opening Database::openOnce(const QString &path, Access access)
{
    close();
    Hold hold;
    Opening opening = hold.take(path, access);
    if (opening != Opening::Opened)
        return opening;
    try {
        if (access == Access::ReadOnly)
            recover(hold.path());
        auto connection = std::make_unique<Connection>(std::move(hold), access);
        opening = connection->check("main");
        if (sqlite3_db_readonly(connection->engine.getHandle(), "main") != connection->readOnly())
            opening = Opening::Refused;
        if (opening == Opening::Opened)
            connection_ = std::move(connection);
        return opening;
    } catch (const SQLite::Exception &exception) {
        return openingOf(exception);
    }
}

QString Database::description(Opening opening, const QString &path)
{
    switch (opening) {
    case Opening::Opened:
        return {};
    case Opening::Missing:
        return inLanguage("No se encuentra el fichero '%1'", "Ez da '%1' fitxategia aurkitu")
            .arg(path);
    case Opening::Foreign:
        return inLanguage("El fichero '%1' no es una base de datos de este programa",
                          "'%1' fitxategia ez da programa honen datu-base bat")
            .arg(path);
    case Opening::Damaged:
        return inLanguage("El fichero '%1' está dañado", "'%1' fitxategia hondatuta dago")
            .arg(path);
    case Opening::InUse:
        return inLanguage("El fichero '%1' está en uso", "'%1' fitxategia erabiltzen ari dira")
            .arg(path);
    case Opening::Refused:
        break;
    }
    // Who may change the file and its folder was refused by the file system itself: it takes no
    // locks, or has no room for one.
    const QFileInfo info(nativePath(path));
    if (info.isFile() && info.isWritable() && QFileInfo(info.path()).isWritable()) {
        Steps lock = Steps::silent();
        lock.run([&] { FileLock().take(path + "-lock", FileLock::Kind::Shared); });
        if (lock.error())
            return lock.error()->description();
    }
    return inLanguage("No se ha podido abrir el fichero '%1': compruebe sus permisos y, si está en "
                      "la red, la conexión",
                      "Ezin izan da '%1' fitxategia ireki: egiaztatu haren baimenak eta, sarean "
                      "badago, konexioa")
        .arg(path);
}

void Database::create(const QString &path)
{
    close();
    if (!fileExists(path))
        createFile(path);
    const QFileInfo info(nativePath(path));
    if (info.size() > 0)
        throw Error(Error::FileFailure,
                    inLanguage("El fichero '%1' ya existe", "'%1' fitxategia badago lehendik ere")
                        .arg(path));
    Hold hold;
    const Opening opening = hold.take(info, Access::Shared);
    if (opening != Opening::Opened)
        throw Error(Error::FileFailure, description(opening, path));
    try {
        auto connection = std::make_unique<Connection>(std::move(hold), Access::Shared);
        connection->engine.exec("PRAGMA user_version = 0"); // writes the head of the file
        connection_ = std::move(connection);
    } catch (const SQLite::Exception &exception) {
        throw translated(exception);
    }
}

void Database::close()
{
    connection_.reset();
}

bool Database::isOpen() const
{
    return connection_ != nullptr;
}

Database::Connection &Database::connection() const
{
    if (!connection_)
        throw Error(Error::NoObject);
    connection_->renew();
    return *connection_;
}

Database::State Database::state(Check check)
{
    try {
        const State state = connection().state(check);
        // What could not be read for a moment is no damage.
        return state == State::Sound ? state : connection().state(check);
    } catch (const Error &) { // out of reach, unless it has gone
        const bool gone = connection_ && Steps::silent().met([this] {
            return fileMissing(connection_->main.path());
        });
        return gone ? State::Gone : State::Sound;
    }
}

QString Database::description(State state, const QString &path)
{
    switch (state) {
    case State::Sound:
        return {};
    case State::Gone:
        return description(Opening::Missing, path);
    case State::WrongIndexes:
        return inLanguage("El fichero '%1' está dañado, pero se puede reparar: ábralo una vez con "
                          "este programa",
                          "'%1' fitxategia hondatuta dago, baina konpon daiteke: ireki behin "
                          "programa honekin")
            .arg(path);
    case State::Damaged:
        break;
    }
    return description(Opening::Damaged, path);
}

bool Database::reindex()
{
    return Steps::silent().run([this] { execute("REINDEX"); });
}

QString Database::quoted(const QString &name)
{
    if (name.contains(u']'))
        throw Error(Error::InvalidCall);
    return u'[' + name + u']';
}

int Database::execute(const QString &sql, const Values &values)
{
    Connection &to = connection();
    if (to.depth == 0) {
        Transaction all(*this);
        const int rows = execute(sql, values);
        all.commit();
        return rows;
    }
    return to.guarded([&] {
        const int before = to.engine.getTotalChanges();
        if (values.empty() && !sql.contains(u'?')) {
            to.statements.clear(); // the columns of their results may change
            to.engine.exec(sql.toStdString());
        } else {
            to.run(sql, values, [](SQLite::Statement &statement) {
                while (statement.executeStep()) {
                }
            });
        }
        return to.engine.getTotalChanges() == before ? 0 : to.engine.getChanges();
    });
}

Rows Database::query(const QString &sql, const Values &values)
{
    Connection &from = connection();
    return from.first([&] {
        Rows rows;
        from.run(sql, values, [&](SQLite::Statement &statement) {
            const int columns = statement.getColumnCount();
            for (int column = 0; column < columns; ++column)
                rows.data_->names += QString::fromUtf8(statement.getColumnName(column));
            while (statement.executeStep()) {
                for (int column = 0; column < columns; ++column)
                    rows.data_->cells.push_back(read(statement.getColumn(column)));
                ++rows.count_;
            }
        });
        return rows;
    });
}

QStringList Database::columns(const QString &table, const QString &base)
{
    QStringList names;
    for (const auto row : query("SELECT name FROM pragma_table_info(?, ?)", {table, base}))
        names += row[1].toText();
    return names;
}

void Database::complete(Database &other)
{
    if (missing(other).isEmpty())
        return;
    Transaction all(*this);
    for (const QString &statement : missing(other)) // somebody may have been faster
        execute(statement);
    all.commit();
}

// The statements that make what the other database has besides.
QStringList Database::missing(Database &other)
{
    QStringList statements;
    const QStringList known = tables();
    for (const auto made : other.query("SELECT tbl_name, sql FROM sqlite_schema "
                                       "WHERE type IN ('table', 'index') AND sql IS NOT NULL "
                                       "ORDER BY rowid"))
        if (!known.contains(made[1].toText(), Qt::CaseInsensitive))
            statements += made[2].toText();
    for (const QString &table : known) {
        const QStringList own = columns(table);
        for (const auto column :
             other.query("SELECT name, type FROM pragma_table_info(?)", {table}))
            if (!own.contains(column[1].toText(), Qt::CaseInsensitive))
                statements +=
                    QString("ALTER TABLE %1 ADD COLUMN %2 %3 COLLATE SPANISH")
                        .arg(quoted(table), quoted(column[1].toText()), column[2].toText());
    }
    return statements;
}

QByteArray Database::digest()
{
    QCryptographicHash all(QCryptographicHash::Blake2b_256);
    QByteArray table;
    for (const QString &name : tables()) {
        table = name.toUtf8();
        connection().guarded([&] {
            connection().run("SELECT * FROM " + quoted(name), {}, [&](SQLite::Statement &rows) {
                while (rows.executeStep())
                    for (int column = 0; column < rows.getColumnCount(); ++column) {
                        const SQLite::Column cell = rows.getColumn(column);
                        const int type = cell.getType();
                        const char *text = cell.getText();
                        const int head[] = {type, cell.getBytes()};
                        table.append(reinterpret_cast<const char *>(head), sizeof head);
                        table.append(text, head[1]);
                    }
            });
        });
        all.addData(table);
    }
    return all.result();
}

QStringList Database::named(const QString &type)
{
    QStringList names;
    for (const auto row : query("SELECT name FROM sqlite_schema WHERE type = ? AND "
                                "substr(name, 1, 7) <> 'sqlite_' ORDER BY rowid",
                                {type}))
        names += row[1].toText();
    return names;
}

Database::Opening Database::attach(const QString &path, const QString &name)
{
    Connection &to = connection();
    // One that cannot be changed is only read.
    const bool fixed = to.readOnly() || !QFileInfo(nativePath(path)).isWritable();
    Hold hold;
    Opening opening = hold.take(path, fixed ? Access::ReadOnly : Access::Shared);
    if (opening != Opening::Opened)
        return opening;
    try {
        if (to.readOnly())
            recover(hold.path());
        to.run("ATTACH ? AS ?", {hold.path(), name}, [](auto &statement) { statement.exec(); });
        opening = to.check(name);
    } catch (const SQLite::Exception &exception) {
        opening = openingOf(exception);
    }
    if (opening == Opening::Opened)
        to.attached.insert_or_assign(name, std::move(hold));
    else
        to.engine.tryExec("DETACH " + quoted(name).toStdString());
    return opening;
}

void Database::detach(const QString &name)
{
    Connection &to = connection();
    to.guarded([&] { to.run("DETACH ?", {name}, [](auto &statement) { statement.exec(); }); });
    to.attached.erase(name);
}

void Database::compact()
{
    connection().guarded([this] { connection().engine.exec("VACUUM"); });
}

void Database::copyTo(const QString &path)
{
    Connection &from = connection();
    if (QFileInfo(nativePath(path)).canonicalFilePath() == from.main.path())
        return;
    if (from.depth > 0)
        throw Error(Error::Database,
                    inLanguage("No se puede copiar la base de datos mientras se modifica",
                               "Ezin da datu-basea kopiatu aldatzen ari den bitartean"));
    // Keeps writers away. The engine reads for us: a second handle on the file, once closed, would
    // drop its locks.
    Transaction quiet(*this);
    query("SELECT count(*) FROM sqlite_schema");
    ByteFile copy(path, ByteFile::Mode::Replace);
    from.guarded([&] {
        const int result = from.read([&](QByteArrayView block) { copy.append(block); });
        if (result != SQLITE_OK)
            throw SQLite::Exception(from.engine.getHandle(), result & 0xff);
    });
    const Hold place = vacated(path);
    copy.commit();
    copyFileTime(from.main.path(), path);
}

void Database::replace(const QString &file, const QString &target)
{
    const Hold place = vacated(target);
    moveFile(file, place.path().isEmpty() ? target : place.path());
}

void Database::remove(const QString &path)
{
    const Hold place = vacated(path);
    deleteFile(path);
    deleteFile(path + "-lock"); // stays on some servers
}

Transaction::Transaction(Database &database) : database_(&database)
{
    database.connection().begin();
}

Transaction::~Transaction()
{
    if (database_ && database_->connection_)
        database_->connection_->undo();
}

void Transaction::commit()
{
    std::exchange(database_, nullptr)->connection().commit();
}

} // namespace core
