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
    punto_ = blanco_ = false;
}

QString edText::strPValor() const
{
    // What only was there keeps its form, and the signs in it.
    return editando_ && text() != mostrado_ ? leido(text()) : text();
}

QString edText::leido(const QString &editado) const
{
    const QString limpio = tipoDato_ == edtNumero
                               ? sinMiles(filtroNumero(), editado)
                               : core::trimmed(sinSignos(filtroTexto(), editado));
    return objTipo()->strEtoPValor(limpio, maxLength());
}

void edText::releer()
{
    if (objTipo() && cabe(escrito_))
        mostrar(leido(escrito_));
}

bool edText::cabe(const QString &editado) const
{
    return maxLength() == 0 || sinSignos(filtroTexto(), editado).size() <= maxLength();
}

void edText::strPValor(const QString &texto)
{
    mostrado_ = texto;
    if (texto != strPValor())
        escrito_ = texto;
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
    if (booChanged())
        escrito_ = antes;
    mostrar(strPValor());
    editando_ = false;
    if (text() == mostrado_)
        booChanged(false);
    // A date that does not exist, a code that is not in the list, decimals of a whole number or
    // what found no room at the end are gone now. The field stays marked until the user is back:
    // who reads from paper misses a flash.
    const bool escrito = std::any_of(antes.begin(), antes.end(),
                                     [](QChar caracter) { return caracter.isLetterOrNumber(); });
    const bool perdido = tipoDato_ == edtNumero ? Decimales() == 0 && antes.contains(u',')
                                                : escrito && text().isEmpty();
    booIncompleto(perdido || falta_);
    if (!booIncompleto())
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
    const bool tomado = tipoDato_ == edtTexto ? cambiar(teclear(filtroTexto(), antes, character))
                                              : teclearCifras(antes, character);
    // A zero behind the last decimal says nothing: "42,500" %. In an amount the comma may have been
    // meant as a point.
    const bool cero = tipoDato_ == edtNumero && !filtroNumero().Miles && character == u'0' &&
                      antes.texto.contains(u',') && antes.inicio == antes.texto.size();
    if (!tomado && !cero && character.isLetterOrNumber())
        falta_ = true;
    else if (tomado && antes.longitud > 0)
        falta_ = false;
}

// A sign or letter that the number does not take ends it: what is typed behind it must not join its
// digits. In a date it may be right, as in "1/1/2.004", or not: it is marked.
bool edText::teclearCifras(const Edicion &antes, QChar character)
{
    const bool numero = tipoDato_ == edtNumero;
    const bool detras = detrasDeCifra(antes);
    const bool aparte = detras && antes.inicio == cortado_;
    const bool tomado = cambiar(!numero  ? teclear(filtroFecha(), antes, character)
                                : aparte ? std::nullopt
                                         : teclear(filtroNumero(), antes, character));
    if (aparte && core::isDigit(character))
        falta_ = true;
    else if (detras && !core::isDigit(character) && (!tomado || (numero && character == u'-')))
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
    if (!despues || !cabe(despues->texto)) {
        refuse();
        return false;
    }
    selectAll();
    selText(despues->texto);
    selStart(despues->inicio);
    punto_ = despues->punto;
    blanco_ = despues->blanco;
    cortado_ = -1;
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
        blanco_ = falta_ = false;
    }
    // The keys one by one would lead back over "1.500,00" from 1.500.000.
    if (key == windows::Key::Undo && tipoDato_ != edtTexto && objTipo()) {
        editar(mostrado_);
        selectAll();
        return true;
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
