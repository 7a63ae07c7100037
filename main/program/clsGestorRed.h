#pragma once

#include "platform/core/numberedfile.h"
#include "platform/core/property.h"
#include "platform/core/value.h"
#include "services/clsBloqueadorBD.h"

#include <optional>

namespace program {

// The users of a working folder. Each holds a numbered file and keeps the network database open for
// as long as his program runs; whoever needs the returns for himself opens it alone. All of it ends
// with the process, however that ends.
//
// The settings "Configuracion Red" of an installed INI file can switch it off: then there are no
// users, and whatever is asked succeeds.
class clsGestorRed : public core::Object {
public:
    clsGestorRed();
    ~clsGestorRed() override { Desconectar(); }

    core::Property<QString> strBD_RED; // the network database

    bool booConectado() const { return !booHabilitado_ || bd_.isOpen(); }
    bool booActivo() const { return !booHabilitado_ || usuario_.held(); }

    // Takes a number in the folder of the users.
    bool booInicializar(const QString &strCarpetaUsuarios);
    bool booConectarAccesoCompartido();
    // While somebody else works it fails, and the shared access stays.
    bool booConectarAccesoExclusivo();
    // Why the last connection failed.
    core::Database::Opening apertura() const { return apertura_; }

    // A lock on a value of an object, in any letter case.
    bool booBloquear(const QString &strObjeto, const QString &strValor);
    // With both texts that lock, whoever holds it; else the own locks of the object, or all of
    // them.
    void Desbloquear(const QString &strObjeto = {}, const QString &strValor = {});
    // Who holds the lock that was refused last, by the name of his file.
    const QString &strUsuarioenLinea() const { return strUsuarioenLinea_; }

private:
    void LeerConfiguracionRed();
    bool booConectar(core::Database::Access acceso);
    void Desconectar();

    bool booHabilitado_ = true;
    QString strFicheroConfiguracionRed_;
    QString strCarpetaUsuarios_;
    QString strUsuarioenLinea_;
    core::NumberedFile usuario_;
    core::Database bd_;
    core::Database::Opening apertura_ = core::Database::Opening::Missing;
    std::optional<services::clsBloqueadorBD> bloqueos_;
};

} // namespace program
