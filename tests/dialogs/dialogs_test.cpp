#include "dialogs/clsFormAtencion.h"
#include "dialogs/clsFormPreImpresion.h"
#include "dialogs/clsFormProgreso.h"
#include "dialogs/clsFormSaveAs.h"
#include "platform/core/files.h"
#include "platform/core/textfile.h"
#include "tests/support/environment.h"
#include "tests/support/windows/recorded.h"
#include "tests/support/windows/user.h"

using namespace dialogs;

namespace {

class DialogsTest : public support::Test {
protected:
    support::User user;
};

} // namespace

TEST_F(DialogsTest, AnAddressOfTheHelpDeskOpensTheMailProgram)
{
    support::AnsweredFileDialogs system;
    windows::FileDialogsScope scope(system);
    clsFormAtencion form;
    form.strIdioma("EUS");
    form.strImpuesto("Zerga");
    form.strIMPEmail(0, "e-mail:");
    form.strIMPEmail(1, "zerga@example.org");
    user.when("FormAtencion", [&] {
        EXPECT_EQ(user.read("cmdAceptar"), "&Onartu");
        user.click("lblIMPEmail(0)");
        EXPECT_TRUE(system.opened.isEmpty());
        user.click("lblIMPEmail(1)");
        user.press("Escape");
    });
    form.Show();
    EXPECT_EQ(system.opened.join(' '), "mailto:zerga@example.org");
}

TEST_F(DialogsTest, PrintOptions)
{
    support::RecordedPrinters printers;
    windows::PrintersScope scope(printers);
    clsFormPreImpresion dialog;
    dialog.booIntervaloPaginas(true);
    dialog.booPresEnPlazo(true);
    dialog.strIdiomaPorDefecto("EUS");
    ASSERT_TRUE(dialog.booInicializar(" formopciones "));
    user.when("FormOpciones", [&] {
        EXPECT_EQ(user.read("txtFechaFirma"), "01/07/2004");
        user.type("txtLocalidad", "Bilbao");
        user.type("txtIntervalo", ",1,,3-5");
        EXPECT_EQ(user.read("txtIntervalo"), "1,3-5");
        user.type("txtFechaFirma", "31042004");
        user.click("Cmd(0)");
        EXPECT_EQ(machine.notices.last().text, "Data ez da zuzena");
        user.type("txtFechaFirma", "2902");
        user.press("Backspace, Backspace");
        EXPECT_EQ(user.read("txtFechaFirma"), "29/");
        user.keys("022004");
        user.click("Cmd(0)");
    });
    dialog.MostrarFormOpciones();
    EXPECT_TRUE(dialog.booImprimir());
    EXPECT_EQ(dialog.strIdiomaImpresion() + dialog.strPresEnPlazo(), "EN");
    EXPECT_EQ(dialog.strImpresora() + dialog.strLocalidad(), "HPBilbao");
    EXPECT_EQ(dialog.strIntervaloPaginas(), "1,3-5");
    EXPECT_EQ(dialog.strFechaFirma(), "29/02/2004");

    user.when("FormOpciones", [&] {
        user.type("txtIntervalo", "7");
        user.click("optIntervalo(1)");
        user.click("Cmd(0)");
    });
    dialog.MostrarFormOpciones();
    EXPECT_EQ(dialog.strIntervaloPaginas(), "");
}

TEST_F(DialogsTest, ChangesOfIdentificationDataExcludeNoChange)
{
    const struct {
        const char *given;
        const char *clicks;
        const char *selected;
    } cases[] = {
        {"SSNNN", "", "NSNNN"},
        {"SNNNN", "3 4", "NNSSN"},
        {"NSSNN", "1", "SNNNN"},
        {"", "", ""}, // refused, then cancelled
    };
    for (const auto &changes : cases) {
        clsFormPreImpresion dialog;
        dialog.booInicializar("FormIdentificativos");
        dialog.strMensajeValidacion("Marque una opción");
        dialog.strValoresSeleccionados(changes.given);
        user.when("FormIdentificativos", [&] {
            for (const QString &box : core::split(changes.clicks, " "))
                user.click("Chck(" + box + ")");
            user.click("Cmd(0)");
            if (dialog.strValoresSeleccionados().isEmpty()) {
                EXPECT_EQ(machine.notices.last().text, "Marque una opción");
                user.click("Cmd(1)");
            }
        });
        dialog.MostrarFormIdentificativos();
        EXPECT_EQ(dialog.strValoresSeleccionados(), changes.selected);
        EXPECT_EQ(dialog.booAceptar(), *changes.selected != 0);
    }
}

TEST_F(DialogsTest, AWindowBeforePrintingKeepsWhatTheOthersGave)
{
    clsFormPreImpresion dialog;
    dialog.booInicializar("FormTributacion");
    user.when("FormTributacion", [&] {
        user.click("Opt(1)");
        user.click("Cmd(1)");
    });
    dialog.MostrarFormTributacion();
    dialog.booInicializar("FormJustificantes");
    EXPECT_EQ(dialog.intTipoTributacion(), 2);
    dialog.booInicializar("FormTributacion");
    EXPECT_EQ(dialog.intTipoTributacion(), 0);
}

TEST_F(DialogsTest, SavingACopy)
{
    support::AnsweredFileDialogs answers;
    windows::FileDialogsScope scope(answers);
    const QString source = machine.path("a.txt");
    core::createFile(source);
    clsFormSaveAs dialog;
    dialog.Show();
    EXPECT_FALSE(dialog.booGuardado());
    EXPECT_TRUE(answers.asked.empty());

    dialog.strArchivoOrigen(source);
    dialog.AddTipo("*.txt", "Textos");
    dialog.Show();
    EXPECT_FALSE(dialog.booGuardado());
    answers.answer = machine.path("b.txt");
    dialog.Show();
    EXPECT_TRUE(dialog.booGuardado());
    EXPECT_TRUE(core::fileExists(machine.path("b.txt")));
    answers.answer = machine.path("no/hay.txt");
    dialog.Show();
    EXPECT_FALSE(dialog.booGuardado());
}

TEST_F(DialogsTest, ProgressObservesTheWork)
{
    clsFormProgreso progress;
    progress.Show();
    progress.obsUpdate(40);
    progress.obsUpdate();
    EXPECT_EQ(progress.intProgreso(), 40);
    EXPECT_THROW(progress.obsUpdate(101), core::Error);
}
