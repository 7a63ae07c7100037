/*
 * Checks Database on real files: what values, names and order come back, what opening answers for
 * foreign, damaged, missing or used files, and what content is left after a killed writer, a full
 * disk or a lost connection. The tests build their file with create or with make, which fills a
 * table of 200 rows. Neighbour forks a process that holds a file open or breaks off a change, as a
 * second user would. Rows are checked with count and faults with errorOf, where 0 means no error.
 */
#include "platform/core/database.h"
#include "platform/core/files.h"
#include "platform/core/fileserver.h"
#include "tests/support/damage.h"
#include "tests/support/environment.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <csignal>
#include <functional>
#include <sys/wait.h>
#include <unistd.h>

using namespace core;
using Access = Database::Access;
using Opening = Database::Opening;

namespace {

// Another process, which has done its work when the constructor ends, and then stands idle.
class Neighbour {
public:
    // The child tells through the pipe that work is done, so the parent goes on only when the file
    // is open or the change is half written. Objects that must outlive work are static in the
    // callers' lambdas, for locals would be closed or undone at its end. They are made in the
    // child alone, so each new Neighbour gets fresh ones.
    explicit Neighbour(const std::function<void()> &work)
    {
        int ready[2];
        if (pipe(ready) != 0)
            return;
        process_ = fork();
        if (process_ == 0) {
            work();
            const bool told = write(ready[1], "!", 1) == 1;
            while (told)
                pause();
            _exit(1);
        }
        char answer = 0;
        // If the parent kept its own writing end open, it would wait for ever for a child that
        // died early. With it closed, read returns 0 and the expectation fails.
        close(ready[1]);
        EXPECT_EQ(read(ready[0], &answer, 1), 1);
        close(ready[0]);
    }
    ~Neighbour() { kill(); }

    void kill()
    {
        // A failed fork leaves -1 here, and kill with -1 would signal every process that the user
        // may reach. After the first call the 0 makes the destructor do nothing more.
        if (process_ > 0) {
            ::kill(process_, SIGKILL);
            // Waiting makes sure that the process has ended and its locks are released before the
            // test goes on.
            waitpid(process_, nullptr, 0);
        }
        process_ = 0;
    }

private:
    pid_t process_ = 0;
};

QByteArray bytes(const QString &path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray("unreadable");
}

class DatabaseTest : public support::Test {
protected:
    const QString path = machine.path("Declaración.mdb");

    // A file with one table of 200 rows.
    void make()
    {
        Database made;
        made.create(path);
        made.execute("CREATE TABLE T (N INTEGER, C TEXT COLLATE SPANISH)");
        Transaction all(made);
        for (int i = 1; i <= 200; ++i)
            made.execute("INSERT INTO T VALUES (?, ?)", {i, "old"});
        all.commit();
    }
    static int count(Database &database, const QString &text = "old")
    {
        return database.query("SELECT count(*) FROM T WHERE C = ?", {text})[1][1].toInt();
    }
};

int errorOf(const std::function<void()> &step)
{
    try {
        step();
        return 0;
    } catch (const Error &error) {
        return error.number();
    }
}

} // namespace

TEST_F(DatabaseTest, KeepsValuesOfEveryKind)
{
    Database database;
    database.create(path);
    database.execute("CREATE TABLE [AÑO] ([Código] TEXT, I INTEGER, R REAL, E TEXT)");
    EXPECT_EQ(database.execute("INSERT INTO [AÑO] VALUES (?, ?, ?, ?)",
                               {"O'Neil", 7, Currency(1234.5), Value()}),
              1);
    // The boolean is stored as -1, as the second row shows below, and 3e9 is too large for a
    // signed number of 32 bits. The empty text must come back as text, not as null.
    EXPECT_EQ(database.execute("INSERT INTO [AÑO] VALUES (?, ?, ?, ?)", {"", true, 3e9, "ñ"}), 1);

    const Rows rows = database.query("SELECT * FROM [AÑO]");
    ASSERT_EQ(rows.count(), 2);
    // Names of columns match without regard to case, also with an accent. The index operator
    // refuses an unknown name or row, while value answers an unknown name with something that
    // reads as 0.
    EXPECT_EQ(rows[1]["CÓDIGO"], Value("O'Neil"));
    EXPECT_EQ(rows[1]["i"].toInt(), 7);
    EXPECT_EQ(rows[1][3].toCurrency(), Currency(1234.5));
    EXPECT_TRUE(rows[1]["E"].isNull());
    EXPECT_EQ(rows[1].value("E").toText(), "");
    EXPECT_EQ(rows[1].value("missing").toInt(), 0);
    EXPECT_TRUE(rows[2][1].isText());
    EXPECT_EQ(rows[2][2].toInt(), -1);
    EXPECT_EQ(rows[2][3].toDouble(), 3e9);
    EXPECT_EQ(errorOf([&] { rows[1]["missing"]; }), Error::InvalidCall);
    EXPECT_EQ(errorOf([&] { rows[3]; }), Error::InvalidCall);

    // Rows that match count, also when nothing changes.
    EXPECT_EQ(database.execute("UPDATE [AÑO] SET E = E"), 2);
    EXPECT_EQ(database.execute("CREATE VIEW V AS SELECT 1"), 0);
    EXPECT_EQ(database.tables(), QStringList("AÑO"));
    EXPECT_EQ(database.views(), QStringList("V"));
    // SQLite by default takes an unknown name in double quotes as a text, so the missing accent
    // would give a column of constant words. Here it must be an error.
    EXPECT_EQ(errorOf([&] { database.query("SELECT \"Codigo\" FROM [AÑO]"); }), Error::Database);
    try {
        database.query("SELECT * FROM FALTA");
    } catch (const Error &error) {
        EXPECT_EQ(error.description(), Error(Error::Database).description());
    }
    EXPECT_EQ(errorOf([&] { database.execute("DELETE FROM [AÑO] WHERE I = ?"); }),
              Error::InvalidCall);
}

