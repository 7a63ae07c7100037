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
    ultima_ = {};
    fechas_.clear();
}

// What only was there keeps its form, and the signs in it.
QString edText::strPValor() const
{
    return !booChanged_ ? mostrado_ : editando_ ? leido(text()) : text();
}

void edText::booChanged(bool cambiado)
{
    mostrado_ = strPValor();
    booChanged_ = cambiado;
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
        text(leido(escrito_));
}

bool edText::cabe(const QString &editado) const
{
    return maxLength() == 0 || sinSignos(filtroTexto(), editado).size() <= maxLength();
}

void edText::strPValor(const QString &texto)
{
    if (texto != strPValor())
        escrito_ = texto;
    mostrado_ = texto;
    booChanged_ = false;
    editando_ ? editar(texto) : mostrar(texto);
}

void edText::booDeSalida(bool salida)
{
    if (salida == booDeSalida_)
        return; // a mark stays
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
    booIncompleto(false);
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
    ultima_.corte = Corte::Ninguno;
    if (!resaltado_ || selLength() > 0)
        return;
    resaltar(false);
    if (SelOnFocus())
        selectAll();
}

void edText::leaving()
{
    const QString antes = text();
    if (booChanged_)
        escrito_ = antes;
    mostrar(strPValor());
    editando_ = false;
    booChanged_ = booChanged_ && text() != mostrado_;
    // A date that does not exist, a code that is not in the list, decimals of a whole number or
    // what found no room at the end are gone now. The field stays marked until the user is back:
    // who reads from paper misses a flash.
    const bool escrito = std::any_of(antes.begin(), antes.end(),
                                     [](QChar caracter) { return caracter.isLetterOrNumber(); });
    const bool perdido = tipoDato_ == edtNumero ? Decimales() == 0 && antes.contains(u',')
                                                : escrito && text().isEmpty();
    if (!perdido && !booIncompleto())
        return;
    booIncompleto(true);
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
    booChanged_ = true;
    TextBox::changed();
}

// What a key left open counts as long as the caret stays there.
Edicion edText::edicion() const
{
    Edicion ahora{text(), selStart(), selLength(), ultima_.punto};
    if (ahora.inicio == ultima_.inicio && ahora.longitud == ultima_.longitud)
        ahora.corte = ultima_.corte;
    return ahora;
}

// Nothing but keys has changed the date.
bool edText::sigue(const Edicion &ahora) const
{
    return !fechas_.empty() && fechas_.back().texto == ahora.texto &&
           fechas_.back().inicio == ahora.inicio && ahora.longitud == 0;
}

void edText::typed(QChar character)
{
    const Edicion antes = edicion();
    const bool tomado =
        cambiar(filtrar([&](const auto &filtro) { return teclear(filtro, antes, character); }));
    if (tipoDato_ == edtFecha) {
        if (!sigue(antes))
            fechas_ = {preparada(filtroFecha(), antes)};
        fechas_.push_back(tomado ? ultima_ : fechas_.back());
    }
    // Behind a sign that a date does not take, a digit may be right, as in "1/1/2.004", or not.
    const bool dudoso = tipoDato_ == edtFecha && cortada(antes);
    const bool deNuevo =
        (antes.longitud > 0 || antes.texto.isEmpty()) && antes.corte == Corte::Ninguno;
    if (character.isLetterOrNumber() && (!tomado || dudoso))
        booIncompleto(true);
    else if (tomado && deNuevo)
        booIncompleto(false);
    if (!tomado && !core::isDigit(character)) {
        ultima_ = antes;
        ultima_.corte = Corte::Signo;
    }
}

void edText::pasted(const QString &texto)
{
    booIncompleto(
        !cambiar(filtrar([&](const auto &filtro) { return pegar(filtro, edicion(), texto); })));
}

bool edText::cambiar(const std::optional<Edicion> &despues)
{
    resaltar(false);
    if (!despues || !cabe(despues->texto)) {
        refuse();
        return false;
    }
    if (tipoDato_ == edtTexto) {
        // At the caret, so that Ctrl+Z takes back at one go what was typed.
        selText(despues->texto.sliced(selStart(), despues->inicio - selStart()));
    } else {
        selectAll();
        selText(despues->texto);
        selStart(despues->inicio);
    }
    ultima_ = *despues;
    return true;
}

bool edText::keyDown(windows::Key key)
{
    resaltar(false);
    if (key == windows::Key::Enter && EnterAsTab()) {
        focusNext();
        return true;
    }
    // Shift alone changes nothing: some keyboards have no digits without it. Escape leaves a list,
    // which keeps what was typed.
    if (key != windows::Key::Other && key != windows::Key::Escape) {
        ultima_.corte = Corte::Ninguno;
        booIncompleto(false);
    }
    // The keys one by one would lead back over "1.500,00" from 1.500.000.
    if (key == windows::Key::Undo && tipoDato_ != edtTexto && objTipo()) {
        strPValor(QString(mostrado_));
        selectAll();
        return true;
    }
    const bool atras = key == windows::Key::Backspace;
    if (tipoDato_ == edtFecha && atras && selLength() == 0) {
        // What came with a key goes with it: the separator behind "15", the zero of "1/".
        if (fechas_.size() > 1 && sigue(edicion())) {
            fechas_.pop_back();
            return cambiar(fechas_.back());
        }
        // So does the separator of a date that was there, with the digit before it.
        if (text().first(selStart()).endsWith(filtroFecha().SeparadorFecha))
            selStart(selStart() - 1);
    }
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
