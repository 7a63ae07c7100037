/*
 * Checks that returns packed into a copy come back whole, and that a copy that fails, is killed or
 * is spoiled harms neither the older copy nor the folder of returns. The helper copy runs
 * CopiaNueva in its order: Empezar, Guardar for each return, Terminar. LeerLista then reads the
 * list, and restore hands one entry to Recuperada, whose Colocar writes into the folder of
 * returns. Refusals arrive as core::Error, and faultOf turns them into text, empty when there was
 * no fault.
 */
#include "backup/copia.h"
#include "platform/core/archive.h"
#include "platform/core/bytefile.h"
#include "platform/core/database.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/core/textfile.h"
#include "tests/support/damage.h"
#include "tests/support/environment.h"

#include <QFile>
#include <QTemporaryDir>

#include <filesystem>
#include <sys/stat.h>

using backup::CopiaNueva;
using backup::Declaracion;
using backup::Recuperada;
using core::joinPath;

class Copies : public support::Test {
protected:
    void SetUp() override { core::createFolder(data); }

    // A return of a company in the folder of returns.
    Declaracion make(const QString &file, const QString &company) const
    {
        const QString path = joinPath(data, file);
        // A second call for the same name begins again from the blank file, so the key 1 is free.
        // The test of the interrupted exchange makes 2003CCCC.S03 twice and rests on this.
        core::copyFile(joinPath(core::programFolder(), "_NEW/NEW.MDB"), path);
        core::Database database;
        database.open(path);
        database.execute("INSERT INTO PARTIDAS (CONTADORPARTIDA, VALOR) VALUES (1, ?)", {company});
        return {0, "B24681355", company, "200", file};
    }
    QString companyOf(const QString &file) const
    {
        core::Database database;
        EXPECT_EQ(database.open(joinPath(data, file), core::Database::Access::ReadOnly),
                  core::Database::Opening::Opened);
        return database.query("SELECT VALOR FROM PARTIDAS WHERE CONTADORPARTIDA = 1")[1][1]
            .toText();
    }
    // When a step throws, made is destroyed without Terminar having ended. The tests of failed
    // copies reach the clean-up this way.
    void copy(const std::vector<Declaracion> &returns) const
    {
        CopiaNueva made(folder);
        made.Empezar();
        for (const Declaracion &one : returns)
            made.Guardar(one, data);
        made.Terminar();
    }
    void restore(const Declaracion &one) const { Recuperada(folder, one, data).Colocar(); }
    QString faultOf(const std::function<void()> &work) const
    {
        try {
            work();
            return {};
        } catch (const core::Error &error) {
            return error.description();
        }
    }

    const QString data = machine.path("DATOS");
    const QString folder = machine.path("SOC2003.SG");
};

TEST_F(Copies, HoldEachReturnByteForByteWithItsTime)
{
    // With an odd second, a time stored in steps of two seconds would come back changed and fail
    // the comparison below.
    const QDateTime before(QDate(2004, 6, 1), QTime(9, 30, 11));
    const auto first = make("2003ABCD.S03", "TALLERES PEÑA SA");
    const auto second = make("2003 LARGO NOMBRE.S03", "OTRA");
    core::fileTime(joinPath(data, first.strFichero), before);
    const QByteArray bytes = core::ByteFile(joinPath(data, first.strFichero)).readAll();
    copy({first, second});

    const auto list = backup::LeerLista(folder);
    EXPECT_EQ(list.intNumFiles, 2);
    EXPECT_EQ(list.strFecha + ' ' + list.strHora, "01/07/2004 10:30:00");
    ASSERT_EQ(list.declaraciones.size(), 2u);
    EXPECT_EQ(list.declaraciones[0].strNombre, "TALLERES PEÑA SA");
    // The list holds the Ñ as the one byte D1. The literal is split behind it because a
    // hexadecimal escape runs on through all hexadecimal digits, and would take the A of PEÑA into
    // the number.
    EXPECT_TRUE(core::ByteFile(joinPath(folder, "LISTA03.INI"))
                    .readAll()
                    .contains("Nombre=TALLERES PE\xD1"
                              "A SA\r\n"));

    for (const auto &one : {first, second})
        core::deleteFile(joinPath(data, one.strFichero));
    for (const auto &one : list.declaraciones)
        restore(one);
    EXPECT_EQ(core::ByteFile(joinPath(data, first.strFichero)).readAll(), bytes);
    EXPECT_EQ(core::fileTime(joinPath(data, first.strFichero)), before);
    EXPECT_EQ(companyOf(second.strFichero), "OTRA");
    // The blank sorts before the A, hence the second return first. The exact list also shows that
    // restoring left no working file behind.
    EXPECT_EQ(core::listFiles(data), QStringList({second.strFichero, first.strFichero}));
}

