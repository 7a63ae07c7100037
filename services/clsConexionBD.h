#pragma once

#include "platform/core/database.h"
#include "platform/core/property.h"
#include "services/clsAccesoBD.h"
#include "services/clsListaRegistros.h"
#include "services/clsRegistroSet.h"

#include <QString>

#include <memory>
#include <optional>

namespace services {

enum accbdModoSave {
    accbdInsert = 1,
    accbdUpdate = 2,
    accbdInsertSinoUpdate = 3,
    accbdDeleteInsert = 4 // replaces all rows that the key finds
};

// A named connection to one database file.
//
// Whatever fails shows its error and answers no value, so that "nothing there" and "not readable"
// stay apart: test the answer before using it.
class clsConexionBD {
public:
    clsConexionBD();
    ~clsConexionBD();
    clsConexionBD(const clsConexionBD &) = delete;
    clsConexionBD &operator=(const clsConexionBD &) = delete;

    core::Property<QString> strNombre;
    core::Property<QString> strOrigenDatos; // the path of the file
    core::Property<bool> booEnExclusivo;
    core::Property<bool> booSoloLectura;
    core::Property<QString> strPathDeTrabajo; // the folder where users with locks meet
    core::Property<QString> strLogSQLFile;    // every statement is logged here, if set

    // Kept for their callers; they have no effect.
    core::Property<QString> strCadenaConexion;
    core::Property<QString> strIDUsuario;
    core::Property<QString> strPassWord;
    core::Property<QString> strDAOSystemDB;

    bool booAbierta() const;
    // Whether its file is still there and sound. Wrong indexes are made anew.
    core::Database::State estado();
    bool booAbrir(bool booActivarBloqueos = false);
    bool booCerrar();
    // Changes with what the tables hold; empty when they cannot be read.
    QByteArray strHuella();
    // What they held when the user of the connection read or wrote them last, and when he wrote
    // them without an answer. Anything else is the work of others.
    core::Property<QByteArray> strHuellaConocida;
    core::Property<QByteArray> strHuellaSinRespuesta;

    // A statement with a value for each "?". Answers the rows that it matched; 0 also when a row
    // with the same unique key exists.
    std::optional<int> intSQLEjecutar(const QString &strSQL,
                                      const core::Database::Values &valores = {});
    std::optional<core::Rows> rstSQLRecordSet(const QString &strSQL,
                                              const core::Database::Values &valores = {});
    // The same, but after its message the error goes on to the caller.
    core::Rows colSQLCrearVista(const QString &strSQL, const core::Database::Values &valores = {});

    // Transactions nest. Whatever is open when the connection closes is undone.
    bool booBeginTrans();
    bool booCommitTrans();
    bool booRollBack();

    // The first row that the query object finds, by its key values or else by those of the record.
    // 0 when there is none: the record stays as it was.
    std::optional<int> intLoadRegistro(clsRegistro &registro, const clsAccesoBD &acceso);
    // All rows found, by the key of the second query object if there is one. The list is emptied
    // first.
    std::optional<int> intLoadListaRegistros(clsListaRegistros &lista, const clsAccesoBD &acceso,
                                             const clsAccesoBD *accesoWhere = nullptr);
    // 1, or no value when no row was written.
    std::optional<int> intSaveRegistro(const clsRegistro &registro, const clsAccesoBD &acceso,
                                       accbdModoSave modo);
    // The number of records. All of them or none are written.
    std::optional<int> intSaveListaRegistros(const clsListaRegistros &lista,
                                             const clsAccesoBD &acceso, accbdModoSave modo);
    // The number of rows deleted.
    std::optional<int> intDeleteRegistros(const clsAccesoBD &acceso);
    // Walks through the rows with one record.
    clsRegistroSet objCrearRegistroSet(std::shared_ptr<clsRegistro> registro,
                                       const clsAccesoBD &acceso,
                                       const clsAccesoBD *accesoWhere = nullptr,
                                       bdRstTipoLectura tipo = bdRstUniDireccional);
    // The DELETE statement with its values; empty without a key in use.
    QString strSQLDelete(const clsAccesoBD &acceso) const;

    // Empties all tables, or none.
    bool booVaciarTablas();
    // Leaves the connection closed.
    bool booCompactar();
    // A complete copy of the file. While the connection is open, this is the only way to copy, pack
    // or hash it: whoever else opens the file and closes it drops the locks on it.
    bool booCopiar(const QString &strDestino);

    // Locks between the users of a database, by entity and key. They need a writable connection
    // opened with locks; a lock that another user holds is asked for again every second.
    bool booBloquear(const QString &strEntidad, const QString &strClave,
                     const QString &strProceso = {}, int intTimeOutSeconds = 2);
    int intDesBloquear(const QString &strEntidad, const QString &strClave);
    int intDesBloquearProceso(const QString &strProceso);
    QString strUsuarioBloqueo() const;
    QString strBloqueoCodigoError() const; // who holds the lock that was refused last

private:
    template<class Accion>
    auto anotando(const QString &strSQL, Accion &&accion);
    std::optional<core::Rows> seleccionar(const clsRegistro *registro, const clsAccesoBD &acceso,
                                          const clsAccesoBD *accesoWhere);
    template<class Construir>
    std::optional<int> ejecutar(const QString &rutina, Construir &&construir);
    std::optional<int> escribir(const clsRegistro &registro, const clsAccesoBD &acceso,
                                accbdModoSave modo);
    template<class Accion>
    bool enTransaccion(const QString &rutina, Accion &&accion);

    struct Datos;
    std::unique_ptr<Datos> d;
};

} // namespace services
