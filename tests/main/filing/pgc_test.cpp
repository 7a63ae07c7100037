/*
 * Drives the wizard that turns a text file of account balances into amounts of a 201 return,
 * checking both what the user sees and what the return holds afterwards. A shell script takes the
 * place of the converter: it keeps a copy of its input and writes a single result line. SetUp
 * prepares the return and the balances. The wizard tests then register their key presses for
 * frmPGC before MostrarPGC opens it, while one test calls the class beneath the wizard directly.
 */
#include "main/filing/clsGestorPGC.h"
#include "platform/core/inifile.h"
#include "tests/main/filing/standin.h"

namespace {

class Balances : public test::StandIn {
protected:
    void SetUp() override
    {
        // Has to run first: it builds the folder of links in which the settings below are put.
        StandIn::SetUp();
        const QString settings = machine.path("programa de año/_PGC/LT03.INI");
        QFile::remove(settings); // where it is a link to the real one
        core::writeLines(settings, {"[GENERAL]", "COPYRIGHT=ARDENIA"});
        newReturn("201");
        // The file has this company as its second group, in lower case and with stray spaces, and
        // the wizard must still propose it.
        company().strValor("CIF", "B24681355");
        company().strValor("APEL_NOM", "TALLERES PEÑA");
        // As a bookkeeping program may write it.
        core::writeLines(file, {"P01A48000004OTRA EMPRESA", "A03IM0570+00000000099900",
                                "  p01b24681355talleres peña  ", "A03IM0570+00000000035025", "",
                                " a03im100 -00000003000000", "otra cosa"});
        // With the path stored here, the wizard offers the file without a file dialog.
        program->ficheroINI().write("PGC", "Fichero", file);
    }
    // Leads the wizard to the accounts of the company that it proposes.
    void chooseCompany()
    {
        user.click("cmdOpcion(0)");
        EXPECT_EQ(user.read("lblFichero"), file);
        user.press("Alt+S");
        EXPECT_EQ(user.form().control<windows::Table>("lstEmpresas").selected(), 2);
        user.press("Alt+S");
        const auto &accounts = user.form().control<windows::Table>("lsv");
        // The A03 lines belong to the company of the P01 line above them. The blank line and "otra
        // cosa" are passed over, which leaves accounts 570 and 100.
        ASSERT_EQ(accounts.count(), 2);
        // The last two digits are cents, so +00000000035025 is shown as 350,25.
        EXPECT_EQ(accounts.cell(1, 1) + ' ' + accounts.cell(1, 2), "570 350,25");
        EXPECT_EQ(accounts.cell(2, 2), "-30.000,00");
    }
    // "Tesorería" is all that the tool finds in them.
    void convert()
    {
        // The result counts only once its path stands in the parameter file, so sed fills in the
        // FicheroObtenido line that is already there. It uses | as its separator because the path
        // contains slashes.
        script("_PGC/LT03", "cp \"$(value FicheroEntrada)\" '" + machine.path("entrada.txt") +
                                "'\nout=$(value FicheroSalida)\n"
                                "echo 'A03IM3446+00000000035025' > \"$out\"\n"
                                "sed -i \"s|^FicheroObtenido=.*|FicheroObtenido=$out|\" \"$1\"");
    }
    QString cash() const
    {
        return program->objControlMain().Decla()->objRegistro("ACTIVO_201")->strXValor("TESORERIA");
    }

    // Initialised from a member of the base class, so it is ready before SetUp. The space and the
    // ñ test that the path survives the settings.
    const QString file = machine.path("saldos año.txt");
};

} // namespace

TEST_F(Balances, BecomeAmountsOfTheReturn)
{
    convert();
    user.when("frmPGC", [&] {
        chooseCompany();
        user.press("Alt+S");
        // Index 1 is the list of converted items; chooseCompany reads the accounts from the other
        // lsv.
        const auto &items = user.form().control<windows::Table>("lsv", 1);
        ASSERT_EQ(items.count(), 1);
        EXPECT_TRUE(items.cell(1, 2).endsWith("Tesorería")) << items.cell(1, 2).toStdString();
        // Answering No must leave the return alone and the form open, so that the same key can be
        // pressed again with Yes.
        machine.notices.answer(core::Answer::No);
        user.press("Alt+M");
        EXPECT_NE(cash(), "350.25");
        EXPECT_TRUE(machine.notices.last().text.startsWith(
            "Empresa de los importes: B24681355 TALLERES PEÑA\r\n\r\n"));
        machine.notices.answer(core::Answer::Yes);
        user.press("Alt+M");
    });
    program->bouMain().MostrarPGC();
    EXPECT_EQ(cash(), "350.25");
    // Only the accounts of the chosen company reach the converter, without their P01 line, trimmed
    // and in upper case: " a03im100 -00000003000000" arrives as "A03IM100 -00000003000000".
    EXPECT_EQ(core::readLines(machine.path("entrada.txt")),
              QStringList({"A03IM0570+00000000035025", "A03IM100 -00000003000000"}));
    EXPECT_EQ(parameter("PARAMETROS", "Modelo") + parameter("PARAMETROS", "Accion"),
              "201CONVERTIR");
    start(); // it was saved
    program->bouMain().Ejecutar("ABRIR_MENU_01");
    EXPECT_EQ(cash(), "350.25");
}

