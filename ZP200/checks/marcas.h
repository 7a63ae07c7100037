#pragma once

#include "ZP200/return/clsDeclaracionSociedades.h"

namespace ZP200 {

// Whether the tax regimes that the cover names may stand together; else an error for each pair.
bool booComprobarMarcas(clsDeclaracionSociedades &dec);

} // namespace ZP200
