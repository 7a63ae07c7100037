#include "services/clsConexionBD.h"

#include "general/General.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"
#include "services/clsBloqueadorBD.h"

#include <vector>

namespace services {
namespace {

core::Steps pasos(const QString &titulo)
{
    return core::Steps(titulo, core::Steps::Box::Numbered);
}

} // namespace

struct clsConexionBD::Datos {
    core::Database base;
    std::vector<std::unique_ptr<core::Transaction>> transacciones; // the inner ones last
    core::NumberedFile usuario;
    std::unique_ptr<clsBloqueadorBD> bloqueador;
};

clsConexionBD::clsConexionBD() : d(std::make_unique<Datos>()) {}

clsConexionBD::~clsConexionBD()
{
    booCerrar();
}

bool clsConexionBD::booAbierta() const
{
    return d->base.isOpen();
}

core::Database::State clsConexionBD::estado()
{
    using State = core::Database::State;
    const State estado = d->base.state();
    return estado == State::WrongIndexes && d->base.reindex() ? State::Sound : estado;
}

QByteArray clsConexionBD::strHuella()
{
    const auto leida = [&] {
        return core::Steps::silent().value([&] { return d->base.digest(); });
    };
    // What could not be read for a moment is no damage.
    const QByteArray huella = leida();
    return huella.isEmpty() ? leida() : huella;
}

bool clsConexionBD::booAbrir(bool booActivarBloqueos)
{
    using Access = core::Database::Access;
    booCerrar();
    const auto respuesta = d->base.open(strOrigenDatos(), booSoloLectura()   ? Access::ReadOnly
                                                          : booEnExclusivo() ? Access::Exclusive
                                                                             : Access::Shared);
    if (!booAbierta())
        core::notices().plain(core::Database::description(respuesta, strOrigenDatos()));
    else if (booActivarBloqueos && !booSoloLectura()) {
        // Where there is no working folder there are no locks either.
        if (!strPathDeTrabajo().isEmpty())
            d->usuario.take({strPathDeTrabajo(), strNombre(), 4, ".usr"}, 1);
        d->bloqueador = std::make_unique<clsBloqueadorBD>(d->base, d->usuario);
    }
    return booAbierta();
}

bool clsConexionBD::booCerrar()
{
    while (!d->transacciones.empty())
        d->transacciones.pop_back();
    if (d->bloqueador)
        d->bloqueador->intBorrarBloqueos();
    d->bloqueador.reset();
    d->usuario.release();
    d->base.close();
    return true;
}

// Runs a statement and logs it, without its values: they are tax data.
template<class Accion>
auto clsConexionBD::anotando(const QString &strSQL, Accion &&accion)
{
    const auto anotar = [this](const QString &linea) {
        if (!core::blank(strLogSQLFile()))
            core::Steps::silent().run([&] { core::appendLine(strLogSQLFile(), linea); });
    };
    anotar(strSQL);
    try {
        return accion();
    } catch (const core::Error &error) {
        anotar(QStringLiteral("[Error = %1]").arg(error.number()));
        throw;
    }
}

std::optional<int> clsConexionBD::intSQLEjecutar(const QString &strSQL,
                                                 const core::Database::Values &valores)
{
    std::optional<int> filas;
    pasos("[DAOBaseDatos]: intSQLExecute").run([&] {
        try {
            filas = anotando(strSQL, [&] { return d->base.execute(strSQL, valores); });
        } catch (const core::Error &error) {
            if (error.number() != core::Error::DuplicateRow)
                throw;
            filas = 0;
        }
    });
    return filas;
}

core::Rows clsConexionBD::colSQLCrearVista(const QString &strSQL,
                                           const core::Database::Values &valores)
{
    core::Rows filas;
    core::Steps lectura = pasos("[DAOBaseDatos]: rcsSQLCrearVista");
    lectura.run([&] { filas = anotando(strSQL, [&] { return d->base.query(strSQL, valores); }); });
    return lectura.ok() ? filas : throw core::Error(*lectura.error());
}

std::optional<core::Rows> clsConexionBD::rstSQLRecordSet(const QString &strSQL,
                                                         const core::Database::Values &valores)
{
    std::optional<core::Rows> filas;
    core::Steps::silent().run([&] { filas = colSQLCrearVista(strSQL, valores); });
    return filas;
}

bool clsConexionBD::booBeginTrans()
{
    return core::Steps::silent().run(
        [&] { d->transacciones.push_back(std::make_unique<core::Transaction>(d->base)); });
}

bool clsConexionBD::booCommitTrans()
{
    if (d->transacciones.empty())
        return false;
    const auto ultima = std::move(d->transacciones.back());
    d->transacciones.pop_back();
    return core::Steps::silent().run([&] { ultima->commit(); });
}

bool clsConexionBD::booRollBack()
{
    if (d->transacciones.empty())
        return false;
    d->transacciones.pop_back();
    return true;
}

std::optional<core::Rows> clsConexionBD::seleccionar(const clsRegistro *registro,
                                                     const clsAccesoBD &acceso,
                                                     const clsAccesoBD *accesoWhere)
{
    clsAccesoBD::Sentencia sentencia;
    if (!pasos("[ConexionBD]strSQLSelect").run([&] {
            sentencia = acceso.sqlSelect(registro, accesoWhere);
        }))
        return std::nullopt;
    return rstSQLRecordSet(sentencia.strSQL, sentencia.valores);
}

std::optional<int> clsConexionBD::intLoadRegistro(clsRegistro &registro, const clsAccesoBD &acceso)
{
    const auto filas = seleccionar(&registro, acceso, nullptr);
    if (!filas || filas->isEmpty())
        return filas ? std::optional(0) : std::nullopt;
    registro.Clear();
    if (!pasos("[ConexionBD]LLenarRegistro").run([&] {
            acceso.LLenarRegistro(registro, (*filas)[1]);
        }))
        return std::nullopt;
    return 1;
}

std::optional<int> clsConexionBD::intLoadListaRegistros(clsListaRegistros &lista,
                                                        const clsAccesoBD &acceso,
                                                        const clsAccesoBD *accesoWhere)
{
    lista.Clear();
    const auto filas = seleccionar(nullptr, acceso, accesoWhere);
    if (!filas)
        return std::nullopt;
    if (!pasos("[ConexionBD]LLenarRegistro").run([&] {
            for (const auto fila : *filas)
                acceso.LLenarRegistro(*lista.objAddRegistro(), fila);
        })) {
        lista.Clear();
        return std::nullopt;
    }
    return filas->count();
}

template<class Construir>
std::optional<int> clsConexionBD::ejecutar(const QString &rutina, Construir &&construir)
{
    clsAccesoBD::Sentencia sentencia;
    if (!pasos("[ConexionBD]" + rutina).run([&] { sentencia = construir(); }))
        return std::nullopt;
    return intSQLEjecutar(sentencia.strSQL, sentencia.valores);
}

// The rows written; 0 for a row that was refused, or not found, without a message.
std::optional<int> clsConexionBD::escribir(const clsRegistro &registro, const clsAccesoBD &acceso,
                                           accbdModoSave modo)
{
    const bool insertaOActualiza = modo == accbdInsertSinoUpdate;
    std::optional<int> filas = 0;
    if (modo != accbdUpdate)
        filas =
            ejecutar("strSQLInsert", [&] { return acceso.sqlInsert(registro, insertaOActualiza); });
    if (modo == accbdUpdate || (insertaOActualiza && filas == 0))
        filas = ejecutar("strSQLUpdate", [&] { return acceso.sqlUpdate(registro); });
    return filas;
}

template<class Accion>
bool clsConexionBD::enTransaccion(const QString &rutina, Accion &&accion)
{
    bool hecho = false;
    pasos("[ConexionBD]" + rutina).run([&] {
        core::Transaction todo(d->base);
        if (!accion())
            return;
        todo.commit();
        hecho = true;
    });
    return hecho;
}

std::optional<int> clsConexionBD::intSaveRegistro(const clsRegistro &registro,
                                                  const clsAccesoBD &acceso, accbdModoSave modo)
{
    const auto escrito = [&] { return escribir(registro, acceso, modo) > 0; };
    const bool hecho = modo == accbdDeleteInsert
                           ? enTransaccion("intSaveRegistro",
                                           [&] { return intDeleteRegistros(acceso) && escrito(); })
                           : escrito();
    return hecho ? std::optional(1) : std::nullopt;
}

std::optional<int> clsConexionBD::intSaveListaRegistros(const clsListaRegistros &lista,
                                                        const clsAccesoBD &acceso,
                                                        accbdModoSave modo)
{
    const bool hecho = enTransaccion("intSaveListaRegistros", [&] {
        if (modo == accbdDeleteInsert && !intDeleteRegistros(acceso))
            return false;
        for (const auto &registro : lista) {
            const auto filas = escribir(*registro, acceso, modo);
            if (filas == 0)
                throw core::Error(modo == accbdUpdate ? core::Error::InvalidCall
                                                      : core::Error::DuplicateRow);
            if (!filas)
                return false;
        }
        return true;
    });
    return hecho ? std::optional(lista.intCount()) : std::nullopt;
}

std::optional<int> clsConexionBD::intDeleteRegistros(const clsAccesoBD &acceso)
{
    return ejecutar("intDeleteRegistros", [&] { return acceso.sqlDelete(); });
}

clsRegistroSet clsConexionBD::objCrearRegistroSet(std::shared_ptr<clsRegistro> registro,
                                                  const clsAccesoBD &acceso,
                                                  const clsAccesoBD *accesoWhere,
                                                  bdRstTipoLectura tipo)
{
    return clsRegistroSet(std::move(registro), acceso, seleccionar(nullptr, acceso, accesoWhere),
                          tipo);
}

QString clsConexionBD::strSQLDelete(const clsAccesoBD &acceso) const
{
    return pasos("[ConexionBD]strSQLDelete").value([&] { return acceso.strSQLDelete(); });
}

bool clsConexionBD::booVaciarTablas()
{
    return enTransaccion("booVaciarTablas", [&] {
        for (const QString &tabla : d->base.tables())
            d->base.execute("DELETE FROM " + core::Database::quoted(tabla));
        return true;
    });
}

bool clsConexionBD::booCompactar()
{
    booCerrar();
    core::Database base;
    return base.open(strOrigenDatos(), core::Database::Access::Exclusive) ==
               core::Database::Opening::Opened &&
           core::Steps::silent().run([&] { base.compact(); });
}

bool clsConexionBD::booCopiar(const QString &strDestino)
{
    return pasos("[ConexionBD]booCopiar").run([&] { d->base.copyTo(strDestino); });
}

bool clsConexionBD::booBloquear(const QString &strEntidad, const QString &strClave,
                                const QString &strProceso, int intTimeOutSeconds)
{
    if (!d->bloqueador || strEntidad.isEmpty() || strClave.isEmpty())
        return false;
    core::Steps bloqueo = pasos("[BloqueadorBD]booAbrirBloqueo");
    for (int intento = 0;; ++intento) {
        if (bloqueo.met(
                [&] { return d->bloqueador->booAbrirBloqueo(strEntidad, strClave, strProceso); }))
            return true;
        if (!bloqueo.ok() || intento >= intTimeOutSeconds)
            return false;
        general::Parar(1000);
    }
}

int clsConexionBD::intDesBloquear(const QString &strEntidad, const QString &strClave)
{
    if (!d->bloqueador || strEntidad.isEmpty() || strClave.isEmpty())
        return 0;
    return d->bloqueador->intCerrarBloqueo(strEntidad, strClave);
}

int clsConexionBD::intDesBloquearProceso(const QString &strProceso)
{
    if (!d->bloqueador || strProceso.isEmpty())
        return 0;
    return d->bloqueador->intCerrarBloqueosProceso(strProceso);
}

QString clsConexionBD::strUsuarioBloqueo() const
{
    return d->bloqueador ? d->bloqueador->strCodigo() : QString();
}

QString clsConexionBD::strBloqueoCodigoError() const
{
    return d->bloqueador ? d->bloqueador->strError() : QString();
}

} // namespace services
