#include "general/clsValNIF.h"

#include "platform/core/text.h"

namespace general {
namespace {

constexpr int length = 9;

int lengthError(const QString &number)
{
    return number.size() > length ? 1 : number.size() < length ? 2 : 0;
}

} // namespace

void clsValNIF::assign(const QString &text, Group group)
{
    QString number = core::upper(core::trimmed(text));
    if (autoFormat_ && !unknown_)
        number = padWithZeros(number, length - 1);
    start(number);
    found_ = {};
    if (number.isEmpty())
        return;

    const bool recognised = (group != Group::Entity && analyseAsPerson()) ||
                            (group != Group::Person && analyseAsEntity());
    if (recognised || unknown_)
        accept(unknown_ || controlCorrect());
}

void clsValNIF::booDesconocido(bool unknown)
{
    unknown_ = unknown;
    strValor(QString(strValor()));
}

bool clsValNIF::analyseAsPerson()
{
    const QString &number = strValor();
    if (const int error = lengthError(number))
        return refuse(error);
    const bool digitFirst = core::isDigit(number.front());
    const QChar kind = digitFirst ? u'0' : number.front();
    if (!QStringView(u"0KLXTMW").contains(kind))
        return refuse(4);
    const QStringView digits = QStringView(number).first(length - 1).sliced(digitFirst ? 0 : 1);
    if (!core::allDigits(digits))
        return refuse(5);

    const int value = digits.toInt();
    found_ = {Group::Person, kind, {}, {}};
    if (value != 1) // number 1 has no valid letter
        found_.controlLetter = QStringView(u"TRWAGMYFPDXBNJZSQVHLCKE")[value % 23];
    return true;
}

bool clsValNIF::analyseAsEntity()
{
    const QString &number = strValor();
    if (const int error = lengthError(number))
        return refuse(error);
    const QChar kind = number.front();
    if (core::isDigit(kind))
        return refuse(3);
    if (!QStringView(u"ABCDEFGHNPQSW").contains(kind))
        return refuse(4);
    const QStringView digits = QStringView(number).sliced(1, length - 2);
    if (!core::allDigits(digits))
        return refuse(5);

    int sum = 0;
    for (qsizetype i = 0; i < digits.size(); ++i) {
        const int digit = digits[i].digitValue();
        sum += i % 2 ? digit : 2 * digit / 10 + 2 * digit % 10;
    }
    const int control = (10 - sum % 10) % 10;
    found_ = {Group::Entity, kind, QStringView(u"JABCDEFGHI")[control], {}};
    if (kind != u'N')
        found_.controlDigit = QString::number(control);
    return true;
}

// Public bodies and entities from abroad carry a letter, all other entities a digit or a letter.
bool clsValNIF::controlCorrect() const
{
    const QString control = strValor().right(1);
    return control == found_.controlLetter ||
           (control == found_.controlDigit && !booPJOrganismoEstatalLocal());
}

} // namespace general
