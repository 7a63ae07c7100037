#pragma once

#include "pgc/ClsTablaPartidas.h"
#include "pgc/Formulas.h"
#include "pgc/Mensajes.h"

// From the balances of a company to the boxes of its return. Both files have the same lines, of a
// balance or of a box: "A03IM", four digits of its number, the sign, and the amount in cents.
namespace pgc {

// Throws with a description for the user, which names the line at fault.
void CargarFicheroEntrada(const QString &strFichero, const Mensajes &mensajes,
                          ClsTablaPartidas &partidas);

// One line a formula. Throws with a description that names the box whose formula is wrong; the file
// stays as it was then.
void GenerarFicheroSalida(const QString &strFichero, const std::vector<Formula> &formulas,
                          const Mensajes &mensajes, const ClsTablaPartidas &partidas);

} // namespace pgc
