#pragma once

#include <QString>

namespace program {
class Mainbas;
}

namespace catalogue {

// Fills a new return, a fresh copy of the template, with what it takes over from an earlier one:
// who the company is, its regime, and its lists. From one of last year also what it has to
// compensate and deduct; lines that this year does not know are listed in DEDUCCIONES.TXT. False,
// after a message, when something is missing: the new return is not to be used then.
bool booCopiarDatos(program::Mainbas &programa, const QString &strFicheroOrigen,
                    const QString &strFicheroDestino, const QString &strModelo, bool booEjAnterior);

// A date of last year, day or year first, as eight digits; empty when it has not three parts.
QString strFechaEjAnterior(const QString &strTexto);

} // namespace catalogue
