#include "general/KVG_COMUN.h"

#include "platform/core/clock.h"
#include "platform/core/error.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <QRegularExpression>

#include <cmath>

namespace general {
namespace {

int decimalsOf(const QString &kind)
{
    return kind == "E" ? 2 : 0;
}

QString digitsOf(QString text)
{
    static const QRegularExpression others("[^0-9]");
    return text.remove(others);
}

bool isZero(const core::Decimal &number)
{
    return number.whole == "0" && number.fraction.isEmpty();
}

// Sign, integer part and decimals are the groups of the form.
core::Decimal readNumber(const QString &text, const QRegularExpression &form)
{
    static const QRegularExpression finalZeros("0+$");
    const auto match = form.match(core::trimmed(text));
    core::Decimal number(0);
    number.whole = strEliminarCerosIzquierda(strEliminarCaracteresNoNumericos(match.captured(2)));
    number.fraction = digitsOf(match.captured(3)).remove(finalZeros);
    number.negative = match.captured(1) == "-" && !isZero(number);
    return number;
}

core::Decimal readDatabaseForm(const QString &text)
{
    static const QRegularExpression form("^([+-]?) *(.*?)(?:[^0-9]([0-9]*))?$");
    return readNumber(text, form);
}

core::Decimal readScreenForm(const QString &text)
{
    static const QRegularExpression form("^([+-]?)(.*?)(?:,([^,]*))?$");
    return readNumber(text, form);
}

core::Currency amountOf(const core::Decimal &number, const QString &kind, const QString &module)
{
    core::Steps steps(module + ":curCrearCurrency");
    return steps.value([&] { return number.rounded(decimalsOf(kind)).toCurrency(); });
}

// The answer of file functions that show nothing.
template<class Step>
bool quietly(Step step)
{
    return core::Steps::silent().run(step);
}

} // namespace

QString strExtraerRuta(const QString &path)
{
    const QString whole = core::trimmed(path);
    return whole.chopped(core::fileName(whole).size());
}

QString strExtraerFichero(const QString &path)
{
    return core::fileName(core::trimmed(path));
}

QString strExtraerExtension(const QString &path)
{
    const QString name = strExtraerFichero(path);
    return name.sliced(name.lastIndexOf(u'.') + 1);
}

QString strExtraerNombreSinExtension(const QString &path)
{
    return core::baseName(core::trimmed(path));
}

QString strCambiarExtension(const QString &path, const QString &extension)
{
    return strExtraerRuta(path) + strExtraerNombreSinExtension(path) + '.' +
           core::trimmed(extension);
}

QString strCopiaApartada(const QString &path)
{
    QString copy = strCambiarExtension(path, "BAK");
    for (int n = 2; !core::fileMissing(copy); ++n)
        copy = strCambiarExtension(path, QStringLiteral("%1.BAK").arg(n));
    return copy;
}

QString strComponerRuta(const QString &folder, const QString &file)
{
    return core::joinPath(core::trimmed(folder), core::trimmed(file));
}

bool booExisteFichero(const QString &path)
{
    return core::fileExists(core::trimmed(path));
}

bool booEsDirectorio(const QString &path)
{
    return core::folderExists(path);
}

bool booBorrarFichero(const QString &path)
{
    bool deleted = false;
    return quietly([&] { deleted = core::deleteFile(path); }) && deleted;
}

bool booCopiarFichero(const QString &source, const QString &target, const QString &module)
{
    core::Steps steps = core::Steps::silent();
    steps.run([&] { core::copyFile(source, target); });
    if (steps.error())
        core::notices().inform(module + ":booCopiarFichero",
                               "Origen: " + source + "\r\nDestino: " + target +
                                   "\r\nError: " + steps.error()->description());
    return steps.ok();
}

bool booCrearDirectorio(const QString &path)
{
    return !core::folderExists(path) && booCrearRuta(path);
}

bool booCrearRuta(const QString &path)
{
    return quietly([&] { core::createFolder(path); });
}

QString strDirectorioWindows()
{
    return core::sharedSettingsFolder();
}

QString strLeerINI(const QString &file, const QString &section, const QString &key,
                   const QString &otherwise)
{
    core::Steps steps = core::Steps::silent();
    const QString value =
        steps.value([&] { return core::IniFile(file).value(section, key, otherwise); });
    if (steps.error())
        core::notices().plain(steps.error()->description());
    return core::trimmed(value);
}

bool EscribirINI(const QString &file, const QString &section, const QString &key,
                 const QString &value)
{
    core::Steps steps = core::Steps::silent();
    steps.run([&] { core::IniFile(file).mustWrite(section, key, value); });
    if (steps.error())
        core::notices().plain(steps.error()->description());
    return steps.ok();
}

core::Currency curBAS_VAL(const QString &text, const QString &kind, const QString &module)
{
    return amountOf(readDatabaseForm(text), kind, module);
}

QString strCurrencyVAL_BAS(core::Currency amount, const QString &kind)
{
    return core::plainText(core::Decimal(amount).rounded(decimalsOf(kind)));
}

QString strFormalizarValorBaseDatos(const QString &text)
{
    return core::plainText(readDatabaseForm(text));
}

core::Currency curPAN_VAL(const QString &text, const QString &kind, const QString &module)
{
    return amountOf(readScreenForm(text), kind, module);
}

QString strCurrencyVAL_PAN(core::Currency amount, const QString &kind)
{
    const core::Decimal rounded = core::Decimal(amount).rounded(decimalsOf(kind));
    return isZero(rounded) ? QString() : core::spanishText(rounded, decimalsOf(kind));
}

QString strCurrencyVAL_FIC(core::Currency amount, const QString &kind)
{
    return strEliminarCaracteresNoNumericos(strCurrencyVAL_PAN(amount, kind));
}

void voidTrocearNumero(const QString &text, QString &sign, QString &whole, QString &decimals)
{
    const QString number = core::trimmed(text);
    const QChar separator = !number.contains(u',') && number.count(u'.') == 1 ? u'.' : u',';
    const qsizetype end = number.indexOf(separator);
    sign = number.startsWith(u'+') || number.startsWith(u'-') ? number.first(1) : QString();
    whole = digitsOf(number.left(end));
    decimals = end < 0 ? QString() : digitsOf(number.sliced(end));
}

void voidTrocearNumeroSeparador(const QString &text, QChar separator, QString &sign, QString &whole,
                                QString &decimals)
{
    const QString number = core::trimmed(text);
    const qsizetype end = number.lastIndexOf(separator);
    sign = number.startsWith(u'-') ? "-" : "+";
    whole = strEliminarCerosIzquierda(strEliminarCaracteresNoNumericos(number.left(end)));
    decimals = strEliminarCerosDerecha(
        strEliminarCaracteresNoNumericos(end < 0 ? QString() : number.sliced(end)));
}

core::Currency curCrearCurrency(const QString &sign, const QString &whole, const QString &decimals,
                                const QString &kind)
{
    return curBAS_VAL(sign + whole + '.' + decimals, kind);
}

QString StrValorPantalla(const QString &sign, const QString &whole, const QString &decimals,
                         int places, bool thousands)
{
    const QString digits = strEliminarCerosIzquierda(strCeroSiVacio(whole));
    const QString fraction = strEliminarCerosDerecha(strCeroSiVacio(decimals));
    if (digits == "0" && (places <= 0 || fraction == "0"))
        return {};
    return (sign == "-" ? sign : QString()) + (thousands ? core::groupDigits(digits) : digits) +
           (places > 0 ? ',' + core::fit(fraction, places, core::Side::Left, u'0') : QString());
}

QString strRedondearDecimales(const QString &decimals, int places)
{
    return core::plainText(readDatabaseForm("0." + decimals).rounded(std::max(places, 0)));
}

double lngPotencia(double base, int exponent)
{
    return exponent < 0 ? 0 : std::pow(base, exponent);
}

QString strEliminarCaracteresNoNumericos(const QString &text)
{
    return strCeroSiVacio(digitsOf(text));
}

QString strEliminarCerosIzquierda(QString digits)
{
    static const QRegularExpression zeros("^0+(?=.)");
    return digits.remove(zeros);
}

QString strEliminarCerosDerecha(QString digits)
{
    static const QRegularExpression zeros("(?<=.)0+$");
    return digits.remove(zeros);
}

QString strCeroSiVacio(const QString &text)
{
    return core::blank(text) ? "0" : core::trimmed(text);
}

QString strIncorporarSeparadoresDeMiles(const QString &digits, const QString &separator)
{
    return core::groupDigits(core::trimmed(digits), separator);
}

QString strEliminarSeparadoresDeMiles(const QString &text, QChar separator)
{
    const bool outer = text.startsWith(separator) || text.endsWith(separator);
    const QString rest = QString(text).remove(separator);
    return outer ? core::trimmed(rest) : rest;
}

int strBurcarCaracterDesdeElFinal(const QString &text, QChar character)
{
    return static_cast<int>(text.lastIndexOf(character)) + 1;
}

QString strJustificar(const QString &text, int kind, int alignment, int width)
{
    const bool isNumber = kind == 33;
    QString result = core::trimmed(text);
    if (isNumber && (result.startsWith(u'+') || result.startsWith(u'-')))
        result = core::trimmed(result.sliced(1));
    if (result.size() > width)
        result = core::trimmed(isNumber ? result.right(width) : result.left(width));

    const qsizetype missing = width - result.size();
    const qsizetype before = alignment == 10 ? missing : alignment == 12 ? missing / 2 : 0;
    const qsizetype behind = alignment == 11 || alignment == 12 ? missing - before : 0;
    const QChar fill = isNumber ? u'0' : u' ';
    return QString(before, fill) + result + QString(behind, fill);
}

QString strClaveTemporal()
{
    const quint32 random = core::clock().random() % 99 + 1;
    return core::clock().now().toString("yyyyMMddHHmmss") +
           QString::number(random).rightJustified(2, u'0');
}

} // namespace general
