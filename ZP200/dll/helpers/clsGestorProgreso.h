#pragma once

#include "platform/core/error.h"
#include "platform/core/text.h"
#include "platform/windows/pointer.h"
#include "platform/windows/progress.h"

#include <optional>

namespace helpers {

// How far a print run has come, and whether the user wants to end it: the run asks booCancelado
// between its steps.
class clsGestorProgreso {
public:
    clsGestorProgreso()
    {
        strMensajeCancelacion(
            core::inLanguage("¿Está Vd. seguro que desea cancelar el proceso?",
                             "Ziur zaude prozesua bertan behera utzi nahi duzula?"));
        strIdioma(core::inLanguage("C", "E"));
    }

    // "C" is Spanish.
    void strIdioma(const QString &idioma)
    {
        const bool castellano = core::upper(core::trimmed(idioma)) == u"C";
        progreso_.cancelCaption(castellano ? "&Cancelar" : "&Ezeztatu");
    }
    void strIconoAplicacion(const QString &fichero) { progreso_.icon(fichero); }

    void Mostrar() { espera_.emplace(); }
    void strTituloProceso(const QString &titulo) { progreso_.title(titulo); }
    void strProcesoEnCurso(const QString &proceso) { progreso_.message(proceso); }
    void strProcesoGeneral(const QString &proceso) { progreso_.overall(proceso); }
    void strMensajeCancelacion(const QString &pregunta) { progreso_.cancellable(pregunta); }

    // In per cent; more than 100 is 100.
    int curProgreso() const { return progreso_.value(); }
    void curProgreso(int porcentaje) { progreso_.value(qBound(0, porcentaje, 100)); }

    bool booCancelado() const { return progreso_.cancelled(); }

private:
    windows::Progress progreso_;
    std::optional<windows::WaitPointer> espera_;
};

} // namespace helpers
