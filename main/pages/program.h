#pragma once

#include "interface/clsAgenteInterface.h"
#include "models/controlMainDeclaracion.h"
#include "services/clsServApp.h"

namespace pages {

// What is opened; the numbers are those of the program's commands.
enum TipoAccion {
    accPagina = 1,
    accFila = 3,         // of a list
    accDeducciones = 5,  // of one kind
    accGananciasPatr = 7 // gains and losses of a patrimonial company
};

struct Accion {
    QString strAccion; // the key of the page or window
    int TipoAccion = accPagina;
    // The list of a row, and which one it is, from 1; 0 for a new one.
    std::shared_ptr<services::clsListaRegistros> lista = {};
    int intIndex = 0;
    QString strDeduccion = {};
    bool booDiferimiento = false;
    // Further records for the window. It works on them and not on copies. The window of a row has
    // those of the window that opened it.
    const models::Registros *colRegistros = nullptr;
};

// All that pages know of the program around them.
class Program {
public:
    virtual ~Program() = default;

    virtual services::clsServApp &objServApp() = 0;
    virtual interface::clsAgenteInterface &objAgenteInterface() = 0;
    virtual models::controlMainDeclaracion &objControlMain() = 0;
    // Whether this is a test build.
    virtual bool booPruebas() const = 0;

    // Opens a window on the return, waits for its end and computes the whole return, also when the
    // window was cancelled.
    virtual void Ejecutar(const Accion &accion) = 0;
    // Saves the return, after something that a window does without opening another one.
    virtual void Guardar() = 0;
};

} // namespace pages
