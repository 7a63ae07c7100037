#pragma once

#include "platform/windows/form.h"

namespace startup {
class Mainbas;
}

namespace returnwindow {

// The documents that have to accompany a printed return.
class frmJustificantes : public windows::Form {
public:
    frmJustificantes(startup::Mainbas &programa, QStringList colDatos);

protected:
    void load() override;

private:
    startup::Mainbas &programa_;
    QStringList colDatos_;
};

// Shows what the print module listed, one document a line. A missing or empty file shows nothing.
void MostrarJustificantes(startup::Mainbas &programa, const QString &strFichero);

} // namespace returnwindow
