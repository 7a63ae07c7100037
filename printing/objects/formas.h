#pragma once

#include "printing/objects/clsDefinicionObjeto.h"

namespace objects {

// A value with what its text depends on.
struct ValorPropiedad {
    const core::Value &valor;
    int decimales;
    int cifras;     // of a code
    bool conTextos; // the table of boxes takes texts too
};
using Conversion = QString (*)(const ValorPropiedad &);

// By kind of data ("IMPORTE"); none when that form does not exist.
Conversion buscarConversion(const QString &tipoDato, Forma forma);
bool esNumerico(const QString &tipoDato);

} // namespace objects
