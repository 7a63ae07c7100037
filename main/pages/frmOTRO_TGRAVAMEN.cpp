#include "main/pages/frmOTRO_TGRAVAMEN.h"

#include "interface/layout.h"
#include "platform/core/notices.h"

namespace pages {

using core::inLanguage;
using windows::OptionButton;

void frmOTRO_TGRAVAMEN::load()
{
    const auto defPantalla = program_.objServApp().objGetDefPantalla(name());
    interface::layOut(area(), *defPantalla);
    program_.objAgenteInterface().ItfConfigurarPantalla(*this, *defPantalla);
    if (intOpcion() >= 0)
        control<OptionButton>("opb", intOpcion()).chosen(true);

    footer().space();
    auto &ok = footer().add<windows::Button>("cmd", 0);
    ok.caption(inLanguage("&Aceptar", "&Onartu"));
    ok.answersEnter();
    ok.onClick = [this] { aceptar(); };
    auto &cancel = footer().add<windows::Button>("cmd", 1);
    cancel.caption(inLanguage("&Cancelar", "&Utzi"));
    cancel.answersEscape();
    cancel.onClick = [this] { close(windows::espCancelado); };
}

void frmOTRO_TGRAVAMEN::aceptar()
{
    for (int opcion : {0, 1})
        if (control<OptionButton>("opb", opcion).chosen()) {
            intOpcion(opcion);
            close(windows::espAceptado);
            return;
        }
    core::notices().inform(caption(), program_.objServApp().strMensaje("OTRO_TGRAVAMEN", "1"));
    control("opb", 0).focus();
}

} // namespace pages
