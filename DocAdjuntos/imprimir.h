#pragma once

#include "DocAdjuntos/clsEscrito.h"

namespace DocAdjuntos {

// Takes from the front of a text as many lines as fit: words stay whole, unless one alone is longer
// than a line.
QStringList TextoAColeccion(QString &strTexto, int intMaximo, int intAncho);

// Asks for place, date, copies and printer, and prints the letter on its forms, with further sheets
// for what does not fit there. Each copy is a document of its own.
void ImprimirEscrito(const clsEscrito &escrito, const services::Registros &registros);

} // namespace DocAdjuntos
