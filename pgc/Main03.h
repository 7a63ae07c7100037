#pragma once

#include <QString>

namespace pgc {

// A run of the tool. The INI file that it is given says in its section PARAMETROS what to do, and
// in what language: to convert the balances of a company into boxes of a return, or to let the user
// change the formulas. What goes wrong is told here; who started the tool finds in the key
// "FicheroObtenido" the file with the boxes, or nothing.
void Main(const QString &strComando);

} // namespace pgc
