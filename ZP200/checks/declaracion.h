#pragma once

#include "ZP200/return/clsDeclaracionSociedades.h"

namespace ZP200 {

// The rules that a whole return must fulfil before it is printed or filed. Each fault goes into the
// errors of the run. It also puts the language of the return right.
enum class Salida { Impresos, HojasSueltas, Internet };
bool booValidarDeclaracion(clsDeclaracionSociedades &dec, Salida salida);

} // namespace ZP200
