#pragma once

#include "main/pages/PlantillaPagina.h"

namespace pages {

// The page of a list. Its rows are the return's own, and only the fields of the page wait for its
// end. It has no Cancel.
class PlantillaLista : public PlantillaPagina {
public:
    PlantillaLista(Program &program, const QString &strPantalla)
        : PlantillaPagina(program, strPantalla)
    {
    }

protected:
    void addCommands() override;
    void configured() override;
    void shown() override;
    void closeAsked() override { salir(); }
    windows::EstadoPantalla stateAtEnd() const override { return windows::espAceptado; }
    void closed() override;

private:
    ListaFilas &lista() const { return *listas().front(); }
    void salir();
};

} // namespace pages
