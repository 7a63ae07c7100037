#include "main/program/ClsConfInstalacion.h"
#include "main/program/clsGestorRed.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "tests/main/program.h"

#include <QCoreApplication>
#include <QDir>

using core::Database;
using core::joinPath;
using program::clsGestorRed;

class Network : public test::MainProgram {
protected:
    void SetUp() override {} // each test says how the first start is answered

    void startWithoutAnswer()
    {
        program.reset();
        program = std::make_unique<program::Mainbas>();
        started = program->Main();
    }
    void startInTheSharedFolder()
    {
        user.when("INSTALACION", [&] {
            user.click("optRed(1)");
            user.type("Txt", shared);
            user.press("Return");
        });
        startWithoutAnswer();
    }
    QStringList found(const QString &path) const
    {
        return QDir(path).entryList(QDir::AllEntries | QDir::Hidden | QDir::NoDotAndDotDot);
    }
    core::IniFile settings() const { return core::settingsIni("JV200_2003.INI", "JV200_2003"); }

    const QString shared = machine.path("office/returns");
    bool started = false;
};

TEST_F(Network, TheFirstStartAsksUntilTheFolderIsGood)
{
    const QString half = machine.path("half");
    core::createFolder(half);
    core::createFile(half + "/jv200w03.mdb");
    const QString closed = machine.path("closed"); // its catalogue cannot be written
    core::createFolder(closed);
    core::createFile(closed + "/QK03RED.mdb");
    ASSERT_TRUE(QFile::link("/dev/null", closed + "/JV200W03.MDB"));
    const QString file = machine.path("file");
    core::createFile(file);
    const QString lockless = machine.path("lockless"); // no lock can be made there
    core::createFolder(lockless + "/JV200W03.MDB-lock");
    user.when("INSTALACION", [&] {
        EXPECT_EQ(user.focused(), "Cmd(1)");
        EXPECT_FALSE(user.canUse(user.form().control("Txt")));
        user.click("optRed(1)");
        user.click("Cmd(1)");
        EXPECT_EQ(machine.notices.last().text, "Debe especificar la ruta.");
        for (const QString &bad :
             {QString("returns"), QString("smb://server/returns"), QString("//server/returns"),
              QString("\\\\server\\returns"), half, closed, file, lockless}) {
            const int before = machine.notices.count();
            user.type("Txt", bad);
            user.press("Return");
            EXPECT_EQ(machine.notices.count(), before + 1) << bad.toStdString();
            EXPECT_TRUE(machine.notices.last().text.contains(bad));
        }
        EXPECT_TRUE(machine.notices.last().text.contains("JV200W03.MDB-lock' es una carpeta"));
        EXPECT_EQ(found(lockless), QStringList("JV200W03.MDB-lock"));
        EXPECT_EQ(found(half), QStringList("jv200w03.mdb"));
        user.type("Txt", shared + '/');
        user.press("Return");
    });
    startWithoutAnswer();
    ASSERT_TRUE(started);
    EXPECT_EQ(settings().value("Instalacion", "CarpetaRed"), shared);
    EXPECT_EQ(settings().value("Instalacion", "PrimeraVez"), "N");
    EXPECT_EQ(program->strCarpetaTrabajo(), shared);
    EXPECT_EQ(program->strCarpetaSalidas(), shared);
    for (const char *name : {"JV200W03.MDB", "QK03RED.mdb", "DATOS", "_Usuarios/Usuario_0001.TXT"})
        EXPECT_TRUE(QFileInfo::exists(joinPath(shared, name))) << name;

    // The next one is not asked, and replaces nothing.
    const QString file3 = joinPath(shared, "JV200W03.MDB");
    const QDateTime before(QDate(2004, 1, 1), QTime(8, 0));
    program.reset();
    EXPECT_EQ(found(joinPath(shared, "_Usuarios")), QStringList());
    core::fileTime(file3, before);
    core::deleteFile(joinPath(shared, "QK03RED.mdb"));
    startWithoutAnswer();
    EXPECT_TRUE(started);
    EXPECT_EQ(core::fileTime(file3), before);
    EXPECT_TRUE(core::fileExists(joinPath(shared, "QK03RED.mdb")));
}

TEST_F(Network, AnInstallationThatWasCutOffIsCompleted)
{
    core::createFolder(shared);
    core::copyFile(program::strInstalado("JV200W03.MDB"), shared + "/JV200W03.MDB");
    startInTheSharedFolder();
    EXPECT_TRUE(started);
    EXPECT_EQ(program->strCarpetaTrabajo(), shared);
}

TEST_F(Network, ClosingTheQuestionMeansAlone)
{
    user.when("INSTALACION", [&] { user.closeWindow(); });
    startWithoutAnswer();
    EXPECT_TRUE(started);
    EXPECT_EQ(program->strCarpetaTrabajo(), core::workingFolder());
    EXPECT_EQ(program->strCarpetaSalidas(), machine.path("documents"));
    EXPECT_EQ(settings().value("Instalacion", "TipoInstalacion"), "LOCAL");
}

// Nor are they those of somebody who works alone.
TEST_F(Network, SettingsThatCannotBeReadAreNoFirstStart)
{
    const QString file = settings().path();
    ASSERT_TRUE(QFile::link(file, file));
    startWithoutAnswer(); // no window asks
    EXPECT_FALSE(started);
    EXPECT_TRUE(machine.notices.last().text.contains(file));
    EXPECT_THROW(program->strCarpetaSalidas(), core::Error);
}

