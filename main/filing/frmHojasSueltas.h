#pragma once

#include "platform/windows/form.h"

namespace program {
class Mainbas;
}

namespace filing {

// Which sheets of the official form are to be printed by themselves, and on which printer.
class frmHojasSueltas : public windows::Form {
public:
    explicit frmHojasSueltas(program::Mainbas &programa);

    // Shows it. True when the user accepted and had marked a sheet.
    bool booMostrar();
    QString strImpresora() const;
    // The codes of the marked sheets, with "," between them.
    QString strPaginas() const;

protected:
    void load() override;

private:
    void CargarPaginas();

    program::Mainbas &programa_;
};

} // namespace filing