TEST_F(DatabaseTest, OrdersAsInSpanish)
{
    Database database;
    database.create(path);
    database.execute("CREATE TABLE T (C TEXT COLLATE SPANISH UNIQUE)");
    // The ñ is a letter of its own between n and o, so nube comes before ñu. An accent decides
    // only between words otherwise equal: camion and Camión stand side by side, before camionero,
    // and count as different, while AÑO equals Año and is refused.
    const QStringList sorted{"Año", "cama", "camion", "Camión", "camionero", "nube", "ñu", "oso"};
    for (const int i : {4, 6, 0, 3, 7, 5, 2, 1})
        database.execute("INSERT INTO T VALUES (?)", {sorted[i]});
    EXPECT_EQ(errorOf([&] { database.execute("INSERT INTO T VALUES (?)", {"AÑO"}); }),
              Error::DuplicateRow);

    QStringList found;
    for (const auto row : database.query("SELECT C FROM T ORDER BY C"))
        found += row[1].toText();
    EXPECT_EQ(found, sorted);
    EXPECT_EQ(database.query("SELECT C FROM T WHERE C = ?", {"CAMIÓN"}).count(), 1);
    // Both * and % stand for any run of characters and ? for one. The pattern finds camion and
    // Camión because ? takes o and ó alike, but not camionero.
    EXPECT_EQ(database.query("SELECT C FROM T WHERE C LIKE ?", {"*AMI?N"}).count(), 2);
    EXPECT_EQ(database.query("SELECT C FROM T WHERE C LIKE ?", {"Ñ%"}).count(), 1);
}

TEST_F(DatabaseTest, TellsWhyAFileDoesNotOpen)
{
    make();
    const QByteArray sound = bytes(path);
    ASSERT_GE(sound.size(), 8192);
    const auto wrong = [&](int place) {
        QByteArray content = sound;
        content[place] = 77;
        return content;
    };
    // In these cases Foreign is a file that is not the engine's, and Damaged one that is but was
    // cut short or altered. SQLite itself would take the empty file for a new database. The first
    // text is given its length, 4 + 15 + 1 = 20, because it begins with a zero byte at which the
    // constructor would stop.
    const struct {
        QByteArray content;
        Opening answer;
    } cases[] = {
        {QByteArray("\0\1\0\0Standard Jet DB\0", 20) + QByteArray(4096, '\0'), Opening::Foreign},
        {"", Opening::Foreign},
        {sound.first(4096), Opening::Damaged},
        {sound.chopped(100), Opening::Damaged},
        {wrong(0), Opening::Foreign},
        {wrong(18), Opening::Damaged}, // for the engine no more than a file to be read only
        {wrong(21), Opening::Damaged},
        {sound, Opening::Opened},
    };
    const QString file = machine.path("case.mdb");
    for (const auto &[content, answer] : cases)
        for (const Access access : {Access::Shared, Access::ReadOnly, Access::Exclusive}) {
            QFile writer(file);
            ASSERT_TRUE(writer.open(QIODevice::WriteOnly));
            writer.write(content);
            writer.close();
            Database database;
            EXPECT_EQ(database.open(file, access), answer) << content.size();
            EXPECT_EQ(database.isOpen(), answer == Opening::Opened);
            database.close();
            EXPECT_EQ(bytes(file), content);
        }
    Database database;
    EXPECT_EQ(database.open(machine.path("missing.mdb")), Opening::Missing);
    EXPECT_FALSE(QFile::exists(machine.path("missing.mdb")));
    EXPECT_EQ(database.open(machine.path("")), Opening::Refused);
    const QString silent = machine.path("silent.mdb"); // the system cannot tell whether it is there
    ASSERT_TRUE(QFile::link(silent, silent));
    EXPECT_EQ(database.open(silent), Opening::Refused);
    database.create(file + "new");
    EXPECT_EQ(Database().open(file + "new"), Opening::Opened);
    EXPECT_EQ(errorOf([&] { database.create(path); }), Error::FileFailure);
    // A name with %2 would be altered if the text were filled in by a chain of arg calls.
    EXPECT_TRUE(Database::description(Opening::Missing, "a%2.mdb").contains("a%2.mdb"));
}

