#include "services/clsBloqueadorBD.h"

#include "general/General.h"
#include "platform/core/steps.h"

namespace services {

clsBloqueadorBD::clsBloqueadorBD(core::Database &objBD, const core::NumberedFile &usuario)
    : objBD_(objBD), usuario_(usuario)
{
    if (usuario_.held())
        intBorrarBloqueos(); // of somebody with the same number who is gone
}

QString clsBloqueadorBD::strCodigo() const
{
    return usuario_.held() ? usuario_.code() : QString();
}

int clsBloqueadorBD::intEjecutar(const QString &strSQL, const core::Database::Values &valores) const
{
    return core::Steps::silent().value([&] { return objBD_.execute(strSQL, valores); });
}

bool clsBloqueadorBD::booAbrirBloqueo(const QString &strEntidad, const QString &strClave,
                                      const QString &strProceso)
{
    strError_.clear();
    if (!usuario_.held())
        return false;
    const auto insertar = [&] {
        try {
            return objBD_.execute("INSERT INTO [Bloqueos] ([bqEntidad],[bqClave],[bqProceso],"
                                  "[bqIDUsuario],[bqDesUsuario]) VALUES (?,?,?,?,?)",
                                  {strEntidad, strClave, strProceso, strCodigo(),
                                   general::strGetComputerName()}) > 0;
        } catch (const core::Error &error) {
            if (error.number() == core::Error::DuplicateRow) // somebody holds it
                return false;
            throw;
        }
    };
    if (insertar())
        return true;

    const core::Rows filas = objBD_.query("SELECT [bqIDUsuario],[bqDesUsuario] FROM [Bloqueos] "
                                          "WHERE [bqEntidad] = ? AND [bqClave] = ?",
                                          {strEntidad, strClave});
    if (!filas.isEmpty()) {
        const QString otro = filas[1].value("bqIDUsuario").toText();
        if (otro == strCodigo())
            return true;
        if (core::NumberedFile::alive(usuario_.name(), otro.toInt())) {
            strError_ = otro + " " + filas[1].value("bqDesUsuario").toText();
            return false;
        }
        intBorrarBloqueos(otro);
    }
    return insertar();
}

int clsBloqueadorBD::intCerrarBloqueo(const QString &strEntidad, const QString &strClave)
{
    return intEjecutar("DELETE FROM [Bloqueos] WHERE [bqIDUsuario] = ? AND [bqEntidad] = ? AND "
                       "[bqClave] = ?",
                       {strCodigo(), strEntidad, strClave});
}

int clsBloqueadorBD::intCerrarBloqueosEntidad(const QString &strEntidad)
{
    return intEjecutar("DELETE FROM [Bloqueos] WHERE [bqIDUsuario] = ? AND [bqEntidad] = ?",
                       {strCodigo(), strEntidad});
}

int clsBloqueadorBD::intCerrarBloqueosProceso(const QString &strProceso)
{
    return intEjecutar("DELETE FROM [Bloqueos] WHERE [bqIDUsuario] = ? AND [bqProceso] = ?",
                       {strCodigo(), strProceso});
}

int clsBloqueadorBD::intBorrarBloqueos(const QString &strCodigo)
{
    return intEjecutar("DELETE FROM [Bloqueos] WHERE [bqIDUsuario] = ?", {strCodigo});
}

int clsBloqueadorBD::intLiberar(const QString &strEntidad, const QString &strClave)
{
    return intEjecutar("DELETE FROM [Bloqueos] WHERE [bqEntidad] = ? AND [bqClave] = ?",
                       {strEntidad, strClave});
}

int clsBloqueadorBD::intLiberarTodos()
{
    return intEjecutar("DELETE FROM [Bloqueos]", {});
}

} // namespace services
