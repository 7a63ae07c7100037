#pragma once

#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/fields/frmAsistente.h"

namespace catalogue {

// Asks how a new return begins. It makes none itself.
class frmDeclaracionNueva : public fields::frmAsistente {
public:
    explicit frmDeclaracionNueva(program::Mainbas &programa)
        : frmAsistente("frmDeclaracionNueva"), programa_(programa)
    {
    }

    // Complete when the form was accepted.
    const NuevaDeclaracion &nueva() const { return nueva_; }

protected:
    void load() override;
    void PasoMostrado() override;
    bool booValidarEstado() override;
    int lngSiguiente() const override;
    int lngAnterior() const override { return 0; }
    QString strSiguiente(bool booFin) const override;

private:
    clsGestorDeclaraciones &gestor() const;
    QString strMensaje(const char *strCodigo) const;
    int lngElegida(const QString &strOpcion) const;
    void EnfocarRespuesta() const;
    bool booRechazar(const char *strCodigo) const;
    void EscogerDeclaracion();

    program::Mainbas &programa_;
    NuevaDeclaracion nueva_;
};

} // namespace catalogue
