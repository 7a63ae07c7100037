#pragma once

#include "platform/core/collection.h"
#include "platform/core/property.h"

#include <QString>

namespace helpers {

// The texts of a print program, from the message file installed with it: one message a line, "code
// | type | Spanish | Basque". Types are "MEN", "AVI" (warning) and "GRV" (grave).
class clsGestorMensajes {
public:
    enum class Blanks { Trimmed, Kept };
    explicit clsGestorMensajes(Blanks blanks = Blanks::Trimmed) : blanks_(blanks) {}

    core::Property<QString> strFicheroMensajes;

    // What was read before a faulty line stays usable.
    bool booCargarTabla();

    // In the language "C" or "E"; any other is Spanish. A missing message is told and empty.
    QString strMensaje(const QString &strCodigo, const QString &strTipo,
                       const QString &strIdioma) const;

private:
    struct Mensaje {
        QString strCastellano;
        QString strEuskera;
    };

    Blanks blanks_;
    core::Collection<Mensaje> tabla_;
};

} // namespace helpers