// The user would restore an older copy.
TEST_F(DatabaseTest, CallsNoFileDamagedAfterOneFailedRead)
{
    make();
    for (int read = 0; read < 4; ++read) {
        support::failRead(read);
        EXPECT_NE(Database().open(path), Opening::Damaged) << read;
    }
}

// A file from elsewhere may hold more than data.
TEST_F(DatabaseTest, AFileDoesNothingByItself)
{
    Database database;
    database.create(path);
    // The trigger would replace the inserted text, and the view selects from itself without end.
    // Neither may take effect: the row stays as inserted, and the query of V ends in an error.
    database.execute("CREATE TABLE T (C TEXT);"
                     "CREATE TRIGGER R AFTER INSERT ON T BEGIN UPDATE T SET C = 'other'; END;"
                     "CREATE VIEW V AS WITH RECURSIVE N(C) AS (SELECT 1 UNION ALL SELECT C FROM N) "
                     "SELECT C FROM N;");
    database.execute("INSERT INTO T VALUES (?)", {"mine"});
    EXPECT_EQ(database.query("SELECT C FROM T")[1][1], Value("mine"));
    EXPECT_EQ(errorOf([&] { database.query("SELECT C FROM V"); }), Error::Database);

    // The computed column would build 900 million characters for each row read. With such a table
    // in it, the file is refused by open and by attach alike.
    database.execute("CREATE TABLE G (N INTEGER, C TEXT AS (printf('%.*c', 900000000, 'x')))");
    EXPECT_EQ(database.open(path), Opening::Foreign);
    database.create(machine.path("sound.mdb"));
    EXPECT_EQ(database.attach(path, "OTHER"), Opening::Foreign);
}

TEST_F(DatabaseTest, IdleUsersKeepOthersOut)
{
    make();
    const QStringList before = QDir(machine.path("")).entryList();
    Database mine;
    {
        Neighbour other([this] {
            static Database database;
            database.open(path);
        });
        EXPECT_EQ(mine.open(path, Access::Exclusive), Opening::InUse);
        EXPECT_EQ(mine.open(path), Opening::Opened);
        EXPECT_EQ(mine.open(path, Access::ReadOnly), Opening::Opened);
        mine.close();
    }
    {
        Neighbour other([this] {
            static Database database;
            database.open(path, Access::Exclusive);
        });
        EXPECT_EQ(mine.open(path), Opening::InUse);
        EXPECT_EQ(mine.open(path, Access::ReadOnly), Opening::InUse);
    }
    EXPECT_EQ(mine.open(path), Opening::Opened);
    // The second user sits in the same process. Classic POSIX record locks belong to the process
    // and would not keep the two apart by themselves.
    Database second;
    EXPECT_EQ(second.open(path, Access::Exclusive), Opening::InUse);
    EXPECT_EQ(second.open(path), Opening::Opened);
    mine.close();
    second.close();
    EXPECT_EQ(QDir(machine.path("")).entryList(), before);
}

TEST_F(DatabaseTest, AKilledWriterLeavesTheOldContent)
{
    make();
    Neighbour writer([this] {
        static Database database;
        database.open(path);
        database.execute("PRAGMA cache_size = 1"); // so that half of the change reaches the file
        static Transaction change(database);
        database.execute("UPDATE T SET C = ?", {QString(2000, 'x')});
    });
    writer.kill();
    ASSERT_GT(QFileInfo(path + "-journal").size(), 0);
    Database database;
    // Even an opening for reading has to play the journal back first, or the half-written rows
    // would show.
    ASSERT_EQ(database.open(path, Access::ReadOnly), Opening::Opened);
    EXPECT_EQ(count(database), 200);
    EXPECT_EQ(errorOf([&] { database.execute("DELETE FROM T"); }), Error::Database);
}

