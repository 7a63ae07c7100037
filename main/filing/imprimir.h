#pragma once

#include <QString>

namespace returnwindow {
class frmDeclaracion;
}

namespace program {
class Mainbas;
}

namespace filing {

// Prints the open return, whose window this is: on official forms ("P"), as a file for online
// filing ("I") or as loose sheets ("H"). It is checked and saved before, and the user learns how it
// ended.
void ImprimirDeclaracion(program::Mainbas &programa, returnwindow::frmDeclaracion &ventana,
                         const QString &strDestino);

} // namespace filing
