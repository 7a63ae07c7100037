#include "main/catalogue/frmDeclaracion_Escoger.h"

#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/program/Mainbas.h"
#include "platform/windows/controls.h"
#include "platform/windows/panel.h"

namespace catalogue {

void frmDeclaracion_Escoger::load()
{
    const QString pantalla = "ESCOGER_DECLARACION";
    size(170, 30);
    lista_.emplace(programa_, gestor_, *this, pantalla);
    lista_->onAbrir = [this] { Aceptar(); };
    windows::Panel &botones = footer();
    botones.space();
    auto &aceptar = botones.add<windows::Button>("cmd", 0);
    aceptar.answersEnter();
    aceptar.onClick = [this] { Aceptar(); };
    auto &cancelar = botones.add<windows::Button>("cmd", 1);
    cancelar.answersEscape();
    cancelar.onClick = [this] { close(windows::espCancelado); };
    lista_->Cargar();
    lista_->tabla().select(std::min(1, lista_->tabla().count()));
    aceptar.enabled(lista_->tabla().count() > 0);
    caption(programa_.strMensaje(pantalla, "1"));
    // What only the list of returns can do.
    for (const int entrada : {3, 5, 6, 7})
        control("mnuPU", entrada).visible(false);
}

void frmDeclaracion_Escoger::Aceptar()
{
    const QStringList ficheros = lista_->colFicherosSeleccionados();
    if (ficheros.isEmpty())
        return;
    objDeclaracion_ = gestor_.objDeclaracion(ficheros[0]);
    close(windows::espAceptado);
}

} // namespace catalogue
