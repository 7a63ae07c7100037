#pragma once

#include "platform/core/collection.h"

#include <QString>

namespace services {

// A fault found in the data of a record.
struct clsRegIncidencia {
    QString strEntidad;  // as a rule the name of a record
    int intRegistro = 0; // its number within the entity
    QString strCampo;
    QString strCodigo; // of the message
};

class colRegIncidencias : public core::Collection<clsRegIncidencia> {
public:
    void AddIncidencia(const QString &strEntidad, int intRegistro, const QString &strCampo,
                       const QString &strCodigo)
    {
        add({strEntidad, intRegistro, strCampo, strCodigo});
    }
};

} // namespace services
