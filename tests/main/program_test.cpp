#include "main/catalogue/ficheros.h"
#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/return-window/clsGestorErrores.h"
#include "models/return/partidas.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/windows/controls.h"
#include "tests/main/program.h"
#include "tests/support/damage.h"

#include <QDir>
#include <QFile>

#include <csignal>
#include <functional>

using core::Answer;
using Program = test::MainProgram;

TEST_F(Program, RefusesASecondStart)
{
    EXPECT_FALSE(program::Mainbas().Main());
    EXPECT_EQ(machine.notices.last().text, "Error iniciando la aplicación.\r\n"
                                           "Posiblemente la aplicación ya esté ejecutándose.");
    EXPECT_EQ(machine.notices.last().title, "Impuesto sobre Sociedades - Modelo 200/201");
    EXPECT_EQ(user.form().name(), "frmMain");
    user.press("Alt+U, I, E"); // Utilidades, Idioma, Euskera
    EXPECT_FALSE(program::Mainbas().Main());
    EXPECT_EQ(machine.notices.last().title, "Sozietateen gaineko Zerga - 200/201 eredua");
}

using Start = support::Test;

// Else good returns would seem damaged.
TEST_F(Start, AsksForANewInstallationWhenItsTablesAreDamaged)
{
    const QString installed = core::programFolder();
    for (const char *tables : {"JV200R03.MDB", "_NEW/JV200W03.MDB", "_NEW/QK03RED.mdb",
                               "_NEW/QKVX03.MDB", "_NEW/NEW.MDB", "_PGC/LT03.MDB"}) {
        const QString copy = machine.path(QString("program/") + tables);
        core::createFolder(core::folderName(copy));
        core::copyFile(core::joinPath(installed, tables), copy);
    }
    machine.installIn("program");
    support::spoilTable(machine.path("program/JV200R03.MDB"), "ListasValores");
    core::settingsIni("JV200_2003.INI", "JV200_2003").write("Instalacion", "PrimeraVez", "N");
    EXPECT_FALSE(program::Mainbas().Main());
    ASSERT_EQ(machine.notices.count(), 1);
    EXPECT_TRUE(machine.notices.last().text.contains("JV200R03.MDB' está dañado"));
    EXPECT_TRUE(machine.notices.last().text.contains("vuelva a instalarlo"));
}

TEST_F(Program, KeepsTheLanguageForTheNextStart)
{
    user.press("Alt+U, I, E"); // Utilidades, Idioma, Euskera
    for (int run = 1; run <= 2; ++run) {
        const program::frmMain &main = program->bouMain().ventana();
        EXPECT_EQ(main.control("mnuOpcion", 0).caption(), "&Aitorpena");
        EXPECT_TRUE(main.caption().startsWith("Sozietateen gaineko Zerga"));
        start();
    }
}

class Return : public test::MainProgram {
protected:
    void SetUp() override
    {
        MainProgram::SetUp();
        newReturn("201");
        path = program->objControlMain().objWBD()->strOrigenDatos();
        company().strValor("APEL_NOM", "Talleres Ardenia, SA");
    }
    QString path;
};

TEST_F(Return, IsSavedClosedAndOpenedAgainFromTheRecentOnes)
{
    user.click("cmd(0)");
    user.press("Alt+D, C");                               // Declaración, Cerrar
    EXPECT_EQ(user.form().name(), "frmDeclaracionLista"); // where it was made
    EXPECT_FALSE(program->objControlMain().booAbierta());
    user.press("Escape");
    EXPECT_EQ(user.read("mnuDeclaracion(2)"), "&1.- Talleres Ardenia, SA");

    program->bouMain().Ejecutar("ABRIR_MENU_01");
    EXPECT_EQ(user.form().name(), "frmDeclaracion");
    EXPECT_EQ(user.read("pnlDato(1)"), "Talleres Ardenia, SA");
    EXPECT_EQ(machine.notices.count(), 0);
    user.press("Alt+D, C");
    EXPECT_EQ(user.form().name(), "frmMain");
}

