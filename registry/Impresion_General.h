#pragma once

#include "registry/ClsRegistroMercantil.h"
#include "registry/clsControl.h"

namespace registry {

// Prints the accounts: the copies for the registry, then those for the company, as one document.
helpers::PrintRun::End Imprimir_Declaracion(clsControl &control, ClsRegistroMercantil &cuentas);

// Writes the file that the registry's own program takes in. It appears when it is complete.
helpers::PrintRun::End ObtenerFicheroASC(clsControl &control, const ClsRegistroMercantil &cuentas,
                                         const QString &p_strFichero);

} // namespace registry
