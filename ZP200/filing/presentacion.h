#pragma once

#include "ZP200/return/clsDeclaracionSociedades.h"
#include "ZP200/return/clsDefiniciones.h"

namespace ZP200 {

// Writes the sealed file with which a return is filed, under a provisional name, and tells the
// return what the information sheet says of it. When that fails, its errors say why and no file is
// left.
bool booDeclaracionInternet(clsDeclaracionSociedades &dec, const clsDefiniciones &definiciones,
                            const QString &fichero, const QString &provisional);

} // namespace ZP200
