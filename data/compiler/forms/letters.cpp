#include "data/compiler/forms/letters.h"

#include <array>

namespace data {

// From blank to "~", in thousandths of the size.
using Widths = std::array<int, 95>;
static constexpr Widths normal = {
    228, 228, 291, 456, 456, 729, 547, 157, 273, 273, 319, 479, 228, 273, 228, 228, 456, 456, 456,
    456, 456, 456, 456, 456, 456, 456, 228, 228, 479, 479, 479, 456, 832, 547, 547, 592, 592, 547,
    501, 638, 592, 228, 410, 547, 456, 683, 592, 638, 547, 638, 592, 547, 501, 592, 547, 774, 547,
    547, 501, 228, 228, 228, 385, 456, 273, 456, 456, 410, 456, 456, 228, 456, 456, 182, 182, 410,
    182, 683, 456, 456, 456, 456, 273, 410, 228, 456, 410, 592, 410, 410, 410, 274, 213, 274, 479};
static constexpr Widths bold = {
    228, 273, 389, 456, 456, 729, 592, 195, 273, 273, 319, 479, 228, 273, 228, 228, 456, 456, 456,
    456, 456, 456, 456, 456, 456, 456, 273, 273, 479, 479, 479, 501, 800, 592, 592, 592, 592, 547,
    501, 638, 592, 228, 456, 592, 501, 683, 592, 638, 547, 638, 592, 547, 501, 592, 547, 774, 547,
    547, 501, 273, 228, 273, 479, 456, 273, 456, 501, 456, 501, 456, 273, 501, 501, 228, 228, 456,
    228, 729, 501, 501, 501, 501, 319, 456, 273, 501, 456, 638, 456, 456, 410, 319, 230, 319, 479};

int textWidth(const QString &text, const Letters &letters)
{
    const Widths &widths = letters.weight == Weight::Bold ? bold : normal;
    int sum = 0;
    // An accent takes no room beside its letter.
    for (const QChar letter : text.normalized(QString::NormalizationForm_D)) {
        if (letter.isMark())
            continue;
        const char16_t code = letter.unicode();
        sum += code >= u' ' && code <= u'~' ? widths[code - u' '] : 500;
    }
    return sum * letters.size / 1000;
}

QStringList brokenText(const QString &text, const Letters &letters, int width)
{
    QStringList lines;
    for (const QString &word : text.split(u' ')) {
        if (!lines.isEmpty() && textWidth(lines.last() + u' ' + word, letters) <= width)
            lines.last() += u' ' + word;
        else
            lines += word;
    }
    return lines;
}

} // namespace data
