#include "services/clsBloqueadorBD.h"

#include "general/General.h"
#include "services/clsConexionBD.h"

namespace services {

clsBloqueadorBD::clsBloqueadorBD(clsConexionBD &objBD)
    : objBD_(objBD), nombre_{objBD.strPathDeTrabajo(), objBD.strNombre(), 4, ".usr"}
{
    if (!nombre_.folder.isEmpty() && marca_.take(nombre_, 1))
        intBorrarBloqueos(); // of somebody with the same number who is gone
}

QString clsBloqueadorBD::strCodigo() const
{
    return marca_.held() ? marca_.code() : QString();
}

bool clsBloqueadorBD::booAbrirBloqueo(const QString &strEntidad, const QString &strClave,
                                      const QString &strProceso)
{
    strError_.clear();
    if (!marca_.held())
        return false;
    const auto insertar = [&] {
        return objBD_.intSQLEjecutar("INSERT INTO [Bloqueos] ([bqEntidad],[bqClave],[bqProceso],"
                                     "[bqIDUsuario],[bqDesUsuario]) VALUES (?,?,?,?,?)",
                                     {strEntidad, strClave, strProceso, strCodigo(),
                                      general::strGetComputerName()}) > 0;
    };
    if (insertar())
        return true;

    const auto filas = objBD_.rstSQLRecordSet("SELECT [bqIDUsuario],[bqDesUsuario] FROM [Bloqueos] "
                                              "WHERE [bqEntidad] = ? AND [bqClave] = ?",
                                              {strEntidad, strClave});
    if (!filas)
        return false;
    if (!filas->isEmpty()) {
        const QString otro = (*filas)[1].value("bqIDUsuario").toText();
        if (otro == strCodigo())
            return true;
        if (core::NumberedFile::alive(nombre_, otro.toInt())) {
            strError_ = otro + " " + (*filas)[1].value("bqDesUsuario").toText();
            return false;
        }
        intBorrarBloqueos(otro);
    }
    return insertar();
}

int clsBloqueadorBD::intCerrarBloqueo(const QString &strEntidad, const QString &strClave)
{
    return objBD_
        .intSQLEjecutar("DELETE FROM [Bloqueos] WHERE [bqIDUsuario] = ? AND [bqEntidad] = ? AND "
                        "[bqClave] = ?",
                        {strCodigo(), strEntidad, strClave})
        .value_or(0);
}

int clsBloqueadorBD::intCerrarBloqueosProceso(const QString &strProceso)
{
    return objBD_
        .intSQLEjecutar("DELETE FROM [Bloqueos] WHERE [bqIDUsuario] = ? AND [bqProceso] = ?",
                        {strCodigo(), strProceso})
        .value_or(0);
}

int clsBloqueadorBD::intBorrarBloqueos(const QString &strCodigo)
{
    return objBD_.intSQLEjecutar("DELETE FROM [Bloqueos] WHERE [bqIDUsuario] = ?", {strCodigo})
        .value_or(0);
}

} // namespace services
