#pragma once

#include <QDate>
#include <QString>

// Dates in Spanish form, day first. No date is a null QDate, an empty text and the serial number 0.
namespace core {

// Day, month and year with "/", "-" or "." between them, the year with four digits; else null.
QDate readDate(const QString &text);

QString shortDate(QDate date);  // 9/5/2003
QString fullDate(QDate date);   // 09/05/2003
QString dateDigits(QDate date); // 20030509

// Carries over: month 13 of 2003 is January 2004, day 0 the last day of the month before.
QDate makeDate(int year, int month, int day);

// Days since 30 December 1899.
qint64 dateSerial(QDate date);
QDate dateFromSerial(qint64 serial);

} // namespace core
