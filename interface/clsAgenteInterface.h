#pragma once

#include "platform/windows/form.h"
#include "services/clsDefMenuItem.h"
#include "services/clsDefPantalla.h"
#include "services/clsListaRegistros.h"
#include "services/clsRegistroSet.h"

#include <memory>

namespace services {
class clsServApp;
}

namespace interface {

using services::Registros;

// Binds windows to records as their screen definition says. A program has one. It does not keep
// what it works on, and an operation that is asked for again while it runs does nothing.
//
// A step that fails is told once, and the others are done all the same.
class clsAgenteInterface {
public:
    // Gives the window its title, and its controls their order, texts and kinds of data. Grids only
    // if asked for.
    void ItfConfigurarPantalla(windows::Form &form, const services::clsDefPantalla &defPantalla,
                               bool booIncluirGrids = false);

    // From the records to the screen. An item belongs to the one record that is given, or to one of
    // the collection, or else to the return with that root record.
    void ItfDatosDeMemoriaAPantalla(windows::Form &form,
                                    const services::clsDefPantalla &defPantalla,
                                    const std::shared_ptr<services::clsRegistro> &regDatos,
                                    bool booIncluirGrids = false,
                                    const services::clsRegistro *regDeclaracion = nullptr,
                                    const Registros *colRegistros = nullptr);
    // From the screen to the records; items of other records are only shown. False when a value
    // could not be stored.
    bool ItfDatosDePantallaAMemoria(windows::Form &form,
                                    const services::clsDefPantalla &defPantalla,
                                    const std::shared_ptr<services::clsRegistro> &regDatos,
                                    const Registros *colRegistros = nullptr);
    // The same for one control, a field only if it was changed. True when a value was stored.
    bool ItfbooDatoDePantallaAMemoria(windows::Form &form,
                                      const services::clsDefPantalla &defPantalla,
                                      const std::shared_ptr<services::clsRegistro> &regDatos,
                                      const QString &strControlName, int intControlIndex,
                                      const Registros *colRegistros = nullptr);

    // To the control that shows the item; of this record, if the screen shows it there.
    void ItfSetFocusOrigenDato(windows::Form &form, const services::clsDefPantalla &defPantalla,
                               const QString &strOrigenDato, const QString &strAsociado = {});

    // Grids and list views are one kind of table. Without a list the rows stay.
    void ItfConfigurarGrid(windows::Table &grid, const services::DefGrid &defGrid);
    void ItfListaDeMemoriaAGrid1(windows::Table &grid, const services::DefGrid &defGrid,
                                 const services::clsListaRegistros *lista);
    void ItfListaDeMemoriaAGrid(windows::Table &grid, const services::clsDefPantalla &defPantalla,
                                const services::clsListaRegistros *lista);
    void ItfRegistroSetAGrid(windows::Table &grid, const services::clsDefPantalla &defPantalla,
                             services::clsRegistroSet *registroSet);
    void ItfRegistroSetAGrid(windows::Table &grid, const services::DefGrid &defGrid,
                             services::clsRegistroSet *registroSet);
    // The rows can be given keys, the values of an item.
    void ItfListaDeMemoriaAListView(windows::Table &listView, const services::DefGrid &defListView,
                                    const services::clsListaRegistros *lista,
                                    const QString &strClave = {});

    // Prints what a grid or list view shows, with the totals of the columns of these items. Whose
    // it is stands in the name of a PDF.
    void ItfImprimirListView(const QString &strTitulo, const QString &strTitulo2,
                             const windows::Table &listView, const services::DefGrid &defListView,
                             bool booHorizontal, int lngTama = 7,
                             const QStringList &colTotales = {}, const QString &strTitular = {});

    // The button of a field: the user chooses from the values of its kind of data. A value list
    // gives the field its code, a table of values the description or the code.
    void ItfListarValores(windows::Form &form, const services::clsDefPantalla &defPantalla,
                          const QString &strControlName, int intControlIndex,
                          services::clsServApp &objSApp, bool booAsignarADescripcion = true,
                          const services::clsAccesoBD *objAccesoWhere = nullptr);

    // Gives the menu entries of a window their texts, their commands (as tags) and the state that
    // they have in this view.
    void ItfConfigurarMenu(windows::Form &form, const services::DefMenu &defMenu,
                           const QString &strVistaActiva = {});
    // The buttons of the entries that have one, with the pictures of these keys.
    void ItfConfigurarToolBar(windows::ToolBar &tbBotonera, const services::DefMenu &defMenu,
                              const core::Collection<QString> &imlImageList,
                              const QString &strVistaActiva = {});
    // Menus of which the window has only the first entry: makes the others, and removes them.
    void ItfConfigurarMenuGenerico(windows::Form &form, const services::DefMenu &defMenu);
    void ItfDescargarMenuGenerico(windows::Form &form, const services::DefMenu &defMenu);

private:
    bool mostrando_ = false;
    bool guardando_ = false;
    bool llenandoGrid_ = false;
    bool llenandoLista_ = false;
};

} // namespace interface
