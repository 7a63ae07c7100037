#pragma once

#include "platform/windows/form.h"
#include "services/clsDefPantalla.h"
#include "services/clsListaRegistros.h"

namespace pages {

class PlantillaPagina;

// Works one list of a window: its rows are added, changed in a window of their own, deleted, sorted
// and printed. The list is the return's own, whatever the window ends with. A row stays selected
// while there are any.
class ListaFilas {
public:
    ListaFilas(PlantillaPagina &pagina, const services::clsDefPantaItem &lista);
    ListaFilas(const ListaFilas &) = delete;
    ListaFilas &operator=(const ListaFilas &) = delete;

    // Gives a button its work: "NUEVO", "MODIFICAR" or "BORRAR". Keys and the mouse can do what the
    // buttons do, and the menu of the list repeats them.
    void boton(const QString &strComando, windows::Button &boton);
    // Another button that its menu repeats.
    void ofrecer(windows::Button &boton) { botones_.push_back(&boton); }

    void imprimir() const;

    // The table was filled: selects the row that was selected before, or the one that took its
    // place.
    void mostrar();
    void focus() const { tabla().focus(); }
    int intCount() const { return filas()->intCount(); }

private:
    std::shared_ptr<services::clsListaRegistros> filas() const;
    windows::Table &tabla() const;

    void nueva();
    void modificar();
    void borrar();
    void editar(int fila);
    void ordenar(int columna);
    void menu();
    // How the user is asked whether he means this row.
    QString strFila(int fila) const;
    // The rows were changed.
    void actualizar();

    PlantillaPagina &pagina_;
    const services::clsDefPantaItem &item_;
    std::vector<windows::Button *> botones_;
    std::vector<windows::Button *> deUnaFila_; // that need a row
    int fila_ = 1;                             // that is selected
    int columna_ = 0;                          // that the rows were sorted by last
    bool descendente_ = false;
};

} // namespace pages
