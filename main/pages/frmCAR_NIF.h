#pragma once

#include "main/pages/program.h"
#include "platform/windows/form.h"

namespace pages {

// Tells the check character that belongs to an identification number.
class frmCAR_NIF : public windows::Form {
public:
    explicit frmCAR_NIF(Program &program) : Form("CAR_NIF", Kind::Dialog), program_(program) {}

protected:
    void load() override;

private:
    void filtrar();
    void calcular();
    void mostrar(const QString &strCaracter, const QString &strMensaje);

    Program &program_;
};

} // namespace pages
