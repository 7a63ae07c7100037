#pragma once

#include "main/pages/program.h"
#include "platform/core/property.h"
#include "platform/windows/form.h"

namespace pages {

// Asks to which kind of entity another rate applies. Ends as espAceptado with a choice only.
class frmOTRO_TGRAVAMEN : public windows::Form {
public:
    explicit frmOTRO_TGRAVAMEN(Program &program)
        : Form("OTRO_TGRAVAMEN", Kind::Dialog), program_(program)
    {
    }

    core::Property<int> intOpcion = -1; // 0 or 1; -1 for none

protected:
    void load() override;

private:
    void aceptar();

    Program &program_;
};

} // namespace pages
