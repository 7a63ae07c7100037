#include "data/compiler/forms/letters.h"

#include <array>

namespace data {

// From blank to "~", in thousandths of the size. The bold letters are up to a tenth wider.
static constexpr std::array<int, 95> widths = {
    228, 228, 291, 456, 456, 729, 547, 182, 273, 273, 319, 479, 228, 273, 228, 228, 456, 456, 456,
    456, 456, 456, 456, 456, 456, 456, 228, 228, 479, 479, 479, 456, 832, 547, 547, 592, 592, 547,
    501, 638, 592, 228, 410, 547, 456, 683, 592, 638, 547, 638, 592, 547, 501, 592, 547, 774, 547,
    547, 501, 228, 228, 228, 385, 456, 182, 456, 456, 410, 456, 456, 228, 456, 456, 182, 182, 410,
    182, 683, 456, 456, 456, 456, 273, 410, 228, 456, 410, 592, 410, 410, 410, 274, 213, 274, 479};

int textWidth(const QString &text, int size, Weight weight)
{
    int sum = 0;
    // An accent takes no room beside its letter.
    for (const QChar letter : text.normalized(QString::NormalizationForm_D)) {
        if (letter.isMark())
            continue;
        const char16_t code = letter.unicode();
        sum += code >= u' ' && code <= u'~' ? widths[code - u' '] : 500;
    }
    return sum * size / (weight == Weight::Bold ? 900 : 1000);
}

QStringList brokenText(const QString &text, int size, int width, Weight weight)
{
    QStringList lines;
    for (const QString &word : text.split(u' ')) {
        if (!lines.isEmpty() && textWidth(lines.last() + u' ' + word, size, weight) <= width)
            lines.last() += u' ' + word;
        else
            lines += word;
    }
    return lines;
}

} // namespace data
