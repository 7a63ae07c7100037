#pragma once

#include <QByteArray>
#include <QString>

// The single-byte texts of files: Windows-1252, and 850 for files of old programs. One character is
// one byte in both directions, so that positions always count characters.
namespace core {

// Composed first; each character that the code page lacks becomes one "?".
QByteArray toAnsi(const QString &text);
QString fromAnsi(QByteArrayView bytes);

// The text as it comes back from a file.
inline QString ansiText(const QString &text)
{
    return fromAnsi(toAnsi(text));
}

QByteArray toOem(const QString &text);
QString fromOem(QByteArrayView bytes);

} // namespace core
