#include "dialogs/F_IMPRESORA.h"
#include "dialogs/clsFormAtencion.h"
#include "dialogs/clsFormPreImpresion.h"
#include "dialogs/clsFormProgreso.h"
#include "dialogs/clsFormSaveAs.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/paths.h"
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
        EXPECT_FALSE(user.form().findControl("lblFUN")) << "nobody can reach it";
        EXPECT_FALSE(user.form().findControl("lblCosto")) << "nobody is called";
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
        EXPECT_EQ(machine.notices.last().text,
                  "Data ez da zuzena. Idatzi eguna, hilabetea eta urtea: 31/12/2003.");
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

TEST_F(DialogsTest, PrintOptionsAreCheckedAndRemembered)
{
    support::RecordedPrinters printers;
    const windows::PrintersScope scope(printers);
    for (const char *place : {"getafe", ""}) {
        F_IMPRESORA options;
        user.when("F_IMPRESORA", [&] {
            const auto refused = [&](const char *text, const char *field) {
                user.press("Alt+A");
                EXPECT_EQ(machine.notices.last().text, text);
                EXPECT_EQ(user.focused(), field);
            };
            if (QString(place).isEmpty()) { // the second time
                EXPECT_EQ(user.read("txt(0)") + user.read("txt(1)") + user.read("txt(2)"),
                          "GETAFE20");
                EXPECT_EQ(user.read("cboImpresoras"), "PDF");
                user.press("Escape");
                return;
            }
            EXPECT_EQ(user.read("cboImpresoras"), "HP");
            refused("Falta dato obligatorio: Localidad", "txt(0)");
            user.keys(place);
            user.press("Return");
            EXPECT_EQ(user.focused(), "txt(3)");
            user.keys("31022004");
            refused("Fecha incorrecta. Escriba el día, el mes y el año: 31/12/2003.", "txt(3)");
            user.keys("5 7/04");
            user.press("Return");
            user.keys("0");
            user.press("Return, Backspace, Return");
            refused("El número de copias no puede ser 0", "txt(1)");
            user.keys("2");
            options.control("cboImpresoras").value("PDF");
            user.click("opt(1)");
            user.press("Alt+A");
        });
        EXPECT_EQ(options.booMostrar(), !QString(place).isEmpty());
        if (!options.booAceptarPulsado())
            continue;
        EXPECT_EQ(options.datFecha(), QDate(2004, 7, 5));
        EXPECT_EQ(options.strDecripcionMes(7), "Uztaila"); // the forms are in Basque
        EXPECT_EQ(options.strValorParametro("IDI") + options.strValorParametro("IMP"), "EPDF");
    }
}

TEST_F(DialogsTest, AFileForOnlineFilingIsNotReplacedUnasked)
{
    const QString file = machine.path("B24681355.200");
    core::createFile(file);
    F_IMPRESORA options;
    options.booImpresion(false);
    options.strValorParametro("FIN", file);
    user.when("F_IMPRESORA", [&] {
        EXPECT_EQ(user.focused(), "cboImpresoras(0)"); // the file cannot be changed
        machine.notices.answer(core::Answer::No);
        user.press("Alt+A");
        EXPECT_EQ(user.form().name(), "F_IMPRESORA");
        machine.notices.answer(core::Answer::Yes);
        user.press("Alt+A");
    });
    EXPECT_TRUE(options.booMostrar());
}

TEST_F(DialogsTest, LettersHaveTheirDateYearFirstInBasque)
{
    core::IniFile(core::joinPath(core::sharedSettingsFolder(), "KVA.INI"))
        .write("OPCIONES IMPRESION", "Interesado", "0"); // of a return for the authority alone
    F_IMPRESORA options;
    options.strIdioma("E");
    options.booAdministracion(false);
    options.booIdiomaImpresos(false);
    options.FormatoFecha(general::tipffaaaammdd);
    user.when("F_IMPRESORA", [&] {
        EXPECT_EQ(user.read("txt(3)"), "2004/07/01");
        EXPECT_FALSE(options.findControl("txt", 2));
        EXPECT_EQ(user.read("txt(1)"), "1");
        user.press("Alt+O");
        EXPECT_EQ(machine.notices.last().text, "Nahitaezko datuak falta dira: Herria");
        user.keys("KORBEL");
        user.type("txt(3)", "29/02/2004");
        user.press("Alt+O");
        EXPECT_EQ(machine.notices.last().text,
                  "Data oker dago. Idatzi urtea, hilabetea eta eguna: 2003/12/31.");
        user.type("txt(3)", "20040229");
        user.type("txt(1)", "0");
        user.press("Alt+O");
        EXPECT_EQ(machine.notices.last().text, "0 aldaki inprimatzeko eskatu duzu");
        user.keys("3");
        user.press("Alt+O");
    });
    EXPECT_TRUE(options.booMostrar());
    EXPECT_EQ(options.strValorParametro("FEC") + options.strValorParametro("INT"), "2004/02/293");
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
                EXPECT_EQ(user.focused(), "Chck(1)");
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
