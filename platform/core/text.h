#pragma once

#include <QAnyStringView>
#include <QString>
#include <QStringList>

namespace core {

// Trimming removes blanks only: tabs and no-break spaces are content.
QString trimmed(QStringView text);
QString trimmedLeft(QStringView text);
QString trimmedRight(QStringView text);
bool blank(QStringView text);

// "0" to "9", not the digits of other scripts.
constexpr bool isDigit(QChar character)
{
    return character >= u'0' && character <= u'9';
}
// No other character than digits: true for an empty text.
bool allDigits(QStringView text);

// Capitals one for one, so that positions stay ("ß" stays "ß").
QString upper(QString text);

// Without regard to letter case, accented letters and Ñ included.
inline bool sameText(QStringView a, QStringView b)
{
    return a.size() == b.size() && a.compare(b, Qt::CaseInsensitive) == 0;
}

// For ordered containers with keys in any letter case.
struct TextLess {
    using is_transparent = void;
    bool operator()(QStringView a, QStringView b) const
    {
        return a.compare(b, Qt::CaseInsensitive) < 0;
    }
};

// For hashed containers with keys in any letter case; any kind of text finds a key without a copy.
struct TextHash {
    using is_transparent = void;
    std::size_t operator()(QAnyStringView text) const noexcept;
};
struct TextEqual {
    using is_transparent = void;
    bool operator()(QAnyStringView a, QAnyStringView b) const noexcept
    {
        return QAnyStringView::compare(a, b, Qt::CaseInsensitive) == 0;
    }
};

// Exactly width characters. At the left the text begins and is cut or filled behind; at the right
// it ends and is cut or filled in front.
enum class Side { Left, Right };
QString fit(const QString &text, int width, Side side = Side::Left, QChar fill = u' ');

// The pieces between the separators. A final separator brings no empty piece and an empty text has
// none; "a;;b" has an empty one in the middle.
QStringList split(const QString &text, const QString &separator);

// At most width characters each; joined they are the text again. It is cut in front of a blank, and
// within a word only when there is none.
QStringList pieces(const QString &text, int width);

// Digits in groups of three from the right: 1234567 is 1.234.567.
QString groupDigits(const QString &digits, const QString &separator = QStringLiteral("."));

} // namespace core
