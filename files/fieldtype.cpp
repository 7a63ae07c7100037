/*
 * Holds the list of field types and the rules that turn values into fixed-width text and
 * back-check text found in records. The rules follow the kind, the sign and the decimals of a
 * type, not its name, so a new type of an existing kind needs only a new entry in the list.
 * Writing is strict and refuses what does not fit; the text for a refused value is built by the
 * same writing rules from an empty value.
 */
#include "files/fieldtype.h"

#include "platform/core/text.h"

#include <algorithm>

namespace files {
namespace {

bool startsWithSign(QStringView text)
{
    return text.startsWith(u'+') || text.startsWith(u'-');
}

} // namespace

const std::vector<FieldType> &FieldType::all()
{
    // The order in which they are offered.
    static const std::vector<FieldType> types = {
        {"TXT", Text, false, 0, "", "", ""},
        {"NUM", Integer, false, 0, "0", "", ""},
        {"NUM+-", Integer, true, 0, "+0", "", ""},
        {"DEC3+-", WrittenPoint, true, 3, "+0.000", "", ""},
        {"DEC3", WrittenPoint, false, 3, "0.000", "", ""},
        {"INE+", Integer, false, 0, "0", "*\\+", "#"},
        {"NE+", Integer, false, 0, "0", "*@+", "#"},
        {"NNE+", Integer, false, 0, "0", "*&+", "#"},
        {"NE+-", Integer, true, 0, "+0", "*@", "#"},
        {"NNE+-", Integer, true, 0, "+0", "*&", "#"},
        {"CENT+-", ImpliedPoint, true, 2, "", "", ""},
        {"CENT", ImpliedPoint, false, 2, "", "", ""},
        {"CENT3+-", ImpliedPoint, true, 3, "", "", ""},
        {"CENT3", ImpliedPoint, false, 3, "", "", ""},
    };
    return types;
}

// The pointer leads into the static list, so it stays valid until the program ends.
const FieldType *FieldType::find(const QString &name)
{
    const auto found = std::find_if(all().begin(), all().end(),
                                    [&](const FieldType &type) { return type.name == name; });
    return found == all().end() ? nullptr : &*found;
}

// Splits the number into sign, whole part and fraction, then fills each to its width. For DEC3+-
// in 9 characters, "-12.5" has room for 4 whole digits and becomes "-0012.500"; for CENT in 6,
// "12.5" becomes "001250".
std::optional<QString> FieldType::format(const QString &value, int length) const
{
    if (kind == Text)
        return core::fit(core::trimmed(value), length);

    // Blanks around an integer are forgiven, around a decimal number they are not.
    const QString number = kind == Integer ? core::trimmed(value) : value;
    QStringView whole = number;
    QString written = sign ? "+" : "";
    if (startsWithSign(whole)) {
        const bool onlySign = kind == Integer && whole.size() == 1;
        // A minus needs a type with sign. A plus before an unsigned decimal number is dropped,
        // before an unsigned integer it is refused.
        const bool tolerated = sign || (kind != Integer && whole.front() == u'+');
        if (onlySign || !tolerated)
            return std::nullopt;
        if (sign)
            written = whole.front();
        whole = whole.sliced(1);
    }
    QStringView fraction;
    // In an integer the point stays in the whole part, where the check for digits refuses it.
    if (const qsizetype point = whole.indexOf(u'.'); point >= 0 && kind != Integer) {
        fraction = whole.sliced(point + 1);
        whole = whole.first(point);
    }
    if (!core::allDigits(whole) || !core::allDigits(fraction))
        return std::nullopt;
    // Zeros that carry no value must not count against the room: "00012" fits two digits, and
    // "1.5000" fits three decimals.
    while (whole.startsWith(u'0'))
        whole = whole.sliced(1);
    while (fraction.endsWith(u'0'))
        fraction.chop(1);

    // The smallest length already counts one whole digit, which is added back here: DEC3 in 8
    // characters leaves 8 - 5 + 1 = 4.
    const int room = length - smallestLength() + 1;
    if (room < 1 || whole.size() > room || fraction.size() > decimals)
        return std::nullopt;
    written += whole.toString().rightJustified(room, u'0');
    if (kind == WrittenPoint)
        written += u'.';
    return written + fraction.toString().leftJustified(decimals, u'0');
}

QString FieldType::zero(int length) const
{
    // A field shorter than its type allows would get no value from format, and reading that result
    // would be undefined. The zero is therefore built at the smallest length and then cut: DEC3+-
    // in 4 characters gives "+0.0".
    return format({}, qMax(length, smallestLength()))->left(length);
}

bool FieldType::accepts(QStringView content) const
{
    if (kind == Text || kind == ImpliedPoint)
        return true;
    if (sign) {
        if (!startsWithSign(content) || (kind == Integer && content.size() == 1))
            return false;
        content = content.sliced(1);
    }
    // The point is sought from the end, where the decimals have a fixed number: in "0012.500" it
    // must stand at index 8 - 3 - 1 = 4. Text too short for that is judged by its digits alone.
    const qsizetype point = content.size() - decimals - 1;
    if (kind == WrittenPoint && point >= 0)
        return content[point] == u'.' && core::allDigits(content.first(point)) &&
               core::allDigits(content.sliced(point + 1));
    return core::allDigits(content);
}

} // namespace files
