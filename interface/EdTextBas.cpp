#include "interface/EdTextBas.h"

#include "platform/core/text.h"

#include <QRegularExpression>

namespace interface {
namespace {

Edicion con(const Edicion &antes, int longitud, const QString &nuevo)
{
    const int cursor = antes.inicio + static_cast<int>(nuevo.size());
    return {QString(antes.texto).replace(antes.inicio, longitud, nuevo), cursor, 0};
}

// Whether a text can still become a number of this kind.
bool cabe(const typFiltroNumero &filtro, const QString &texto)
{
    const bool negativo = texto.startsWith(u'-');
    const qsizetype separador = texto.indexOf(filtro.SeparadorDecimal);
    const QString enteros = texto.first(separador < 0 ? texto.size() : separador).mid(negativo);
    const QString decimales = separador < 0 ? QString() : texto.sliced(separador + 1);
    return core::allDigits(enteros) && core::allDigits(decimales) && (!negativo || filtro.Signo) &&
           (filtro.Enteros <= 0 || enteros.size() <= filtro.Enteros) &&
           (separador < 0 || filtro.Decimales > 0) && decimales.size() <= filtro.Decimales;
}

QString vacia(const typFiltroFecha &filtro)
{
    return QString(filtro.Mascara).replace(u'#', u' ');
}

// The text laid out on the mask, without the digits that are selected.
Edicion preparada(const typFiltroFecha &filtro, const Edicion &antes)
{
    const QString blancos = vacia(filtro);
    if (antes.texto.size() != blancos.size())
        return {blancos, 0, 0};
    return {QString(antes.texto)
                .replace(antes.inicio, antes.longitud, blancos.mid(antes.inicio, antes.longitud)),
            antes.inicio, 0};
}

} // namespace

std::optional<Edicion> teclear(const typFiltroTexto &filtro, const Edicion &antes, QChar tecla)
{
    if (filtro.Caracteres == (core::isDigit(tecla) ? carSinNumeros : carNumeros))
        return std::nullopt;
    const bool minuscula = (tecla >= u'a' && tecla <= u'z') || tecla == u'ñ';
    return con(antes, antes.longitud, filtro.Mayusculas && minuscula ? tecla.toUpper() : tecla);
}

std::optional<Edicion> pegar(const typFiltroTexto &filtro, const Edicion &antes, QString texto)
{
    texto = texto.trimmed();
    for (QChar &caracter : texto) {
        const auto solo = teclear(filtro, {}, caracter);
        if (!solo)
            return std::nullopt;
        caracter = solo->texto.front();
    }
    return con(antes, antes.longitud, texto);
}

std::optional<Edicion> teclear(const typFiltroNumero &filtro, const Edicion &antes, QChar tecla)
{
    const QString &texto = antes.texto;
    const qsizetype fin = texto.size();
    const qsizetype separador = texto.indexOf(filtro.SeparadorDecimal);
    const bool esSeparador = tecla == u'.' || tecla == u',';
    if (esSeparador)
        tecla = filtro.SeparadorDecimal;

    int longitud = antes.longitud;
    if (longitud == 0 && antes.inicio < fin) {
        const QChar siguiente = texto[antes.inicio];
        if (core::isDigit(tecla)) {
            // Before the last place of its part a digit takes the place of the next one.
            const bool alFinal = antes.inicio == separador;
            const bool decimales = separador >= 0 && antes.inicio > separador;
            longitud = !alFinal && (decimales || filtro.Enteros > 0);
        } else {
            longitud = siguiente == tecla; // steps over the separator or sign that is there
        }
    }
    if (tecla == u'-' && antes.inicio != 0)
        return std::nullopt;
    const Edicion despues = con(antes, longitud, tecla);
    return cabe(filtro, despues.texto) ? std::optional(despues) : std::nullopt;
}

std::optional<Edicion> pegar(const typFiltroNumero &filtro, const Edicion &antes, QString texto)
{
    static const QRegularExpression conMiles("^-?\\d{1,3}(\\.\\d{3})+(,\\d*)?$");
    texto = texto.trimmed();
    if (filtro.SeparadorDecimal == u',' && conMiles.match(texto).hasMatch())
        texto.remove(u'.');
    const Edicion despues = con(antes, antes.longitud, texto);
    return !texto.isEmpty() && cabe(filtro, despues.texto) ? std::optional(despues) : std::nullopt;
}

std::optional<Edicion> teclear(const typFiltroFecha &filtro, const Edicion &antes, QChar tecla)
{
    const QString &mascara = filtro.Mascara;
    const Edicion base = preparada(filtro, antes);
    const auto lugar = [&](int posicion) {
        return posicion >= 0 && posicion < mascara.size() ? mascara[posicion] : QChar();
    };
    if (tecla == u'/' || tecla == filtro.SeparadorFecha) {
        if (lugar(base.inicio) == filtro.SeparadorFecha)
            return con(base, 1, filtro.SeparadorFecha);
        // It came with the digit before it.
        if (lugar(base.inicio - 1) == filtro.SeparadorFecha)
            return base;
        return std::nullopt;
    }
    if (!core::isDigit(tecla) || lugar(base.inicio) != u'#')
        return std::nullopt;
    const bool conSeparador = lugar(base.inicio + 1) == filtro.SeparadorFecha;
    return conSeparador ? con(base, 2, QString(tecla) + filtro.SeparadorFecha)
                        : con(base, 1, tecla);
}

std::optional<Edicion> pegar(const typFiltroFecha &filtro, const Edicion &, QString texto)
{
    texto = texto.trimmed();
    if (texto.size() != filtro.Mascara.size())
        return std::nullopt;
    for (qsizetype posicion = 0; posicion < texto.size(); ++posicion) {
        const bool digito = filtro.Mascara[posicion] == u'#';
        if (digito ? !core::isDigit(texto[posicion])
                   : !QStringView(u"/-.").contains(texto[posicion]))
            return std::nullopt;
        if (!digito)
            texto[posicion] = filtro.SeparadorFecha;
    }
    return Edicion{texto, static_cast<int>(texto.size()), 0};
}

QString completar(const typFiltroFecha &filtro, const QString &texto, int cursor)
{
    const QString blancos = vacia(filtro);
    const qsizetype faltan = blancos.size() - texto.size();
    return texto.first(cursor) + blancos.mid(cursor, faltan) + texto.sliced(cursor);
}

} // namespace interface
