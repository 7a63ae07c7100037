#include "interface/edText.h"

#include "platform/core/text.h"
#include "platform/windows/look.h"

#include <algorithm>

namespace interface {

edText::edText(const windows::Place &place) : TextBox(place) {}

typFiltroNumero edText::filtroNumero() const
{
    const QString separador = SeparadorDecimal();
    return {Signo(), Enteros(), Decimales(), separador.isEmpty() ? QChar(u' ') : separador[0],
            !objTipo() || objTipo()->booConMiles()};
}

typFiltroFecha edText::filtroFecha() const
{
    const QString separador = SeparadorFecha();
    return {separador.isEmpty() ? QChar(u' ') : separador[0], Mascara()};
}

void edText::TipoDato(int tipo)
{
    if (tipo == tipoDato_ || tipo < edtTexto || tipo > edtFecha)
        return;
    tipoDato_ = tipo;
    if (tipo == edtFecha && core::blank(Mascara()))
        Mascara(QStringLiteral("##/##/####"));
    mostrar(tipo == edtFecha ? QStringLiteral("  /  /    ") : QString());
}

void edText::mostrar(const QString &texto)
{
    if (texto == text())
        return;
    interno_ = true;
    text(texto);
    interno_ = false;
}

void edText::editar(const QString &strPValor)
{
    mostrar(objTipo()->strPtoEValor(strPValor, maxLength()));
    editando_ = true;
    punto_ = false;
}

QString edText::strPValor() const
{
    if (!editando_)
        return text();
    const QString editado = tipoDato_ == edtNumero ? sinMiles(filtroNumero(), text()) : text();
    return objTipo()->strEtoPValor(editado, maxLength());
}

void edText::strPValor(const QString &texto)
{
    if (editando_)
        editar(texto);
    else
        mostrar(texto);
    booChanged(false);
}

void edText::booDeSalida(bool salida)
{
    booDeSalida_ = salida;
    enabled(!salida);
    if (salida)
        colors(windows::look::DarkRed, windows::look::Computed);
    else
        colors({}, {});
}

void edText::resaltar(bool resaltado)
{
    if (resaltado_ == resaltado)
        return;
    resaltado_ = resaltado;
    colors({}, resaltado ? windows::Color(windows::look::Entered) : windows::Color());
}

void edText::entered()
{
    cortado_ = -1;
    falta_ = false;
    if (objTipo())
        editar(text());
    resaltar(true);
    if (SelOnFocus())
        selectAll();
    if (ssDescripcion())
        ssDescripcion()->caption(strDescripcion());
}

// The click that brings the focus puts the caret somewhere.
void edText::pointed()
{
    cortado_ = -1;
    if (!resaltado_ || selLength() > 0)
        return;
    resaltar(false);
    if (SelOnFocus())
        selectAll();
}

void edText::leaving()
{
    const QString antes = text();
    mostrar(strPValor());
    editando_ = false;
    // A date that does not exist, a code that is not in the list, decimals of a whole number or
    // what found no room at the end are gone now. The field stays marked until the user is back:
    // who reads from paper misses a flash.
    const bool escrito = std::any_of(antes.begin(), antes.end(),
                                     [](QChar caracter) { return caracter.isLetterOrNumber(); });
    const bool perdido = tipoDato_ == edtNumero ? Decimales() == 0 && antes.contains(u',')
                                                : escrito && text().isEmpty();
    if (!perdido && !falta_)
        return;
    resaltar(false);
    colors({}, windows::Color(windows::look::Refused));
    refuse();
}

void edText::left()
{
    resaltar(false);
    if (ssDescripcion())
        ssDescripcion()->caption({});
}

void edText::changed()
{
    if (interno_)
        return;
    if (tipoDato_ == edtFecha && editando_ && text().size() < Mascara().size()) {
        const int cursor = selStart();
        mostrar(completar(filtroFecha(), text(), cursor));
        selStart(cursor);
    }
    booChanged(true);
    TextBox::changed();
}

void edText::typed(QChar character)
{
    const Edicion antes = edicion();
    const bool numero = tipoDato_ == edtNumero;
    const bool tomado = numero                  ? teclearNumero(antes, character)
                        : tipoDato_ == edtFecha ? cambiar(teclear(filtroFecha(), antes, character))
                                                : cambiar(teclear(filtroTexto(), antes, character));
    if (!tomado && (numero ? core::isDigit(character) : character.isLetterOrNumber()))
        falta_ = true;
}

// A sign that the number does not take ends it: what is typed behind it must not join its digits.
bool edText::teclearNumero(const Edicion &antes, QChar character)
{
    const bool detras =
        antes.longitud == 0 && antes.inicio > 0 && core::isDigit(antes.texto[antes.inicio - 1]);
    const auto despues = detras && antes.inicio == cortado_
                             ? std::nullopt
                             : teclear(filtroNumero(), antes, character);
    const bool tomado = cambiar(despues);
    const bool signo = !character.isLetterOrNumber() && !character.isSpace();
    if (detras && signo && (!despues || character == u'-'))
        cortado_ = selStart();
    return tomado;
}

void edText::pasted(const QString &texto)
{
    const Edicion antes = edicion();
    falta_ = !cambiar(tipoDato_ == edtNumero  ? pegar(filtroNumero(), antes, texto)
                      : tipoDato_ == edtFecha ? pegar(filtroFecha(), antes, texto)
                                              : pegar(filtroTexto(), antes, texto));
}

bool edText::cambiar(const std::optional<Edicion> &despues)
{
    resaltar(false);
    if (!despues || (maxLength() > 0 && despues->texto.size() > maxLength())) {
        refuse();
        return false;
    }
    selectAll();
    selText(despues->texto);
    selStart(despues->inicio);
    punto_ = despues->punto;
    cortado_ = -1;
    falta_ = false;
    return true;
}

bool edText::keyDown(windows::Key key)
{
    resaltar(false);
    if (key == windows::Key::Enter && EnterAsTab()) {
        focusNext();
        return true;
    }
    // Shift alone changes nothing: some keyboards have no digits without it.
    if (key != windows::Key::Other) {
        cortado_ = -1;
        falta_ = false;
    }
    const bool atras = key == windows::Key::Backspace;
    if (tipoDato_ != edtNumero || (!atras && key != windows::Key::Delete))
        return false;
    const auto despues = borrar(filtroNumero(), edicion(), atras);
    if (despues && despues->texto == text())
        selStart(despues->inicio);
    else
        cambiar(despues);
    return true;
}

} // namespace interface
