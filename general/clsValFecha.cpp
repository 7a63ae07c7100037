#include "general/clsValFecha.h"

#include "platform/core/text.h"

#include <QDate>

#include <optional>

namespace general {
namespace {

constexpr int earliestYear = 1500;
constexpr int latestYear = 2500;

QString withCentury(const QString &year)
{
    switch (year.size()) {
    case 1:
        return "200" + year;
    case 2:
        return (year.toInt() > 29 ? "19" : "20") + year;
    default:
        return year;
    }
}

} // namespace

QString strComoSeEscribe(tipFormatoFecha format, bool booEuskera)
{
    if (booEuskera)
        return format == tipffDDMMAAAA ? "Idatzi eguna, hilabetea eta urtea: 31/12/2003."
                                       : "Idatzi urtea, hilabetea eta eguna: 2003/12/31.";
    return format == tipffDDMMAAAA ? "Escriba el día, el mes y el año: 31/12/2003."
                                   : "Escriba el año, el mes y el día: 2003/12/31.";
}

void clsValFecha::strValor(const QString &text)
{
    start(text);
    found_ = {};
    if (text.isEmpty())
        return;

    Found found;
    if (const int error = analyse(found)) {
        refuse(error);
        return;
    }
    found.fullYear = withCentury(found.year);
    found_ = found;
    const int error = calendarError();
    accept(error == 0);
    refuse(error);
}

// Each part is read from where the one before it ended.
int clsValFecha::analyse(Found &found) const
{
    const QString &text = strValor();
    qsizetype at = 0;
    std::optional<QChar> separator;

    const auto takeDigits = [&](QString &part, int most) {
        while (at < text.size() && core::isDigit(text[at]) && part.size() < most)
            part += text[at++];
    };
    const auto atOther = [&] { return at < text.size() && !core::isDigit(text[at]); };
    const auto readDay = [&](bool last) {
        takeDigits(found.day, 2);
        if (atOther()) {
            if (last || !isSeparator(text[at]))
                return false;
            separator = text[at++];
        }
        return !found.day.isEmpty();
    };
    const auto readMonth = [&] {
        takeDigits(found.month, 2);
        if (atOther() && text[at++] != separator)
            return false;
        return !found.month.isEmpty();
    };
    // A year that comes first has four digits, whatever separators stand between them.
    const auto readYear = [&](bool last) {
        takeDigits(found.year, 4);
        while (atOther()) {
            if (last || !isSeparator(text[at]))
                return false;
            separator = text[at++];
            if (found.year.size() == 4)
                break;
            takeDigits(found.year, 4);
        }
        return !found.year.isEmpty() && found.year.size() != 3;
    };

    const bool dayFirst = format_ == tipffDDMMAAAA;
    if (dayFirst ? !readDay(false) : !readYear(false))
        return dayFirst ? 1 : 3;
    if (!readMonth())
        return 2;
    if (dayFirst ? !readYear(true) : !readDay(true))
        return dayFirst ? 3 : 1;
    found.separator = separator.value_or(u'0');
    return at < text.size() ? 4 : 0;
}

int clsValFecha::calendarError() const
{
    const int year = intAno_con_siglo();
    if (intDia() < 1 || intDia() > 31)
        return 10;
    if (intMes() < 1 || intMes() > 12)
        return 11;
    if (year > lastYear_)
        return 12;
    if (year < firstYear_)
        return 13;
    if (intDia() <= QDate(year, intMes(), 1).daysInMonth())
        return 0;
    return intDia() == 31 ? 14 : intDia() == 30 ? 15 : 16;
}

bool clsValFecha::isSeparator(QChar character) const
{
    return separators_.isEmpty() || separators_.contains(character);
}

void clsValFecha::Formato(tipFormatoFecha format)
{
    format_ = format;
    analyseAgain();
}

void clsValFecha::strSeparadores_Validos(const QString &separators)
{
    separators_ = separators;
    analyseAgain();
}

void clsValFecha::intAno_Menor_Valido(int year)
{
    if (year < earliestYear || year >= lastYear_)
        return;
    firstYear_ = year;
    analyseAgain();
}

void clsValFecha::intAno_Mayor_Valido(int year)
{
    if (year > latestYear || year <= firstYear_)
        return;
    lastYear_ = year;
    analyseAgain();
}

QString clsValFecha::strFecha() const
{
    return format_ == tipffDDMMAAAA ? strFecha_ddmmaaaa() : strFecha_aaaammdd();
}

QString clsValFecha::strFechaS() const
{
    return format_ == tipffDDMMAAAA ? strFechaS_ddmmaaaa() : strFechaS_aaaammdd();
}

QString clsValFecha::strFechaS_ddmmaa(const QString &separator) const
{
    return separated({strDia_dd(), strMes_mm(), strAno_aa()}, separator);
}

QString clsValFecha::strFechaS_ddmmaaaa(const QString &separator) const
{
    return separated({strDia_dd(), strMes_mm(), strAno_aaaa()}, separator);
}

QString clsValFecha::strFechaS_aammdd(const QString &separator) const
{
    return separated({strAno_aa(), strMes_mm(), strDia_dd()}, separator);
}

QString clsValFecha::strFechaS_aaaammdd(const QString &separator) const
{
    return separated({strAno_aaaa(), strMes_mm(), strDia_dd()}, separator);
}

QString clsValFecha::separated(const QStringList &parts, const QString &separator) const
{
    if (!booFmt_Correcto())
        return {};
    if (!core::blank(separator.left(1)))
        return parts.join(separator.front());
    return parts.join(booHay_Separador() ? strSeparador() : QStringLiteral("/"));
}

} // namespace general
