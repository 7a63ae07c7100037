#pragma once

#include "platform/windows/form.h"
#include "services/clsListaRegistros.h"

#include <functional>

namespace program {
class Mainbas;
}

namespace catalogue {

class clsGestorDeclaraciones;

// The returns of a catalogue as a window shows them: the list lsv(0) and its pop-up menu. It is
// sorted by one column, which the settings keep, and its rows are known by the names of their
// files.
class clsListaDeclaraciones {
public:
    // Makes the list where the window is at. The screen of this name is also the section of the
    // settings.
    clsListaDeclaraciones(program::Mainbas &programa, clsGestorDeclaraciones &gestor,
                          windows::Form &form, const QString &strPantalla);
    // Configures the window, which has all its controls by now, and fills the list.
    void Cargar(const QString &strFichero = {});

    // Brings the list in line with the files, and selects this one.
    void Actualizar(const QString &strFichero = {});

    windows::Table &tabla() const;
    QStringList colFicherosSeleccionados() const;
    // The row of the catalogue that is selected. None, after a message of the block
    // "DECLARACIONES", when there is none or more than one.
    std::shared_ptr<services::clsRegistro> objSeleccionada(const QString &strMensajeVarias) const;
    // The file to select once the selected ones are gone: the next one, or else the one before.
    QString strFicheroVecino() const;

    // Double click, Enter, or the first entry of the menu.
    std::function<void()> onAbrir;

private:
    void CrearMenu();
    void MostrarMenu();
    void Ordenar(int lngColumna);
    void Mostrar(const QString &strFichero);
    void MostrarPropiedades();

    program::Mainbas &programa_;
    clsGestorDeclaraciones &gestor_;
    windows::Form &form_;
    QString strPantalla_;
    std::shared_ptr<services::clsListaRegistros> lista_; // in the order of the screen
    int lngColumna_;
};

} // namespace catalogue
