#pragma once

#include <QString>

namespace program {

struct Version {
    int mayor;
    int menor;
    int revision;

    // A revision marks a test build.
    bool booPruebas() const { return revision > 0; }
    // "v1.2", of a test build "v1.2.5(Pruebas)".
    QString strMensajeVersion() const;
};

// Of this build.
const Version &version();

} // namespace program
