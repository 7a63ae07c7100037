#pragma once

#include "ZP200/return/clsDeclaracionSociedades.h"

namespace ZP200 {

// The rules that a whole return must fulfil before it is printed or filed. Each fault goes into the
// errors of the run. It also puts origin and language of the return right, and takes the account
// out of a return without a refund that is printed sheet by sheet.
enum class Salida { Impresos, HojasSueltas, Internet };
bool booValidarDeclaracion(clsDeclaracionSociedades &dec, Salida salida);

} // namespace ZP200
