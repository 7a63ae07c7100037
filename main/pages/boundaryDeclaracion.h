#pragma once

#include "main/pages/program.h"
#include "platform/windows/form.h"

#include <functional>
#include <set>
#include <vector>

namespace pages {

// Opens the windows that edit the open return, one on top of the other, and waits for each. What
// fails is shown.
class boundaryDeclaracion {
public:
    explicit boundaryDeclaracion(Program &program) : program_(program) {}

    // One of the commands below.
    void Ejecutar(const Accion &accion);

    // A page edits copies of its records, which go back when it is accepted. The further records
    // are handed over themselves.
    void PanMantenimiento(const QString &strDefPantalla,
                          const models::Registros *colRegistros = nullptr);
    // The window of a row of a list edits a copy of it, or a new row. Accepted, it takes the place
    // of the row, or the end of the list.
    void PanMantenimientoLista(const Accion &accion);
    // The lines of one kind of deduction, taken from the records of the window that opens them.
    void PanDeduccion(const Accion &accion);

private:
    // A record for a window, and its way back into the return if it is a copy.
    struct Entrega {
        QString strClave;
        std::shared_ptr<services::clsRegistro> registro;
        std::function<void()> devolver = {};
    };

    // A copy of a row of a list, or with the index 0 a new one.
    static Entrega fila(const std::shared_ptr<services::clsListaRegistros> &lista, int intIndex);
    void abrir(const QString &strPantalla, const std::vector<Entrega> &entregas,
               windows::Form::Kind kind = windows::Form::Kind::Inner);

    Program &program_;
    std::set<QString> abiertas_;
};

} // namespace pages
