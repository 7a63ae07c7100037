#pragma once

#include "main/pages/boundaryDeclaracion.h"

namespace pages {

// Pages without the main program around them: it opens them and computes the return.
class PlainProgram : public Program {
public:
    PlainProgram(services::clsServApp &objServApp, models::controlMainDeclaracion &objControlMain)
        : objServApp_(objServApp), objControlMain_(objControlMain), bouDeclaracion_(*this)
    {
    }

    services::clsServApp &objServApp() override { return objServApp_; }
    interface::clsAgenteInterface &objAgenteInterface() override { return objAgenteInterface_; }
    models::controlMainDeclaracion &objControlMain() override { return objControlMain_; }
    bool booPruebas() const override { return false; }
    void Ejecutar(const Accion &accion) override
    {
        bouDeclaracion_.Ejecutar(accion);
        objControlMain_.booCalcular();
    }
    void Guardar() override {} // its return lives in memory

private:
    services::clsServApp &objServApp_;
    models::controlMainDeclaracion &objControlMain_;
    interface::clsAgenteInterface objAgenteInterface_;
    boundaryDeclaracion bouDeclaracion_;
};

} // namespace pages
