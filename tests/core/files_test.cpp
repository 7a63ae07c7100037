#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "platform/core/fileserver.h"
#include "platform/core/folders.h"
#include "platform/core/log.h"
#include "platform/core/numberedfile.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"
#include "tests/support/damage.h"
#include "tests/support/environment.h"

#include <QCoreApplication>
#include <QDir>
#include <QSet>

#include <atomic>
#include <csignal>
#include <sys/stat.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <utime.h>
#include <vector>

using namespace core;

namespace {

int modeOf(const QString &path)
{
    struct stat state;
    return stat(path.toLocal8Bit(), &state) == 0 ? state.st_mode & 0777 : -1;
}

QByteArray contentOf(const QString &path)
{
    return ByteFile(path).readAll();
}

class FilesTest : public support::Test {
protected:
    QString put(const QString &name, const QByteArray &content)
    {
        const QString path = machine.path(name);
        createFolder(folderName(path));
        ByteFile file(path, ByteFile::Mode::Replace);
        file.append(content);
        file.commit();
        return path;
    }

    // Nothing but the files named: no remains of unfinished ones.
    void expectOnly(const QString &folder, const QStringList &names)
    {
        EXPECT_EQ(QDir(machine.path(folder)).entryList(QDir::Files | QDir::Hidden), names);
    }
};

} // namespace

TEST_F(FilesTest, PathsAreFoundInAnySpelling)
{
    const QString file = put("modimp/_tab/F_ENT_200.TXT", "x");
    const QString root = machine.path("") + "/";
    QDir().mkpath(root + "datos/Año");
    QDir().mkpath(root + "datos/AÑO");
    EXPECT_EQ(nativePath(root + "MODIMP\\_TAB\\f_ent_200.txt"), file);
    EXPECT_EQ(nativePath(root + "datos/AÑO"), root + "datos/AÑO");
    EXPECT_EQ(nativePath(root + "datos/an\u0303o/b.txt"), root + "datos/AÑO/b.txt");
    EXPECT_EQ(nativePath(root + "Datos\\Nueva\\Uno.txt"), root + "datos/Nueva/Uno.txt");
    EXPECT_EQ(nativePath(""), "");
    EXPECT_TRUE(fileExists(root + "ModImp\\_tab\\F_Ent_200.txt"));
    EXPECT_FALSE(fileExists(root + "modimp"));
    EXPECT_TRUE(folderExists(root + "MODIMP"));

    QFile odd(root + "a\\b.txt");
    EXPECT_TRUE(odd.open(QFile::WriteOnly));
    EXPECT_EQ(nativePath(odd.fileName()), odd.fileName());
}

TEST(Paths, AreJoinedAndTakenApart)
{
    EXPECT_EQ(joinPath("/datos", "a.txt"), "/datos/a.txt");
    EXPECT_EQ(joinPath("/datos/", "\\a.txt"), "/datos/a.txt");
    EXPECT_EQ(joinPath("", "a.txt"), "a.txt");
    EXPECT_EQ(joinPath("/", "a.txt"), "/a.txt");
    EXPECT_EQ(withSeparator(" /Datos "), "/Datos/");
    EXPECT_EQ(withSeparator("/Datos\\"), "/Datos/");
    EXPECT_EQ(withSeparator(""), "/");
    EXPECT_EQ(fileName("C:\\datos\\a.b.txt"), "a.b.txt");
    EXPECT_EQ(folderName("/datos/a.txt"), "/datos");
    EXPECT_EQ(folderName("/a.txt"), "/");
    EXPECT_EQ(folderName("a.txt"), "");
    EXPECT_EQ(baseName("x.y/a.b.txt"), "a.b");
    EXPECT_EQ(extension("x.y/a"), "");
}

TEST_F(FilesTest, TextsKeepOneCharacterAByte)
{
    const QString path = machine.path("a.txt");
    const QStringList lines = {"Ñandú €", "", " con\ttabulador "};
    writeLines(path, lines);
    appendLine(path, "fin");
    EXPECT_EQ(contentOf(path), "\xD1"
                               "and\xFA \x80\r\n\r\n con\ttabulador \r\nfin\r\n");
    EXPECT_EQ(readLines(path), lines + QStringList{"fin"});

    writeLines(path, {"a", "b"}, LastLineEnd::Omitted);
    EXPECT_EQ(contentOf(path), "a\r\nb");
    for (const QByteArray text : {"a\nb", "a\nb\r", ""}) {
        LastLineEnd last;
        readLines(put("b.txt", text), Encoding::Foreign, &last);
        EXPECT_EQ(last == LastLineEnd::Omitted, text.endsWith('b')) << text.toStdString();
    }
    EXPECT_EQ(linesOf("a\rb\nc\r\n\r\nd"), QStringList({"a", "b", "c", "", "d"}));
    EXPECT_EQ(readLines(put("u.txt", "\xEF\xBB\xBF\xC3\xB1\n"), Encoding::Utf8), QStringList("ñ"));
    EXPECT_THROW(readLines(put("u.txt", "\xF1\n"), Encoding::Utf8), Error);
    for (const char *foreign : {"\xEF\xBB\xBF\xC3\xB1\n", "\xC3\xB1\n", "\xF1\n"})
        EXPECT_EQ(readLines(put("u.txt", foreign), Encoding::Foreign), QStringList("ñ"));
    EXPECT_EQ(readLines(put("u.txt", QByteArray("\xFF\xFE\xF1\0\n\0", 6)), Encoding::Foreign),
              QStringList("ñ"));
    EXPECT_THROW(readLines(machine.path("falta.txt")), Error);
}

