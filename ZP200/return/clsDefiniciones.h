#pragma once

#include "ZP200/return/clsApartados.h"
#include "ZP200/return/clsContadores.h"
#include "files/clsProcesadorFicheros.h"
#include "printing/objects/clsgestorObjetos.h"

namespace ZP200 {

// What is installed with the print module and tells how a return is read and written. Loaded once a
// run.
struct clsDefiniciones {
    objects::clsgestorObjetos Objetos;
    clsContadores Contadores;
    clsApartados Apartados;
    files::clsProcesadorFicheros Formatos;    // of the data file
    files::clsProcesadorFicheros FormatosPDF; // of the bar code

    QString strCarpeta; // where the rest of what is installed lies

    // From the folder of the print module. Stops at the first file that cannot be used.
    bool booCargar(const QString &carpeta);
};

} // namespace ZP200
