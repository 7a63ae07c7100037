#pragma once

#include <QString>

#include <string_view>

namespace core {

// Spanish order of two texts in UTF-8, below, equal to or above 0: letter case is ignored, Ñ comes
// after N, other accented letters stand with their plain ones and only decide between texts that
// are otherwise equal. Databases are sorted by it: it must never change.
int compareSpanish(std::string_view a, std::string_view b);
int compareSpanish(QStringView a, QStringView b);

// Whether a text in any letter case fits a pattern, in which "*" and "%" stand for any characters
// and "?" and "_" for one.
bool fitsPattern(const QString &text, const QString &pattern);

} // namespace core
