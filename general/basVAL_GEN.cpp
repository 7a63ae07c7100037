#include "general/basVAL_GEN.h"

#include "general/clsValBanco.h"
#include "general/clsValFecha.h"
#include "general/clsValNIF.h"
#include "platform/core/clock.h"
#include "platform/core/text.h"

#include <QRegularExpression>

namespace general {

bool booValidarNif_Cif(const QString &number, const QString &kind, bool &formatCorrect, bool skip)
{
    formatCorrect = skip;
    if (skip)
        return true;
    clsValNIF validator;
    validator.strValor(number);
    formatCorrect = validator.booVal_Correcto() || validator.booPJ();
    if (!formatCorrect)
        return false;
    return kind == "NIF" ? validator.booPF() : kind == "CIF" ? validator.booPJ() : true;
}

bool booObtenerDigControl(const QString &number, bool foreign, QString &control)
{
    if (core::blank(number))
        return false;
    clsValNIF validator;
    validator.booAutoFormato(true);
    validator.strValor(core::trimmed(number) + 'A'); // any character in the control's place
    control =
        validator.booPF() || foreign ? validator.strLetra_Control() : validator.strDigito_Control();
    return true;
}

bool booValidarTelefono(const QString &telephone)
{
    static const QRegularExpression form("^0*[1-9][0-9]{8}\\z");
    return core::blank(telephone) || form.match(core::trimmed(telephone)).hasMatch();
}

bool booValidarNombre(const QString &name, const QString &personType)
{
    if (core::blank(name))
        return false;
    static const QRegularExpression separators("[ ,.]+");
    const qsizetype words = name.split(separators, Qt::SkipEmptyParts).size();
    const int least = personType == "F" ? 3 : personType == "FL" ? 2 : personType == "J" ? 1 : 0;
    return words >= least;
}

bool boValidarGrupo(const QString &number)
{
    static const QRegularExpression form("^(?!00)[0-9]{2}(0[0-9]|8[1-9]|9[0-9])[ABGNabgn ]?\\z");
    return form.match(number).hasMatch();
}

bool booValidarDatosBancarios(const QString &bank, const QString &branch, const QString &control,
                              const QString &account, bool obligatory)
{
    if (core::blank(bank + branch + control + account))
        return !obligatory;
    if (core::blank(bank) || core::blank(branch) || core::blank(account))
        return false;
    const auto digits = [](const QString &part, int width) {
        return core::trimmed(part).left(width).rightJustified(width, u'0');
    };
    const QString expected =
        strDigitosControl(digits(bank, 4) + digits(branch, 4), digits(account, 10));
    return !expected.isEmpty() && core::trimmed(control) == expected;
}

bool booValidarFecha(const QString &text)
{
    clsValFecha validator;
    validator.strValor(core::trimmed(text));
    return validator.booVal_Correcto();
}

std::array<QString, 3> DescomponerFecha(const QString &text)
{
    std::array<QString, 3> parts;
    std::size_t part = 0;
    for (const QChar character : text) {
        if (core::isDigit(character))
            parts[part] += character;
        else if ((character == u'-' || character == u'/') && part < 2)
            ++part;
    }
    QString &year = parts[2];
    bool isNumber = false;
    const int value = year.toInt(&isNumber);
    if (!isNumber || value > 9999)
        year = core::clock().today().toString("yyyy");
    else if (value < 100)
        year = QString::number(2000 + value);
    return parts;
}

bool datConvertirFecha(const QString &text, QDate &date)
{
    if (core::blank(text))
        return true;
    const auto [day, month, year] = DescomponerFecha(text);
    const QDate read(year.toInt(), month.toInt(), day.toInt());
    if (read.isValid())
        date = read;
    return read.isValid();
}

} // namespace general
