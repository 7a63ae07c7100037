#pragma once

#include "services/clsRegistro.h"

#include <QString>

namespace models {

// The catalogue of deductions, and the engine that applies them to the open return.
class clsControlDeducciones {
public:
    // Tells each deduction record of a new return which entry of the catalogue it belongs to.
    void ConfigurarDeducciones(services::clsRegistro &regDeclaracion) const;
    // The key under which the rows of a deduction list are stored, by the name of the list; empty,
    // after a message, for an unknown list.
    QString strClaveLista(const QString &strObjLista) const;
};

} // namespace models