TEST_F(Return, IsChosenInTheListThatFollowsItAlsoWithoutAName)
{
    user.click("cmd(0)");
    user.press("Alt+D, C");
    newReturn("200"); // nothing tells whose it is
    const QString file = core::fileName(program->objControlMain().objWBD()->strOrigenDatos());
    user.press("Alt+D, C");
    ASSERT_EQ(user.form().name(), "frmDeclaracionLista");
    const auto &list = user.form().control<windows::Table>("lsv");
    EXPECT_EQ(list.selected(), list.find(file));
}

TEST_F(Return, KeepsItsFileWhenItWasOnlyLookedAt)
{
    const auto content = [this] {
        QFile file(path);
        EXPECT_TRUE(file.open(QFile::ReadOnly));
        return file.readAll();
    };
    user.press("Alt+D, C");
    QByteArray before = content();
    program->bouMain().Ejecutar("ABRIR_MENU_01");
    user.press("Alt+D, C");
    EXPECT_EQ(content(), before);

    program->bouMain().Ejecutar("ABRIR_MENU_01");
    company().strValor("APEL_NOM", "Talleres Ardenia, SL");
    user.press("Alt+D, C");
    EXPECT_NE(content(), before);
}

TEST_F(Return, StaysOpenWhenItCannotBeSaved)
{
    program->objControlMain().objWBD()->intSQLEjecutar(
        "CREATE INDEX REFUSES ON PARTIDAS (json('no' || VALOR)) "
        "WHERE VALOR = 'Talleres Ardenia, SA'");
    user.click("cmd(0)");
    ASSERT_EQ(machine.notices.count(), 1);
    EXPECT_TRUE(machine.notices.last().text.startsWith("La declaración no se ha podido guardar."));
    for (const char *command : {"CERRAR-DECLARACION", "SALIR"}) {
        machine.notices.answer(Answer::Yes);
        program->bouMain().Ejecutar(command);
        EXPECT_EQ(user.form().name(), "frmDeclaracion");
        EXPECT_EQ(company().strValor("APEL_NOM"), "Talleres Ardenia, SA");
    }
    EXPECT_TRUE(user.form().control("lblSinGuardar").visible());
    machine.notices.answer(Answer::Closed);
    user.closeWindow();
    EXPECT_EQ(user.form().name(), "frmDeclaracion");

    machine.notices.answer(Answer::No);
    user.closeWindow();
    EXPECT_FALSE(program->objControlMain().booAbierta());
    EXPECT_EQ(program->bouMain().ventana().Estado(), windows::espCancelado);
}

