#include "general/General.h"

#include "platform/core/codepage.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/paths.h"
#include "platform/core/process.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <QSysInfo>
#include <QThread>

#include <cmath>

namespace general {
namespace {

// A negative width leaves the text as it is; without a fill it is only cut.
QString ajustar(const QString &texto, int ancho, core::Side lado, const QString &relleno)
{
    if (ancho < 0 || (relleno.isEmpty() && texto.size() <= ancho))
        return texto;
    return core::fit(texto, ancho, lado, relleno.isEmpty() ? u' ' : relleno[0]);
}

QString ajustarNumero(const QString &numero, int ancho, core::Side lado, const QString &relleno)
{
    if (!numero.startsWith(u'+') && !numero.startsWith(u'-'))
        return ajustar(numero, ancho, lado, relleno);
    return numero[0] + ajustar(numero.sliced(1), ancho - 1, lado, relleno);
}

// For each character from code 160 on. The rest beyond ASCII is a blank, but for the euro sign.
constexpr QStringView Latin = u"  CL Ñ   C    R                 "
                              u"AAAAAAACEEEEIIIIÑÑOOOOOX0UUUUYPB"
                              u"AAAAAAACEEEEIIIIOÑOOOOO/0UUUUYPY";
static_assert(Latin.size() == 96);

QChar plainCapital(QChar character)
{
    const char16_t code = character.unicode();
    if (code >= u'a' && code <= u'z')
        return QChar(code - 32);
    if (code < 32 || (code >= 123 && code <= 127))
        return u' ';
    if (code < 128)
        return QStringView(u"\"'[]^`").contains(character) ? QChar(u' ') : character;
    if (code >= 160 && code <= 255)
        return Latin[code - 160];
    return code == u'€' ? u'E' : u' ';
}

} // namespace

void Parar(int milisegundos)
{
    QThread::msleep(qMax(milisegundos, 0));
}

bool booStrVacio(const QString &texto)
{
    return core::blank(texto);
}

QString strAlinNumeroDer(const QString &numero, int intLong, const QString &relleno)
{
    return ajustarNumero(numero, intLong, core::Side::Right, relleno);
}

QString strAlinNumeroIzq(const QString &numero, int intLong, const QString &relleno)
{
    return ajustarNumero(numero, intLong, core::Side::Left, relleno);
}

QString strAlinCadenaIzq(const QString &cadena, int longitud, const QString &relleno)
{
    return ajustar(cadena, longitud, core::Side::Left, relleno);
}

QString strAlinCadenaCen(const QString &cadena, int longitud, const QString &relleno)
{
    const int falta = longitud - static_cast<int>(cadena.size());
    if (falta <= 0 || relleno.isEmpty())
        return strAlinCadenaIzq(cadena, longitud, relleno);
    // Half of an odd number goes to the even neighbour: 1, 3, 5, 7 give 0, 2, 2, 4 behind.
    const int detras = falta % 4 == 3 ? falta / 2 + 1 : falta / 2;
    return QString(falta - detras, relleno[0]) + cadena + QString(detras, relleno[0]);
}

QString strAlinCadenaDer(const QString &cadena, int longitud, const QString &relleno)
{
    return ajustar(cadena, longitud, core::Side::Right, relleno);
}

int intTrocear(const QString &linea, const QString &separador, QStringList &destino)
{
    destino = core::split(linea, separador);
    const int count = static_cast<int>(destino.size());
    if (count == 0)
        destino.append(QString());
    return count;
}

QString strSustituirString(const QString &donde, const QString &origen, const QString &destino,
                           bool caseSensitive, int veces)
{
    if (origen.isEmpty())
        return donde;
    const auto letras = caseSensitive ? Qt::CaseSensitive : Qt::CaseInsensitive;
    // Searching on in a text that holds the searched one would never end.
    const bool detras = veces < 0 && destino.contains(origen, letras);
    QString texto = donde;
    qsizetype desde = 0;
    while (veces-- != 0) {
        desde = texto.indexOf(origen, desde, letras);
        if (desde < 0)
            break;
        texto.replace(desde, origen.size(), destino);
        if (detras)
            desde += destino.size();
    }
    return texto;
}

QString strNormalizarCadenaANSI(QString texto)
{
    for (QChar &character : texto)
        character = plainCapital(character);
    return texto;
}

QString strOemToAnsi(const QString &oem)
{
    return core::fromOem(core::toAnsi(oem));
}

QString strAnsiToOem(const QString &ansi)
{
    return core::fromAnsi(core::toOem(ansi));
}

double dblMax(double numero1, double numero2)
{
    return numero1 >= numero2 ? numero1 : numero2;
}

double dblMin(double numero1, double numero2)
{
    return numero1 <= numero2 ? numero1 : numero2;
}

bool booBetween(int valor, int inicio, int fin)
{
    return inicio <= valor && valor <= fin;
}

double dblRound(double numero, int decimales)
{
    if (decimales >= 0 && std::floor(numero) == numero)
        return numero;
    const double escala = std::pow(10, decimales);
    const double producto = numero * escala;
    double entero = std::floor(producto);
    if (producto - entero >= 0.5)
        ++entero;
    const double resultado = entero / escala;
    return std::isfinite(resultado) ? resultado : 0;
}

core::Currency curRound(core::Currency numero, int decimales)
{
    if (decimales >= 4)
        return numero;
    if (decimales < -14) // a unit beyond every amount
        return {};
    qint64 unidad = 1;
    for (int i = decimales; i < 4; ++i)
        unidad *= 10;
    qint64 resto = numero.scaled() % unidad;
    if (resto < 0)
        resto += unidad;
    if (resto == 0)
        return numero;
    const bool arriba = resto >= unidad - resto;
    return numero + core::Currency::scaled(arriba ? unidad - resto : -resto);
}

double dblTruncar(double numero, int decimales)
{
    if (std::floor(numero) == numero)
        return numero;
    const double escala = std::pow(10, decimales);
    const double resultado = std::floor(numero * escala) / escala;
    return std::isfinite(resultado) ? resultado : numero;
}

bool booExisteFile(const QString &fichero)
{
    return !booStrVacio(fichero) && (core::fileExists(fichero) || core::folderExists(fichero));
}

QString strAddBS(const QString &path)
{
    return core::withSeparator(path);
}

QString strGetShortFileName(const QString &fichero)
{
    return booStrVacio(fichero) ? QString() : fichero;
}

QString strGetTempPath()
{
    return core::Steps::silent().value([] { return strAddBS(core::temporaryFolder()); });
}

QString strGetWindowsDirectory()
{
    return core::sharedSettingsFolder();
}

QString strGetSystemDirectory()
{
    return core::sharedSettingsFolder();
}

int INI_intLeerSeccion(const QString &fichero, const QString &seccion, QStringList &entradas)
{
    entradas = core::IniFile(fichero).read().keys(seccion);
    const int count = static_cast<int>(entradas.size());
    if (count == 0)
        entradas.append(QString());
    return count;
}

QString INI_strLeerString(const QString &fichero, const QString &seccion, const QString &entrada,
                          const QString &defecto)
{
    return core::IniFile(fichero).value(seccion, entrada, defecto);
}

int INI_intEscribirString(const QString &fichero, const QString &seccion, const QString &entrada,
                          const QString &valor)
{
    return core::IniFile(fichero).write(seccion, entrada, valor) ? 1 : 0;
}

QString strGetComputerName()
{
    return QSysInfo::machineHostName();
}

bool booIsAppRunning(qint64 proceso)
{
    return core::processRunning(proceso);
}

qint64 lngGetWinHandle(qint64 proceso)
{
    return booIsAppRunning(proceso) ? proceso : 0;
}

} // namespace general