TEST_F(Copies, TheOlderOneStaysUntilTheNewOneIsWhole)
{
    const auto good = make("2003GOOD.S03", "BUENA");
    copy({good});
    auto damaged = make("2003DAMA.S03", "MALA");
    {
        core::ByteFile file(joinPath(data, damaged.strFichero), core::ByteFile::Mode::Change);
        const qint64 length = file.length();
        // The second half becomes x while the length stays: 5 bytes would be cut to 2 and get 3
        // back. A comparison of sizes alone would not notice the damage.
        file.cut(length / 2);
        file.append(QByteArray(length - length / 2, 'x'));
    }
    EXPECT_TRUE(faultOf([&] { copy({good, damaged}); }).contains("2003DAMA.S03"));
    EXPECT_EQ(backup::LeerLista(folder).intNumFiles, 1);
    EXPECT_EQ(core::listFolders(machine.path("")).filter("SOC2003"), QStringList("SOC2003.SG"));
    core::deleteFile(joinPath(data, good.strFichero));
    restore(backup::LeerLista(folder).declaraciones[0]);
    EXPECT_EQ(companyOf(good.strFichero), "BUENA");
}

TEST_F(Copies, ReplaceTheFilesOfTheOlderOneAlone)
{
    const std::vector<Declaracion> returns{make("2003ABCD.S03", "UNA"),
                                           make("2003EFGH.S03", "DOS")};
    const QString elsewhere = machine.path("soporte");
    core::createFolder(elsewhere);
    // The second round reaches the folder through a symbolic link. The copy must write into its
    // target and leave the link in place, hence five files in elsewhere then and none in the first
    // round.
    for (const bool link : {false, true}) {
        core::deleteFolder(folder);
        if (link) {
            ASSERT_TRUE(QFile::link(elsewhere, folder));
        }
        copy(returns);
        // File9.pkw has the form of an archive name, but the older list names only File1.pkw and
        // File2.pkw. So it stays like the other foreign files, while File2.pkw goes because the
        // new copy holds one return.
        for (const char *mine : {"factura.pdf", "File9.pkw", "2003ABCD.S03"})
            core::createFile(joinPath(folder, mine));
        core::createFolder(joinPath(folder, "mine"));
        copy({returns[1]});
        EXPECT_EQ(core::listFiles(folder), QStringList({"2003ABCD.S03", "factura.pdf", "File1.pkw",
                                                        "File9.pkw", "LISTA03.INI"}));
        EXPECT_EQ(core::listFolders(folder), QStringList("mine"));
        EXPECT_EQ(core::listFiles(elsewhere).size(), link ? 5 : 0);
        EXPECT_EQ(backup::LeerLista(folder).declaraciones[0].strNombre, "DOS");
        restore(backup::LeerLista(folder).declaraciones[0]);
    }
}

