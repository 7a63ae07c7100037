#pragma once

#include "files/clsProcesadorFicheros.h"
#include "platform/core/property.h"

#include <QString>

#include <vector>

namespace helpers {

// What a print program has to say about a run: "MEN" tells, "AVI" warns, "GRV" and "GRAVE" mean
// that the run has failed.
struct ErrorEjecucion {
    int intCorrelativo = 0; // the return within the data file; 0 before the first
    QString strCodigo;
    QString strTipo;
    QString strDescripcion; // of any length
    QString strReferencia;
};

// Writes the error file that the main program reads after a run: fixed-width records, a long
// description on several of them. Writing appends, and the file is complete after each call.
class ClsGestorErrores {
public:
    core::Property<QString> strFicheroErrores;
    core::Property<QString> strCodigoErroresEjecucion; // of a grave error while running

    // With the format file of the records.
    bool booInicializar(const QString &p_strFichero);

    bool booGrabarError(const ErrorEjecucion &error) { return booGrabarListaErrores({error}); }
    // Stops at the first that cannot be written.
    bool booGrabarListaErrores(const std::vector<ErrorEjecucion> &errores);
    bool booGrabarErrorEjGrave(const QString &p_strDescripcion, const QString &p_strRef);

private:
    QStringList registros(const ErrorEjecucion &error) const;
    QStringList DescomponerDescripcion(const QString &descripcion) const;

    files::clsProcesadorFicheros procesador_;
};

} // namespace helpers