TEST_F(DatabaseTest, TransactionsNestAndUndoThemselves)
{
    make();
    Database database;
    database.open(path);
    {
        Transaction outer(database);
        database.execute("UPDATE T SET C = 'new' WHERE N <= 50");
        {
            // Ends without commit, so only its own DELETE is undone and the 50 changed rows of
            // outer remain. The inner update then brings them to 60.
            Transaction dropped(database);
            database.execute("DELETE FROM T");
        }
        Transaction inner(database);
        database.execute("UPDATE T SET C = 'new' WHERE N <= 60");
        inner.commit();
        outer.commit();
    }
    EXPECT_EQ(count(database, "new"), 60);
    {
        // The commit of inner is not final as long as the outer one has none. The DELETE is
        // undone, and 200 - 60 = 140 old rows are left.
        Transaction dropped(database);
        Transaction inner(database);
        database.execute("DELETE FROM T");
        inner.commit();
    }
    EXPECT_EQ(count(database), 140);
}

TEST_F(DatabaseTest, AFullDiskUndoesTheWholeTransaction)
{
    make();
    Database database;
    database.open(path);
    // With pages of 4096 bytes, 20 of them hold 81920 bytes, so the text of 100000 characters
    // below cannot fit.
    database.execute("PRAGMA max_page_count = 20");
    {
        Transaction outer(database);
        database.execute("DELETE FROM T WHERE N > 100");
        {
            Transaction inner(database);
            const auto fill = [&] {
                database.execute("INSERT INTO T VALUES (?, ?)", {0, QString(100000, 'x')});
            };
            EXPECT_EQ(errorOf(fill), Error::Database);
        }
        // The failed insert has cost the whole transaction. A DELETE let through now could run
        // outside of any and stay, so every further step is refused until outer ends.
        EXPECT_EQ(errorOf([&] { database.execute("DELETE FROM T"); }), Error::Database);
        EXPECT_EQ(errorOf([&] { Transaction late(database); }), Error::Database);
        EXPECT_EQ(errorOf([&] { outer.commit(); }), Error::Database);
    }
    EXPECT_EQ(count(database), 200);
    EXPECT_EQ(database.execute("DELETE FROM T WHERE N = 1"), 1);
    database.open(path);
    EXPECT_EQ(count(database), 199);
}

// A change that was interrupted leaves its journal beside the file, and the engine would play it
// into the next one of that name.
TEST_F(DatabaseTest, TakesThePlaceOfAFileWithAnInterruptedChange)
{
    make();
    const QByteArray good = bytes(path);
    const QString other = machine.path("other.mdb");
    const auto offer = [&] {
        QFile file(other);
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(good);
    };
    for (const bool damaged : {false, true}) {
        Neighbour writer([this] {
            static Database database;
            database.open(path);
            database.execute("PRAGMA cache_size = 1");
            static Transaction change(database);
            database.execute("UPDATE T SET C = ?", {QString(2000, 'x')});
        });
        writer.kill();
        ASSERT_GT(QFileInfo(path + "-journal").size(), 0);
        // Cut to 100 bytes, the file can no longer be opened as a database, so replace cannot
        // count on the engine to deal with the journal first.
        if (damaged) {
            ASSERT_TRUE(QFile::resize(path, 100));
        }
        offer();
        Database::replace(other, path);
        EXPECT_FALSE(QFileInfo::exists(path + "-journal"));
        Database database;
        ASSERT_EQ(database.open(path), Opening::Opened);
        EXPECT_EQ(database.state(), Database::State::Sound);
        EXPECT_EQ(count(database), 200);
    }
    Database user;
    ASSERT_EQ(user.open(path), Opening::Opened);
    offer();
    EXPECT_EQ(errorOf([&] { Database::replace(other, path); }), Error::FileFailure);
    EXPECT_EQ(errorOf([&] { Database::remove(path); }), Error::FileFailure);

    // Nobody knows whether there is a file that others have open.
    const QString silent = machine.path("silent.mdb");
    ASSERT_TRUE(QFile::link(silent, silent));
    EXPECT_EQ(errorOf([&] { Database::replace(other, silent); }), Error::FileFailure);
    EXPECT_EQ(errorOf([&] { user.copyTo(silent); }), Error::FileFailure);
    EXPECT_EQ(errorOf([&] { Database::remove(silent); }), Error::FileFailure);
}

