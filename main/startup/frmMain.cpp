#include "main/startup/frmMain.h"

#include "main/startup/Mainbas.h"
#include "main/startup/boundaryMain.h"
#include "platform/core/steps.h"
#include "platform/windows/menu.h"

namespace startup {

using windows::MenuEntry;

frmMain::frmMain(Mainbas &programa) : MainWindow("frmMain"), programa_(programa) {}

void frmMain::load()
{
    MenuEntry &declaracion = addMenu("mnuOpcion", 0);
    for (int i = 0; i <= 9; ++i)
        declaracion.add("mnuDeclaracion", i);
    MenuEntry &utilidades = addMenu("mnuOpcion", 1);
    MenuEntry &idioma = utilidades.add("mnuUtils", 0);
    idioma.add("mnuIdioma", 0);
    idioma.add("mnuIdioma", 1);
    MenuEntry &copia = utilidades.add("mnuUtils", 1);
    copia.add("mnuCopia", 0);
    copia.add("mnuCopia", 1);
    MenuEntry &opciones = addMenu("mnuOpcion", 2);
    for (int i = 0; i <= 2; ++i)
        opciones.add("mnuOpciones", i);
    addMenu("mnuOpcion", 3).add("mnuAyuda", 1);

    const auto orden = [this](const QString &menu, int index, const QString &accion) {
        control<MenuEntry>(menu, index).onClick = [this, accion] {
            programa_.bouMain().Ejecutar(accion);
        };
    };
    orden("mnuCopia", 0, "GUARDARCOPIA");
    orden("mnuCopia", 1, "RESTAURARCOPIA");
    orden("mnuOpciones", 0, "RECTIFICACION");
    orden("mnuOpciones", 1, "REQUERIMIENTO");
    orden("mnuOpciones", 2, "RECURSO");
    programa_.bouMain().Ejecutar("CONFIGURARMAIN");
}

void frmMain::ConfigurarMenu()
{
    const auto definicion = programa_.objServApp().objGetDefMenu("MAIN");
    if (!definicion)
        return;
    for (const auto &grupo : *definicion) {
        for (const services::clsDefMenuItem &item : grupo) {
            auto &opcion = control<MenuEntry>(item.strControl, item.intIndex);
            opcion.caption(item.strEtiqueta);
            if (item.strAccion.isEmpty())
                continue;
            opcion.onClick = [this, accion = item.strAccion] {
                programa_.bouMain().Ejecutar(accion);
            };
        }
    }
}

void frmMain::closeAsked()
{
    programa_.bouMain().Ejecutar("SALIR");
}

} // namespace startup
