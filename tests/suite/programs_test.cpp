#include "platform/core/files.h"
#include "platform/core/textfile.h"
#include "platform/windows/table.h"
#include "tests/main/program.h"

#include <QProcess>

namespace {

// The main program with the programs that it starts, each in a process of its own. Its user has a
// name that the code page of their files does not know.
class Programs : public test::MainProgram {
protected:
    void SetUp() override
    {
        qputenv("XDG_DATA_HOME", machine.path("Жук").toLocal8Bit());
        MainProgram::SetUp();
    }
};

} // namespace

TEST_F(Programs, PrintAndFileTheOpenReturn)
{
    const QString paper = machine.path("declaración.pdf");
    qputenv("JV200_PDF", paper.toLocal8Bit());
    newReturn("201");
    completeReturn();
    user.when("F_IMPRESORA", [&] {
        user.type("txt(0)", "getafe");
        user.type("txt(3)", "05072004");
        user.click("Cmd(0)");
    });
    user.when("frmJustificantes", [&] { user.press("Return"); });
    user.click("cmd(1)");
    EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
    QProcess reader;
    reader.start("pdftotext", {"-layout", paper, "-"});
    reader.waitForFinished();
    EXPECT_TRUE(reader.readAllStandardOutput().contains("-600,00"));

    user.when("F_IMPRESORA", [&] { user.press("Return"); });
    user.when("frmJustificantes", [&] { user.press("Return"); });
    user.when("F_ARDENLINE", [&] { user.press("Escape"); });
    user.click("cmd(2)");
    EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
    EXPECT_GT(core::fileSize(machine.path("documents/INTERNET/B24681355.201")), 0);
    qunsetenv("JV200_PDF");
}

TEST_F(Programs, MakeTheAccountsForTheRegistry)
{
    const QByteArray path = qgetenv("PATH");
    qputenv("PATH", ""); // nothing opens the help page
    newReturn("200");
    completeReturn();
    user.when("frmRegMer", [&] {
        user.click("opbTipo(1)");
        user.press("Return");
        user.click("opbModelo(0)");
        user.press("Return, Return");
    });
    user.click("cmd(3)");
    const QString accounts = machine.path("documents/R_MERCAN/B24681355.ASC");
    EXPECT_TRUE(machine.notices.all()[0].text.endsWith(accounts))
        << machine.notices.all()[0].text.toStdString();
    EXPECT_EQ(core::readLines(accounts).size(), 228);
    qputenv("PATH", path);
}

TEST_F(Programs, TurnBalancesIntoAmountsOfTheReturn)
{
    const QString file = machine.path("saldos.txt");
    core::writeLines(file, {"A03IM100 -00000003000000", "A03IM570 +00000000035025",
                            "A03IM5720-00000000250000", "A03IM223 +00000003214975"});
    newReturn("201");
    program->ficheroINI().write("PGC", "Fichero", file);
    user.when("frmPGC", [&] {
        user.click("cmdOpcion(0)");
        user.press("Alt+S, Alt+S");
        EXPECT_EQ(user.form().control<windows::Table>("lsv", 1).count(), 54);
        machine.notices.answer(core::Answer::Yes);
        user.press("Alt+M");
    });
    user.press("Alt+M, P"); // Importar datos, Plan General Contable
    const auto value = [&](const char *record, const char *item) {
        return program->objControlMain().Decla()->objRegistro(record)->strXValor(item);
    };
    EXPECT_EQ(value("ACTIVO_201", "TESORERIA"), "350.25");
    EXPECT_EQ(value("PASIVO_201", "ACRE_CPZ"), "2500"); // the overdraft
    EXPECT_EQ(value("ACTIVO_201", "TOTAL"), "32500");
    EXPECT_EQ(value("PASIVO_201", "TOTAL"), "32500");
}
