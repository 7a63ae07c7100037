#pragma once

#include <QString>

namespace windows {
class Form;
}

namespace program {

class Mainbas;

// Gives the menu entries of a window the captions of the menu definition of that name, and those
// that have an action there their command of the main window.
void ConfigurarMenu(Mainbas &programa, windows::Form &form, const QString &strMenu,
                    const QString &strParametros = {});

} // namespace program
