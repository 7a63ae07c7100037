/*
 * Runs the wizard of frmRegMer with scripts in the place of REGMER/QKMREG03 and checks the file
 * that it leaves, the notices and the parameters handed over. All tests pass through obtain(),
 * which registers the key presses and then opens the form, so the return, the script and any
 * answer to a notice must be ready before it is called. In these tests a run succeeds when its
 * error file holds code 098; with no error file, or with 099 or 504, it counts as failed and an
 * earlier result must survive.
 */
#include "main/filing/frmRegMer.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/paths.h"
#include "tests/main/filing/standin.h"

namespace {

class Registry : public test::StandIn {
protected:
    // Goes through the wizard: the file or forms, of the normal model.
    void obtain(bool file, std::function<void()> lastYear = {})
    {
        // Registered before the click below that opens the form. It holds copies of file and
        // lastYear, so it does not depend on the parameters of obtain.
        user.when("frmRegMer", [=, this] {
            user.click(file ? "opbTipo(1)" : "opbTipo(0)");
            user.press("Return");
            user.click("opbModelo(0)");
            user.press("Return");
            if (lastYear)
                lastYear();
            user.press("Return");
            if (!file) {
                // With both numbers at 0 the wizard refuses and stays open. A 2 in the second one
                // is then enough, though the first is still 0.
                user.type("txt(0)", "0");
                user.type("txt(1)", "0");
                user.press("Alt+F");
                EXPECT_EQ(machine.notices.last().text, "El número de ejemplares no puede ser 0.");
                user.type("txt(1)", "2");
                user.press("Alt+F");
            }
        });
        user.click("cmd(3)");
    }
    const QString result = machine.path("documents/R_MERCAN/B24681355.ASC");
};

} // namespace

TEST_F(Registry, TheFileForTheRegistryIsNamedAndNotReplacedUnasked)
{
    newReturn("200");
    completeReturn();
    script("REGMER/QKMREG03", writing({{"098", "MEN"}}) + "echo uno > \"$(value FICHEROSALIDA)\"");
    obtain(true);
    ASSERT_GE(machine.notices.count(), 1);
    EXPECT_TRUE(machine.notices.all()[0].text.endsWith(result))
        << machine.notices.all()[0].text.toStdString();
    // No return of last year was chosen, so FICHERODATOS2 adds nothing and the joined text is just
    // "N".
    EXPECT_EQ(parameter("Parametros", "OPCIONES") + parameter("Parametros", "FICHERODATOS2"), "N");

    script("REGMER/QKMREG03", "exit 0");
    machine.notices.answer(core::Answer::No);
    obtain(true);
    EXPECT_EQ(core::readLines(result), QStringList("uno"));
    // A run that fails leaves the old file, which must not pass for the new one.
    for (const QString &end :
         {QString("exit 0"), writing({{"099", "MEN"}}), writing({{"504", "MEN"}})}) {
        // None of these scripts writes a result: the first leaves no error file, the others leave
        // a code that means failure. Yes lets the run begin, and "uno" must still be there after
        // it.
        script("REGMER/QKMREG03", end);
        machine.notices.answer(core::Answer::Yes);
        obtain(true);
        EXPECT_EQ(core::readLines(result), QStringList("uno"));
        EXPECT_TRUE(machine.notices.last().text.contains("El anterior, con los importes del "));
    }
}

TEST_F(Registry, TheFileOfAnotherUserIsNotReplacedUnasked)
{
    newReturn("200");
    completeReturn();
    script("REGMER/QKMREG03", writing({{"098", "MEN"}}) + "echo mio > \"$(value FICHEROSALIDA)\"");
    // Rival writes its first file as soon as it is constructed, so the folder must exist by then.
    core::createFolder(core::folderName(result));
    // It also receives the notices for as long as it lives, so it must outlast obtain.
    const Rival rival(result);
    obtain(true);
    // The Yes to the first question was about "uno". By then the file holds "otro" with another
    // time, so a second question is due, and its No keeps the new content.
    EXPECT_EQ(rival.questions, 2);
    EXPECT_EQ(core::readLines(result), QStringList("otro"));
}

