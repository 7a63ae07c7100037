#include "platform/core/text.h"

#include <algorithm>

namespace core {

QString trimmedLeft(QStringView text)
{
    while (text.startsWith(u' '))
        text = text.sliced(1);
    return text.toString();
}

QString trimmedRight(QStringView text)
{
    while (text.endsWith(u' '))
        text.chop(1);
    return text.toString();
}

QString trimmed(QStringView text)
{
    while (text.startsWith(u' '))
        text = text.sliced(1);
    return trimmedRight(text);
}

bool blank(QStringView text)
{
    for (const QChar character : text)
        if (character != u' ')
            return false;
    return true;
}

bool allDigits(QStringView text)
{
    return std::all_of(text.begin(), text.end(), isDigit);
}

QString upper(QString text)
{
    for (QChar &character : text)
        if (character != u'µ') // its capital is a Greek letter that no file of ours can hold
            character = character.toUpper();
    return text;
}

std::size_t TextHash::operator()(QAnyStringView text) const noexcept
{
    // Nearly all names are plain letters, and every access to a record comes by here.
    const auto folded = [](char32_t code) {
        return code >= 0x80                   ? QChar::toCaseFolded(code)
               : code >= U'A' && code <= U'Z' ? code + 32
                                              : code;
    };
    const auto mix = [&](std::size_t hash, char32_t code) {
        return (hash ^ folded(code)) * 1099511628211U;
    };
    return text.visit([&](auto view) {
        std::size_t hash = 14695981039346656037U;
        if constexpr (std::is_same_v<decltype(view), QUtf8StringView>) {
            for (const char byte : view) {
                if (byte & 0x80) // the same text must hash alike in every encoding
                    return TextHash()(QString::fromUtf8(view.data(), view.size()));
                hash = mix(hash, static_cast<char32_t>(byte));
            }
        } else {
            for (const auto character : view)
                hash = mix(hash, QChar(character).unicode());
        }
        return hash;
    });
}

QString fit(const QString &text, int width, Side side, QChar fill)
{
    width = qMax(width, 0);
    return side == Side::Left ? text.leftJustified(width, fill, true)
                              : text.right(width).rightJustified(width, fill);
}

QStringList split(const QString &text, const QString &separator)
{
    QStringList pieces;
    if (text.isEmpty())
        return pieces;
    if (separator.isEmpty())
        return {text};
    pieces = text.split(separator);
    if (pieces.last().isEmpty())
        pieces.removeLast();
    return pieces;
}

QStringList pieces(const QString &text, int width)
{
    QStringList result;
    QString rest = text;
    while (!rest.isEmpty()) {
        const qsizetype blank = rest.size() > width ? rest.lastIndexOf(u' ', width) : -1;
        result += rest.first(blank > 0 ? blank : std::min<qsizetype>(width, rest.size()));
        rest.remove(0, result.back().size());
    }
    return result;
}

QString groupDigits(const QString &digits, const QString &separator)
{
    QString grouped = digits;
    for (qsizetype at = digits.size() - 3; at > 0; at -= 3)
        grouped.insert(at, separator);
    return grouped;
}

} // namespace core
