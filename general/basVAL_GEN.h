#pragma once

#include <QDate>
#include <QString>

#include <array>

// Checks of single fields that need no return. They answer, the caller writes the note.
namespace general {

// An identification number: right, or an entity's with a wrong control character. The kind asked
// for is "NIF" (a person's), "CIF" (an entity's) or any other text for both. A refused number that
// is only of the wrong kind leaves formatCorrect true.
bool booValidarNif_Cif(const QString &number, const QString &kind, bool &formatCorrect,
                       bool skip = false);

// The control character for a number that lacks it; empty when the number is no such number. False,
// with the control unchanged, for a blank number.
bool booObtenerDigControl(const QString &number, bool foreign, QString &control);

// Blank, or nine digits behind any leading zeros.
bool booValidarTelefono(const QString &telephone);

// At least one word for "J" (entities), two for "FL" and three for "F" (persons).
bool booValidarNombre(const QString &name, const QString &personType);

// The number of a tax group.
bool boValidarGrupo(const QString &number);

// A bank account with its control digits; all four parts may be blank unless it is obligatory.
bool booValidarDatosBancarios(const QString &bank, const QString &branch, const QString &control,
                              const QString &account, bool obligatory);

// A calendar date, as clsValFecha reads it.
bool booValidarFecha(const QString &text);

// Day, month and year of a text, with "-" or "/" between them. The year is complete: the current
// one when it is missing, 20xx when it is below 100.
std::array<QString, 3> DescomponerFecha(const QString &text);

// Reads a date by these parts. A blank text is right and leaves the date as it was.
bool datConvertirFecha(const QString &text, QDate &date);

// Counts the days from one date to another, below 0 when that is the earlier one. False when one of
// them is no date.
inline bool booDiasTranscurridos(QDate from, QDate to, int &days)
{
    if (!from.isValid() || !to.isValid())
        return false;
    days = static_cast<int>(from.daysTo(to));
    return true;
}

inline bool booFechaPertenecienteAlPeriodo(QDate date, QDate first, QDate last)
{
    return first <= date && date <= last;
}

} // namespace general