TEST_F(Return, GoesOnInANewFileWhenItsOwnIsGoneOrDamaged)
{
    const struct {
        const char *what;
        bool damaged;
        std::function<void(const QString &)> damage;
    } cases[] = {
        {"deleted", false, [](const QString &file) { core::deleteFile(file); }},
        {"overwritten", true,
         [](const QString &file) {
             QFile text(file);
             ASSERT_TRUE(text.open(QIODevice::WriteOnly));
             text.write("no return");
         }},
        {"with an index that its rows do not allow", true,
         [](const QString &file) {
             core::Database base;
             ASSERT_EQ(base.open(file), core::Database::Opening::Opened);
             for (const char *sql :
                  {"CREATE TABLE TWICE (A)", "CREATE INDEX ONCE ON TWICE (A)",
                   "INSERT INTO TWICE VALUES (1), (1)", "PRAGMA writable_schema = ON",
                   "UPDATE sqlite_schema SET sql = 'CREATE UNIQUE INDEX ONCE ON TWICE (A)' "
                   "WHERE name = 'ONCE'",
                   "CREATE TABLE LAST (A)"}) // tells the others to look
                 base.execute(sql);
         }},
        {"damaged where it holds nothing yet", true,
         [](const QString &file) { support::spoilTable(file, "SOCIOS"); }},
        {"damaged where it says what its tables are", true,
         [](const QString &file) {
             QFile bytes(file);
             ASSERT_TRUE(bytes.open(QIODevice::ReadWrite));
             ASSERT_TRUE(bytes.seek(bytes.readAll().lastIndexOf("CREATE TABLE [SOCIOS]")));
             bytes.write("xxx");
         }},
        {"changed by another user, and here", false,
         [this](const QString &file) {
             core::Database base;
             ASSERT_EQ(base.open(file), core::Database::Opening::Opened);
             catalogue::GrabarPartida(base, models::partida::APEL_NOM, "Talleres Brezo, SA");
             company().strValor("TELEFONO", "943112233");
         }},
        {"another one", false,
         [](const QString &file) {
             core::copyFile(catalogue::strPlantilla(), file + ".other");
             core::moveFile(file + ".other", file);
         }},
    };
    for (const auto &[what, damaged, damage] : cases) {
        const QString before = program->objControlMain().objWBD()->strOrigenDatos();
        damage(before);
        machine.notices.clear();
        machine.notices.answer(Answer::Yes);
        user.click("cmd(0)");
        EXPECT_EQ(machine.notices.count(), 1) << what;
        const QString after = program->objControlMain().objWBD()->strOrigenDatos();
        EXPECT_NE(after, before);
        EXPECT_TRUE(machine.notices.last().text.contains(core::fileName(after)));
        EXPECT_EQ(user.read("lblDato(26)"), "Guardada a las 10:30:00 en " + after);
        program->objGestorDeclaraciones().Refresh();
        const auto row = program->objGestorDeclaraciones().objDeclaracion(core::fileName(after));
        ASSERT_TRUE(row) << what;
        EXPECT_EQ(row->strValor("NOMBRE"), "Talleres Ardenia, SA");
        EXPECT_EQ(program->bouMain().strUltima(), core::fileName(after));
        // No list leads back to a damaged one.
        EXPECT_EQ(machine.notices.last().text.contains("está dañado"), damaged) << what;
        EXPECT_EQ(core::fileExists(before.chopped(4) + ".BAK"), damaged) << what;
        EXPECT_FALSE(damaged && core::fileExists(before));
    }
}

// A machine that sleeps loses its locks, and another one may work on the return meanwhile.
TEST_F(Return, LeavesWhatOthersChangedMeanwhile)
{
    user.click("cmd(0)");
    core::Database other;
    ASSERT_EQ(other.open(path), core::Database::Opening::Opened);
    catalogue::GrabarPartida(other, models::partida::APEL_NOM, "Talleres Brezo, SA");

    user.click("cmd(0)");
    ASSERT_EQ(machine.notices.count(), 1);
    EXPECT_TRUE(machine.notices.last().text.startsWith("Otro usuario ha cambiado"));
    EXPECT_EQ(program->objControlMain().objWBD()->strOrigenDatos(), path);
    user.press("Alt+D, C");
    EXPECT_EQ(machine.notices.count(), 1);
    EXPECT_EQ(catalogue::strRecuperarPartida(other, models::partida::APEL_NOM),
              "Talleres Brezo, SA");

    // What is new here goes into a return of its own, also when it was not saved before.
    other.close();
    ASSERT_TRUE(program->bouMain().booAbrir(core::fileName(path)));
    ASSERT_EQ(other.open(path), core::Database::Opening::Opened);
    catalogue::GrabarPartida(other, models::partida::APEL_NOM, "Talleres Cierzo, SA");
    company().strValor("APEL_NOM", "Talleres Ardenia, SL");
    machine.notices.answer(Answer::Yes);
    user.press("Alt+D, C");
    EXPECT_EQ(machine.notices.count(), 2);
    EXPECT_EQ(catalogue::strRecuperarPartida(other, models::partida::APEL_NOM),
              "Talleres Cierzo, SA");
    EXPECT_EQ(core::listFiles(program->strCarpetaDatos(), "*.S03").size(), 2);
}

