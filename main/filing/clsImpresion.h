#pragma once

#include "platform/core/filelock.h"
#include "services/clsListaRegistros.h"

#include <map>
#include <optional>
#include <set>

namespace files {
class clsProcesadorFicheros;
}

namespace services {
class clsAccesoBD;
class clsServApp;
} // namespace services

namespace filing {

// How a print program ended, as its error file tells.
enum class Fin {
    Correcto,
    Cancelado, // by the user, in the window of the program
    Fallido,
    Desconocido, // it ended without saying anything
    NoIniciado
};

// A run of a print program, and the files by which it answers.
struct Ejecucion {
    QString strPrograma;
    QString strParametros;
    QString strErrores;
    QString strTexto;     // where the user reads why it has failed
    QString strFichero{}; // that it is to make, if any
};

// Hands the open return on to the programs that print it: writes the data file that they read, runs
// them and tells how they ended. The whole main program shares one.
class clsImpresion {
public:
    // The processor knows the formats of the data file.
    clsImpresion(services::clsServApp &objServApp, const files::clsProcesadorFicheros &objGesFic);

    // Whether the tables that tell which boxes each form has, and where their values lie, can be
    // read; the user is told if not. They are read when they are first needed.
    bool booComprobar() const;

    // What is known of a box: where its value lies, its descriptions, its numbers. The first finds
    // it by form ("200", "200A", "200B", "201") and printed number, the second by master ("200N"
    // for the form "200", else the same) and stored number. None, after a message, when the form
    // has no such box.
    std::shared_ptr<services::clsRegistro> objDatoMaestro_PorPartida(const QString &strModelo,
                                                                     int lngPartida) const;
    std::shared_ptr<services::clsRegistro> objDatoMaestro_PorContador(const QString &strMaestro,
                                                                      int lngContador) const;

    // Writes the data file of a return, all of it or nothing. False after one message that tells
    // why.
    bool booGenerarFicheroImpresion(const QString &strFichero,
                                    const services::clsRegistro &regDeclaracion) const;

    // Runs it and waits for its end. Unless all went well or the user cancelled it himself, he is
    // told; by then the turn to make the file is over.
    Fin LanzarModuloImpresion(const Ejecucion &ejecucion, core::FileLock turno) const;

private:
    struct Maestro {
        std::shared_ptr<services::clsListaRegistros> partidas;
        std::map<int, std::shared_ptr<services::clsRegistro>> porPartida{};
        std::map<int, std::shared_ptr<services::clsRegistro>> porContador{};
    };

    struct Tablas {
        std::map<QString, Maestro> maestros;
        std::map<QString, std::set<int>> apartados; // that can be written, by master
        std::map<QString, QString> traducciones;    // records that the return knows by another name
    };

    std::shared_ptr<services::clsListaRegistros> filas(const QString &strRegistro,
                                                       const services::clsAccesoBD &acceso) const;
    // None, after a message, when they cannot be read.
    const Tablas *tablas() const;
    void cargarApartados(Tablas &tablas) const;
    void cargarMaestro(Tablas &tablas, const QString &strMaestro) const;
    bool booGenerarRegistrosA03(const services::clsRegistro &regDeclaracion,
                                QStringList &colLineas) const;
    void GenerarA03(const Tablas &tablas, const services::clsRegistro &fila,
                    const services::clsRegistro &regDeclaracion, QStringList &colLineas) const;

    services::clsServApp &objServApp_;
    const files::clsProcesadorFicheros &objGesFic_;
    mutable std::optional<Tablas> tablas_;
};

} // namespace filing
