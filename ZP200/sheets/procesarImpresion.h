#pragma once

#include "ZP200/run/contexto.h"
#include "ZP200/sheets/clsHojaImpresion.h"
#include "ZP200/values/clsCalculos.h"

namespace ZP200 {

// The copies of one kind of one return.
struct ImpresionEjemplar {
    Ejemplar ejemplar = Ejemplar::Administracion;
    int copias = 1;
    bool booInternet = false;    // the return is filed online
    bool booPDFGenerado = false; // it has a bar code
};

// Whether a sheet is printed with these copies. Loose sheets know no other rule than their list.
bool booImprimirHoja(const clsHojaImpresion &hoja, const clsDeclaracionSociedades &objDec,
                     const QStringList &colOpciones, const ImpresionEjemplar &impresion);

// Lays all sheets out, then prints each copy as a document of its own. A run that the user cancels
// is no failure: the caller asks the progress window.
bool booProcesarImpresion(Contexto &contexto, const clsDeclaracionSociedades &objDec,
                          const ImpresionEjemplar &impresion);

} // namespace ZP200