TEST_F(Registry, LastYearsReturnMustBeOfTheSameCompany)
{
    // Last year's program with a return of ours and one of another company.
    newReturn("200");
    completeReturn();
    user.click("cmd(0)");
    // The click before this saves the return, so the file can be copied from here as last year's.
    const QString ours = program->objControlMain().objWBD()->strOrigenDatos();
    QDir().mkpath(machine.path("anterior/DATOS"));
    core::copyFile(ours, machine.path("anterior/DATOS/TALLERES.MDB"));
    // Only the name changes between the two copies, so a different name alone must be enough for
    // the refusal further down.
    company().strValor("APEL_NOM", "OTRA");
    user.click("cmd(0)");
    core::copyFile(ours, machine.path("anterior/DATOS/OTRA.MDB"));
    core::createFile(machine.path("anterior/JV200_2002"));
    core::IniFile(core::joinPath(core::sharedSettingsFolder(), "KVA.INI"))
        .write("Programas de Ayuda", "QK02", machine.path("anterior/JV200_2002"));
    company().strValor("APEL_NOM", "TALLERES PEÑA");
    user.click("cmd(0)");
    // The program starts again after last year's folder is entered in the settings, so that the
    // new session finds it.
    start();
    program->bouMain().Ejecutar("ABRIR_MENU_01");

    script("REGMER/QKMREG03", writing({{"098", "MEN"}}) + "cp \"$(value FICHERODATOS2)\" '" +
                                  machine.path("anterior.txt") + "'");
    // Selects the row in which some cell begins with the given text, whichever column that is. The
    // callback is registered before the click that opens the list.
    const auto choose = [&](const char *file) {
        user.when("frmDeclaracion_Escoger", [&, file] {
            auto &list = user.form().control<windows::Table>("lsv");
            for (int row = 1; row <= list.count(); ++row)
                for (int column = 1; column <= list.columnCount(); ++column)
                    if (list.cell(row, column).startsWith(file))
                        list.select(row);
            user.press("Return");
        });
        user.click("cmdEscoger");
    };
    obtain(false, [&] {
        EXPECT_EQ(program->objGestorDeclaracionesAnterior().lstDeclaraciones().intCount(), 2);
        // Ticked with nothing chosen, then with the wrong company: both times the wizard must stay
        // on this page, so the next attempt can follow.
        user.click("chkAnterior");
        user.press("Alt+S");
        EXPECT_TRUE(machine.notices.last().text.startsWith("Escoja"));
        choose("OTRA");
        user.press("Alt+S");
        EXPECT_TRUE(machine.notices.last().text.contains("misma empresa"));
        choose("TALLERES");
        EXPECT_EQ(user.read("lblDato(2)"), "TALLERES PEÑA");
    });
    // The 2 that obtain typed into txt(1).
    EXPECT_EQ(parameter("Parametros", "COPIASADMINISTRACION"), "2");
    EXPECT_EQ(parameter("Parametros", "IMPRESORA"), "HP");
    const QStringList lastYear = core::readLines(machine.path("anterior.txt"));
    EXPECT_TRUE(lastYear.join('\n').contains("A03IM0272+00000027000000"));

    // Nothing is lost for a run that cannot begin.
    QDir().mkpath(QFileInfo(result).path());
    core::writeLines(result, {"uno"});
    // The return chosen above is gone, so the run cannot start even though Yes allows the
    // replacement; "uno" must remain.
    QFile::remove(machine.path("anterior/DATOS/TALLERES.MDB"));
    machine.notices.answer(core::Answer::Yes);
    obtain(true);
    EXPECT_EQ(core::readLines(result), QStringList("uno"));
}
