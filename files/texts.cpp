#include "files/texts.h"

#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/text.h"

namespace files {
namespace {

// The number without its blanks, or an empty text.
QString plainNumber(const QString &text)
{
    const QString number = core::trimmed(text);
    QStringView digits = number;
    if (digits.startsWith(u'+') || digits.startsWith(u'-'))
        digits = digits.sliced(1);
    const qsizetype point = digits.indexOf(u'.');
    const bool fits = point < 0
                          ? core::allDigits(digits) && !digits.isEmpty()
                          : core::allDigits(digits.first(point)) &&
                                core::allDigits(digits.sliced(point + 1)) && digits.size() > 1;
    return fits ? number : QString();
}

} // namespace

std::optional<int> wholeNumber(const QString &text)
{
    const QString number = plainNumber(text);
    return number.isEmpty() ? std::nullopt : std::optional(core::toInt32(number.toDouble()));
}

std::optional<core::Currency> amount(const QString &text)
{
    const QString number = plainNumber(text);
    if (number.isEmpty())
        return std::nullopt;
    core::Currency(core::toInt64(number.toDouble())); // too large is an error, not 0
    return core::storedAmount(number);
}

QString numberColumn(qint64 number, int width)
{
    return (number == 0 ? QString() : QString::number(number)).rightJustified(width);
}

bool addFormatLine(Values &lines, const QString &separator,
                   std::initializer_list<LineColumn> columns)
{
    QStringList written;
    for (const LineColumn &column : columns) {
        const bool splits = column.text.contains(separator) || column.text.contains(u'\t') ||
                            column.text.contains(u'\r') || column.text.contains(u'\n');
        if (splits) {
            core::notices().inform(
                "Campo", QString(column.key) +
                             " - El texto no puede contener el separador ni saltos de línea");
            return false;
        }
        written += u' ' + column.text;
    }
    lines.add(written.join(separator));
    return true;
}

void refuseLength(const QString &format)
{
    throw core::Error(
        core::Error::InvalidCall,
        core::inLanguage("El formato '%1' es demasiado largo: un registro tiene como máximo %2 "
                         "caracteres",
                         "'%1' formatua luzeegia da: erregistro batek %2 karaktere ditu gehienez")
            .arg(format)
            .arg(longestRecord));
}

} // namespace files