TEST_F(Balances, OfAnotherCompanyOrCutAreNotTakenWithoutAWord)
{
    convert();
    user.when("frmPGC", [&] {
        user.click("cmdOpcion(0)");
        user.press("Alt+S");
        // Row 1 is OTRA EMPRESA, not the company of the return, so the question must name both.
        user.form().control<windows::Table>("lstEmpresas").select(1);
        user.press("Alt+S, Alt+S");
        machine.notices.answer(core::Answer::No);
        user.press("Alt+M");
        for (const char *company : {"A48000004 OTRA EMPRESA", "B24681355 TALLERES PEÑA"})
            EXPECT_TRUE(machine.notices.last().text.contains(company)) << company;
        user.press("Escape");
    });
    program->bouMain().MostrarPGC();

    // The amounts have fewer than fourteen digits and the last line has no end, so -300 may be
    // whole or cut off. The wizard has to show how it reads it, 300 cents or -3,00, and ask.
    core::writeLines(file, {"A03IM0570+35025", "A03IM0100-300"}, core::LastLineEnd::Omitted);
    user.when("frmPGC", [&] {
        user.click("cmdOpcion(0)");
        machine.notices.answer(core::Answer::No);
        user.press("Alt+S");
        EXPECT_TRUE(machine.notices.last().text.contains("Cuenta 100: -3,00"));
        EXPECT_EQ(user.form().control<windows::Table>("lsv").count(), 0);
        machine.notices.answer(core::Answer::Yes);
        user.press("Alt+S");
        EXPECT_EQ(user.form().control<windows::Table>("lsv").count(), 2);
        // This time the last line breaks off before its account, so there is no amount to ask
        // about. Alt+A goes back and Alt+S reads the file again.
        core::writeLines(file, {"A03IM0570+35025", "A03"}, core::LastLineEnd::Omitted);
        user.press("Alt+A, Alt+S");
        EXPECT_TRUE(machine.notices.last().text.startsWith("El fichero está incompleto"));
        user.press("Escape");
    });
    program->bouMain().MostrarPGC();
}

TEST_F(Balances, KeepWhatTheirLinesSay)
{
    convert();
    filing::clsGestorPGC balances(*program);
    ASSERT_TRUE(balances.booInicializar());
    const auto accounts = balances.objCrearEmpresa();
    // Selects the group of the file to load, so it must be set before booCargarCuentas.
    accounts->strValor("NIF", "B24681355");
    ASSERT_TRUE(balances.booCargarCuentas(file, *accounts));
    ASSERT_TRUE(balances.booConvertirPGC_SOC(*accounts));
    const std::tuple<const char *, int, const char *, const char *> cases[] = {
        {"PARTIDAS_PGC", 2, "SIGNO", "-"},
        {"PARTIDAS_PGC", 2, "VALOR", "00000003000000"},
        {"PARTIDAS_SOC", 1, "SIGNO", "+"},
        {"PARTIDAS_SOC", 1, "CONTADOR", "3446"}};
    // Rows count from 1, so row 2 of PARTIDAS_PGC is account 100. The sign is kept apart from the
    // digits, which keep their leading zeros; 3446 comes from the line that the script wrote.
    for (const auto &[list, row, item, value] : cases)
        EXPECT_EQ(accounts->objSubLista(list)->objRegistro(row)->strXValor(item), value) << item;
}

TEST_F(Balances, AFailureLeavesTheReturnAsItWas)
{
    // One script ends normally without a result and the other kills its own shell; both must count
    // as a failed conversion.
    for (const char *commands : {"exit 0", "kill -9 $$"}) {
        script("_PGC/LT03", commands);
        user.when("frmPGC", [&] {
            chooseCompany();
            user.press("Alt+S");
            EXPECT_TRUE(machine.notices.last().text.startsWith("No se pudo realizar"));
            EXPECT_EQ(user.focused(), "cmd(1)");
            user.press("Escape");
        });
        program->bouMain().MostrarPGC();
    }
    // A file without accounts leads nowhere.
    core::writeLines(file, {"Cuenta;Saldo", "570;350,25"});
    user.when("frmPGC", [&] {
        user.click("cmdOpcion(0)");
        user.press("Alt+S");
        EXPECT_FALSE(user.form().control("cmd", 1).enabled());
        EXPECT_TRUE(machine.notices.last().text.startsWith("El fichero no contiene cuentas"));
        user.press("Alt+A");
        EXPECT_TRUE(user.form().control("cmdEscoger").focused());
        // Ten digits beside an amount of fourteen: the line has its end, but the file must still
        // be reported as incomplete.
        core::writeLines(file, {"A03IM0570+00000000035025", "A03IM0100-0000000300"});
        support::AnsweredFileDialogs dialogs;
        // The scope must last until the key presses below, which open the file dialog.
        const windows::FileDialogsScope scope{dialogs};
        dialogs.answer = file;
        user.press("Return, Return"); // chooses it and goes on
        EXPECT_TRUE(machine.notices.last().text.startsWith("El fichero está incompleto"));
        // The path stays chosen while its file disappears, so going on must look for it again.
        core::deleteFile(file);
        user.press("Alt+S");
        EXPECT_EQ(machine.notices.last().text, "No se encuentra el fichero escogido.");
        user.press("Escape");
    });
    program->bouMain().MostrarPGC();
    EXPECT_EQ(cash(), "0");
}
