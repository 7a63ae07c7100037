#pragma once

#include <QString>

namespace models {

// The window with which a caller shows that long work goes on. Whoever works for it may also be
// given none.
class iActividad {
public:
    virtual ~iActividad() = default;
    virtual void strTituloInicial(const QString &texto) = 0;
    virtual void strMensajeInicial(const QString &texto) = 0;
    virtual void strMensaje(const QString &texto) = 0;
    virtual void Mostrar() = 0;
    virtual void Descargar() = 0;
};

} // namespace models
