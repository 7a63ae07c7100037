#pragma once

#include "platform/core/currency.h"

#include <QString>

// Paths, files, INI values and amounts under the names that all programs know. Most of it only
// forwards to platform/core, which can be used directly as well.
//
// A failure is told in a box whose title begins with the name of the program's module.
namespace general {

inline const QString moduloComun = QStringLiteral("KGV_COMUN");

// --- Paths, with "\" or "/" between their parts. Outer blanks do not count.

QString strExtraerRuta(const QString &path);      // "C:\A\B.TXT" -> "C:\A\"; empty without a folder
QString strExtraerFichero(const QString &path);   // -> "B.TXT"
QString strExtraerExtension(const QString &path); // -> "TXT"; the whole name when it has no "."
QString strExtraerNombreSinExtension(const QString &path);                  // -> "B"
QString strCambiarExtension(const QString &path, const QString &extension); // given without "."
QString strComponerRuta(const QString &folder, const QString &file);
// What a file is called once it is put aside, because it is damaged or of another layout: "B.BAK",
// or "B.2.BAK" where an older one lies.
QString strCopiaApartada(const QString &path);

// --- Files. Only booCopiarFichero tells why it failed.

bool booExisteFichero(const QString &path);
bool booEsDirectorio(const QString &path);
bool booBorrarFichero(const QString &path);
bool booCopiarFichero(const QString &source, const QString &target,
                      const QString &module = moduloComun);
bool booCrearDirectorio(const QString &path); // no when it exists already
bool booCrearRuta(const QString &path);       // with all folders above it
QString strDirectorioWindows();               // the settings that all programs share

// --- INI values, without outer blanks.

QString strLeerINI(const QString &file, const QString &section, const QString &key,
                   const QString &otherwise);
bool EscribirINI(const QString &file, const QString &section, const QString &key,
                 const QString &value);

// --- Amounts. The kind is "E" (euros, two decimals) or "P" (pesetas, none). They are rounded with
// halves away from zero. Whatever is no digit is passed over; an amount beyond the range is told
// and read as 0.

// The form of databases, "1234.5": whatever last stands between digits is the decimal separator.
core::Currency curBAS_VAL(const QString &text, const QString &kind,
                          const QString &module = moduloComun);
QString strCurrencyVAL_BAS(core::Currency amount, const QString &kind);
QString strFormalizarValorBaseDatos(const QString &text); // any number, not rounded

// The form of the screen, "1.234,50"; empty for 0.
core::Currency curPAN_VAL(const QString &text, const QString &kind,
                          const QString &module = moduloComun);
QString strCurrencyVAL_PAN(core::Currency amount, const QString &kind);

// The form of the return data file, "123450": digits alone, the sign is written elsewhere.
QString strCurrencyVAL_FIC(core::Currency amount, const QString &kind);

// The sign (if there is one) and the digits of a number as they stand. The decimals begin at the
// first "," or, without any, at a "." that is the only one.
void voidTrocearNumero(const QString &text, QString &sign, QString &whole, QString &decimals);
// Always with a sign, and without outer zeros. The decimals begin at the last separator.
void voidTrocearNumeroSeparador(const QString &text, QChar separator, QString &sign, QString &whole,
                                QString &decimals);

// The amount that has these parts, and its form of the screen: with the decimals cut to so many
// places, and perhaps in groups of thousands.
core::Currency curCrearCurrency(const QString &sign, const QString &whole, const QString &decimals,
                                const QString &kind);
QString StrValorPantalla(const QString &sign, const QString &whole, const QString &decimals,
                         int places, bool thousands);
QString strRedondearDecimales(const QString &decimals, int places); // "995" to two is "1"
double lngPotencia(double base, int exponent);                      // 0 for a negative exponent

// Digits. None are "0", and the last "0" always stays.
QString strEliminarCaracteresNoNumericos(const QString &text);
QString strEliminarCerosIzquierda(QString digits);
QString strEliminarCerosDerecha(QString digits);
QString strCeroSiVacio(const QString &text);
QString strIncorporarSeparadoresDeMiles(const QString &digits, const QString &separator);
QString strEliminarSeparadoresDeMiles(const QString &text, QChar separator);

// --- Texts

// Where a character stands last, from 1; 0 when it does not.
int strBurcarCaracterDesdeElFinal(const QString &text, QChar character);

// A text in so many characters. Numbers (33) lose their sign, are filled with zeros and keep their
// last digits; texts (31) are filled with blanks and keep their first characters. They are aligned
// to the right (10), to the left (11) or centred (12).
QString strJustificar(const QString &text, int kind, int alignment, int width);

// The key of a new list row: date, time and a random number, 16 digits. Two rows of one second can
// get the same: draw again while the list holds it.
QString strClaveTemporal();

} // namespace general
