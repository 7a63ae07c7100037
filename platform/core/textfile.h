#pragma once

#include "platform/core/error.h"

#include <QString>
#include <QStringList>

// Text files in Windows-1252. CR LF is written; CR LF, CR or LF ends a line when read. Whatever
// cannot be done throws an Error that names the file and the reason.
namespace core {

// Text in UTF-8 that is not well formed is an error. Foreign is what another program may have
// written: text in UTF-8, or in UTF-16 with its mark, is known by its bytes; all other is Ansi.
enum class Encoding { Ansi, Utf8, Foreign };
// Whether there is a line end behind the last line too. A file that was cut has none, and neither
// have many that were written by hand. In a file without text none is missing.
enum class LastLineEnd { Written, Omitted };
QStringList readLines(const QString &path, Encoding encoding = Encoding::Ansi,
                      LastLineEnd *last = nullptr);

// The old file stays until the new one is complete.
void writeLines(const QString &path, const QStringList &lines,
                LastLineEnd last = LastLineEnd::Written);

// Opens and closes the file, and makes it when it is missing.
void appendLine(const QString &path, const QString &line);

// The lines of a text with any kind of line end; a final one brings no empty line.
QStringList linesOf(const QString &text);

} // namespace core
