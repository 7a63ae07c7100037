#pragma once

#include "services/clsAccesoBD.h"
#include "services/clsListaRegistros.h"

#include <memory>

namespace program {
class Mainbas;
}

namespace catalogue {

// How a new return begins.
struct NuevaDeclaracion {
    enum Modo { Vacia = 0, EjercicioAnterior = 1, EjercicioActual = 2 };

    int lngModo = -1;
    int lngModelo = -1;   // of an empty one: "201", "200", "200B", "200A"
    QString strFichero{}; // the return that it is made from, with its row in the catalogue
    std::shared_ptr<services::clsRegistro> objDeclaracionBase{};

    // The form that it gets; empty when the choice is not complete.
    QString strModelo() const;
};

// The returns of one year: the files of its folder, with a row for each that tells what the lists
// show. The rows are kept in the write database, so that only files that changed are read.
//
// This year's returns lie in the folder DATOS, those of an earlier one beside its program, if that
// is installed; else there are none.
class clsGestorDeclaraciones {
public:
    explicit clsGestorDeclaraciones(program::Mainbas &programa) : programa_(programa) {}

    // False when there is no folder for that year.
    bool booInicializar(int lngEjercicio);
    // Reads the rows anew and looks after their files.
    bool booRecuperarDeclaraciones();
    // Adds the files that have no row yet and tells how many. Those that cannot be read get none.
    int lngActualizarDirectorio();
    const QStringList &colIlegibles() const { return colIlegibles_; }
    // Brings rows and files in line.
    void Refresh();

    int lngEjercicio() const { return lngEjercicio_; }
    const QString &strRutaDeclaraciones() const { return strRutaDeclaraciones_; }
    const services::clsListaRegistros &lstDeclaraciones() const { return *lstDeclaraciones_; }
    // By the name of its file, in any letter case; or none.
    std::shared_ptr<services::clsRegistro> objDeclaracion(const QString &strFichero) const;

    // Fills a row from its file, or from another one by its full path. False when that cannot be
    // read.
    bool booRecuperarValores(services::clsRegistro &declaracion,
                             const QString &strFichero = {}) const;

    // Makes a return file in the folder DATOS and tells its name, which is empty after a failure.
    bool booNuevaDeclaracion(const NuevaDeclaracion &nueva, QString &strFichero);

    // The return was written: its row is read again at the next refresh, whatever the time of the
    // file says, which only has whole seconds.
    void DeclaracionGuardada(const QString &strFichero);
    // The return was printed, or filed electronically ("I").
    void RegistrarFechaHora(const QString &strFichero, const QString &strDestino);

private:
    bool booEjActual() const;
    QString strTipoFichero() const;
    QString strConvertirFecha(const QString &strTexto) const;
    QString strMedio(const QString &strDestino) const;
    void LeerCabecera(services::clsRegistro &declaracion, const QString &strFichero) const;
    void RefrescarDeclaraciones();
    static bool booCambiada(const services::clsRegistro &declaracion, const QString &strRuta);
    services::clsAccesoBD acceso(const services::clsRegistro &declaracion) const;
    bool booGuardarLeida(services::clsRegistro &declaracion);
    bool booGuardarDeclaracion(const services::clsRegistro &declaracion, bool booBorrar = false);

    program::Mainbas &programa_;
    int lngEjercicio_ = 0;
    QString strRutaDeclaraciones_;
    std::shared_ptr<services::clsListaRegistros> lstDeclaraciones_;
    QStringList colIlegibles_; // their names
};

} // namespace catalogue
