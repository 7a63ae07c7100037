#include "platform/core/numbers.h"

#include "platform/core/error.h"
#include "platform/core/text.h"

#include <cmath>
#include <limits>

namespace core {
namespace {

// The Spanish form turned into plain digits with ".", or nothing.
std::optional<QString> plainDigits(QStringView text)
{
    const QString trimmedText = trimmed(text);
    QStringView rest = trimmedText;
    QString plain;
    if (rest.startsWith(u'-') || rest.startsWith(u'+')) {
        if (rest.front() == u'-')
            plain = "-";
        rest = rest.sliced(1);
    }
    const qsizetype comma = rest.indexOf(u',');
    const QStringView whole = comma < 0 ? rest : rest.first(comma);
    const QStringView fraction = comma < 0 ? QStringView() : rest.sliced(comma + 1);
    if (whole.isEmpty() && fraction.isEmpty())
        return std::nullopt;

    const auto groups = whole.split(u'.');
    for (qsizetype i = 0; i < groups.size(); ++i) {
        const qsizetype size = groups[i].size();
        const bool fits = groups.size() == 1 || (i == 0 ? size >= 1 && size <= 3 : size == 3);
        if (!fits || !allDigits(groups[i]))
            return std::nullopt;
        plain += groups[i];
    }
    if (!allDigits(fraction))
        return std::nullopt;
    if (!fraction.isEmpty())
        plain += u'.' + fraction.toString();
    return plain;
}

} // namespace

qint64 toInt64(double number)
{
    const double rounded = std::nearbyint(number); // halves to the even neighbour
    if (!(rounded >= -9223372036854775808.0 && rounded < 9223372036854775808.0))
        throw Error(Error::Overflow);
    return static_cast<qint64>(rounded);
}

qint32 toInt32(double number)
{
    const qint64 rounded = toInt64(number);
    if (rounded < std::numeric_limits<qint32>::min() ||
        rounded > std::numeric_limits<qint32>::max())
        throw Error(Error::Overflow);
    return static_cast<qint32>(rounded);
}

double leadingNumber(QStringView text)
{
    QByteArray compact;
    for (const QChar character : text) {
        if (character == u' ' || character == u'\t' || character == u'\n')
            continue;
        if (character.unicode() > 127)
            break;
        compact += static_cast<char>(character.unicode());
    }

    qsizetype at = 0;
    const auto digits = [&] {
        const qsizetype from = at;
        while (at < compact.size() && compact[at] >= '0' && compact[at] <= '9')
            ++at;
        return at - from;
    };
    if (at < compact.size() && (compact[at] == '+' || compact[at] == '-'))
        ++at;
    qsizetype count = digits();
    if (at < compact.size() && compact[at] == '.') {
        ++at;
        count += digits();
    }
    if (count == 0)
        return 0;
    const qsizetype mantissa = at;
    if (at < compact.size() && (compact[at] == 'E' || compact[at] == 'e')) {
        ++at;
        if (at < compact.size() && (compact[at] == '+' || compact[at] == '-'))
            ++at;
        if (digits() == 0)
            at = mantissa;
    }
    const double number =
        QString::fromLatin1(compact.first(at)).toDouble(); // infinite if too large
    if (!std::isfinite(number))
        throw Error(Error::Overflow);
    return number;
}

std::optional<double> strictNumber(QStringView text)
{
    const auto plain = plainDigits(text);
    return plain ? std::optional(plain->toDouble()) : std::nullopt;
}

std::optional<Currency> strictAmount(QStringView text)
{
    const auto plain = plainDigits(text);
    return plain ? std::optional(storedAmount(*plain)) : std::nullopt;
}

Currency storedAmount(const QString &text)
try {
    qsizetype separator = text.indexOf(u'.');
    if (separator < 0)
        separator = text.indexOf(u',');
    if (separator < 0 && text.contains(u'E', Qt::CaseInsensitive))
        return Currency(leadingNumber(text));

    const QStringView view(text);
    const double wholePart = leadingNumber(separator < 0 ? view : view.first(separator));
    const Currency whole = Currency(toInt64(wholePart));
    if (separator < 0)
        return whole;
    const Currency fraction(leadingNumber(QString("0." + view.sliced(separator + 1).toString())));
    const bool negative = wholePart < 0 || trimmedLeft(text).startsWith(u'-');
    return negative ? whole - fraction : whole + fraction;
} catch (const Error &) {
    return {};
}

Decimal::Decimal(Currency amount) : negative(amount.scaled() < 0)
{
    const quint64 scaled = negative ? 0 - static_cast<quint64>(amount.scaled())
                                    : static_cast<quint64>(amount.scaled());
    whole = QString::number(scaled / 10000);
    fraction = QString::number(scaled % 10000).rightJustified(4, u'0');
    while (fraction.endsWith(u'0'))
        fraction.chop(1);
}

Decimal::Decimal(double number) : negative(number < 0)
{
    if (!std::isfinite(number))
        throw Error(Error::Overflow);
    const double size = std::fabs(number);
    const int wholeDigits = size < 1 ? 1 : static_cast<int>(std::floor(std::log10(size))) + 1;
    const QString text = QString::number(size, 'f', qMax(0, 15 - wholeDigits));
    const qsizetype point = text.indexOf(u'.');
    whole = point < 0 ? text : text.first(point);
    fraction = point < 0 ? QString() : text.sliced(point + 1);
    while (fraction.endsWith(u'0'))
        fraction.chop(1);
    if (whole == "0" && fraction.isEmpty())
        negative = false;
}

Decimal Decimal::rounded(int decimals) const
{
    Decimal result = *this;
    if (fraction.size() <= decimals)
        return result;
    QString digits = whole + fraction.first(decimals);
    if (fraction[decimals] >= u'5') {
        qsizetype at = digits.size() - 1;
        while (at >= 0 && digits[at] == u'9')
            digits[at--] = u'0';
        if (at >= 0)
            digits[at] = QChar(digits[at].unicode() + 1);
        else
            digits.prepend(u'1');
    }
    result.whole = digits.chopped(decimals);
    result.fraction = digits.last(decimals);
    while (result.fraction.endsWith(u'0'))
        result.fraction.chop(1);
    if (result.whole == "0" && result.fraction.isEmpty())
        result.negative = false;
    return result;
}

Currency Decimal::toCurrency() const
{
    const Decimal fitting = rounded(4);
    bool fits = false;
    const qint64 wholePart = fitting.whole.toLongLong(&fits);
    if (!fits)
        throw Error(Error::Overflow);
    const Currency size =
        Currency(wholePart) + Currency::scaled(fitting.fraction.leftJustified(4, u'0').toInt());
    return negative ? -size : size;
}

QString plainText(const Decimal &number)
{
    return (number.negative ? "-" : "") + number.whole +
           (number.fraction.isEmpty() ? QString() : u'.' + number.fraction);
}

QString plainText(Currency amount)
{
    return plainText(Decimal(amount));
}

QString plainText(double number)
{
    return QString::number(number, 'g', 15).toUpper();
}

QString spanishText(const Decimal &number, int decimals)
{
    return patternText(number, decimals > 0 ? "#,##0." + QString(decimals, u'0') : "#,##0");
}

QString patternText(const Decimal &number, const QString &pattern)
{
    const bool alwaysSign = pattern.startsWith(u'+');
    const qsizetype point = pattern.indexOf(u'.');
    const QString wholePattern = point < 0 ? pattern : pattern.first(point);
    const QString fractionPattern = point < 0 ? QString() : pattern.sliced(point + 1);

    const Decimal digits = number.rounded(static_cast<int>(fractionPattern.size()));
    QString whole = digits.whole == "0" ? QString() : digits.whole;
    whole = whole.rightJustified(wholePattern.count(u'0'), u'0');
    if (wholePattern.contains(u','))
        whole = groupDigits(whole);
    const auto leastDecimals = static_cast<int>(fractionPattern.count(u'0'));
    const QString fraction = digits.fraction.leftJustified(leastDecimals, u'0');

    const QString sign = digits.negative ? "-" : alwaysSign ? "+" : "";
    return sign + whole + (fraction.isEmpty() ? QString() : u',' + fraction);
}

} // namespace core
