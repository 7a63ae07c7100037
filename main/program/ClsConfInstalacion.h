#pragma once

#include "platform/core/filelock.h"
#include "platform/core/inifile.h"

namespace program {

// Where a program keeps its returns: in a folder of its user, or in one that an office shares. The
// first start asks; the settings "Instalacion" keep the answer.
class ClsConfInstalacion {
public:
    explicit ClsConfInstalacion(const core::IniFile &ficheroINI) : ficheroINI_(ficheroINI) {}

    bool booPrimeraVez() const;
    // The folder with the catalogue and the returns, once the installation is complete.
    const QString &strCarpetaTrabajo() const { return strCarpetaTrabajo_; }

    // Asks on the first start, and puts the databases that are missing into the working folder.
    // False, after the user was told why, when there is nothing to work with.
    bool booCompletarInstalacion();

private:
    bool booPreguntar();

    const core::IniFile &ficheroINI_;
    QString strCarpetaTrabajo_;
};

// While several programs may prepare the same folder only one does.
core::FileLock PrepararCarpeta(const QString &strCarpeta);

// Makes a shared folder ready for its first user, or joins those who use it. Fails for one that can
// not be shared, and leaves it as it was.
void InstalarCarpetaRed(const QString &strCarpeta);

} // namespace program
