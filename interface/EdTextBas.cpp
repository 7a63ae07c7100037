#include "interface/EdTextBas.h"

#include "platform/core/text.h"

#include <QRegularExpression>

#include <algorithm>

namespace interface {
namespace {

// What people write in numbers of persons, accounts and telephones: "B-24681355", "943 12 34 56".
constexpr QStringView Signos = u" -./";

Edicion con(const Edicion &antes, int longitud, const QString &nuevo)
{
    const int cursor = antes.inicio + static_cast<int>(nuevo.size());
    return {QString(antes.texto).replace(antes.inicio, longitud, nuevo), cursor, 0, antes.punto};
}

bool detrasDeCifra(const Edicion &edicion)
{
    return edicion.longitud == 0 && edicion.inicio > 0 &&
           core::isDigit(edicion.texto[edicion.inicio - 1]);
}

// Whether a text can still become a number of this kind. Without decimals, digits behind a typed
// point may be the first ones of a thousand.
bool cabe(const typFiltroNumero &filtro, const Edicion &edicion)
{
    const QString texto = sinMiles(filtro, edicion.texto);
    const int cabenDecimales = filtro.Decimales == 0 && edicion.punto ? 2 : filtro.Decimales;
    const bool negativo = texto.startsWith(u'-');
    const qsizetype separador = texto.indexOf(filtro.SeparadorDecimal);
    const QString enteros = texto.first(separador < 0 ? texto.size() : separador).mid(negativo);
    const QString decimales = separador < 0 ? QString() : texto.sliced(separador + 1);
    return core::allDigits(enteros) && core::allDigits(decimales) && (!negativo || filtro.Signo) &&
           (filtro.Enteros <= 0 || enteros.size() <= filtro.Enteros) &&
           (separador < 0 || cabenDecimales > 0) && decimales.size() <= cabenDecimales;
}

// Without what is selected, digits that the separator keeps apart would stand together.
bool juntaria(const typFiltroNumero &filtro, const Edicion &antes)
{
    const QStringView texto = antes.texto;
    const QStringView delante = texto.first(antes.inicio);
    const QStringView detras = texto.sliced(antes.inicio + antes.longitud);
    return texto.sliced(antes.inicio, antes.longitud).contains(filtro.SeparadorDecimal) &&
           std::ranges::any_of(delante, core::isDigit) &&
           std::ranges::any_of(detras, core::isDigit);
}

// The points of the thousands, if there are any, where they belong now.
Edicion agrupada(const typFiltroNumero &filtro, const Edicion &antes)
{
    const QString cifras = sinMiles(filtro, antes.texto);
    if (cifras == antes.texto)
        return antes;
    const qsizetype separador = cifras.indexOf(filtro.SeparadorDecimal);
    const qsizetype signo = cifras.startsWith(u'-');
    const qsizetype fin = separador < 0 ? cifras.size() : separador;
    Edicion despues = antes;
    despues.texto = cifras.first(signo) + core::groupDigits(cifras.sliced(signo, fin - signo)) +
                    cifras.sliced(fin);
    // The caret stays before the same digits.
    despues.inicio = static_cast<int>(despues.texto.size());
    for (auto detras = sinMiles(filtro, antes.texto.sliced(antes.inicio)).size(); detras > 0;)
        detras -= despues.texto[--despues.inicio] != u'.';
    return despues;
}

// The points as they are to be read, at the end of what is being typed.
Edicion puntuada(const typFiltroNumero &filtro, const Edicion &antes)
{
    static const QRegularExpression miles("^-?[1-9]\\d{0,2}(\\.\\d{3})+$");
    if (antes.inicio < antes.texto.size() || !antes.punto)
        return agrupada(filtro, antes);
    Edicion despues = antes;
    if (const qsizetype separador = antes.texto.indexOf(filtro.SeparadorDecimal); separador >= 0)
        despues.texto[separador] = u'.';
    const qsizetype ultimo = despues.texto.lastIndexOf(u'.');
    if (ultimo >= 0 && !miles.match(despues.texto).hasMatch())
        despues.texto[ultimo] = filtro.SeparadorDecimal;
    return despues;
}

std::optional<Edicion> siCabe(const typFiltroNumero &filtro, const Edicion &edicion)
{
    return cabe(filtro, edicion) ? std::optional(edicion) : std::nullopt;
}

// A zero behind this text says nothing, as in "42,500" %. Where there may be thousands, the
// separator may have been meant as their point.
bool sobraCero(const typFiltroNumero &filtro, const QString &texto)
{
    const qsizetype separador = texto.indexOf(filtro.SeparadorDecimal);
    return filtro.Enteros > 0 && filtro.Enteros <= 3 && separador >= 0 &&
           texto.size() - separador > filtro.Decimales;
}

QString vacia(const typFiltroFecha &filtro)
{
    return QString(filtro.Mascara).replace(u'#', u' ');
}

} // namespace

bool cortada(const Edicion &edicion)
{
    return edicion.corte == Corte::Signo && detrasDeCifra(edicion);
}

std::optional<Edicion> teclear(const typFiltroTexto &filtro, const Edicion &antes, QChar tecla)
{
    if (filtro.Caracteres == (core::isDigit(tecla) ? carSinNumeros : carNumeros) ||
        (filtro.Caracteres == carSinSignos && !tecla.isLetterOrNumber() && !Signos.contains(tecla)))
        return std::nullopt;
    const bool minuscula = (tecla >= u'a' && tecla <= u'z') || tecla == u'ñ';
    return con(antes, antes.longitud, filtro.Mayusculas && minuscula ? tecla.toUpper() : tecla);
}

std::optional<Edicion> pegar(const typFiltroTexto &filtro, const Edicion &antes, QString texto)
{
    texto = texto.trimmed();
    if (filtro.Caracteres == carNumeros)
        texto.removeIf([](QChar caracter) { return Signos.contains(caracter); });
    for (QChar &caracter : texto) {
        const auto solo = teclear(filtro, {}, caracter);
        if (!solo)
            return std::nullopt;
        caracter = solo->texto.front();
    }
    return con(antes, antes.longitud, texto);
}

QString sinSignos(const typFiltroTexto &filtro, QString texto)
{
    if (filtro.Caracteres == carSinSignos)
        texto.removeIf([](QChar caracter) { return Signos.contains(caracter); });
    return texto;
}

std::optional<Edicion> teclear(const typFiltroNumero &filtro, const Edicion &antes, QChar tecla)
{
    const QString &texto = antes.texto;
    if (cortada(antes))
        return std::nullopt;
    if (tecla.isSpace() && detrasDeCifra(antes))
        return Edicion{texto, antes.inicio, 0, antes.punto, Corte::Blanco};
    if (core::isDigit(tecla) && antes.corte == Corte::Blanco && detrasDeCifra(antes)) {
        typFiltroNumero conMiles = filtro;
        conMiles.Miles = true;
        const auto punto = teclear(conMiles, {texto, antes.inicio, 0, antes.punto}, u'.');
        return punto ? teclear(filtro, *punto, tecla) : std::nullopt;
    }
    const qsizetype separador = texto.indexOf(filtro.SeparadorDecimal);
    // "12.500-" and "(12.500)" are negative, but "12.500,-" only has no cents.
    if (tecla == u'(' && antes.inicio == 0)
        tecla = u'-';
    if (tecla == u'-' && antes.inicio > 0 && antes.inicio == texto.size())
        return texto.endsWith(filtro.SeparadorDecimal)
                   ? antes
                   : siCabe(filtro, {u'-' + texto, antes.inicio + 1, 0, antes.punto, Corte::Signo});
    const bool conPunto = tecla == u'.' && filtro.SeparadorDecimal == u',' && filtro.Miles &&
                          (filtro.Decimales == 0 || filtro.Decimales == 2);
    // By hand one writes 12'50.
    const bool esSeparador = tecla == u'.' || tecla == u',' || tecla == u'\'';
    if (esSeparador)
        tecla = filtro.SeparadorDecimal;

    Edicion base = antes;
    int longitud = antes.longitud;
    if (longitud == 0 && antes.inicio < texto.size()) {
        if (core::isDigit(tecla)) {
            // Before the last place of its part a digit takes the place of the next one.
            const bool alFinal = antes.inicio == separador;
            const bool decimales = separador >= 0 && antes.inicio > separador;
            longitud = !alFinal && (decimales || filtro.Enteros > 0);
            base.inicio += longitud > 0 && sinMiles(filtro, texto[antes.inicio]).isEmpty();
        } else {
            longitud =
                texto[antes.inicio] == tecla; // steps over the separator or sign that is there
        }
    }
    if ((tecla == u'-' && antes.inicio != 0) || (!esSeparador && juntaria(filtro, antes)))
        return std::nullopt;
    if (esSeparador && longitud == antes.longitud)
        base.punto = conPunto;
    const auto despues = siCabe(filtro, puntuada(filtro, con(base, longitud, tecla)));
    const bool sobra = tecla == u'0' && antes.inicio == texto.size() && sobraCero(filtro, texto);
    return despues || !sobra ? despues : antes;
}

std::optional<Edicion> pegar(const typFiltroNumero &filtro, const Edicion &antes, QString texto)
{
    static const QRegularExpression conMiles("^-?\\d{1,3}(\\.\\d{3})+(,\\d*)?$");
    static const QRegularExpression conPunto("^-?\\d*\\.\\d{1,2}$");
    static const QRegularExpression conBlancos("^\\D*\\d{1,3}([ \\x{A0}\\x{202F}]\\d{3})+(?!\\d)");
    texto = texto.trimmed();
    // Between thousands. Any other blank keeps two numbers apart, which are refused.
    if (const auto miles = conBlancos.match(texto); miles.hasMatch())
        texto.replace(0, miles.capturedLength(),
                      miles.captured().removeIf([](QChar caracter) { return caracter.isSpace(); }));
    // Spreadsheets copy the unit too.
    if (texto.endsWith(u'€') || texto.endsWith(u'%'))
        texto = texto.chopped(1).trimmed();
    if (texto.endsWith(",-"))
        texto.chop(2);
    else if (texto.startsWith(u'(') && texto.endsWith(u')'))
        texto = u'-' + texto.sliced(1).chopped(1);
    else if (texto.size() > 1 && texto.endsWith(u'-'))
        texto = u'-' + texto.chopped(1);
    // Typing leaves it out too.
    if (!filtro.Signo && texto.startsWith(u'-'))
        texto.remove(0, 1);
    texto.replace(u'\'', filtro.SeparadorDecimal);
    const bool puntosDeMiles = filtro.Miles || texto.contains(u',');
    if (filtro.SeparadorDecimal == u',' && puntosDeMiles && conMiles.match(texto).hasMatch())
        texto.remove(u'.');
    else if (!filtro.Miles || conPunto.match(texto).hasMatch())
        texto.replace(u'.', filtro.SeparadorDecimal);
    while (texto.endsWith(u'0') && sobraCero(filtro, texto.chopped(1)))
        texto.chop(1);
    const bool conSeparador = texto.contains(filtro.SeparadorDecimal);
    if (texto.isEmpty() || texto != sinMiles(filtro, texto) ||
        (!conSeparador && juntaria(filtro, antes)))
        return std::nullopt;
    Edicion despues = agrupada(filtro, con(antes, antes.longitud, texto));
    despues.punto = false;
    return siCabe(filtro, despues);
}

std::optional<Edicion> borrar(const typFiltroNumero &filtro, Edicion antes, bool atras)
{
    const bool elegido = antes.longitud > 0;
    const auto siguiente = [&] { return antes.texto.mid(antes.inicio - atras, 1); };
    if (!elegido) {
        if (siguiente() != sinMiles(filtro, siguiente()))
            antes.inicio += atras ? -1 : 1;
        if (siguiente().isEmpty())
            return antes;
        antes.inicio -= atras;
        antes.longitud = 1;
    }
    if (!juntaria(filtro, antes)) {
        Edicion despues = con(antes, antes.longitud, {});
        // Where no point can be one of decimals, the others move: "1.500.000" becomes 150.000.
        if (!despues.texto.contains(filtro.SeparadorDecimal) &&
            (filtro.Decimales == 0 || despues.texto.count(u'.') > 1))
            despues.punto = false;
        return puntuada(filtro, despues);
    }
    // Backspace steps over the separator.
    return atras && !elegido ? std::optional(con(antes, 0, {})) : std::nullopt;
}

QString sinMiles(const typFiltroNumero &filtro, QString texto)
{
    return filtro.SeparadorDecimal == u'.' ? texto : texto.remove(u'.');
}

Edicion preparada(const typFiltroFecha &filtro, const Edicion &antes)
{
    const QString blancos = vacia(filtro);
    if (antes.texto.size() != blancos.size())
        return {blancos, 0, 0};
    return {QString(antes.texto)
                .replace(antes.inicio, antes.longitud, blancos.mid(antes.inicio, antes.longitud)),
            antes.inicio, 0};
}

std::optional<Edicion> teclear(const typFiltroFecha &filtro, const Edicion &antes, QChar tecla)
{
    const QString &mascara = filtro.Mascara;
    const Edicion base = preparada(filtro, antes);
    const auto lugar = [&](int posicion) {
        return posicion >= 0 && posicion < mascara.size() ? mascara[posicion] : QChar();
    };
    const auto esSeparador = [&](int posicion) { return lugar(posicion) == filtro.SeparadorFecha; };
    // Whatever users write between the parts of a date: "15/1/04", "15 1 04".
    if (!tecla.isLetterOrNumber()) {
        if (esSeparador(base.inicio))
            return con(base, 1, filtro.SeparadorFecha);
        // It came with the digit before it.
        if (esSeparador(base.inicio - 1))
            return base;
        // "1/" is "01/".
        const int parte = base.inicio - 1;
        const bool unaCifra = (parte == 0 || esSeparador(parte - 1)) && esSeparador(parte + 2);
        if (!unaCifra || !core::isDigit(base.texto[parte]))
            return std::nullopt;
        return con({base.texto, parte}, 3,
                   QString(u'0') + base.texto[parte] + filtro.SeparadorFecha);
    }
    if (!core::isDigit(tecla) || lugar(base.inicio) != u'#')
        return std::nullopt;
    return esSeparador(base.inicio + 1) ? con(base, 2, QString(tecla) + filtro.SeparadorFecha)
                                        : con(base, 1, tecla);
}

// A whole date, in any form in which it can be typed.
std::optional<Edicion> pegar(const typFiltroFecha &filtro, const Edicion &, QString texto)
{
    std::optional<Edicion> fecha = Edicion();
    for (const QChar caracter : texto.trimmed())
        fecha = fecha ? teclear(filtro, *fecha, caracter) : std::nullopt;
    const bool entera =
        fecha && fecha->inicio > filtro.Mascara.lastIndexOf(filtro.SeparadorFecha) + 1;
    return entera ? fecha : std::nullopt;
}

QString completar(const typFiltroFecha &filtro, const QString &texto, int cursor)
{
    const QString blancos = vacia(filtro);
    const qsizetype faltan = blancos.size() - texto.size();
    return texto.first(cursor) + blancos.mid(cursor, faltan) + texto.sliced(cursor);
}

} // namespace interface
