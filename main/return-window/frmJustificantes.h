#pragma once

#include "platform/windows/form.h"

namespace program {
class Mainbas;
}

namespace returnwindow {

// The documents that have to accompany a printed return.
class frmJustificantes : public windows::Form {
public:
    frmJustificantes(program::Mainbas &programa, QStringList colDatos);

protected:
    void load() override;

private:
    program::Mainbas &programa_;
    QStringList colDatos_;
};

// Shows what the print module listed, one document a line. A missing or empty file shows nothing.
void MostrarJustificantes(program::Mainbas &programa, const QString &strFichero);

} // namespace returnwindow
