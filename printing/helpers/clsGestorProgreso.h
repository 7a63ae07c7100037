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
            core::inLanguage("¿Está Vd. seguro de que desea cancelar el proceso?",
                             "Ziur zaude prozesua bertan behera utzi nahi duzula?"));
        strIdioma(core::inLanguage("C", "E"));
        strProcesoGeneral(" "); // its line is there from the start: an open window does not grow
    }

    // What a run does without, before it says anything: its window, or the button that ends it.
    void sinVentana() { progreso_.reset(); }
    void sinCancelar()
    {
        cancelable_ = false;
        if (progreso_)
            progreso_.emplace().overall(" ");
    }

    // "C" is Spanish.
    void strIdioma(const QString &idioma)
    {
        const bool castellano = core::upper(core::trimmed(idioma)) == u"C";
        if (progreso_ && cancelable_)
            progreso_->cancelCaption(castellano ? "&Cancelar" : "&Ezeztatu");
    }
    void strIconoAplicacion(const QString &fichero) { decir(&windows::Progress::icon, fichero); }

    void Mostrar() { espera_.emplace(); }
    void strTituloProceso(const QString &titulo) { decir(&windows::Progress::title, titulo); }
    void strProcesoEnCurso(const QString &proceso) { decir(&windows::Progress::message, proceso); }
    void strProcesoGeneral(const QString &proceso) { decir(&windows::Progress::overall, proceso); }
    void strMensajeCancelacion(const QString &pregunta)
    {
        if (cancelable_)
            decir(&windows::Progress::cancellable, pregunta);
    }

    // In per cent; more than 100 is 100.
    int curProgreso() const { return progreso_ ? progreso_->value() : 0; }
    void curProgreso(int porcentaje)
    {
        if (progreso_)
            progreso_->value(qBound(0, porcentaje, 100));
    }

    bool booCancelado() const { return progreso_ && progreso_->cancelled(); }

private:
    void decir(void (windows::Progress::*que)(const QString &), const QString &texto)
    {
        if (progreso_)
            ((*progreso_).*que)(texto);
    }

    std::optional<windows::Progress> progreso_{std::in_place};
    bool cancelable_ = true;
    std::optional<windows::WaitPointer> espera_;
};

} // namespace helpers
