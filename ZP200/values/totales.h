#pragma once

#include "ZP200/return/clsDeclaracionSociedades.h"

namespace ZP200 {

// Works out the totals below the lists of deductions, deferrals and negative bases.
void calcularTotales(clsDeclaracionSociedades &dec);

} // namespace ZP200
