#pragma once

#include "main/pages/PlantillaPagina.h"
#include "main/pages/table.h"

namespace pages {

// The page of a list. Each row is edited in a window of its own. The list is that of the return:
// whatever happens to its rows, their order included, stays, and only the fields of the page wait
// for its end. It has no Cancel.
class PlantillaLista : public PlantillaPagina {
public:
    PlantillaLista(Program &program, const QString &strPantalla);

    // Selects the first row.
    void Mem_Pan() override { Mem_Pan(QString()); }
    // Selects the row with this key, or none.
    void Mem_Pan(const QString &strClave);
    // Leaves the list as it is shown: the user may be on the way to one of its rows.
    bool Pan_Mem() override { return Guardar(); }

protected:
    void addCommands() override;
    void closeAsked() override { salir(); }
    windows::EstadoPantalla stateAtEnd() const override { return windows::espAceptado; }
    void closed() override;

private:
    const services::clsDefPantaItem &lista() const;
    windows::Table &tabla() const;
    services::clsListaRegistros &filas() const;
    QString strObtenerClave(int fila) const; // empty for a row that does not exist
    QString strClaveNueva() const;

    void nueva();
    void modificar();
    void editar(int fila, const QString &strClave);
    void borrar();
    void salir();
    void ordenar(int columna);
    void imprimir();

    const PageRow &row_;
    int columna_ = 0; // that the rows were sorted by last
    bool descendente_ = false;
};

} // namespace pages
