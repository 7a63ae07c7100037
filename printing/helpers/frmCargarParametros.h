#pragma once

#include "platform/core/inifile.h"
#include "platform/windows/form.h"
#include "printing/helpers/clsGestorParametros.h"

namespace helpers {

// Asks the user for the run parameters and keeps them in a file of its own, which is then read like
// any other parameter file and proposes its values the next time.
class frmCargarParametros : public windows::Form {
public:
    explicit frmCargarParametros(const core::Collection<ParametroEjecucion> &colPlantillaForm);

    bool booAceptar() const { return Estado() == windows::espAceptado; }
    QString strFicheroINI() const { return fichero_.path(); }

protected:
    void load() override;

private:
    void CrearFila(windows::Panel &filas, const ParametroEjecucion &parametro, int indice);
    void Aceptar();

    struct Fila {
        const ParametroEjecucion *parametro;
        windows::Control *campo;
    };

    const core::Collection<ParametroEjecucion> &colPlantillaForm_;
    core::IniFile fichero_;
    std::vector<Fila> filas_;
};

} // namespace helpers