TEST_F(Network, LoggingOffAnswersNoQuestion)
{
    user.when("INSTALACION", [] {
        QEvent loggedOff(QEvent::Quit);
        QCoreApplication::sendEvent(qApp, &loggedOff);
    });
    startWithoutAnswer();
    EXPECT_FALSE(started);
    EXPECT_EQ(settings().value("Instalacion", "PrimeraVez", "S"), "S");
    EXPECT_THROW(user.form(), core::Error);
}

TEST_F(Network, AShareThatIsNotThereStaysEmpty)
{
    core::createFolder(shared);
    core::createFile(shared + "/QKVX03.MDB"); // letters alone are no installation
    settings().change([&](core::IniContent &content) {
        content.set("Instalacion", "PrimeraVez", "N");
        content.set("Instalacion", "TipoInstalacion", "RED");
        content.set("Instalacion", "CarpetaRed", shared);
    });
    startWithoutAnswer();
    EXPECT_FALSE(started);
    ASSERT_EQ(machine.notices.count(), 1);
    EXPECT_TRUE(machine.notices.last().text.contains(shared));
    EXPECT_EQ(found(shared), QStringList("QKVX03.MDB"));
}

// Below its mount point a file would be found by nobody.
TEST_F(Network, NothingIsFiledInPlaceOfAShareThatHasGone)
{
    startInTheSharedFolder();
    ASSERT_TRUE(started);
    newReturn("200");
    completeReturn();
    ASSERT_TRUE(QDir().rename(shared, machine.path("away")));
    core::createFolder(shared);

    const auto refused = [&](const char *button) {
        user.click(button);
        EXPECT_TRUE(machine.notices.last().text.startsWith("No se ha generado el fichero"));
        EXPECT_EQ(found(shared), QStringList());
    };
    user.when("F_IMPRESORA", [&] { user.click("Cmd(0)"); });
    user.when("frmMsgInformativo", [&] { user.press("Return"); });
    refused("cmd(2)");
    user.when("frmRegMer", [&] {
        user.click("opbTipo(1)");
        user.press("Return");
        user.click("opbModelo(0)");
        user.press("Return, Return");
    });
    refused("cmd(3)");
    QDir().rmdir(shared);
    ASSERT_TRUE(QDir().rename(machine.path("away"), shared));
}

TEST_F(Network, NobodyCopiesWhileAnotherWorks)
{
    start();
    clsGestorRed other;
    ASSERT_TRUE(other.booInicializar(joinPath(program->strCarpetaTrabajo(), "_Usuarios")));
    other.strBD_RED(joinPath(program->strCarpetaTrabajo(), "QK03RED.mdb"));
    EXPECT_TRUE(other.booConectarAccesoCompartido());
    EXPECT_EQ(found(joinPath(program->strCarpetaTrabajo(), "_Usuarios")),
              QStringList({"Usuario_0001.TXT", "Usuario_0002.TXT"}));
    program->bouMain().Ejecutar("GUARDARCOPIA");
    EXPECT_EQ(machine.notices.last().text, program->strMensaje("COPIASEGURIDAD", "1"));
    EXPECT_TRUE(program->objGestorRed().booConectado());
    EXPECT_FALSE(other.booConectarAccesoExclusivo());
    EXPECT_EQ(other.apertura(), Database::Opening::InUse);

    // A folder that has gone is another matter.
    other.strBD_RED(machine.path("gone/QK03RED.mdb"));
    EXPECT_FALSE(other.booConectarAccesoExclusivo());
    EXPECT_EQ(other.apertura(), Database::Opening::Missing);
}

TEST_F(Network, UsersHoldLocks)
{
    core::copyFile(joinPath(core::programFolder(), "_NEW/QK03RED.mdb"), machine.path("RED.mdb"));
    clsGestorRed first;
    auto second = std::make_unique<clsGestorRed>();
    for (clsGestorRed *one : {&first, second.get()}) {
        ASSERT_TRUE(one->booInicializar(machine.path("users")));
        one->strBD_RED(machine.path("RED.mdb"));
        ASSERT_TRUE(one->booConectarAccesoCompartido());
    }
    EXPECT_TRUE(second->booBloquear(" return ", "abc"));
    EXPECT_TRUE(second->booBloquear("RETURN", "ABC"));
    EXPECT_FALSE(first.booBloquear("Return", "Abc"));
    EXPECT_EQ(first.strUsuarioenLinea(), "Usuario_0002.TXT");
    EXPECT_TRUE(second->booBloquear("RETURN", ""));
    second->Desbloquear("RETURN");
    EXPECT_TRUE(first.booBloquear("Return", "Abc"));
    EXPECT_FALSE(first.booBloquear("", "x"));
    second->Desbloquear("return", "abc"); // whoever holds it
    EXPECT_TRUE(second->booBloquear("return", "abc"));
    second.reset();
    EXPECT_TRUE(first.booBloquear("return", "abc"));
    EXPECT_EQ(found(machine.path("users")), QStringList("Usuario_0001.TXT"));
}

TEST_F(Network, CanBeSwitchedOff)
{
    machine.installIn("program");
    core::createFolder(machine.path("program"));
    core::IniFile(machine.path("program/RED.INI")).write("Configuracion Red", "Habilitado", "no");
    clsGestorRed network;
    EXPECT_TRUE(network.booInicializar(machine.path("users")));
    EXPECT_TRUE(machine.notices.last().text.contains("RED.INI"));
    EXPECT_TRUE(network.booConectarAccesoExclusivo());
    EXPECT_TRUE(network.booBloquear("return", "abc"));
    EXPECT_FALSE(core::folderExists(machine.path("users")));
}
