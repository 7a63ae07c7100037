#pragma once

#include "platform/core/database.h"

namespace program {
class Mainbas;
}

// What is done with return files as a whole, and with the boxes in them.
namespace catalogue {

// Every new return begins as a copy of this file, whose layout all others are brought to.
QString strPlantilla();

// Throw what there is to say about an opening that failed.
void Abrir(core::Database &bd, const QString &strFichero, core::Database::Access acceso);
void Adjuntar(core::Database &bd, const QString &strFichero, const QString &strNombre);

// Appends the rows of a table to the one of the same name in another file, column by column;
// columns that only one of them has are left out.
void CopiarTabla(core::Database &bd, const QString &strTabla, const QString &strOrigen,
                 const QString &strDestino);

// How to name a return that does not tell whose it is.
QString strIlegible(const QString &strFichero);

// A box by its number. Without a value it has no row.
QString strRecuperarPartida(core::Database &bd, int lngPartida,
                            const QString &strOrigen = QStringLiteral("main"));
void GrabarPartida(core::Database &bd, int lngPartida, const QString &strValor);
// Form and kind of company: by them a return is known before anything else is entered.
void GrabarModelo(core::Database &bd, const QString &strModelo);
void GrabarModelo(const QString &strFichero, const QString &strModelo);

// A free name for a return, as a path without extension. An empty file with the extension "TMP"
// keeps others from taking it.
QString strReservarNombre(const QString &strCarpeta);
// A file that has the new name already stays, and this fails.
void MoverSinReemplazar(const QString &strDe, const QString &strA);
// Returns that the catalogue would not find under their name get another one: a name that begins
// with a blank, and all but one of those that differ only in letter case. One in use waits for the
// next time.
void SepararNombres(const QString &strCarpeta);
// Deletes what a program that ended suddenly left half made: files of the pattern older than a day,
// so never one that is being made now.
void BorrarRestos(const QString &strCarpeta, const QString &strPatron);

// Whether a return of the folder DATOS can be opened. Wrong indexes are made anew. One of another
// layout is rebuilt, and the file as it was stays beside it with the extension "BAK". Else the user
// is told why not, and the file stays as it is.
bool booComprobarVersion(program::Mainbas &programa, const QString &strFichero);

// What became of a return that was to be copied.
enum class Copiada {
    Si,
    No,      // the one that was there stays
    Terminar // the user does not want to go on, with other returns either
};
// Copies a return; asks before it replaces another one.
Copiada booCopiarDec(program::Mainbas &programa, const QString &strOrigen,
                     const QString &strDestino);

} // namespace catalogue
