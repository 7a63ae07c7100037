/*
 * Walks through a whole session by keyboard and mouse: choose a language, create a return, fill in
 * two sections, look at the fault list, save, close, restart and reopen. The same walk runs once
 * for each language, with Words supplying the menu keys and the texts expected on screen. Work for
 * a window is registered with user.when before the key or click that opens it. The restart shows
 * that the language, the list of recent returns and the amounts were stored.
 */
#include "platform/windows/table.h"
#include "tests/main/program.h"

namespace {

// The fields are filled by position and share one type, so the compiler does not notice two values
// in the wrong order.
struct Words {
    const char *language; // the keys that choose it in the menus of the other one
    const char *list;
    const char *closeReturn;
    const char *leave;
    const char *name;
    const char *section;
    const char *fault;
};

class Journey : public test::MainProgram, public testing::WithParamInterface<Words> {
protected:
    // Searches the window on top, so it works just while the fault list is open. Rows count from
    // 1, and part of the text is enough.
    bool listed(const QString &text) const
    {
        const auto &list = user.form().control<windows::Table>("lsvInforme");
        for (int row = 1; row <= list.count(); ++row)
            if (list.cell(row, 1).contains(text))
                return true;
        return false;
    }
};

} // namespace

TEST_P(Journey, FromANewReturnToItsReopening)
{
    const Words &words = GetParam();
    user.press(words.language);

    // This window and the message after it both appear during the key press further down, so both
    // need their work beforehand.
    user.when("frmDeclaracionNueva", [&] {
        user.press("Space, Return"); // from scratch
        user.press("Space, Return"); // form 201
    });
    user.when("frmMsgInformativo", [&] { user.press("Return"); });
    user.press(words.list);
    user.click("cmd(0)");
    EXPECT_EQ(user.read("pnlDato(4)"), "201");
    EXPECT_EQ(user.read("lbl(12)"), words.section);

    user.when("DAT_IDEN_EMP_G", [&] {
        user.type("edText(0)", "B24681355");
        user.type("edText(1)", "Talleres Peña");
        user.type("edText(3)", "cl");
        user.type("edText(4)", "Mayor");
        user.type("edText(10)", "ardenia");
        user.type("edText(12)", "alverunda");
        user.click("cmd(0)");
    });
    user.click("cmdApartado(0)");
    // Names typed in mixed case are stored in capitals.
    EXPECT_EQ(user.read("pnlDato(1)"), "TALLERES PEÑA");

    // A balance sheet of a company without an account is a fault.
    user.when("BAL_201", [&] {
        // The same amount on both sides balances the sheet, so the section is accepted and the
        // fault comes from the empty account.
        user.type("edText(13)", "1234,5");
        user.type("edText(16)", "1234,5");
        user.click("cmd(0)");
    });
    user.click("cmdApartado(12)");
    EXPECT_EQ(user.read("edText(2)"), "1.234,50");
    EXPECT_TRUE(user.form().control("imgOk", 0).visible());
    user.when("frmUT_ListaErrores", [&] {
        EXPECT_TRUE(listed(words.fault));
        user.press("Escape");
    });
    user.click("cmd(4)");

    user.click("cmd(0)");
    user.press(words.closeReturn);
    EXPECT_EQ(user.form().name(), "frmDeclaracionLista");

    // A new run of the program, which must find everything in its files.
    start();
    EXPECT_EQ(user.read("mnuOpcion(0)"), words.name);
    EXPECT_EQ(user.read("mnuDeclaracion(2)"), "&1.- TALLERES PEÑA");
    program->bouMain().Ejecutar("ABRIR_MENU_01");
    EXPECT_EQ(user.read("edText(2)"), "1.234,50");
    user.press(words.leave);
    EXPECT_EQ(program->bouMain().ventana().Estado(), windows::espCancelado);
    // The fault was shown in its own window and not as a notice.
    EXPECT_EQ(machine.notices.count(), 0);
}

// The test names depend on the position of the values: index 0 is Spanish and the other one
// Basque.
INSTANTIATE_TEST_SUITE_P(Languages, Journey,
                         testing::Values(Words{"Alt+U, I, C", "Alt+D, A", "Alt+D, C", "Alt+D, S",
                                               "&Declaración", "Balance: activo y pasivo",
                                               "La cuenta de pérdidas y ganancias está vacía"},
                                         Words{"Alt+U, I, E", "Alt+A, I", "Alt+A, T", "Alt+A, R",
                                               "&Aitorpena", "Balantzea: aktiboa eta pasiboa",
                                               "Galdu-irabazien kontua hutsik dago"}),
                         [](const auto &run) { return run.index == 0 ? "Spanish" : "Basque"; });
