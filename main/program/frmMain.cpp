#include "main/program/frmMain.h"

#include "main/program/Mainbas.h"
#include "main/program/boundaryMain.h"
#include "main/program/menus.h"
#include "platform/windows/menu.h"

namespace program {

using windows::MenuEntry;

frmMain::frmMain(Mainbas &programa) : MainWindow("frmMain"), programa_(programa) {}

void frmMain::load()
{
    const auto agregar = [this](MenuEntry &menu, const char *grupo) {
        AgregarEntradas(programa_, menu, "MAIN", grupo);
    };
    int titulo = 0;
    for (const char *grupo : {"mnuDeclaracion", "mnuUtils", "mnuOpciones", "mnuAyuda"})
        agregar(addMenu("mnuOpcion", titulo++), grupo);
    agregar(control<MenuEntry>("mnuUtils", 0), "mnuIdioma");
    agregar(control<MenuEntry>("mnuUtils", 1), "mnuCopia");

    programa_.bouMain().Ejecutar("CONFIGURARMAIN");
}

void frmMain::closeAsked()
{
    programa_.bouMain().Ejecutar("SALIR");
}

} // namespace program
