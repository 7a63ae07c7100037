#pragma once

#include "platform/core/collection.h"

namespace models {
class entityDeclaracion;
}

namespace windows {
class Form;
}

namespace returnwindow {

// The fields of the window with the key figures of the return. Each form takes them from records of
// its own.
class Resumen {
public:
    struct Campo {
        QString control;
        int index;
        QString strCursor; // the record
        QString strCampo;  // and its item
    };

    Resumen();
    // A field of one form, by its key; one that is there already stays.
    void Cargar(const QString &strClave, const Campo &campo, const QString &strModelo);
    void desCargar(const QString &strClave, const QString &strModelo);

    void mostrar(models::entityDeclaracion &declaracion, const windows::Form &formulario);

private:
    core::Collection<Campo> *campos(const QString &strModelo);

    core::Collection<core::Collection<Campo>> colControles_; // by form, then by key
};

} // namespace returnwindow