// While the server does not answer nobody can say that others have changed the return.
TEST_F(Return, AsksAboutTheWorkOfOthersAlsoAfterAFailure)
{
    const auto accept = [&](const char *amount) {
        user.when("GAS_PERS_200", [&, amount] {
            user.type("edText(0)", amount);
            user.press("Alt+A");
        });
        program->Ejecutar({"GAS_PERS_200"});
    };
    core::moveFile(path, path + "-away");
    accept("1000");
    accept("2000");
    ASSERT_EQ(machine.notices.count(), 1);
    EXPECT_TRUE(machine.notices.last().text.startsWith("La declaración no se ha podido guardar"));
    core::moveFile(path + "-away", path);
    core::Database other;
    ASSERT_EQ(other.open(path), core::Database::Opening::Opened);
    catalogue::GrabarPartida(other, models::partida::APEL_NOM, "Talleres Brezo, SA");

    machine.notices.answer(Answer::No);
    accept("3000");
    accept("4000");
    ASSERT_EQ(machine.notices.count(), 2);
    EXPECT_TRUE(machine.notices.last().text.startsWith("Otro usuario ha cambiado"));
    EXPECT_TRUE(program->bouMain().bouMainDeclaracion().booSinGuardar());
    EXPECT_EQ(catalogue::strRecuperarPartida(other, models::partida::APEL_NOM),
              "Talleres Brezo, SA");
    machine.notices.answer(Answer::Yes);
    user.click("cmd(0)");
    EXPECT_EQ(machine.notices.count(), 3);
    EXPECT_NE(program->objControlMain().objWBD()->strOrigenDatos(), path);
    EXPECT_FALSE(program->bouMain().bouMainDeclaracion().booSinGuardar());
}

// As after a lost screen: nobody closes anything.
TEST_F(Return, HoldsInItsFileWhatWasAccepted)
{
    user.when("GAS_PERS_200", [&] {
        user.type("edText(0)", "30000");
        user.press("Alt+A");
    });
    program->Ejecutar({"GAS_PERS_200"});
    core::Database file;
    ASSERT_EQ(file.open(path, core::Database::Access::ReadOnly), core::Database::Opening::Opened);
    EXPECT_EQ(catalogue::strRecuperarPartida(file, models::partida::APEL_NOM),
              "Talleres Ardenia, SA");
    EXPECT_EQ(catalogue::strRecuperarPartida(file, models::partida::MODELO), "201");
}

TEST_F(Return, HasLostADeletedRowInItsFileToo)
{
    test::answerLists(*program->objControlMain().Decla());
    const auto rowsInFile = [this] {
        const auto read =
            program->bouMain().bouMainDeclaracion().objAbrirDeclaracionTemporal(path, true);
        return read ? read->objLista("REL_ADM_LST")->intCount() : -1;
    };
    user.when("REL_ADM_G", [&] {
        user.when("DAT_ADM_G", [&] { user.press("Alt+A"); });
        user.press("Return");
        EXPECT_EQ(rowsInFile(), 1);
        machine.notices.answer(Answer::Yes);
        user.press("Delete");
        EXPECT_EQ(rowsInFile(), 0) << "the list is still open";
        user.press("Escape");
    });
    program->Ejecutar({"REL_ADM_G"});
}

TEST_F(Return, IsForOneUserAtATime)
{
    program->bouMain().Ejecutar("CERRAR-DECLARACION");
    ASSERT_EQ(user.form().name(), "frmDeclaracionLista");
    core::FileLock elsewhere;
    ASSERT_TRUE(elsewhere.take(path + "-edit"));
    EXPECT_FALSE(program->bouMain().booAbrir(core::fileName(path)));
    EXPECT_TRUE(machine.notices.last().text.contains("en uso"));
    elsewhere.release();
    EXPECT_TRUE(program->bouMain().booAbrir(core::fileName(path)));
}

