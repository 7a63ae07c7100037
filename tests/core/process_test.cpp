#include "platform/core/archive.h"
#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "platform/core/process.h"
#include "platform/core/textfile.h"
#include "tests/support/environment.h"

#include <sys/stat.h>
#include <unistd.h>

using namespace core;

using ProcessTest = support::Test;

TEST_F(ProcessTest, EndsAreToldApart)
{
    const auto shell = [](const QString &command) {
        return runProgram("/bin/sh", {"-c", command, "a b", "c"});
    };
    EXPECT_TRUE(shell("test \"$0$1\" = 'a bc'").ok());
    EXPECT_EQ(shell("exit 3").exitCode, 3);
    EXPECT_EQ(shell("kill -SEGV $$").how, ProcessEnd::Crashed);
    EXPECT_EQ(runProgram(machine.path("falta")).how, ProcessEnd::NotStarted);
    EXPECT_EQ(runProgram("no-such-program").how, ProcessEnd::NotStarted);
    EXPECT_TRUE(runProgram(" ").ok());
    EXPECT_TRUE(runProgram("sh", {"-c", "test -d temporary"}, machine.path("")).ok());
    EXPECT_TRUE(startProgram("/bin/sh", {"-c", "sleep 1; exit 3"}));
    EXPECT_FALSE(startProgram(machine.path("falta")));
    EXPECT_TRUE(processRunning(getpid()));
    EXPECT_FALSE(processRunning(0));
}

TEST_F(ProcessTest, DocumentsAreOpenedByTheDesktop)
{
    const QByteArray before = qgetenv("PATH");
    const QString document = machine.path("a.txt");
    writeLines(document, {"x"});
    qputenv("PATH", machine.path("").toLocal8Bit());
    EXPECT_EQ(openDocument(document), Opened::NoProgram);

    const QString opener = machine.path("xdg-open");
    writeLines(opener, {});
    chmod(opener.toLocal8Bit(), 0700);
    const struct {
        int code;
        Opened answer;
    } cases[] = {{0, Opened::Yes}, {3, Opened::NoProgram}, {4, Opened::Failed}};
    for (const auto &[code, answer] : cases) {
        ByteFile script(opener, ByteFile::Mode::Replace);
        script.append(QString("#!/bin/sh\ntest \"$1\" = '%1' || exit 1\nexit %2\n")
                          .arg(document)
                          .arg(code)
                          .toUtf8());
        script.commit();
        EXPECT_EQ(openDocument(machine.path("A.TXT")), answer);
    }
    EXPECT_EQ(openDocument(machine.path("falta.txt")), Opened::Missing);
    EXPECT_EQ(openDocument("https://example.org"), Opened::Failed);
    qputenv("PATH", before);
}

class ArchiveTest : public support::Test {
protected:
    ArchiveTest()
    {
        createFolder(machine.path("uno"));
        writeLines(machine.path("uno/Año.txt"), {"uno"});
        ByteFile(machine.path("vacio.bin"), ByteFile::Mode::Change);
    }

    const QString path = machine.path("copia.zip");
    const QStringList files = {machine.path("uno/AÑO.TXT"), machine.path("vacio.bin")};
};

TEST_F(ArchiveTest, ComesBackAsItWas)
{
    for (const char *password : {"", "contraseña"}) {
        packFiles(path, files, password);
        const Archive archive(path, password);
        EXPECT_EQ(archive.names(), QStringList({"Año.txt", "vacio.bin"}));
        archive.extract(0, machine.path("b.txt"));
        archive.extract(1, machine.path("c.txt"));
        EXPECT_EQ(readLines(machine.path("b.txt")), QStringList("uno"));
        EXPECT_EQ(fileSize(machine.path("c.txt")), 0);
        EXPECT_THROW(archive.extract(2, machine.path("d.txt")), Error);
        EXPECT_FALSE(fileExists(machine.path("d.txt")));
    }
    EXPECT_THROW(Archive(path).extract(0, machine.path("d.txt")), Error);
    EXPECT_THROW(Archive(path, "otra").extract(0, machine.path("d.txt")), Error);
    EXPECT_EQ(listFiles(machine.path("temporary"), "zip*").size(), 0);
}

TEST_F(ArchiveTest, StaysWhenTheNextOneFails)
{
    packFiles(path, files);
    const QByteArray before = ByteFile(path).readAll();
    EXPECT_THROW(packFiles(path, files + QStringList(machine.path("falta"))), Error);
    EXPECT_THROW(packFiles(path, files + files), Error);
    EXPECT_EQ(ByteFile(path).readAll(), before);
}

TEST_F(ArchiveTest, RefusesWhatIsDamaged)
{
    packFiles(path, files);
    ByteFile archive(path, ByteFile::Mode::Change);
    archive.cut(archive.length() - 10);
    EXPECT_THROW(Archive{path}, Error);
    archive.cut(0);
    EXPECT_THROW(Archive{path}, Error);
    EXPECT_THROW(Archive{machine.path("falta.zip")}, Error);
}

TEST_F(ArchiveTest, UnpacksNoMoreThanItTellsAndNoMoreThanTheDiskBears)
{
    packFiles(path, files);
    const QByteArray sound = ByteFile(path).readAll();
    const auto refuse = [](QByteArrayView beginning) {
        if (beginning.startsWith("uno"))
            throw Error(Error::FileFailure);
    };
    EXPECT_THROW(Archive(path).extract(0, machine.path("a.txt"), refuse), Error);
    const qsizetype told = sound.indexOf("PK\1\2") + 24; // how long the first entry is
    for (const QByteArray &size : {QByteArray("\1\0\0\0", 4), QByteArray("\0\0\0\x40", 4)}) {
        ByteFile archive(path, ByteFile::Mode::Replace);
        archive.append(QByteArray(sound).replace(told, 4, size));
        archive.commit();
        EXPECT_THROW(Archive(path).extract(0, machine.path("a.txt")), Error);
        EXPECT_FALSE(fileExists(machine.path("a.txt")));
    }
}
