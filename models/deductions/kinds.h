#pragma once

#include "models/frame/context.h"
#include "models/return/clsControlDeducciones.h"

#include <vector>

// What the windows of the deductions need to know: that of the lines of one kind, and that of one
// line.
namespace models {

// The records of the window of a kind: DED_TEMPORAL, with what the user may say of it and the very
// list of its lines, and DATOS_DEDUCCION, the totals in the return, which tell the kind too.
Registros deductionRecords(entityDeclaracion &declaracion, const QString &strDeduccion,
                           bool booDiferimiento);

// The kind that a window works on, by its totals.
class DeductionKind {
public:
    explicit DeductionKind(const PageContext &c);

    const QString strDeduccion;
    const bool booDiferimiento; // has a first year of application
    const QString strMaestro;   // its record in the return
    const QString strLista;     // the lines there

    bool booDobleImposicion() const { return strDeduccion == u"DOBLE_IMPOSICION"; }
    // Negative bases have a limit of the user's own, and no last year of application.
    bool booBases() const { return !booDobleImposicion() && !strDeduccion.endsWith(u"_LIMITE"); }
    // What the lines are chosen by first.
    const char *strCampo() const { return booDobleImposicion() ? "TIPO" : "NORMATIVA"; }
};

// A list in the window of a line, with the item that it fills.
struct Eleccion {
    QString strCampo;
    Opciones opciones;
};

// What the line of a window (DETALLE_DEDUCCION) may hold: rule or type, concept, year, and for a
// deferral the first year of application, each restrained by those before it. In a new line a value
// that is not offered is emptied, and what offers one entry only is chosen. A line that stands in
// its list already is offered what it holds, and keeps it.
std::vector<Eleccion> elecciones(const PageContext &c);
bool booLineaNueva(const PageContext &c);

} // namespace models
