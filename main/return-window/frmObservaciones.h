#pragma once

#include "platform/windows/form.h"

namespace program {
class Mainbas;
}

namespace returnwindow {

// A text in lines of at most 75 characters, broken at blanks where there are any.
QStringList DescomponerCadena(const QString &strTexto);

// The observations of the open return: free text that is stored line by line.
class frmObservaciones : public windows::Form {
public:
    explicit frmObservaciones(program::Mainbas &programa);

protected:
    void load() override;
    void closeAsked() override;
    bool mayEnd() override;

private:
    void Aceptar();

    program::Mainbas &programa_;
    QString strInicial_;
};

} // namespace returnwindow
