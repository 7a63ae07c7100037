#pragma once

#include <QStringList>

namespace program {
class Mainbas;
}

namespace catalogue {

// Copies returns from one folder to another, as they were last saved and under their own names,
// until the user does not want to go on. He is asked before one takes the place of another, and
// reads in the end, below the text, which ones are missing. True when there are none.
bool CopiarDeclaraciones(program::Mainbas &programa, const QString &strTitulo,
                         const QStringList &colFicheros, const QString &strDe, const QString &strA,
                         const QString &strFaltan);

// Copies returns of the folder DATOS to one that the user chooses.
void ExportarDeclaraciones(program::Mainbas &programa, const QStringList &colFicheros);

// The folder of the last time, or the user's own when it is gone.
QString strCarpetaUsada(const program::Mainbas &programa, const QString &strSeccion);

} // namespace catalogue