TEST_F(FilesTest, AFileStaysUntilTheNextOneIsComplete)
{
    const QString path = put("datos/a.bin", "viejo");
    {
        ByteFile file(path, ByteFile::Mode::Replace);
        file.append("nuevo");
    }
    EXPECT_EQ(contentOf(path), "viejo");
    expectOnly("datos", {"a.bin"});
    EXPECT_THROW(writeLines("/dev/full", {"x"}), Error);
    EXPECT_THROW(writeLines(machine.path("datos"), {"x"}), Error);
}

TEST_F(FilesTest, BytesAreReadInPlace)
{
    ByteFile file(machine.path("a.bin"), ByteFile::Mode::Change);
    file.append("0123456789");
    EXPECT_EQ(file.read(3, 4), "3456");
    EXPECT_THROW(file.read(8, 3), Error);
    EXPECT_THROW(file.read(0, std::numeric_limits<qint64>::max()), Error);
    EXPECT_THROW(file.read(-1, 1), Error);
    file.cut(4);
    file.append(file, 1, 2);
    EXPECT_EQ(file.readAll(), "012312");
}

TEST_F(FilesTest, CopiesReplaceTheTargetAtTheEnd)
{
    const QByteArray content(3'000'000, 'x');
    const QString source = put("a.bin", content);
    const QString target = put("datos/b.bin", "viejo");
    copyFile(source, target);
    EXPECT_EQ(contentOf(target), content);
    EXPECT_EQ(fileTime(target), fileTime(source));
    copyFile(source, machine.path("A.BIN"));
    EXPECT_EQ(fileSize(source), content.size());

    try {
        copyFile(machine.path("falta"), target);
        FAIL();
    } catch (const Error &error) {
        EXPECT_EQ(error.number(), Error::FileNotFound);
        EXPECT_TRUE(error.description().contains(machine.path("falta")));
        EXPECT_TRUE(error.description().contains(target));
    }
    EXPECT_EQ(fileSize(target), content.size());
    try {
        createFile(machine.path("falta/nuevo"));
        FAIL();
    } catch (const Error &error) { // names what the user can find
        EXPECT_TRUE(error.description().contains("'" + machine.path("falta") + "'"));
    }

    moveFile(source, target);
    EXPECT_FALSE(fileExists(source));
    EXPECT_TRUE(deleteFile(target));
    EXPECT_FALSE(deleteFile(target));
    EXPECT_THROW(deleteFile(machine.path("datos")), Error);
}

TEST_F(FilesTest, ListsMatchInAnyLetterCase)
{
    for (const char *name : {"b.S03", "A.s03", "a+b.txt", ".oculto.s03", "sub.s03/x"})
        put(QString("datos/") + name, "");
    const QString folder = machine.path("DATOS");
    EXPECT_EQ(listFiles(folder, "*.S03"), QStringList({"A.s03", "b.S03"}));
    EXPECT_EQ(listFiles(folder, "?+b.*"), QStringList("a+b.txt"));
    EXPECT_EQ(listFiles(folder, "*.*").size(), 3);
    EXPECT_EQ(listFiles(machine.path("falta")).size(), 0);
}

// A link that leads to itself fails like a server that does not answer.
TEST_F(FilesTest, AreOnlyMissingWhenTheSystemSaysSo)
{
    const QString silent = machine.path("silent");
    ASSERT_TRUE(QFile::link(silent, silent));
    EXPECT_THROW(fileMissing(silent), Error);
    put("a.txt", "");
    EXPECT_FALSE(fileMissing(machine.path("A.TXT")));
    for (const QString &none : {QString("b.txt"), QString("a.txt/b"), QString(300, 'x'), QString()})
        EXPECT_TRUE(fileMissing(machine.path(none))) << none.toStdString();

    const QString place = machine.path("place");
    createFolder(place);
    const Medium medium(place);
    deleteFolder(place);
    EXPECT_THROW(medium.check(), Error);
    ASSERT_TRUE(QFile::link(place, place));
    medium.check();
}

