#pragma once

#include "platform/windows/form.h"

#include <QStringList>

namespace catalogue {

// A report of text lines in a font of fixed pitch, which can be printed. Its lines are given before
// it is shown.
class frmUT_Informe : public windows::Form {
public:
    // As a window of its own, or filling the main window.
    explicit frmUT_Informe(Kind kind = Kind::Dialog) : Form("frmUT_Informe", kind) {}

    QString strTitulo;
    QStringList colMensajes;

    void AddMensaje(const QString &strMensaje) { colMensajes.append(strMensaje); }
    // Adds the lines of a text file; none when it cannot be read.
    void CargarFichero(const QString &strFichero);

protected:
    void load() override;

private:
    void Imprimir();
};

} // namespace catalogue
