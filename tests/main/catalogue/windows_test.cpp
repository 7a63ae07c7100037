/*
 * Works the window that lists the returns, and the windows it leads to, with the keys and clicks
 * of a user. Most tests make some returns directly through the manager, open the list with the
 * command ABRIR and then compare the selected rows, the files in the data folder and the last
 * notice. What a further window has to receive is registered before the step that opens it,
 * because that step does not come back until the window is closed.
 */
#include "main/catalogue/frmUT_Informe.h"
#include "platform/core/files.h"
#include "platform/core/paths.h"
#include "platform/windows/table.h"
#include "tests/main/program.h"
#include "tests/support/windows/recorded.h"

using core::Answer;

// The key of a row is the file name of its return, so a selection can be compared with what make()
// gave back, whatever row numbers the returns have.
class Returns : public test::MainProgram {
protected:
    // The files of the rows that are selected.
    QStringList selected() const
    {
        const auto &list = user.form().control<windows::Table>("lsv");
        QStringList files;
        for (const int row : list.selectedRows())
            files += list.row(row).key;
        return files;
    }
    void select(const std::vector<int> &rows) const
    {
        user.form().control<windows::Table>("lsv").select(rows);
    }
    // The list shows new returns in the order of their making, so files[0] stands in row 1,
    // files[1] in row 2 and so on.
    QStringList make(int count)
    {
        QStringList files;
        for (int n = 0; n < count; ++n) {
            // An empty entry comes first, as the manager writes the file name into it by
            // reference.
            files.append(QString());
            EXPECT_TRUE(
                program->objGestorDeclaraciones().booNuevaDeclaracion({0, 0}, files.last()));
        }
        return files;
    }
};

TEST_F(Returns, ANewOneIsMadeWithTheKeyboardAlone)
{
    user.when("frmDeclaracionNueva", [&] {
        user.press("Return");
        EXPECT_EQ(machine.notices.last().text, "Debe escoger una de las opciones.");
        // Space takes the first option and Return goes on to the last page, where the button now
        // reads Finalizar. There the same happens again: Return without a choice gives the second
        // notice.
        user.press("Space, Return");
        EXPECT_EQ(user.read("cmd(1)"), "&Finalizar");
        user.press("Return");
        EXPECT_EQ(machine.notices.count(), 2);
        user.press("Space, Return");
    });
    user.when("frmMsgInformativo", [&] { user.press("Return"); });
    user.press("Alt+D, A"); // Declaración, Abrir
    EXPECT_EQ(user.form().name(), "frmDeclaracionLista");
    user.press("Alt+N");
    ASSERT_EQ(user.form().name(), "frmDeclaracion");
    EXPECT_EQ(user.read("pnlDato(4)"), "201");
    // Each question mark stands for one character, so the name must be 2003 and four more.
    EXPECT_EQ(core::listFiles(program->strCarpetaDatos(), "2003????.S03").size(), 1);
}

TEST_F(Returns, OfEachFormAreMadeAndCopied)
{
    // Asks anew at each call, since the open return changes during the loop.
    const auto form = [&] { return program->objControlMain().Decla()->strModelo(); };
    for (const char *modelo : {"201", "200", "200B", "200A"}) {
        newReturn(modelo);
        EXPECT_EQ(form(), modelo);
        const QString file = core::fileName(program->objControlMain().objWBD()->strOrigenDatos());
        user.press("Alt+D, C");
        user.when("frmDeclaracionNueva", [&] {
            user.click("opbModo(2)");
            user.when("frmDeclaracion_Escoger", [&] {
                const auto &list = user.form().control<windows::Table>("lsv");
                int row = 1;
                // Rows count from 1. The loop has no other end than finding the file, so the
                // return must be in the list.
                while (list.row(row).key != file)
                    ++row;
                select({row});
                user.click("cmd(0)");
            });
            user.click("cmd(1)");
            user.click("cmd(1)");
        });
        user.when("frmMsgInformativo", [&] { user.press("Return"); });
        program->bouMain().Ejecutar("ABRIR");
        user.click("cmd(0)");
        EXPECT_EQ(form(), modelo);
        user.press("Alt+D, C");
    }
    // Four forms, each with one return made anew and one copied from it.
    EXPECT_EQ(core::listFiles(program->strCarpetaDatos(), "*.S03").size(), 8);
}

TEST_F(Returns, ABaseIsChosenFromTheList)
{
    const QStringList files = make(2);
    user.when("frmDeclaracionNueva", [&] {
        user.click("opbModo(2)");
        // The first click on cmd(1) opens the list of possible bases. Leaving that with Escape
        // chooses none, so the second click is refused.
        user.when("frmDeclaracion_Escoger", [&] { user.press("Escape"); });
        user.click("cmd(1)");
        user.click("cmd(1)");
        EXPECT_EQ(machine.notices.last().text,
                  "Debe escoger la declaración de la cual quiere partir.");
        user.when("frmDeclaracion_Escoger", [&] {
            select({2});
            user.click("cmd(0)");
        });
        user.click("cmdEscoger");
        // Row 2 is files[1], as rows count from 1 and the files from 0.
        EXPECT_TRUE(user.read("lblDeclaracion").endsWith(files[1]));
        user.press("Return");
    });
    user.when("frmMsgInformativo", [&] { user.press("Escape"); });
    program->bouMain().Ejecutar("ABRIR");
    user.click("cmd(0)");
    EXPECT_EQ(user.form().name(), "frmDeclaracion");
    EXPECT_EQ(core::listFiles(program->strCarpetaDatos(), "*.S03").size(), 3);
}