// Each case is what a program that was killed leaves behind.
TEST_F(Copies, AnInterruptedExchangeIsEndedByTheNextRun)
{
    const QString made = joinPath(folder, "COPIA.NUEVA");
    const auto prepare = [&](const char *company, const QStringList &files, const char *place) {
        std::vector<Declaracion> returns;
        for (const QString &file : files)
            returns.push_back(make(file, company));
        copy(returns);
        core::moveFile(folder, machine.path(place));
    };
    // The two copies differ in number and order: File1.pkw holds 2003AAAA.S03 in the old one and
    // 2003CCCC.S03 in the new one. An old list read with new archives would therefore be noticed.
    prepare("OLD", {"2003AAAA.S03", "2003BBBB.S03", "2003CCCC.S03"}, "old");
    prepare("NEW", {"2003CCCC.S03", "2003BBBB.S03"}, "new");
    const auto put = [&](const char *place, const QString &target) {
        std::filesystem::copy(machine.path(place).toStdString(), target.toStdString());
    };
    const auto move = [&](const char *file) {
        core::moveFile(joinPath(made, file), joinPath(folder, file));
    };
    // After the first, the steps follow the order of the exchange: archives move up, the surplus
    // File3.pkw goes, and the list moves last. Until then LISTA03.INI inside COPIA.NUEVA marks the
    // new copy as whole, and without it the old copy still counts.
    const std::function<void()> steps[] = {
        [&] { core::deleteFile(joinPath(made, "LISTA03.INI")); }, // not even whole
        [] {},
        [&] { move("File1.pkw"); },
        [&] { move("File2.pkw"); },
        [&] { core::deleteFile(joinPath(folder, "File3.pkw")); },
        [&] { move("LISTA03.INI"); },
    };
    for (std::size_t last = 0; last < std::size(steps); ++last)
        for (const bool fixed : {false, true}) { // as on a medium that cannot be written
            SCOPED_TRACE(last);
            core::deleteFolder(folder);
            put("old", folder);
            put("new", made);
            // last > 0 turns into 0 or 1: with last 0 only the deletion of the list runs, with
            // last 3 the steps 1, 2 and 3 run in turn, leaving both archives moved and File3.pkw
            // still there.
            for (std::size_t step = last > 0; step <= last; ++step)
                steps[step]();

            core::FileLock busy;
            // Holding this lock keeps the search from ending the exchange, so the copy must be
            // readable as it lies.
            ASSERT_TRUE(!fixed || busy.take(folder + ".NUEVA-lock"));
            const QString found = backup::strBuscarCopia(machine.path(""), "SOC2003.SG");
            EXPECT_EQ(backup::strBuscarCopia(folder, "SOC2003.SG"), found);
            const auto list = backup::LeerLista(found).declaraciones;
            EXPECT_EQ(list.size(), last == 0 ? 3u : 2u);
            for (const Declaracion &one : list) {
                Recuperada(found, one, data).Colocar();
                EXPECT_EQ(companyOf(one.strFichero), last == 0 ? "OLD" : "NEW");
            }
            busy.release();
            // Constructing a CopiaNueva is enough to end the exchange: afterwards only the
            // archives and the list remain, 3 + 1 or 2 + 1 files, and COPIA.NUEVA is gone.
            EXPECT_TRUE(CopiaNueva(folder).booExisteAnterior());
            EXPECT_EQ(core::listFiles(folder).size(), last == 0 ? 4 : 3);
            EXPECT_EQ(core::listFolders(folder), QStringList());
        }
    // A first one that was given up leaves nothing, and one that was killed does no harm.
    core::deleteFolder(folder);
    CopiaNueva(folder).Empezar();
    EXPECT_FALSE(core::folderExists(folder));
    core::createFolder(made);
    CopiaNueva next(folder);
    EXPECT_FALSE(next.booExisteAnterior());
    next.Empezar();
}

