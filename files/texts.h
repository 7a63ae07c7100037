#pragma once

#include "files/values.h"

#include <initializer_list>
#include <optional>

// Texts of format files and records.
namespace files {

// An optional sign, digits and at most one ".", with blanks around; nothing for any other text.
// The whole number next to it, halves to the even neighbour, or the amount.
std::optional<int> wholeNumber(const QString &text);
std::optional<core::Currency> amount(const QString &text);

// No format has longer records. A file that asks for more is damaged, and following it would take
// all memory or never end.
inline constexpr qint64 longestRecord = 1'000'000;
[[noreturn]] void refuseLength(const QString &format);

// Right-aligned; 0 leaves the column blank.
QString numberColumn(qint64 number, int width);

// One column of a line of a format file: the text, filled up, and the key that names it in a fault.
struct LineColumn {
    const char *key;
    QString text;
};

// Appends the line, each column after a blank. Nothing is appended when the line would not read
// back the same: a box says why and the answer is no.
bool addFormatLine(Values &lines, const QString &separator,
                   std::initializer_list<LineColumn> columns);

} // namespace files
