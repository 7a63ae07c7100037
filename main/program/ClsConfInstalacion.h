#pragma once

#include "platform/core/filelock.h"
#include "platform/core/inifile.h"

namespace program {

// Where a program keeps its returns: in a folder of its user, or in one that an office shares. The
// first start asks; the settings "Instalacion" keep the answer.
class ClsConfInstalacion {
public:
    explicit ClsConfInstalacion(const core::IniFile &ficheroINI) : ficheroINI_(ficheroINI) {}

    // "LOCAL" or "RED". Throws why the settings cannot be read.
    QString strTipoInstalacion() const;
    // Whether the installation was completed on the first start.
    bool booPrimeraVez() const { return booPrimeraVez_; }
    // False when the first start joined an office that was there already.
    bool booPrimerPuesto() const { return booPrimerPuesto_; }
    // The folder with the catalogue and the returns, once the installation is complete.
    const QString &strCarpetaTrabajo() const { return strCarpetaTrabajo_; }

    // Asks on the first start, and puts the databases that are missing into the working folder.
    // False, after the user was told why, when there is nothing to work with.
    bool booCompletarInstalacion();

private:
    QString strAjuste(const QString &strClave, const QString &strFalta) const;
    bool booPreguntar();

    const core::IniFile &ficheroINI_;
    QString strCarpetaTrabajo_;
    bool booPrimeraVez_ = false;
    bool booPrimerPuesto_ = true;
};

// Where a file is installed that the working folder gets a copy of. Never beside the program: an
// office may share that folder, and the next installation would empty its files.
QString strInstalado(const QString &strNombre);

// While several programs may prepare the same folder only one does.
core::FileLock PrepararCarpeta(const QString &strCarpeta);

// Makes a shared folder ready for its first user, or joins those who use it; answers whether this
// is the first one. Fails for one that cannot be shared, and leaves it as it was.
bool InstalarCarpetaRed(const QString &strCarpeta);

} // namespace program
