#pragma once

namespace returnwindow {
class frmDeclaracion;
}

namespace program {
class Mainbas;
}

namespace filing {

// Makes the annual accounts for the mercantile registry from the open return, whose window this is,
// and last year's: forms on paper, or the file that the registry's own program takes in.
void ObtenerRM(program::Mainbas &programa, returnwindow::frmDeclaracion &ventana);

} // namespace filing
