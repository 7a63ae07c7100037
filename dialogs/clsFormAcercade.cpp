#include "dialogs/clsFormAcercade.h"

#include "dialogs/captions.h"

namespace dialogs {

using windows::Align;
using windows::Label;

FormAcercade::FormAcercade(Kind kind) : Form("FormAcercade", kind) {}

void FormAcercade::load()
{
    area().margin(16);
    for (const char *name : {"lblCASTitulo", "lblEUSTitulo"}) {
        auto &title = area().add<Label>(name);
        title.look(Label::Look::Title);
        title.align(Align::Center);
        title.width(45);
    }
    windows::Panel &footers = area().row();
    footers.add<Label>("lblPieIzq", 0, {.grow = true});
    footers.add<Label>("lblPieDer", 0, {.grow = true}).align(Align::Right);
    Refrescar();
}

void FormAcercade::Refrescar()
{
    if (!findControl("lblPieDer"))
        return;
    control("lblCASTitulo").caption(strCASTitulo());
    control("lblEUSTitulo").caption(strEUSTitulo());
    control("lblPieIzq").caption(strPieIzqdo());
    control("lblPieDer").caption(strPieDcho());
    repaint();
}

void clsFormAcercade::load()
{
    FormAcercade::load();
    acceptButton(*this, strIdioma());
}

void clsFormAcercade::Show()
{
    show();
    wait();
}

void clsFormCarga::Show()
{
    show();
    repaint();
}

} // namespace dialogs
