#pragma once

#include "ZP200/run/contexto.h"

namespace ZP200 {

class clsDeclaracionSociedades;

// Checks the last row of a list of deductions or deferrals and adds the description of its concept.
// The record is "A101" to "A107", its number the place among the records of the return.
bool booValidarDatosRegA10(const Contexto &contexto, clsDeclaracionSociedades &objDec,
                           const QString &registro, int numRegistro);

} // namespace ZP200
