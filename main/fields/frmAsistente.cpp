#include "main/fields/frmAsistente.h"

#include "platform/windows/controls.h"
#include "platform/windows/panel.h"

namespace fields {

using windows::Button;

windows::Panel &frmAsistente::AgregarPaso()
{
    if (!pasos_)
        pasos_ = &area().add<windows::Stack>("pnlPasos", 0, {.grow = true});
    return pasos_->add("pnlPaso", pasos_->count());
}

void frmAsistente::CrearBotones()
{
    area().card();
    windows::Panel &botones = footer();
    botones.space();
    botones.add<Button>("cmd", 0).onClick = [this] { MostrarPaso(lngAnterior()); };
    auto &siguiente = botones.add<Button>("cmd", 1);
    siguiente.answersEnter();
    siguiente.onClick = [this] { Siguiente(); };
    auto &salir = botones.add<Button>("cmd", 2);
    salir.answersEscape();
    salir.onClick = [this] { close(windows::espCancelado); };
}

void frmAsistente::MostrarPaso(int lngPaso)
{
    lngPaso_ = lngPaso;
    pasos_->current(lngPaso);
    control("cmd", 0).enabled(lngPaso > 0);
    control("cmd", 1).caption(strSiguiente(lngSiguiente() == FIN));
    PasoMostrado();
}

void frmAsistente::Siguiente()
{
    if (!booValidarEstado())
        return;
    if (lngSiguiente() == FIN)
        close(windows::espAceptado);
    else
        MostrarPaso(lngSiguiente());
}

} // namespace fields
