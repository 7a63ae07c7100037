#include "dialogs/clsFormPresentacion.h"

#include "dialogs/captions.h"

namespace dialogs {

using windows::Label;

void clsFormPresentacion::Show()
{
    show();
    wait();
}

void clsFormPresentacion::load()
{
    area().margin(12);
    windows::Panel &sides = area().row({.grow = true});
    const QString texts[2][3] = {{strTituloEus(), strMsgEus1(), strMsgEus2()},
                                 {strTituloCas(), strMsgCas1(), strMsgCas2()}};
    for (int side = 0; side < 2; ++side) {
        windows::Panel &column = sides.column({.grow = true});
        column.margin(8);
        auto &title = column.add<Label>("lblTitulo", side);
        title.caption(texts[side][0]);
        title.look(Label::Look::Title);
        title.align(windows::Align::Center);
        for (int message = 0; message < 2; ++message) {
            auto &label = column.add<Label>("lblMsg", 2 * side + message);
            label.caption(texts[side][message + 1]);
            label.width(45);
        }
    }
    acceptButton(*this, {}).caption("Onartu/Aceptar");
}

} // namespace dialogs
