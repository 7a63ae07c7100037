#pragma once

#include "backup/lista.h"
#include "platform/core/filelock.h"
#include "platform/core/files.h"

// The work on the files of a copy, without windows. Whatever fails is an error, and leaves every
// return and every older copy as it was.
namespace backup {

// A copy in the making lies in a folder inside the older one. When it is whole, its files take the
// places of the older ones; what else the user keeps there stays.
class CopiaNueva {
public:
    // First ends what an earlier run was interrupted in. An error while somebody else makes a copy
    // in the same place.
    explicit CopiaNueva(const QString &strCopia);
    ~CopiaNueva();
    CopiaNueva(const CopiaNueva &) = delete;
    CopiaNueva &operator=(const CopiaNueva &) = delete;

    bool booExisteAnterior() const;

    void Empezar();
    // Adds a return, the file of that name in a folder.
    void Guardar(Declaracion declaracion, const QString &strCarpetaDatos);
    void Terminar();

private:
    void Cambiar() const;
    void Descartar() const;

    QString strCopia_;
    QString strNueva_;
    core::Medium soporte_;
    core::FileLock enCurso_;
    std::vector<Declaracion> guardadas_;
    bool booEmpezada_ = false;
};

// The copy that a folder is, or holds under this name; empty when there is none.
QString strBuscarCopia(const QString &strCarpeta, const QString &strNombre);

// A return taken out of its archive, under a name of its own in the folder where it belongs. It is
// deleted again unless it takes its place.
class Recuperada {
public:
    Recuperada(const QString &strCopia, const Declaracion &declaracion,
               const QString &strCarpetaDatos);
    ~Recuperada();
    Recuperada(const Recuperada &) = delete;
    Recuperada &operator=(const Recuperada &) = delete;

    const QString &strFichero() const { return strFichero_; }
    const QString &strTemporal() const { return strTemporal_; }
    // Whether its lists may hold lines that had been deleted.
    bool booReparada() const { return booReparada_; }

    void Colocar();

private:
    void Comprobar();

    QString strFichero_;
    QString strTemporal_;
    bool booReparada_ = false;
    core::FileLock enUso_; // it may be older than what is cleared away in that folder
};

} // namespace backup
