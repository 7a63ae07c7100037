#pragma once

#include "main/return-window/resumen.h"
#include "models/frame/clsValidacionInforme.h"
#include "platform/windows/form.h"

namespace program {
class Mainbas;
}

namespace returnwindow {

// The window of the open return: its key figures, a button for each of its sections, and what can
// be done with it as a whole.
class frmDeclaracion : public windows::Form {
public:
    explicit frmDeclaracion(program::Mainbas &programa);

    // Computes and checks the return, and marks the sections with faults.
    void Calcular();
    // Shows the return as it is now.
    void Mem_Pan();

    // A text of the block "DECLARACION".
    QString strMensajeDeclaracion(int intMensaje) const;
    // Files that other programs may still be reading; they are deleted when the window has closed.
    QStringList colFicherosTemporales;

protected:
    void load() override;
    void closeAsked() override;
    void closed() override;

private:
    void crearMenus();
    void crearResumen(windows::Panel &panel);
    void crearApartados(windows::Panel &panel);
    void crearBotones();
    void HabilitarControles();

    void AbrirApartado(int intApartado, const QString &strLista = {});
    void Cmd_Click(int intBoton);
    void mnuAyuda_Click(int intOpcion);
    QString strModelo() const;

    program::Mainbas &programa_;
    Resumen resumen_;
    models::clsValidacionInforme objInformeDeclaracion_;
};

// Deletes what it can and empties the list.
void BorrarFicheros(QStringList &colFicheros);

} // namespace returnwindow
