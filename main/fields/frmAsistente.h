#pragma once

#include "platform/windows/form.h"

namespace fields {

// A task in steps, of which one is seen at a time. A form derives from it, makes its steps when it
// is loaded and tells where each one leads. It ends with espAceptado when the last one was
// completed.
class frmAsistente : public windows::Form {
public:
    explicit frmAsistente(const QString &strNombre) : Form(strNombre, Kind::Dialog) {}

protected:
    // The panels are pnlPaso(0), (1)...
    windows::Panel &AgregarPaso();
    // Below the steps: cmd(0) goes back, cmd(1) forward and cmd(2) leaves.
    void CrearBotones();
    void MostrarPaso(int lngPaso);
    int lngPaso() const { return lngPaso_; }

    // A step has come into view.
    virtual void PasoMostrado() {}
    // Whether the step is complete; if not, it has said why.
    virtual bool booValidarEstado() = 0;
    // Where the step leads.
    static constexpr int FIN = -1;
    virtual int lngSiguiente() const = 0;
    virtual int lngAnterior() const { return lngPaso_ - 1; }
    // What stands on the forward button.
    virtual QString strSiguiente(bool booFin) const = 0;

private:
    void Siguiente();

    windows::Stack *pasos_ = nullptr;
    int lngPaso_ = 0;
};

} // namespace fields
