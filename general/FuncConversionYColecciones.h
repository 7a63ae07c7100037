#pragma once

#include "platform/core/currency.h"

#include <QString>

// Conversions between the values of the print programs and their texts. PAN is the form of screens
// and printed pages, FIC that of files.
namespace general {

// Up to four decimals, halves away from zero.
core::Currency curRedondear(core::Currency importe, int decimales);

// "1.234,50"; nothing for 0 unless it is to be shown.
QString strCurrencyMEM_PAN(core::Currency importe, bool miles, int decimales,
                           bool mostrarCero = false);
// "1234.50"; nothing for 0.
QString strCurrencyMEM_FIC(core::Currency importe, int decimales);

// A date as DD-MM-YYYY, from day, month and year with separators or in 6 or 8 digits; nothing when
// it is none.
QString strFormatearFecha(const QString &texto);
// Eight digits turned round, whatever they mean.
QString strFechaDDMMYYYY_YYYYMMDD(const QString &texto);

// The number with which a text begins, and whether it says "S".
qint32 lngPAN_MEM(const QString &texto);
bool booPAN_MEM(const QString &texto);

} // namespace general
