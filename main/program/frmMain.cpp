#include "main/program/frmMain.h"

#include "main/program/Mainbas.h"
#include "main/program/boundaryMain.h"
#include "platform/windows/menu.h"

namespace program {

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

    programa_.bouMain().Ejecutar("CONFIGURARMAIN");
}

void frmMain::closeAsked()
{
    programa_.bouMain().Ejecutar("SALIR");
}

} // namespace program
