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

// From the form of screens, "1.234,50", and from that of databases, "1234.5". Decimals beyond the
// fourth are cut before it is rounded.
core::Currency curPAN_MEM(const QString &texto, int decimales);
core::Currency curBAS_MEM(const QString &texto, int decimales);
// Two decimals, behind "." or ",": there are no thousands.
core::Currency curTextoACurrency(const QString &texto);
// From cents, the form of the return data file: "-123450".
core::Currency curFIC_MEM(const QString &texto);
// "123450" of "1.234,50".
QString strQuitarDecimalesYMiles(QString texto);

// A date as DD-MM-YYYY, from day, month and year with separators or in 6 or 8 digits; nothing when
// it is none. Some files allow 31 days in any month.
enum class Meses { Calendario, De31Dias };
QString strFormatearFecha(const QString &texto, QChar separador = u'-',
                          Meses meses = Meses::Calendario);
// "09:05:00" of hours, minutes and seconds between colons, where missing ones are 0; nothing when
// it is no time of day.
QString strFormatearHora(const QString &texto);
// Eight digits turned round, whatever they mean.
QString strFechaDDMMYYYY_YYYYMMDD(const QString &texto);

// The number with which a text begins, whether it says "S", and whether it says "S" or "X".
qint32 lngPAN_MEM(const QString &texto);
bool booPAN_MEM(const QString &texto);
bool booMarcado(const QString &texto);

} // namespace general
