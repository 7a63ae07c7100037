#pragma once

#include <QString>

namespace windows {
class Form;
class MenuEntry;
} // namespace windows

namespace program {

class Mainbas;

// Adds the entries of a group of a menu definition ("mnuAyuda") to a menu.
void AgregarEntradas(Mainbas &programa, windows::MenuEntry &menu, const QString &strMenu,
                     const QString &strGrupo);

// Gives the menu entries of a window the captions of the menu definition of that name, and those
// that have an action there their command of the main window.
void ConfigurarMenu(Mainbas &programa, windows::Form &form, const QString &strMenu,
                    const QString &strParametros = {});

} // namespace program
