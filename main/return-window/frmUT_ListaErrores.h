#pragma once

#include "main/fields/clsListView.h"
#include "models/frame/clsValidacionInforme.h"
#include "platform/windows/form.h"

#include <vector>

namespace program {
class Mainbas;
}

namespace returnwindow {

// A text in lines of so many characters; those behind the first are indented by three.
QStringList envolver(const QString &strTexto, int intAncho);

// The notes of a report, those of each page below its name. It shows the report as it was when the
// window was opened.
class frmUT_ListaErrores : public windows::Form {
public:
    frmUT_ListaErrores(program::Mainbas &programa, const models::clsValidacionInforme &informe);

    // To choose before it is shown; a tree unless told otherwise.
    void strEstablecerModoArbol() { booLista_ = false; }
    void strEstablecerModoLista() { booLista_ = true; }

protected:
    void load() override;
    void closed() override;

private:
    // The title of a page, a note, or an empty line between two pages.
    struct Linea {
        QString strTexto{};
        bool booTitulo = false;
        bool booNegrita = false;
    };
    QString strTitulo(const QString &strBloque) const;
    Linea linea(const models::clsValidacionNota &nota) const;
    void crearLista();
    void crearArbol();
    void ImprimirLista() const;

    program::Mainbas &programa_;
    const models::clsValidacionInforme &informe_;
    bool booLista_ = false;
    std::vector<Linea> lineas_; // of the list
    fields::clsListView filas_;
};

} // namespace returnwindow
