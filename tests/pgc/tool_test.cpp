#include "pgc/Main03.h"
#include "platform/core/database.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/paths.h"
#include "platform/core/textfile.h"
#include "tests/support/environment.h"
#include "tests/support/windows/recorded.h"
#include "tests/support/windows/user.h"

#include <QDir>

using core::Answer;

namespace {

// Runs the tool as the main program does: with a file of parameters.
class Tool : public support::Test {
protected:
    // The file with the boxes, or nothing.
    QString run(const QString &form, const QString &action, const QString &language = "C")
    {
        core::copyFile(core::programFolder() + "/_PGC/LT03.INI", parameters.path());
        parameters.change([&](core::IniContent &content) {
            const std::pair<const char *, QString> values[] = {
                {"Idioma", language},         {"Modelo", form},      {"Accion", action},
                {"FicheroEntrada", balances}, {"FicheroSalida", {}}, {"FicheroObtenido", "old"}};
            for (const auto &[key, value] : values)
                content.set("PARAMETROS", key, value);
        });
        pgc::Main(' ' + parameters.path());
        return parameters.value("PARAMETROS", "FicheroObtenido");
    }
    QStringList convert(const QString &form, const QStringList &lines)
    {
        core::writeLines(balances, lines);
        const QString boxes = run(form, "CONVERTIR");
        return boxes.isEmpty() ? QStringList() : core::readLines(boxes);
    }

    // Older programs copied all formulas for whoever changed one.
    void copyAsOlderPrograms(const QString &change)
    {
        core::deleteFile(own);
        core::copyFile(core::programFolder() + "/_PGC/LT03.MDB", own);
        core::Database copy;
        ASSERT_EQ(copy.open(own), core::Database::Opening::Opened);
        copy.execute("DROP TABLE CAMBIOS; UPDATE CORRESPONDENCIA SET CONTADOR=rowid;" + change);
    }

    const QString own = core::sharedSettingsFolder() + "/LT03.MDB";
    const core::IniFile parameters{machine.path("parameters.ini")};
    const QString balances = machine.path("balances.txt");
    support::User user;
};

} // namespace

TEST_F(Tool, TurnsBalancesIntoBoxes)
{
    const QStringList boxes = convert("201", {" a03im0570+00000000035025 ", "P01B24681355", "",
                                              "A03IM5720-00000000250000", "A03IM0400 1850000",
                                              "A03IM0570+00000000035026"});
    EXPECT_EQ(boxes.size(), 54);
    EXPECT_TRUE(boxes.contains("A03IM3463+00000002100000")); // creditors with the overdraft
    EXPECT_EQ(boxes.filter("+00000000035026").size(), 1);
    EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
}

// Also when they are named without their folder: the temporary one goes with the program.
TEST_F(Tool, LeavesTheBoxesBesideItsParameters)
{
    convert("201", {"A03IM0570+00000000035025"});
    const QString before = QDir::currentPath();
    QDir::setCurrent(core::folderName(parameters.path()));
    pgc::Main("parameters.ini");
    QDir::setCurrent(before);
    EXPECT_EQ(core::folderName(parameters.value("PARAMETROS", "FicheroObtenido")),
              core::folderName(parameters.path()));
}

TEST_F(Tool, SaysWhatItCannotRead)
{
    const std::pair<const char *, const char *> cases[] = {
        {"A03IM043A+00000000012345", "043A"},
        {"A03IM0430+0000000001234,5", "0000000001234,5"},
        {"A03IM    +00000000012345", "A03IM    +"},
        {"A03IM0430+999999999999999999999", ""},
    };
    int notices = 0;
    for (const auto &[line, named] : cases) {
        EXPECT_TRUE(convert("200", {line}).isEmpty());
        EXPECT_EQ(machine.notices.count(), ++notices);
        EXPECT_TRUE(machine.notices.last().text.contains(named)) << line;
    }
    for (const char *cut : {"A03IM0430+00000000012345", "A03IM0430+3", "a0"}) {
        core::writeLines(balances, {"A03IM0570+00000000035025", cut}, core::LastLineEnd::Omitted);
        EXPECT_EQ(run("200", "CONVERTIR"), "");
        EXPECT_TRUE(machine.notices.last().text.endsWith(cut)) << cut;
    }
    core::deleteFile(balances);
    EXPECT_EQ(run("200", "CONVERTIR"), "");
    EXPECT_TRUE(machine.notices.last().text.contains(balances));
    EXPECT_EQ(run("200", "convertir"), "");
    EXPECT_TRUE(machine.notices.last().text.endsWith("ACCION incorrecta"));
}

TEST_F(Tool, ConvertsNothingWithoutItsDatabase)
{
    const QString settings = core::programFolder() + "/_PGC/LT03.INI";
    core::createFolder(machine.path("installed/_PGC"));
    core::copyFile(settings, machine.path("installed/_PGC/LT03.INI"));
    machine.installIn("installed");
    machine.notices.answer(Answer::Cancel); // to try it again
    EXPECT_TRUE(convert("201", {"A03IM0570+00000000035025"}).isEmpty());
    EXPECT_TRUE(machine.notices.all()[0].text.contains("LT03.MDB"));
}

