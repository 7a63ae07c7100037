#include "platform/core/dates.h"

#include "platform/core/text.h"

#include <QRegularExpression>

namespace core {
namespace {

const QDate &dayZero()
{
    static const QDate date(1899, 12, 30);
    return date;
}

} // namespace

QDate readDate(const QString &text)
{
    static const QRegularExpression form("^([0-9]{1,2})([/.-])([0-9]{1,2})\\2([0-9]{4})$");
    const auto match = form.match(trimmed(text));
    return match.hasMatch() ? QDate(match.captured(4).toInt(), match.captured(3).toInt(),
                                    match.captured(1).toInt())
                            : QDate();
}

QString shortDate(QDate date)
{
    return date.toString("d/M/yyyy");
}

QString fullDate(QDate date)
{
    return date.toString("dd/MM/yyyy");
}

QString dateDigits(QDate date)
{
    return date.toString("yyyyMMdd");
}

QDate makeDate(int year, int month, int day)
{
    const int months = month - 1;
    const int years = months >= 0 ? months / 12 : -((11 - months) / 12);
    return QDate(year + years, months - years * 12 + 1, 1).addDays(day - 1);
}

qint64 dateSerial(QDate date)
{
    return date.isValid() ? dayZero().daysTo(date) : 0;
}

QDate dateFromSerial(qint64 serial)
{
    return serial == 0 ? QDate() : dayZero().addDays(serial);
}

} // namespace core
