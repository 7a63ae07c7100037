#pragma once

#include "platform/core/collection.h"
#include "platform/core/currency.h"

#include <QString>

#include <vector>

namespace ZP200 {

// The concepts of the deductions, or of the deferrals, that a return may name, from their installed
// file. Whatever it says is held in capitals.
class clsConceptoGestor {
public:
    enum class Clase { Deduccion, Diferimiento };
    enum class Validez { Correcto, SinConcepto, OtraNormativa, OtroEjercicio };

    // What a line of a return says.
    struct Linea {
        QString strConcepto;
        QString strEF; // "E" or "F": whose law it is
        int lngEjercicio = 0;
        int lngPrimerEjercicio = 0; // counts for deferrals only
    };

    // The limit, the year to and the last year are of no rule.
    struct Ejercicio {
        int lngEjercicio;
        int lngEjercicioHasta;
        int lngPrimerEjercicio;
        int lngUltimoEjercicio;
    };
    struct Concepto {
        QString strDesCas;
        QString strDesEus;
        QString strEF;
        core::Currency curLimite;
        std::vector<Ejercicio> colEjercicios;
    };

    explicit clsConceptoGestor(Clase clase) : clase_(clase) {}

    bool booCargarFichero(const QString &p_strFichero);
    const core::Collection<Concepto> &colConceptos() const { return colConceptos_; }
    bool booExisteConcepto(const QString &p_strClave) const;
    // Of a concept, if there is one, in the language "C" or "E".
    QString strDescripcion(const QString &p_strClave, const QString &p_strIdioma) const;
    Validez validar(const Linea &linea) const;

private:
    Clase clase_;
    core::Collection<Concepto> colConceptos_;
};

} // namespace ZP200
