#pragma once

#include "models/return/iActividad.h"
#include "platform/windows/progress.h"

#include <optional>

namespace returnwindow {

// Tells what long work on a return is doing. Its window only comes when the work lasts.
class frmActividad : public models::iActividad {
public:
    void strTituloInicial(const QString &texto) override { strTituloInicial_ = texto; }
    void strMensajeInicial(const QString &texto) override { strMensaje_ = texto; }
    void Mostrar() override
    {
        ventana_.emplace();
        strTitulo(strTituloInicial_);
        strMensaje(strMensaje_);
    }
    void strTitulo(const QString &texto)
    {
        if (ventana_)
            ventana_->title(texto);
    }
    void strMensaje(const QString &texto) override
    {
        if (!ventana_)
            return;
        ventana_->message(texto);
        ventana_->value(ventana_->value() % 100 + 1);
    }
    void Descargar() override { ventana_.reset(); }

private:
    QString strTituloInicial_;
    QString strMensaje_;
    std::optional<windows::Progress> ventana_;
};

} // namespace returnwindow
