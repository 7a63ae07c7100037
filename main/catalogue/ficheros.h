#pragma once

#include "platform/core/database.h"

namespace startup {
class Mainbas;
}

// What is done with return files as a whole, and with the boxes in them.
namespace catalogue {

// The layout of the returns that this program writes.
inline constexpr int VERSION_BD = 8;

// Every new return begins as a copy of this file.
QString strPlantilla();

// Throw what there is to say about an opening that failed.
void Abrir(core::Database &bd, const QString &strFichero, core::Database::Access acceso);
void Adjuntar(core::Database &bd, const QString &strFichero, const QString &strNombre);

// Appends the rows of a table to the one of the same name in another file, column by column;
// columns that only one of them has are left out.
void CopiarTabla(core::Database &bd, const QString &strTabla, const QString &strOrigen,
                 const QString &strDestino);

// A box by its number. Without a value it has no row.
QString strRecuperarPartida(core::Database &bd, int lngPartida,
                            const QString &strOrigen = QStringLiteral("main"));
void GrabarPartida(core::Database &bd, int lngPartida, const QString &strValor);

// Whether a return of the folder DATOS can be opened. One of another layout is rebuilt, and the
// file as it was stays beside it with the extension "BAK". Else the user is told why not, and the
// file stays as it is.
bool booComprobarVersion(const startup::Mainbas &programa, const QString &strFichero);

// Copies a return; asks before it replaces another one. False when the user does not want to go on,
// with other returns either.
bool booCopiarDec(startup::Mainbas &programa, const QString &strOrigen, const QString &strDestino);

} // namespace catalogue