TEST_F(Return, ClosesWithItsPagesWhenTheProgramEnds)
{
    user.when("GAS_PERS_200", [&] {
        user.type("edText(0)", "30000");
        machine.notices.answer(Answer::No);
        user.closeWindow();
        EXPECT_EQ(user.form().name(), "GAS_PERS_200");
        machine.notices.answer(Answer::Yes);
        user.closeWindow();
    });
    program->Ejecutar({"GAS_PERS_200"});
    EXPECT_THROW(user.form(), core::Error);
    EXPECT_FALSE(program->objControlMain().booAbierta());
    EXPECT_EQ(program->bouMain().ventana().Estado(), windows::espCancelado);
}

TEST_F(Return, IsSavedWhenTheUserLogsOff)
{
    std::raise(SIGTERM);
    EXPECT_THROW(user.form(), core::Error);
    start();
    program->bouMain().Ejecutar("ABRIR_MENU_01");
    EXPECT_EQ(user.read("pnlDato(1)"), "Talleres Ardenia, SA");
}

TEST_F(Return, MarksSectionsWithNotesAndRefusesToPrint)
{
    returnwindow::clsGestorErrores &sections = program->objGestorErrores();
    windows::Form &window = user.form();
    models::clsValidacionInforme report;
    report.AddNota("GAS_PERS_200", 0, "TOTAL", "GAS_PERS_200", "50");
    sections.MarcarApartadosErroneos(report, window);
    EXPECT_FALSE(sections.booAccesoPermitido("PROGRAMA"));
    EXPECT_TRUE(machine.notices.last().text.endsWith("Cuenta de pérdidas y ganancias"));
    EXPECT_TRUE(sections.booAccesoPermitido("PYG"));

    sections.MarcarApartadosErroneos({}, window);
    EXPECT_TRUE(sections.booAccesoPermitido("PROGRAMA"));

    // A record of no section is a fault of the definitions.
    machine.notices.clear();
    report.AddNota("NADIE", 0, "", "NADIE", "1");
    sections.MarcarApartadosErroneos(report, window);
    EXPECT_EQ(machine.notices.count(), 2);
}

TEST_F(Return, NeedsTheInstalledTables)
{
    user.click("cmd(0)");
    program.reset();
    const QDir installed(PROGRAM_FOLDER);
    core::createFolder(machine.path("installed"));
    for (const QString &name : installed.entryList(QDir::AllEntries | QDir::NoDotAndDotDot))
        QFile::link(installed.filePath(name), machine.path("installed/" + name));
    machine.installIn("installed");
    const auto change = [&](const QString &sql) {
        const QString tables = machine.path("installed/JV200R03.MDB");
        core::deleteFile(tables);
        core::copyFile(installed.filePath("JV200R03.MDB"), tables);
        QFile::setPermissions(tables, QFile::ReadOwner | QFile::WriteOwner);
        core::Database database;
        ASSERT_EQ(database.open(tables), core::Database::Opening::Opened);
        database.execute(sql);
    };
    // What is read later is looked at when the program starts.
    for (const char *table : {"DEDUCCIONES_EJERCICIOS", "DIFERIMIENTOS", "LST_MAESTRO"}) {
        change("DROP TABLE " + QString(table));
        program = std::make_unique<program::Mainbas>();
        EXPECT_FALSE(program->Main());
        EXPECT_EQ(machine.notices.last().text, "[3000]:Ha fallado el acceso a la base de datos");
        program.reset();
    }
    // With half a catalogue of deductions no return opens.
    change("DELETE FROM DIFERIMIENTOS");
    start();
    const int told = machine.notices.count();
    EXPECT_FALSE(program->bouMain().booAbrir(core::fileName(path)));
    EXPECT_GT(machine.notices.count(), told);
    EXPECT_FALSE(program->objControlMain().booAbierta());
}

TEST_F(Return, OpensNothingThatIsNoReturn)
{
    core::createFile(core::joinPath(program->strCarpetaDatos(), "X.S03"));
    EXPECT_FALSE(program->bouMain().booAbrir("X.S03"));
    EXPECT_EQ(machine.notices.count(), 1);
    EXPECT_FALSE(program->objControlMain().booAbierta());
    EXPECT_EQ(user.form().name(), "frmMain");
}
