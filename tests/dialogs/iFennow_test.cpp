#include "dialogs/KVG_FORMS.h"
#include "dialogs/iFennow.h"
#include "platform/windows/messagebox.h"
#include "tests/support/environment.h"
#include "tests/support/windows/user.h"

#include <QTimer>

#include <csignal>

using namespace dialogs;

namespace {

// Real boxes in place of the recorded ones.
class BoxTest : public support::Test {
protected:
    ~BoxTest() override { core::setLanguage(core::Language::Spanish); }

    windows::MessageBoxes boxes{"Impuesto sobre Sociedades", "Sozietateen gaineko Zerga"};
    core::NoticesScope scope{boxes};
    support::User user;

    QString captions() const
    {
        QStringList captions;
        for (const windows::Control *control : user.form().controls()) {
            if (dynamic_cast<const windows::Button *>(control))
                captions.append(control->caption());
        }
        return captions.join(' ');
    }
};

} // namespace

TEST_F(BoxTest, ShowsTheButtonsOfItsStyle)
{
    const struct {
        itfMensajeEstilo style;
        itfMensajeBoton preset;
        const char *idioma;
        const char *captions;
        itfMensajeBoton enter; // what Enter answers
    } cases[] = {
        {itfmeAceptar, itfmbDefault, "", "&Aceptar", itfmbAceptar},
        {itfmeAceptarCancelar, itfmbAceptar, "", "&Aceptar &Cancelar", itfmbAceptar},
        {itfmeReintentarCancelar, itfmbDefault, "EUS", "&Saiatu berriro &Utzi", itfmbCancelar},
        {itfmesino, itfmbSi, "", "&Sí &No", itfmbSi},
        {itfmesino, itfmbAceptar, "eus", "&Sí &No", itfmbNo},
        {itfmeSiNoCancelar, itfmbNo, "EUS", "&Bai &Ez &Utzi", itfmbNo},
        {itfmeSiNoSiaTodo, itfmbNone, "EUS", "&Bai &Ez Bai &guztiei", itfmbSiaTodo},
        {static_cast<itfMensajeEstilo>(7), itfmbSi, " ", "&Aceptar", itfmbAceptar},
    };
    for (const auto &box : cases) {
        QString captions;
        user.when("MessageBox", [&] {
            captions = this->captions();
            user.press("Return");
        });
        const auto answer = iFennow::ItfMensaje("¿Borrar?", "Filas", box.style, itfmiPregunta,
                                                box.preset, box.idioma);
        EXPECT_EQ(captions, box.captions);
        EXPECT_EQ(answer, box.enter) << box.captions;
    }
}

TEST_F(BoxTest, TheLanguageOfAllBoxesIsSetOnce)
{
    iFennow::itfIdiomaMensajes("EUS");
    user.when("MessageBox", [&] {
        EXPECT_EQ(captions(), "&Onartu");
        user.press("Alt+O");
    });
    EXPECT_EQ(iFennow::itfMenError("Errorea", "Egoera"), itfmbAceptar);
    user.when("MessageBox", [&] {
        EXPECT_EQ(user.form().caption(), "Sozietateen gaineko Zerga");
        user.press("Return");
    });
    core::notices().plain("Egina");
}

TEST_F(BoxTest, CanBeSetUpPropertyByProperty)
{
    clsFormMensajes caja;
    caja.strIdioma("EUS");
    caja.strMensaje("Ezabatu?");
    caja.Estilo(itfmesino);
    caja.intDefaultBoton(itfmbSi);
    user.when("MessageBox", [&] {
        EXPECT_EQ(captions(), "&Bai &Ez");
        user.press("Return");
    });
    caja.Show();
    EXPECT_EQ(caja.Resultado(), itfmbSi);
}

TEST_F(BoxTest, ABlankAnswersUnlessSomebodyMayBeTyping)
{
    for (const bool byBlank : {true, false}) {
        user.when("MessageBox", [&] {
            user.press("Space");
            if (!byBlank)
                user.press("Escape");
        });
        EXPECT_EQ(core::notices().show({"Persona", "¿Copiar?", core::Icon::Question,
                                        core::Buttons::YesNo, core::Answer::Yes, byBlank}),
                  byBlank ? core::Answer::Yes : core::Answer::Closed);
    }
}

TEST_F(BoxTest, ClosingABoxIsNoAnswer)
{
    const std::function<void()> ways[] = {[&] { user.closeWindow(); },
                                          [&] { user.press("Escape"); }};
    for (const auto &way : ways) {
        user.when("MessageBox", way);
        EXPECT_EQ(iFennow::ItfMensaje("¿Borrar?", "Filas", itfmesino, itfmiPregunta, itfmbSi),
                  itfmbNone);
    }
}

TEST_F(BoxTest, CaptionsComeByNumber)
{
    windows::Form form("frmPrueba");
    const QString tags[] = {" msg12 ", "MSG07", "MSG99", "MSGx", ""};
    int index = 0;
    for (const QString &tag : tags) {
        auto &label = form.area().add<windows::Label>("lbl", index++);
        label.caption("antes");
        label.tag(tag);
    }
    core::Collection<QString> texts;
    texts.add("doce", "K_12");
    texts.add("siete", "K_7");
    texts.add("cero", "K_0");
    KVG_FORMS::CargarMensajes(form, texts);
    QStringList captions;
    for (const windows::Control *control : form.controls())
        captions.append(control->caption());
    EXPECT_EQ(captions.join(' '), "doce siete antes antes antes");
}

TEST_F(BoxTest, EndsWhenTheUserLogsOffBeforeTheMainWindowIsThere)
{
    QTimer::singleShot(0, [] { std::raise(SIGTERM); });
    iFennow::itfMenError("Falta un fichero", "Prueba");
    iFennow::itfMenError("No se puede continuar", "Prueba");
    EXPECT_THROW(user.form(), core::Error);
}