TEST_F(Copies, HoldNoReturnWithWrongIndexesButBringOneBackRepaired)
{
    const auto mine = make("2003MINE.S03", "MÍA");
    const QString path = joinPath(data, mine.strFichero);
    copy({mine});
    support::spoilIndex(path, "PARTIDAS 1");
    EXPECT_TRUE(faultOf([&] { copy({mine}); }).contains("ábralo una vez"));

    // A copy made before anybody looked.
    const QDateTime before(QDate(2004, 6, 1), QTime(9, 30, 11));
    core::fileTime(path, before);
    // Packing the file directly avoids the check that has just refused it, so the archive really
    // holds the wrong index.
    core::packFiles(joinPath(folder, "File1.pkw"), {path});
    Recuperada back(folder, backup::LeerLista(folder).declaraciones[0], data);
    // The answer is there before Colocar, so the repair belongs to the constructor. The repaired
    // file still gets the old time, and the last copy shows that it passes the check again.
    EXPECT_TRUE(back.booReparada());
    back.Colocar();
    EXPECT_EQ(core::fileTime(path), before);
    copy({mine});
}

TEST_F(Copies, OnlyOneIsMadeInAPlaceAndOnlyWhereItBegan)
{
    const auto one = make("2003ABCD.S03", "UNA");
    const QString there = machine.path("soporte");
    const QString elsewhere = machine.path("debajo");
    core::createFolder(elsewhere);
    // /dev/shm is a file system in memory on Linux, so it serves as a second medium. Without it
    // the link leads to elsewhere, both device numbers agree, and the rest of the test is skipped.
    const QTemporaryDir medium("/dev/shm/XXXXXX");
    ASSERT_TRUE(QFile::link(medium.isValid() ? medium.path() : elsewhere, there));
    CopiaNueva made(there + "/SOC2003.SG");
    EXPECT_TRUE(faultOf([&] { CopiaNueva(there + "/SOC2003.SG"); }).contains("Otro usuario"));
    made.Empezar();
    made.Guardar(one, data);
    struct stat a;
    struct stat b;
    if (stat(there.toLocal8Bit(), &a) != 0 || stat(elsewhere.toLocal8Bit(), &b) != 0 ||
        a.st_dev == b.st_dev)
        GTEST_SKIP() << "there is no second medium";
    // It is taken away, and the bare folder shows.
    QFile::remove(there);
    // The path stays the same but now leads to another device. Empezar and Terminar must both
    // notice, or the copy would land in the folder that shows in place of the medium.
    ASSERT_TRUE(QFile::link(elsewhere, there));
    for (const auto &step : {&CopiaNueva::Empezar, &CopiaNueva::Terminar})
        EXPECT_TRUE(faultOf([&] { (made.*step)(); }).contains("desconectado"));
    EXPECT_EQ(core::listFolders(elsewhere), QStringList());
}

