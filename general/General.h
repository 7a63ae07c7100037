#pragma once

#include "platform/core/collection.h"
#include "platform/core/currency.h"

#include <QString>
#include <QStringList>

#include <memory>

// The general helpers under the names that all programs know. None of them shows a message. What
// lies behind them, platform/core, can be used directly as well.
namespace general {

// Blocks the caller.
void Parar(int milisegundos);

// --- Texts

bool booStrVacio(const QString &texto); // only blanks: a tab is content

// A number in exactly intLong characters. A sign stays in front and takes one of them. Longer
// numbers lose digits, strAlinNumeroDer those on the left: test the width first.
QString strAlinNumeroDer(const QString &numero, int intLong, const QString &relleno = "0");
QString strAlinNumeroIzq(const QString &numero, int intLong, const QString &relleno = "0");

// A text in exactly longitud characters.
QString strAlinCadenaIzq(const QString &cadena, int longitud, const QString &relleno = " ");
QString strAlinCadenaCen(const QString &cadena, int longitud, const QString &relleno = " ");
QString strAlinCadenaDer(const QString &cadena, int longitud, const QString &relleno = " ");

// The pieces between the separators, and how many there are. A final separator brings no empty
// piece. An empty text has 0 pieces, and one empty text in destino.
int intTrocear(const QString &linea, const QString &separador, QStringList &destino);

// Replaces the first veces occurrences, or all of them when it is negative. An occurrence that a
// replacement completes counts too: "aaaa" with "a" for every "aa" is "a".
QString strSustituirString(const QString &donde, const QString &origen, const QString &destino,
                           bool caseSensitive = true, int veces = 1);

// What text fields and data files take: capitals without accents, Ñ, digits and signs, one for one;
// what else there is becomes a blank.
QString strNormalizarCadenaANSI(QString texto);

QString strOemToAnsi(const QString &oem);
QString strAnsiToOem(const QString &ansi);

// --- Numbers

double dblMax(double numero1, double numero2);
double dblMin(double numero1, double numero2);
bool booBetween(int valor, int inicio, int fin);

// Halves upwards, -2.5 is -2. dblRound judges the half on the binary product, so that 1.005 with
// two decimals is 1.00; curRound on the exact value, 1.01. Which of them a rule uses is part of its
// result. A rounded amount beyond the range is error 6.
double dblRound(double numero, int decimales = 0);
core::Currency curRound(core::Currency numero, int decimales = 0);

// Cuts downwards: -2.57 with one decimal is -2.6.
double dblTruncar(double numero, int decimales = 0);

// --- Collections

// How many items there were.
template<class Type>
int lngClearColeccion(core::Collection<Type> &coleccion)
{
    const int count = coleccion.count();
    coleccion.clear();
    return count;
}
template<class Type>
int lngBorrarColeccion(std::shared_ptr<core::Collection<Type>> &coleccion)
{
    const int count = coleccion ? lngClearColeccion(*coleccion) : 0;
    coleccion.reset();
    return count;
}

// --- Files and folders

bool booExisteFile(const QString &fichero); // a folder too
QString strAddBS(const QString &path);      // with one separator at the end
QString strGetShortFileName(const QString &fichero);
QString strGetTempPath();
QString strGetWindowsDirectory(); // the settings that all programs share
QString strGetSystemDirectory();

// --- INI files

// The names of the keys, and how many there are; without any, one empty text in entradas.
int INI_intLeerSeccion(const QString &fichero, const QString &seccion, QStringList &entradas);
QString INI_strLeerString(const QString &fichero, const QString &seccion, const QString &entrada,
                          const QString &defecto);
// 0 when it could not be written.
int INI_intEscribirString(const QString &fichero, const QString &seccion, const QString &entrada,
                          const QString &valor);

// --- The machine

QString strGetComputerName();

// By the number of a process: whether it lives, and its number again or 0.
bool booIsAppRunning(qint64 proceso);
qint64 lngGetWinHandle(qint64 proceso);

} // namespace general