TEST_F(FilesTest, BelongToTheirOwner)
{
    EXPECT_EQ(modeOf(put("a.txt", "")), 0600);
    createFolder(machine.path("datos/uno"));
    EXPECT_EQ(modeOf(machine.path("datos/uno")), 0700);
    EXPECT_EQ(modeOf(createTemporaryFile()), 0600);

    const QString shared = machine.path("comun");
    createFolder(shared);
    chmod(shared.toLocal8Bit(), 0770); // as many systems make every folder
    EXPECT_EQ(modeOf(put("comun/propio.txt", "")), 0600);
    chmod(shared.toLocal8Bit(), 02770);
    EXPECT_EQ(modeOf(put("comun/a.txt", "")), 0660);
    createFile(shared + "/b.txt");
    EXPECT_EQ(modeOf(shared + "/b.txt"), 0660);
    createFolder(shared + "/uno");
    EXPECT_EQ(modeOf(shared + "/uno"), 0770);
    EXPECT_THROW(createFolder(machine.path("away/uno"), Above::Required), Error);
    EXPECT_FALSE(folderExists(machine.path("away")));

    const QString open = put("open.txt", "");
    chmod(open.toLocal8Bit(), 0644);
    writeLines(open, {"x"});
    EXPECT_EQ(modeOf(open), 0644);
}

TEST_F(FilesTest, HaveTheirPlaceByRole)
{
    EXPECT_EQ(settingsFolder("JV200_2003"), machine.path("config/jv200/JV200_2003"));
    EXPECT_EQ(workingFolder(), machine.path("data/jv200"));
    EXPECT_TRUE(folderExists(workingFolder()));

    const QString first = createTemporaryFile("_$$");
    EXPECT_NE(createTemporaryFile("_$$"), first);
    EXPECT_TRUE(fileName(first).startsWith("_$$"));
    EXPECT_TRUE(first.startsWith(machine.path("temporary/")));

    machine.installIn("program");
    put("program/valores.txt", "instalado");
    EXPECT_EQ(settingsFile("valores.txt", "LT03"), machine.path("program/valores.txt"));
    const QString own = put("config/jv200/LT03/valores.txt", "propio");
    EXPECT_EQ(settingsFile("valores.txt", "LT03"), own);
}

TEST_F(FilesTest, WhatASuddenEndLeftBehindGoes)
{
    for (const char *name :
         {"jv200-dead01/datos.tmp", "jv200-dead01/.in-use", "jv200-live01/datos.tmp",
          "jv200-begin1/x", "jv200-old001/x", "otro-dead01/x"})
        put(QString("temporary/") + name, "");
    FileLock live;
    ASSERT_TRUE(live.take(machine.path("temporary/jv200-live01/.in-use")));
    const utimbuf longAgo{1'000'000'000, 1'000'000'000};
    utime(machine.path("temporary/jv200-old001").toLocal8Bit(), &longAgo);

    const QString own = temporaryFolder();
    const QStringList left =
        QDir(machine.path("temporary")).entryList(QDir::Dirs | QDir::NoDotAndDotDot);
    EXPECT_EQ(QSet<QString>(left.begin(), left.end()),
              QSet<QString>({fileName(own), "jv200-live01", "jv200-begin1", "otro-dead01"}));
    EXPECT_EQ(temporaryFolder(), own);
}

TEST_F(FilesTest, FaultsAreLoggedInOneLine)
{
    log("Falta\r\nel fichero");
    log("año");
    const QString path = joinPath(settingsFolder(), QCoreApplication::applicationName() + ".log");
    EXPECT_EQ(contentOf(path), "2004-07-01 10:30:00 Falta el fichero\n2004-07-01 10:30:00 año\n");
}

TEST_F(FilesTest, LocksEndWithTheirHolder)
{
    const QString path = machine.path("a.lock");
    FileLock first;
    FileLock second;
    EXPECT_TRUE(first.take(path, FileLock::Kind::Shared));
    EXPECT_TRUE(second.take(path, FileLock::Kind::Shared));
    EXPECT_TRUE(FileLock::heldByAnybody(path));
    first.release();
    EXPECT_TRUE(fileExists(path));
    EXPECT_FALSE(first.take(path));
    second.release();
    EXPECT_FALSE(fileExists(path));
    EXPECT_FALSE(FileLock::heldByAnybody(path));
    EXPECT_TRUE(first.take(path));
    EXPECT_FALSE(second.take(path, FileLock::Kind::Shared));

    const QString silent = machine.path("silent");
    ASSERT_TRUE(QFile::link(silent, silent));
    EXPECT_TRUE(FileLock::heldByAnybody(silent));
}

