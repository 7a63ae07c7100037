#include "platform/core/collation.h"

#include "platform/core/text.h"

namespace core {
namespace {

// The next character; a byte that is not UTF-8 stands for itself.
char32_t next(std::string_view text, std::size_t &at)
{
    const auto byte = [&](std::size_t i) {
        return i < text.size() ? static_cast<unsigned char>(text[i]) : 0u;
    };
    const char32_t first = byte(at++);
    const int more = first < 0xC0 ? 0 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
    char32_t character = more ? first & (0x3Fu >> more) : first;
    for (int i = 0; i < more; ++i) {
        if ((byte(at + i) & 0xC0) != 0x80)
            return first;
        character = character << 6 | (byte(at + i) & 0x3F);
    }
    at += more;
    return character;
}

struct Letter {
    char32_t place;
    char32_t accent; // 0 for a plain letter
};

Letter letter(char32_t character)
{
    constexpr std::u32string_view plain = U"AAAAAAACEEEEIIIIDNOOOOOxOUUUUYTS";
    if (character >= U'a' && character <= U'z')
        character -= 0x20;
    else if (character >= U'à' && character <= U'þ' && character != U'÷')
        character -= 0x20;
    else if (character == U'ÿ')
        character = U'Ÿ';
    else if (character == U'œ' || character == U'š' || character == U'ž')
        character -= 1;

    if (character == U'Ñ')
        return {2 * U'N' + 1, 0};
    if (character >= U'À' && character <= U'ß' && character != U'×')
        return {2 * plain[character - U'À'], character};
    switch (character) {
    case U'Œ':
        return {2 * U'O', character};
    case U'Š':
        return {2 * U'S', character};
    case U'Ÿ':
        return {2 * U'Y', character};
    case U'Ž':
        return {2 * U'Z', character};
    default:
        return {2 * character, 0};
    }
}

} // namespace

int compareSpanish(std::string_view a, std::string_view b)
{
    int accents = 0;
    std::size_t atA = 0;
    std::size_t atB = 0;
    while (atA < a.size() && atB < b.size()) {
        const Letter x = letter(next(a, atA));
        const Letter y = letter(next(b, atB));
        if (x.place != y.place)
            return x.place < y.place ? -1 : 1;
        if (accents == 0 && x.accent != y.accent)
            accents = x.accent < y.accent ? -1 : 1;
    }
    if (atA < a.size())
        return 1;
    if (atB < b.size())
        return -1;
    return accents;
}

int compareSpanish(QStringView a, QStringView b)
{
    const QByteArray first = a.toUtf8();
    const QByteArray second = b.toUtf8();
    return compareSpanish(std::string_view(first), std::string_view(second));
}

bool fitsPattern(const QString &text, const QString &pattern)
{
    const QString letters = upper(text);
    const QString wanted = upper(pattern);
    qsizetype at = 0;
    qsizetype in = 0;
    qsizetype star = -1; // the last "any characters", and where its match ends so far
    qsizetype end = 0;
    while (at < letters.size()) {
        const QChar next = in < wanted.size() ? wanted[in] : QChar();
        if (next == u'*' || next == u'%') {
            star = in++;
            end = at;
        } else if (in < wanted.size() && (next == u'?' || next == u'_' || next == letters[at])) {
            ++in;
            ++at;
        } else if (star >= 0) {
            in = star + 1;
            at = ++end;
        } else {
            return false;
        }
    }
    while (in < wanted.size() && (wanted[in] == u'*' || wanted[in] == u'%'))
        ++in;
    return in == wanted.size();
}

} // namespace core
