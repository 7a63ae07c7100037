#pragma once

#include "models/frame/clsValidacionInforme.h"
#include "platform/core/collection.h"

#include <memory>
#include <vector>

namespace services {
class clsRegistro;
class clsServApp;
} // namespace services

namespace windows {
class Form;
}

namespace returnwindow {

// The sections of the return window: which controls and which records belong to each, and for which
// forms it is there. Read once.
class clsGestorErrores {
public:
    explicit clsGestorErrores(services::clsServApp &objSApp) : objSApp_(objSApp) {}

    bool booCargar();

    // Enables the controls of the sections that belong to this form of the return.
    void HabilitarApartados(const QString &strModelo, windows::Form &formulario);
    // Makes the captions of the sections that hold notes dark red and underlined.
    void MarcarApartadosErroneos(const models::clsValidacionInforme &informe,
                                 windows::Form &formulario);
    // False, after a message, while a section above this one holds notes. "PROGRAMA" stands below
    // all of them.
    bool booAccesoPermitido(const QString &strApartado) const;

    // Both tell when there is nothing of that name, and answer none.
    QString strApartadoDeUnRegistro(const QString &strRegistro) const;
    int intIndiceApartado(const QString &strApartado) const;

private:
    struct Control {
        QString strNombre;
        int intIndex;
        bool booCaption; // the label with the name of the section
    };
    struct Apartado {
        QString strNombre;
        std::shared_ptr<services::clsRegistro> datos; // "X" in the item of each form
        std::vector<Control> controles{};
        bool booActivo = true; // holds no note
        QString strCaption{};
    };

    services::clsServApp &objSApp_;
    core::Collection<Apartado> apartados_;
    core::Collection<QString> registros_; // the section of each record
};

} // namespace returnwindow