// The engine itself does not notice: it finds fewer rows, and deletes fewer.
TEST_F(DatabaseTest, MakesWrongIndexesAnew)
{
    Database database;
    database.create(path);
    database.execute("CREATE TABLE T (C TEXT COLLATE SPANISH); CREATE UNIQUE INDEX I ON T (C); "
                     "INSERT INTO T VALUES ('line 1'), ('line 3');");
    support::spoilIndex(path, "I");
    // Opening anew drops what the connection remembers of the file. The search goes through the
    // index I, where the line is missing, and so finds nothing although the row is in the table.
    database.open(path);
    const auto found = [&] { return database.query("SELECT * FROM T WHERE C = 'line 1'").count(); };
    EXPECT_EQ(found(), 0);
    EXPECT_EQ(database.state(), Database::State::WrongIndexes);
    EXPECT_TRUE(database.reindex());
    EXPECT_EQ(database.state(), Database::State::Sound);
    EXPECT_EQ(found(), 1);

    // The same line came in once more meanwhile.
    support::spoilIndex(path, "I");
    database.open(path);
    // The spoiled index does not know the row and lets a second one in. A unique index cannot be
    // built over two equal rows, so reindex answers false and the state stays.
    database.execute("INSERT INTO T VALUES ('line 1')");
    EXPECT_FALSE(database.reindex());
    EXPECT_EQ(database.state(), Database::State::WrongIndexes);
}

// A machine that was away finds its locks gone, and its files without an answer.
TEST_F(DatabaseTest, OpensItsFileAnewWhenTheOldOneAnswersNoMore)
{
    ASSERT_TRUE(letEngineUseServers());
    make();
    Database database;
    database.open(path);
    const auto lose = [this] { support::loseConnection(path); };
    lose();
    EXPECT_EQ(database.state(), Database::State::Sound);
    lose();
    EXPECT_EQ(database.execute("DELETE FROM T WHERE N = 1"), 1);
    {
        // Outside a transaction a statement can be run once the file is open again. Inside one
        // that would lose the earlier steps, so the loss must come out as an error and nothing is
        // deleted.
        Transaction all(database);
        lose();
        EXPECT_EQ(errorOf([&] {
                      database.execute("DELETE FROM T");
                      all.commit();
                  }),
                  Error::Database);
    }
    EXPECT_EQ(count(database), 199);

    lose();
    Database other;
    other.open(path);
    other.execute("DELETE FROM T WHERE N = 2");
    EXPECT_EQ(count(database), 198);
    EXPECT_EQ(Database().open(path, Access::Exclusive), Opening::InUse);

    lose();
    deleteFile(path);
    EXPECT_EQ(database.state(), Database::State::Gone);
}

TEST_F(DatabaseTest, CopiesAndCompactsWhileOpen)
{
    make();
    const QByteArray content = bytes(path);
    Database database;
    ASSERT_EQ(database.open(path), Opening::Opened);
    const QString copy = machine.path("copy.mdb");
    database.copyTo(copy);
    EXPECT_EQ(bytes(copy), content);
    // Copying a file onto itself must not empty it; the last line of the test compares its bytes
    // with those read at the start.
    database.copyTo(path);
    {
        Transaction change(database);
        EXPECT_EQ(errorOf([&] { database.copyTo(copy); }), Error::Database);
    }

    EXPECT_EQ(database.attach(machine.path("missing"), "otra"), Opening::Missing);
    QFile damaged(machine.path("damaged"));
    ASSERT_TRUE(damaged.open(QIODevice::WriteOnly));
    damaged.write(content.first(4096));
    damaged.close();
    EXPECT_EQ(database.attach(damaged.fileName(), "otra"), Opening::Damaged);
    ASSERT_EQ(database.attach(copy, "otra"), Opening::Opened);
    Database second;
    EXPECT_EQ(second.open(copy, Access::Exclusive), Opening::InUse);
    EXPECT_EQ(database.execute("INSERT INTO [otra].T SELECT * FROM main.T"), 200);
    database.detach("otra");
    EXPECT_EQ(second.open(copy, Access::Exclusive), Opening::Opened);
    EXPECT_EQ(count(second), 400);

    const qint64 full = QFileInfo(copy).size();
    second.execute("DELETE FROM T");
    // A DELETE leaves the freed pages in the file; compact is what makes it smaller.
    second.compact();
    second.close();
    EXPECT_LT(QFileInfo(copy).size(), full);
    database.close();
    EXPECT_EQ(bytes(path), content);
}