TEST_F(FilesTest, ALockThatWasLostIsTakenOnceMore)
{
    const QString path = machine.path("a.lock");
    FileLock first;
    FileLock second;
    ASSERT_TRUE(first.take(path));
    EXPECT_TRUE(first.renew());
    support::loseConnection(path);
    EXPECT_TRUE(first.renew());
    EXPECT_FALSE(second.take(path));

    support::loseConnection(path); // and the server does not answer at first
    const QString folder = folderName(path);
    moveFile(folder, folder + ".away");
    EXPECT_FALSE(Steps::silent().run([&] { first.renew(); }));
    moveFile(folder + ".away", folder);
    EXPECT_TRUE(first.renew());
    EXPECT_FALSE(second.take(path));

    support::loseConnection(path);
    ASSERT_TRUE(second.take(path));
    EXPECT_FALSE(first.renew());
}

TEST_F(FilesTest, AReplacementThatWasCutOffLeavesTheOldFile)
{
    const QString folder = machine.path("");
    put("a.txt", "new");
    put(QString(asideOf) + "12-a.txt", "old");
    put(QString(asideOf) + "34-b-c.txt", "old");
    undoReplacements(folder);
    EXPECT_EQ(contentOf(machine.path("a.txt")), "new");
    EXPECT_EQ(contentOf(machine.path("b-c.txt")), "old");
    EXPECT_EQ(listFiles(folder, ".old-*"), QStringList());
}

TEST_F(FilesTest, ComingAndGoingHoldersDoNotRefuseEachOther)
{
    const QString path = machine.path("uso");
    std::atomic<int> refused = 0;
    std::vector<std::thread> users;
    for (int user = 0; user < 8; ++user)
        users.emplace_back([&] {
            for (int i = 0; i < 300; ++i) {
                FileLock lock;
                refused += !lock.take(path, FileLock::Kind::Shared);
            }
        });
    for (std::thread &user : users)
        user.join();
    EXPECT_EQ(refused, 0);
    EXPECT_FALSE(fileExists(path));
}

// Also at the moment when one of them makes the file or its folder.
TEST_F(FilesTest, UsersOfASharedFolderDoNotRefuseEachOther)
{
    if (geteuid() != 0)
        GTEST_SKIP() << "only the administrator can be two users";
    chmod(machine.path("").toLocal8Bit(), 0711);
    const QString shared = machine.path("comun");
    createFolder(shared);
    ASSERT_EQ(chown(shared.toLocal8Bit(), 0, 3000), 0);
    chmod(shared.toLocal8Bit(), 02770);
    pid_t users[2];
    for (int user = 0; user < 2; ++user) {
        users[user] = fork();
        if (users[user] != 0)
            continue;
        if (setgid(3000) != 0 || setuid(3001 + user) != 0 ||
            access(shared.toLocal8Bit(), W_OK) != 0) // the temporary folder is closed to others
            _exit(0);
        const bool good = Steps::silent().run([&] {
            for (int i = 0; i < 500; ++i) {
                const QString folder = joinPath(shared, QString::number(i));
                createFolder(folder);
                FileLock().take(joinPath(folder, "uso"), FileLock::Kind::Shared);
            }
        });
        _exit(good ? 0 : 1);
    }
    for (const pid_t user : users) {
        int status = 0;
        waitpid(user, &status, 0);
        EXPECT_EQ(status, 0);
    }
}

TEST_F(FilesTest, NumbersAreTakenWhileTheirHolderLives)
{
    const NumberedName name = {machine.path("datos"), "U", 4, ".usr"};
    NumberedFile mine;
    EXPECT_FALSE(mine.take(name, 1));
    put("datos/U0001.usr", "resto");

    int ready[2];
    ASSERT_EQ(pipe(ready), 0);
    const pid_t other = fork();
    if (other == 0) {
        NumberedFile theirs;
        const char taken = theirs.take(name, 1) ? 'y' : 'n';
        std::ignore = write(ready[1], &taken, 1);
        pause();
        _exit(0);
    }
    char taken = 0;
    ASSERT_EQ(read(ready[0], &taken, 1), 1);
    EXPECT_EQ(taken, 'y');
    EXPECT_EQ(fileSize(name.path(1)), 0);
    EXPECT_TRUE(NumberedFile::alive(name, 1));
    ASSERT_TRUE(mine.take(name, 1));
    EXPECT_EQ(mine.path(), machine.path("datos/U0002.usr"));

    kill(other, SIGKILL);
    waitpid(other, nullptr, 0);
    close(ready[0]);
    close(ready[1]);
    EXPECT_FALSE(NumberedFile::alive(name, 1));
    ASSERT_TRUE(mine.take(name, 1));
    EXPECT_EQ(mine.code(), "0001");
    mine.releaseAndKeep();
    EXPECT_TRUE(fileExists(name.path(1)));
    EXPECT_FALSE(mine.take({machine.path("datos"), "U", 0, ".usr"}));
}