TEST_F(Returns, DeletingSelectsTheNeighbour)
{
    const QStringList files = make(5);
    program->bouMain().Ejecutar("ABRIR");
    select({});
    user.click("cmd(2)");
    EXPECT_EQ(machine.notices.last().text, "No ha seleccionado ninguna declaración.");
    EXPECT_EQ(user.focused(), "lsv(0)"); // where one is chosen

    // The cases build on each other: each starts with the files that the one before has left.
    // Deleting rows 2 and 3 of five selects files[3], which moves up into row 2. Deleting row 3,
    // now the last, has nothing to move up, so the row before it is selected. In the end the list
    // is empty and nothing is selected.
    const struct {
        std::vector<int> rows;
        Answer answer;
        QStringList left;
        QStringList selected;
    } cases[] = {
        {{2}, Answer::No, files, {files[1]}},
        {{2, 3}, Answer::Yes, {files[0], files[3], files[4]}, {files[3]}},
        {{3}, Answer::Yes, {files[0], files[3]}, {files[3]}},
        {{1, 2}, Answer::Yes, {}, {}},
    };
    for (const auto &[rows, answer, left, now] : cases) {
        select(rows);
        machine.notices.answer(answer);
        user.click("cmd(2)");
        // No pattern is given, so a stray file in the folder would fail here as well.
        EXPECT_EQ(core::listFiles(program->strCarpetaDatos()), left);
        EXPECT_EQ(selected(), now);
    }
}

TEST_F(Returns, TheFirstArrowSelectsTheFirstRow)
{
    const QStringList files = make(2);
    program->bouMain().Ejecutar("ABRIR");
    EXPECT_EQ(selected(), QStringList(files[0])); // for Return to open it
    select({});
    user.press("Return");
    EXPECT_EQ(machine.notices.last().text, program->strMensaje("DECLARACIONES", "5"));
    for (const QString &file : files) {
        // With nothing selected, the first Down must stop at row 1 and not pass over it to row 2.
        user.press("Down");
        EXPECT_EQ(selected(), QStringList(file));
    }
}

TEST_F(Returns, TheListGoesOnWhereTheLastReturnStands)
{
    const QStringList files = make(3);
    // The middle one of three, so that neither the first nor the last row could be right by
    // chance.
    program->bouMain().objGesUltimasDec().RegistrarDeclaracion(files[1], "Talleres");
    program->bouMain().Ejecutar("ABRIR");
    EXPECT_EQ(selected(), QStringList(files[1]));
}

TEST_F(Returns, OneInUseIsNotDeletedAndStaysSelected)
{
    const QStringList files = make(2);
    core::Database other;
    const QString path = core::joinPath(program->strCarpetaDatos(), files[0]);
    // This second connection stays open until the test ends, which keeps the file in use while the
    // deletion is tried.
    ASSERT_EQ(other.open(path), core::Database::Opening::Opened);
    program->bouMain().Ejecutar("ABRIR");
    select({1});
    machine.notices.answer(Answer::Yes);
    user.click("cmd(2)");
    EXPECT_TRUE(machine.notices.last().text.contains(files[0]));
    EXPECT_TRUE(core::fileExists(path));
    EXPECT_EQ(selected(), QStringList(files[0]));
}

TEST_F(Returns, TheOrderStaysForTheNextTime)
{
    const QStringList files = make(2);
    program->bouMain().Ejecutar("ABRIR");
    select({2});
    auto &list = user.form().control<windows::Table>("lsv");
    list.onColumnClick(5);
    // The selection belongs to the return and not to the row number, so it survives the new order.
    EXPECT_EQ(selected(), QStringList(files[1]));
    EXPECT_EQ(program->ficheroINI().value("LISTA_DECLARACIONES", "OrdenCampo"), "5");
    user.press("Escape");
    program->bouMain().Ejecutar("ABRIR");
    EXPECT_TRUE(user.form().control<windows::MenuEntry>("mnuOP", 5).checked());
}

TEST_F(Returns, TheListIsPrinted)
{
    support::RecordedPrinters printers;
    const windows::PrintersScope scope(printers);
    make(2);
    program->bouMain().Ejecutar("ABRIR");
    user.click("cmd(4)");
    // With two returns the last line, at index 8, is that of the second one. A further line in the
    // heading would shift all the positions below.
    ASSERT_EQ(printers.paper.lines.size(), 9u);
    EXPECT_TRUE(printers.paper.lines[2].text.contains("LISTA DE DECLARACIONES"));
    EXPECT_TRUE(printers.paper.lines[4].text.contains("Razón social"));
    EXPECT_TRUE(printers.paper.lines[8].text.startsWith("   2."));
    EXPECT_EQ(printers.paper.documents, 1);
}

TEST_F(Returns, PropertiesArePrintedOnTheChosenPrinter)
{
    support::RecordedPrinters printers;
    const windows::PrintersScope scope(printers);
    const QStringList files = make(1);
    program->bouMain().Ejecutar("ABRIR");
    select({1});
    user.when("frmUT_Informe", [&] {
        // The label is padded to 40 characters, the 7 of Fichero and 33 blanks, before the colon.
        EXPECT_TRUE(
            user.read("txtMensajes").startsWith("Fichero" + QString(33, ' ') + " : " + files[0]));
        user.form().control("cboImpresoras").value("PDF");
        user.click("cmd(0)");
        // Printing leaves the window open, so it has to be closed for the menu entry to come back.
        user.press("Escape");
    });
    user.form().control<windows::MenuEntry>("mnuPU", 2).onClick();
    ASSERT_EQ(printers.jobs.size(), 1u);
    EXPECT_EQ(printers.jobs[0].printer, "PDF");
    EXPECT_EQ(printers.paper.lines.size(), 16u);
}