TEST_F(Tool, KeepsTheFormulasOfTheUser)
{
    user.when("F_PGC", [&] {
        user.press("Return");
        user.closeWindow();
    });
    // "Tesorería" of the simplified return.
    user.when("F_REL", [&] {
        user.type("Txt(5)", "570*");
        user.press("Alt+A");
        EXPECT_EQ(machine.notices.count(), 1);
        EXPECT_EQ(user.focused(), "Txt(5)");
        user.keys("570*2V");
        user.press("Alt+A");
    });
    EXPECT_EQ(run("201", "CONFIGURAR"), "");
    EXPECT_EQ(convert("201", {"A03IM0570+00000000035025"}).filter("00000000070050").size(), 1);
    EXPECT_EQ(machine.notices.count(), 1);
    core::Database copy; // as older programs read it
    ASSERT_EQ(copy.open(own), core::Database::Opening::Opened);
    EXPECT_EQ(copy.query("SELECT PARTIDA FROM CORRESPONDENCIA WHERE CALCULO='570*2V'").count(), 1);
}

TEST_F(Tool, CorrectsTheFormulasThatTheUserDidNotChange)
{
    const QString installed = machine.path("installed/_PGC");
    core::createFolder(installed);
    for (const QString name : {"/LT03.INI", "/LT03.MDB"})
        core::copyFile(core::programFolder() + "/_PGC" + name, installed + name);
    machine.installIn("installed");
    const auto correct = [&](int box, const QString &formula) {
        core::Database database;
        ASSERT_EQ(database.open(installed + "/LT03.MDB"), core::Database::Opening::Opened);
        database.execute("UPDATE CORRESPONDENCIA SET INICIAL=coalesce(INICIAL,CALCULO),CALCULO=? "
                         "WHERE PARTIDA=?",
                         {formula, box});
    };
    copyAsOlderPrograms("UPDATE CORRESPONDENCIA SET CALCULO='570*2V' WHERE PARTIDA=3446;");
    const QStringList lines = {"A03IM0570+00000000035025"};
    for (const auto &[formula, corrected] :
         {std::pair("570", "+00000000035025"), std::pair("570*3V", "+00000000105075")}) {
        correct(3443, formula);
        correct(3446, formula);
        const QStringList boxes = convert("201", lines);
        EXPECT_TRUE(boxes.contains("A03IM3446+00000000070050")) << formula;
        EXPECT_TRUE(boxes.contains(QString("A03IM3443") + corrected)) << formula;
    }
}

TEST_F(Tool, NamesTheBoxOfAWrongFormula)
{
    for (const QString &formula : {QString("430+"), QString("1P2V"), QString(10000, '(')}) {
        copyAsOlderPrograms("UPDATE CORRESPONDENCIA SET CALCULO='" + formula +
                            "' WHERE PARTIDA=3463;");
        EXPECT_TRUE(convert("201", {"A03IM0570+00000000035025"}).isEmpty());
        EXPECT_TRUE(machine.notices.last().text.contains("3463"));
    }
}

TEST_F(Tool, GoesBackToTheInstalledFormulas)
{
    for (const auto &[how, kept] :
         {std::pair("", "/LT03.BAK"), std::pair("DROP TABLE CORRESPONDENCIA;", "/LT03.2.BAK")}) {
        copyAsOlderPrograms(how);
        if (!*how)
            core::writeLines(own, {"no database"});
        const qint64 size = core::fileSize(own);
        machine.notices.answer(Answer::No);
        EXPECT_TRUE(convert("201", {"A03IM0570+00000000035025"}).isEmpty()) << how;
        EXPECT_TRUE(core::fileExists(own));
        machine.notices.answer(Answer::Yes);
        EXPECT_EQ(convert("201", {"A03IM0570+00000000035025"}).size(), 54) << how;
        EXPECT_FALSE(core::fileExists(own));
        EXPECT_EQ(core::fileSize(core::sharedSettingsFolder() + kept), size);
    }
    EXPECT_EQ(machine.notices.count(), 4);
}

TEST_F(Tool, KeepsFormulasThatCouldNotBeReadForAMoment)
{
    copyAsOlderPrograms("UPDATE CORRESPONDENCIA SET CALCULO='570*2V' WHERE PARTIDA=3446");
    const QString sound = machine.path("sound");
    core::moveFile(own, sound);
    core::writeLines(own, {"no database"});
    struct Healed : core::Notices {
        core::Answer show(const core::Notice &) override
        {
            heal();
            return Answer::Yes;
        }
        std::function<void()> heal;
        core::NoticesScope scope{*this};
    } healed;
    healed.heal = [&] { core::moveFile(sound, own); };
    EXPECT_EQ(convert("201", {"A03IM0570+00000000035025"}).filter("00000000070050").size(), 1);
}

TEST_F(Tool, ChecksAndPrintsTheFormulas)
{
    support::RecordedPrinters printers;
    const windows::PrintersScope scope(printers);
    for (const QString language : {"C", "E"}) {
        user.when("F_PGC", [&] {
            EXPECT_EQ(user.read("lblTotal"), "199");
            user.click("Cmd(2)");
            EXPECT_FALSE(user.form().control("lst", 1).visible());
            user.press("Escape");
            user.click("Cmd(5)");
            user.press("Escape");
        });
        run("200", "CONFIGURAR", language);
    }
    EXPECT_EQ(printers.jobs.size(), 2U);
    QString printed;
    for (const auto &line : printers.paper.lines)
        printed += core::trimmed(line.text.first(75)) + ' ';
    EXPECT_TRUE(printed.contains("de la cartera de control en empresas asociadas"));
    EXPECT_EQ(machine.notices.count(), 2);
}
