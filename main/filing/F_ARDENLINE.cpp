#include "main/filing/F_ARDENLINE.h"

#include "main/program/Mainbas.h"
#include "platform/core/text.h"
#include "platform/windows/controls.h"
#include "platform/windows/panel.h"

namespace filing {

using windows::CheckBox;
using windows::Label;

namespace {

const QString SECCION = QStringLiteral("Ardenline");

} // namespace

F_ARDENLINE::F_ARDENLINE(core::IniFile ajustes)
    : Form("F_ARDENLINE", Kind::Dialog), ajustes_(std::move(ajustes))
{
}

bool F_ARDENLINE::booAjuste(const QString &strClave) const
{
    return core::upper(ajustes_.value(SECCION, strClave, "S")) == u"S";
}

bool F_ARDENLINE::booConectarArdenline(const QString &strIdioma, const Mensajes &mensajes,
                                       const QString &strPagina)
{
    booEuskera_ = core::upper(core::trimmed(strIdioma)) == u"E";
    mensajes_ = mensajes;
    if (!booAjuste("Mostrar"))
        return false;
    show();
    if (wait() != windows::espAceptado)
        return false;
    const QString strPropia = ajustes_.value(SECCION, booEuskera_ ? "WWWEus" : "WWWCas");
    program::Mainbas::AbrirConProgramaAsociado(strPropia.isEmpty() ? strPagina : strPropia);
    return true;
}

void F_ARDENLINE::load()
{
    caption(SECCION);
    area().card();
    area().margin(12);
    windows::Panel &mensaje = area().row();
    mensaje.add<Label>("Img").picture("question");
    windows::Panel &textos = mensaje.column({.grow = true});
    const auto texto = [&](const char *nombre, const QString &contenido) -> Label & {
        auto &nuevo = textos.add<Label>(nombre);
        nuevo.width(60);
        nuevo.caption(QString(contenido).replace('&', "&&"));
        return nuevo;
    };
    texto("lblPregunta", mensajes_.pregunta).look(Label::Look::Bold);
    texto("lblAviso", mensajes_.aviso);
    auto &casilla = textos.add<CheckBox>("chk");
    casilla.caption(mensajes_.check);
    casilla.visible(booAjuste("MostrarCheck"));

    footer().space();
    const auto boton = [&](int index, const char *castellano, const char *euskera,
                           windows::EstadoPantalla estado) -> windows::Button & {
        auto &nuevo = footer().add<windows::Button>("cmd", index);
        nuevo.caption(QString::fromUtf8(booEuskera_ ? euskera : castellano));
        nuevo.onClick = [this, &casilla, estado] {
            ajustes_.write(SECCION, "Mostrar", casilla.ticked() ? "N" : "S");
            close(estado);
        };
        return nuevo;
    };
    boton(0, "&Sí", "&Bai", windows::espAceptado).answersEnter();
    boton(1, "&No", "&Ez", windows::espCancelado).answersEscape();
    control("cmd").focus();
}

} // namespace filing
