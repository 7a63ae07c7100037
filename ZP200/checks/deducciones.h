#pragma once

#include "ZP200/run/contexto.h"

namespace ZP200 {

class clsDeclaracionSociedades;

// Checks the last row of a list of deductions or deferrals and adds the description of its concept.
// The record is "A101" to "A107". Faults name the row by its concept and year.
bool booValidarDatosRegA10(const Contexto &contexto, clsDeclaracionSociedades &objDec,
                           const QString &registro);

} // namespace ZP200
