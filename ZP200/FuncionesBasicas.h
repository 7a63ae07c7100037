#pragma once

#include <QString>

namespace ZP200 {

// A line as forms and bar code write it: what a text field takes, but for "*". True when every
// character kept its place.
bool booConvertir_Cadena_HOST(QString &linea);

// No other digits than zeros, or none: "000", "0,00", "".
bool booCero(const QString &numero);

// The version of the print module. A revision above 0 marks a draft.
struct Version {
    int mayor = 1;
    int menor = 1;
    int revision = 0;

    bool borrador() const { return revision > 0; }
    QString texto() const; // "1.1", or "1.1.2" of a draft
};

// "V1.1 1-2003": the edition is 1 when the main program started the run, else 2.
QString strVersionAplicacion(const Version &version, bool booKva, const QString &sufijo);

} // namespace ZP200
