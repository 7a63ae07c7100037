#pragma once

#include <QString>

namespace program {
class Mainbas;
}

namespace returnwindow {

// Opens a document with the program that the desktop has for it; an installed one is given by its
// path in the program folder. Boxes have the title of the caller's window.
void AbrirDocumentoPDF(program::Mainbas &programa, const QString &strTitulo,
                       const QString &strDocumento);

} // namespace returnwindow
