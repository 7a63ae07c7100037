#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/return-window/frmJustificantes.h"
#include "main/return-window/frmUT_ListaErrores.h"
#include "platform/core/textfile.h"
#include "platform/windows/controls.h"
#include "platform/windows/table.h"
#include "platform/windows/textbox.h"
#include "tests/main/program.h"
#include "tests/support/windows/recorded.h"

namespace {

class ReturnWindows : public test::MainProgram {
protected:
    void SetUp() override
    {
        MainProgram::SetUp();
        newReturn("201");
    }
};

} // namespace

TEST_F(ReturnWindows, TheErrorListGroupsNotesAndPrintsThem)
{
    models::clsValidacionInforme report;
    report.AddNota("BAL_201", 0, "", "BAL_201", "50");
    report.AddNota("ACTIVO_201", 0, "EXISTENCIAS", "BAL_201", "53");
    report.AddNota("ACTIVO_201", 0, "EXISTENCIAS", "BAL_201", "53", "\r\nExistencias");
    report.AddNota("PASIVO_201", 0, "RESUL_NEG_ANT", "BAL_201", "52");
    report.AddNota("ACTIVO_201", 0, "EXISTENCIAS", "BAL_201", "52");
    for (int i = 0; i < 597; ++i)
        report.AddNota("REL_ADM_LST", 3, "", "REL_ADM_LST", "1");
    support::RecordedPrinters printers;
    const windows::PrintersScope scope(printers);

    returnwindow::frmUT_ListaErrores errors(*program, report);
    errors.strEstablecerModoLista();
    user.when("frmUT_ListaErrores", [&] {
        const auto &list = errors.control<windows::Table>("lsvInforme");
        EXPECT_EQ(list.count(), 501 + 2 * 2); // two groups, each with an empty line and a title
        EXPECT_EQ(list.cell(1, 1), "");
        EXPECT_EQ(list.cell(2, 1), "Balance: activo y pasivo");
        EXPECT_EQ(list.cell(3, 1),
                  "El total del activo no coincide con el total del pasivo (el resultado viene de "
                  "la cuenta de pérdidas y ganancias: revísela también)");
        EXPECT_EQ(list.cell(4, 1), "El importe no puede ser negativo (un saldo acreedor va en el "
                                   "pasivo, sin signo): Existencias");
        EXPECT_EQ(list.cell(5, 1), list.cell(4, 1)) << "the name of the field came twice";
        EXPECT_TRUE(list.cell(6, 1).endsWith(": no pueden ser menores que cero"));
        EXPECT_EQ(list.cell(7, 1), list.cell(6, 1) + " (Existencias)") << "the text names another";
        EXPECT_TRUE(list.cell(10, 1).startsWith("Registro(3): "));
        user.click("cmd(0)");
        user.press("Escape");
    });
    errors.show();
    errors.wait();

    const auto &lines = printers.paper.lines;
    EXPECT_EQ(printers.paper.documents, 1);
    EXPECT_EQ(lines[1].text, "       Lista de errores");
    EXPECT_EQ(lines[5].text, "Balance: activo y pasivo");
    EXPECT_TRUE(lines[5].style.bold && lines[5].style.underlined);
    EXPECT_EQ(lines[7].text + lines[8].text.trimmed(),
              "     El total del activo no coincide con el total del pasivo (el resultado viene de "
              "la cuenta de pérdidas y ganancias: revísela también)");
}

TEST_F(ReturnWindows, ObservationsAreStoredLineByLine)
{
    const auto stored = program->objControlMain().Decla()->objLista("OBSERVACIONES");
    const auto write = [&](int lines) {
        user.when("frmObservaciones", [&, lines] {
            auto &text = user.form().control<windows::TextArea>("txt");
            EXPECT_TRUE(text.focused());
            text.text(QStringList(lines, "Nota").join("\r\n"));
            user.click("cmd(0)");
            if (user.form().name() == u"frmObservaciones") {
                EXPECT_EQ(text.text().count("Nota"), lines);
                user.click("cmd(1)");
            }
        });
        user.form().control("cmdApartado", 17).focus(); // scrolls to it
        user.press("Space");
    };
    write(99);
    EXPECT_EQ(stored->intCount(), 99);
    EXPECT_EQ(stored->strValor(99, "CLAVE_INSERCION"), "K_99");
    write(100);
    EXPECT_EQ(machine.notices.count(), 1);
    EXPECT_EQ(stored->intCount(), 99);
}

TEST_F(ReturnWindows, TheUserBeginsAtTheFirstSection)
{
    EXPECT_EQ(user.focused(), "cmdApartado(0)");
    user.press("Tab");
    EXPECT_EQ(user.focused(), "cmdApartado(1)");
}

TEST_F(ReturnWindows, AnotherReturnIsReadBesideTheOpenOne)
{
    company().strValor("APEL_NOM", "Talleres Ardenia, SA");
    user.click("cmd(0)");
    const QString file = program->objControlMain().objWBD()->strOrigenDatos();
    const auto open = program->objControlMain().Decla();
    returnwindow::boundaryMainDeclaracion &commands = program->bouMain().bouMainDeclaracion();

    const auto other = commands.objAbrirDeclaracionTemporal(file, false);
    ASSERT_TRUE(other);
    EXPECT_EQ(other->objRegistro("DAT_IDEN_EMP_G")->strValor("APEL_NOM"), "Talleres Ardenia, SA");
    EXPECT_EQ(program->objControlMain().Decla(), open);
    EXPECT_FALSE(commands.objAbrirDeclaracionTemporal(machine.path("none.S03"), true));
    EXPECT_TRUE(program->objControlMain().booAbierta());
}

TEST_F(ReturnWindows, DocumentsThatAccompanyThePrintedReturnAreListed)
{
    const QString file = machine.path("salida.txt");
    returnwindow::MostrarJustificantes(*program, file);
    core::writeLines(file, {" ", ""});
    returnwindow::MostrarJustificantes(*program, file); // neither of them shows anything

    core::writeLines(file, {"  Acta de la junta ", "", "Poder & firma"});
    user.when("frmJustificantes", [&] {
        EXPECT_EQ(user.read("chk(0)"), "1");
        EXPECT_EQ(user.form().control("chk", 0).caption(), "Acta de la junta");
        EXPECT_EQ(user.form().control("chk", 1).caption(), "Poder && firma");
        EXPECT_FALSE(user.form().findControl("chk", 2));
        user.press("Return");
    });
    returnwindow::MostrarJustificantes(*program, file);
}

TEST_F(ReturnWindows, AnUnwantedRefundStaysInTheReturn)
{
    const auto root = program->objControlMain().Decla()->regDeclaracion();
    user.click("chkRenuncia");
    EXPECT_TRUE(root->booValor("RENUNCIA_DEVOLUCION"));
    user.click("chkRenuncia");
    EXPECT_FALSE(root->booValor("RENUNCIA_DEVOLUCION"));
}