TEST_F(Copies, OnlyAWholeReturnOfThatNameIsRestored)
{
    const auto mine = make("2003MINE.S03", "MÍA");
    const auto other = make("2003OTHE.S03", "OTRA");
    copy({mine, other});
    const QString archive = joinPath(folder, "File1.pkw");
    const QByteArray packed = core::ByteFile(archive).readAll();
    const auto write = [&](const QByteArray &bytes) {
        core::ByteFile file(archive, core::ByteFile::Mode::Replace);
        file.append(bytes);
        file.commit();
    };
    const auto pack = [&](const QStringList &files, const QString &password = {}) {
        core::packFiles(archive, files, password);
    };
    const QString text = machine.path("2003MINE.S03");
    core::writeLines(text, {"no return"});
    QByteArray flipped = packed;
    flipped[packed.size() / 2] = static_cast<char>(~flipped[packed.size() / 2]);
    // A name of the same length in place of the right one.
    const auto named = [&](const QByteArray &name) {
        // The three names used have 12 characters like 2003MINE.S03, so lengths and positions
        // stored in the archive stay right and the name alone is wrong.
        return QByteArray(packed).replace("2003MINE.S03", name);
    };
    const std::function<void()> cases[] = {
        [&] { write(flipped); },
        [&] { write(packed.first(packed.size() / 2)); },
        [&] { write({}); },
        [&] { core::copyFile(joinPath(folder, "File2.pkw"), archive); },
        [&] { pack({joinPath(data, "2003MINE.S03")}, "secret"); },
        [&] {
            pack({joinPath(data, "2003MINE.S03"), joinPath(data, "2003OTHE.S03")});
        },
        [&] { pack({text}); },
        [&] { write(named("../../XX.S03")); },
        [&] { write(named("/etc/XXX.S03")); },
        [&] { write(named("C:\\XXXXX.S03")); },
        [&] { core::deleteFile(archive); },
    };
    const Declaracion listed = backup::LeerLista(folder).declaraciones[0];
    int n = 0;
    for (const auto &spoil : cases) {
        spoil();
        EXPECT_NE(faultOf([&] { restore(listed); }), "") << n;
        // Also when the list tells the same name.
        EXPECT_EQ(companyOf("2003MINE.S03"), "MÍA") << n;
        EXPECT_EQ(core::listFiles(data).size(), 2) << n++;
    }
    // List and archive agree on the bad name here, so comparing the two cannot be what refuses it.
    for (const char *name : {"../../XX.S03", "C:\\XXXXX.S03"}) {
        write(named(name));
        EXPECT_NE(faultOf([&] { restore({1, {}, {}, {}, name}); }), "");
    }
    EXPECT_EQ(core::listFiles(machine.path("")), QStringList("2003MINE.S03"));
}

TEST_F(Copies, ADamagedReturnIsReplacedAndOneInUseIsNot)
{
    const auto mine = make("2003MINE.S03", "MÍA");
    copy({mine});
    const Declaracion listed = backup::LeerLista(folder).declaraciones[0];
    const QString path = joinPath(data, "2003MINE.S03");
    core::writeLines(path, {"damaged"});
    // A journal left beside the restored file could be played into it at the next opening, so
    // Colocar has to remove it as well.
    core::writeLines(path + "-journal", {"of an interrupted save"});
    restore(listed);
    EXPECT_EQ(companyOf("2003MINE.S03"), "MÍA");
    EXPECT_EQ(core::listFiles(data), QStringList("2003MINE.S03"));

    core::Database open;
    ASSERT_EQ(open.open(path), core::Database::Opening::Opened);
    EXPECT_TRUE(faultOf([&] { restore(listed); }).contains("en uso"));
}

TEST_F(Copies, AListShowsTheReturnsThatItNames)
{
    core::createFolder(folder);
    // The sections begin at 3, the count claims 99999, and [File4] has no Fichero. The count is
    // handed on as written, [File4] is passed over, and the archive name comes from the section
    // number 3, not from the place 0 in the vector.
    core::writeLines(joinPath(folder, "LISTA03.INI"),
                     {"[General]", "Archivos=99999", "[File3]", "Nif=B24681355",
                      "Fichero=2003ABCD.S03", "[File4]", "Nif=A"});
    const auto list = backup::LeerLista(folder);
    EXPECT_EQ(list.intNumFiles, 99999);
    ASSERT_EQ(list.declaraciones.size(), 1u);
    EXPECT_EQ(list.declaraciones[0].strArchivo(), "File3.pkw");
}

// A new copy takes the places of the archives that its list does not name.
TEST_F(Copies, AListThatCannotBeReadIsNoEmptyOne)
{
    core::createFolder(folder);
    const QString list = joinPath(folder, "LISTA03.INI");
    // A missing list is no fault, for a first copy has none yet. The link to itself below exists
    // but cannot be followed, and must count as a fault.
    EXPECT_EQ(faultOf([&] { backup::LeerLista(folder); }), "");
    ASSERT_TRUE(QFile::link(list, list));
    EXPECT_NE(faultOf([&] { backup::LeerLista(folder); }), "");
}
