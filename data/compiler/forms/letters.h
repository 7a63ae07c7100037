#pragma once

#include <QStringList>

// The narrow sans-serif font of the printed forms, measured by a table, so that a form breaks and
// aligns its lines alike on every machine.
namespace data {

inline const char *const formFont = "Nimbus Sans Narrow";

enum class Weight { Normal, Bold };

struct Letters {
    int size = 0; // in twips
    Weight weight = Weight::Normal;
    char alignment = 'I'; // as that of values: left, "C" centred, "D" right
};

constexpr int lineStep(const Letters &letters)
{
    return letters.size * 11 / 10;
}

// In twips.
int textWidth(const QString &text, const Letters &letters);

// The text in lines of that width at most; a single word may be wider.
QStringList brokenText(const QString &text, const Letters &letters, int width);

} // namespace data
