#pragma once

#include "main/filing/clsImpresion.h"
#include "platform/core/filelock.h"

#include <QDateTime>
#include <QStringList>

#include <functional>
#include <vector>

namespace program {
class Mainbas;
}

namespace returnwindow {
class frmDeclaracion;
}

// What the commands have in common that hand the open return on to another program.
namespace filing {

// Runs a command of the return window. Nothing in it can be used meanwhile, and the files of the
// list are deleted afterwards. An error is shown under the title and ends the command.
void EjecutarOrden(returnwindow::frmDeclaracion &ventana, const QString &strTitulo,
                   const std::function<void(QStringList &colTemporales)> &orden);

// Runs the part of a command that makes this file, if any, and answers whether all went well. The
// user is told what became of the file, unless the run of the other program has done so.
bool booHacer(const QString &strTitulo, const QString &strFichero,
              const std::function<Fin()> &trabajo);

// Of a command that ends before it began to make this file, if any: an older one still stands.
void AvisarAnterior(const QString &strFichero);

// A new empty file that goes with the program at the latest. Its path is added to the list.
QString strCrearFicheroTemporal(QStringList &colFicheros);
// The path of a file that another program makes, and that may still be read after the command: it
// goes when the return is closed.
QString strFicheroDeSalida(returnwindow::frmDeclaracion &ventana, QStringList &colFicheros);

// When a file was made, null for none.
QDateTime datFichero(const QString &strFichero);
// The turn of who makes the file of a company, which another user may be making as well. One that
// has come since `datVisto`, of which the user knows, is only replaced when he wants it: else
// there is no turn.
std::optional<core::FileLock> objTurno(const program::Mainbas &programa, const QString &strFichero,
                                       QDateTime datVisto);

// The file by which a print program learns what to do.
void EscribirParametros(const QString &strFichero,
                        const std::vector<std::pair<const char *, QString>> &parametros);

} // namespace filing
