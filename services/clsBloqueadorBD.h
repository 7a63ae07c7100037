#pragma once

#include "platform/core/database.h"
#include "platform/core/numberedfile.h"

#include <QString>

namespace services {

// Locks between the users of a database: rows of its table "Bloqueos", which refuses a second one
// with the same entity and key. A numbered file in a common folder shows that a user is alive; the
// locks of one who is gone are taken over.
class clsBloqueadorBD {
public:
    // Both outlive it. A user without a number has no locks.
    clsBloqueadorBD(core::Database &objBD, const core::NumberedFile &usuario);

    // The number that stands for this user.
    QString strCodigo() const;
    // Who holds the lock that was refused last: number and machine.
    const QString &strError() const { return strError_; }

    // False when another user holds it; throws what the database cannot do.
    bool booAbrirBloqueo(const QString &strEntidad, const QString &strClave,
                         const QString &strProceso);
    // These answer how many locks were given back.
    int intCerrarBloqueo(const QString &strEntidad, const QString &strClave);
    int intCerrarBloqueosEntidad(const QString &strEntidad);
    int intCerrarBloqueosProceso(const QString &strProceso);
    int intBorrarBloqueos() { return intBorrarBloqueos(strCodigo()); }
    // Whoever holds them.
    int intLiberar(const QString &strEntidad, const QString &strClave);
    int intLiberarTodos();

private:
    int intEjecutar(const QString &strSQL, const core::Database::Values &valores) const;
    int intBorrarBloqueos(const QString &strCodigo);

    core::Database &objBD_;
    const core::NumberedFile &usuario_;
    QString strError_;
};

} // namespace services
