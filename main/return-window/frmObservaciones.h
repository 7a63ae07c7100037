#pragma once

#include "platform/windows/form.h"

namespace startup {
class Mainbas;
}

namespace returnwindow {

// A text in lines of at most 75 characters, broken at blanks where there are any.
QStringList DescomponerCadena(const QString &strTexto);

// The observations of the open return: free text that is stored line by line.
class frmObservaciones : public windows::Form {
public:
    explicit frmObservaciones(startup::Mainbas &programa);

protected:
    void load() override;
    void closeAsked() override;
    bool mayEnd() override;

private:
    void Aceptar();

    startup::Mainbas &programa_;
    QString strInicial_;
};

} // namespace returnwindow
