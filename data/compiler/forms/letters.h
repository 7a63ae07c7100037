#pragma once

#include <QStringList>

// The narrow sans-serif font of the printed forms, measured by a table, so that a form breaks its
// lines alike on every machine.
namespace data {

inline const char *const formFont = "Nimbus Sans Narrow";

enum class Weight { Normal, Bold };

// Both in twips.
int textWidth(const QString &text, int size, Weight weight = Weight::Normal);

// The text in lines of that width at most; a single word may be wider.
QStringList brokenText(const QString &text, int size, int width, Weight weight = Weight::Normal);

} // namespace data
