#pragma once

#include "main/catalogue/clsListaDeclaraciones.h"

#include <optional>

namespace catalogue {

// Lets the user choose one return of a catalogue.
class frmDeclaracion_Escoger : public windows::Form {
public:
    frmDeclaracion_Escoger(program::Mainbas &programa, clsGestorDeclaraciones &gestor)
        : Form("frmDeclaracion_Escoger", Kind::Dialog), programa_(programa), gestor_(gestor)
    {
    }

    // Its row in the catalogue; none when it was cancelled.
    const std::shared_ptr<services::clsRegistro> &objDeclaracion() const { return objDeclaracion_; }

protected:
    void load() override;

private:
    void Aceptar();

    program::Mainbas &programa_;
    clsGestorDeclaraciones &gestor_;
    std::optional<clsListaDeclaraciones> lista_;
    std::shared_ptr<services::clsRegistro> objDeclaracion_;
};

} // namespace catalogue
