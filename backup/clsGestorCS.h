#pragma once

#include "backup/lista.h"
#include "platform/core/property.h"
#include "services/clsListaRegistros.h"

namespace services {
class clsServApp;
}

namespace backup {

// Backup copies of returns: a folder with an archive for each return and a list of them. Nobody may
// work on the returns meanwhile.
class clsGestorCS {
public:
    explicit clsGestorCS(services::clsServApp &servicios) : servicios_(servicios) {}

    core::Property<QString> strRutaDatos; // the returns lie in its folder DATOS

    // Shows the returns of a catalogue and copies those that the user chooses into a folder of this
    // name, in the place that he names. Returns when the window is closed.
    void HacerCopiaSeguridad(const services::clsListaRegistros &lstDeclaraciones,
                             const QString &strCarpeta);
    // Brings returns back from a copy, and answers their files. The user may name the folder of
    // this name or the place where it lies.
    QStringList RecuperarCopiaSeguridad(const QString &strCarpeta);

private:
    QString strTexto(const QString &strBloque, const QString &strClave) const;
    QString strCarpetaDatos() const;
    QString strElegirCopia(const QString &strCarpeta) const;
    void Copiar(const std::vector<Declaracion> &elegidas, const QString &strCarpeta) const;
    bool booSustituir(const QString &strCarpeta, std::size_t nuevas) const;
    void Restaurar(const std::vector<Declaracion> &elegidas, const QString &strCopia,
                   QStringList &colRestauradas) const;

    services::clsServApp &servicios_;
};

} // namespace backup
