#pragma once

#include "platform/windows/form.h"

namespace program {

// The question of the first start: alone, or in a folder that an office shares. It stays until that
// folder is ready. Closing it means alone; it is cancelled when the session ends
// meanwhile.
class frmInstalacion : public windows::Form {
public:
    frmInstalacion() : Form("INSTALACION", Kind::Dialog) {}

    // Empty for an installation of its own.
    const QString &strCarpetaRed() const { return strCarpetaRed_; }
    bool booPrimerPuesto() const { return booPrimerPuesto_; }

protected:
    void load() override;
    void closeAsked() override { close(windows::espAceptado); }

private:
    void Examinar();
    void Continuar();
    bool booPrepararRed(const QString &strCarpeta);

    QString strCarpetaRed_;
    bool booPrimerPuesto_ = true;
};

} // namespace program
