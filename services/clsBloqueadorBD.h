#pragma once

#include "platform/core/numberedfile.h"

#include <QString>

namespace services {

class clsConexionBD;

// Locks between the users of a database: rows of its table "Bloqueos", which refuses a second one
// with the same entity and key. A numbered file in the common working folder shows that a user is
// alive; the locks of one who is gone are taken over.
class clsBloqueadorBD {
public:
    explicit clsBloqueadorBD(clsConexionBD &objBD);

    // The number that stands for this user; empty where there is no working folder, and then there
    // are no locks either.
    QString strCodigo() const;
    // Who holds the lock that was refused last.
    const QString &strError() const { return strError_; }

    bool booAbrirBloqueo(const QString &strEntidad, const QString &strClave,
                         const QString &strProceso);
    // These answer how many locks were given back.
    int intCerrarBloqueo(const QString &strEntidad, const QString &strClave);
    int intCerrarBloqueosProceso(const QString &strProceso);
    int intBorrarBloqueos() { return intBorrarBloqueos(strCodigo()); }

private:
    int intBorrarBloqueos(const QString &strCodigo);

    clsConexionBD &objBD_;
    core::NumberedName nombre_;
    core::NumberedFile marca_;
    QString strError_;
};

} // namespace services
