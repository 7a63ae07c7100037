#include "pgc/F_REL.h"

#include "pgc/ClsExpresion.h"
#include "platform/core/notices.h"
#include "platform/core/text.h"
#include "platform/windows/entrybox.h"

namespace pgc {

using windows::Label;

namespace {

enum Campo { cModelo = 2, cDescripcion, cPartida, cFormula };

} // namespace

void F_REL::load()
{
    windows::Panel &datos = area().grid();
    datos.card();
    int fila = 0;
    const auto etiqueta = [&](int index, const char *texto) -> Label & {
        auto &nueva = datos.add<Label>("lbl", index, {.row = fila});
        nueva.tag(texto);
        return nueva;
    };
    const auto fijo = [&](int index, const char *texto, const QString &valor) {
        etiqueta(index, texto);
        datos.add<Label>("Txt", index, {.row = fila++, .column = 1}).caption(valor);
    };
    const auto editable = [&](int index, const char *texto, const QString &valor) {
        Label &nombre = etiqueta(index, texto);
        auto &campo = datos.add<windows::EntryBox>("Txt", index, {.row = fila++, .column = 1});
        campo.maxLength(255);
        campo.width(90);
        campo.text(valor);
        nombre.names(campo);
    };
    fijo(cModelo, "L1", registro_.MODELO);
    fijo(cPartida, "L6", QString::number(registro_.PARTIDA));
    editable(cDescripcion, "L7", registro_.strDescripcion);
    editable(cFormula, "L8", registro_.CALCULO);
    auto &nota = area().add<Label>("lbl", 9);
    nota.tag("L5");
    nota.look(Label::Look::Italic);

    footer().space();
    auto &si = footer().add<windows::Button>("Cmd", 0);
    si.tag("L3");
    si.onClick = [this] { aceptar(); };
    auto &no = footer().add<windows::Button>("Cmd", 1);
    no.tag("L4");
    no.onClick = [this] { cancelar(); };
    no.answersEscape();
    mensajes_.CargarMensajes(*this, "F_REL", 2);
    campo(cFormula).focus();
}

bool F_REL::booCambios() const
{
    return campo(cDescripcion).text() != registro_.strDescripcion ||
           campo(cFormula).text() != registro_.CALCULO;
}

bool F_REL::booValidarDatos()
{
    const auto refuse = [this](int codigo, Campo index) {
        mensajes_.informar(codigo, "VAL");
        campo(index).focus();
        return false;
    };
    for (const Campo obligatorio : {cDescripcion, cFormula})
        if (core::blank(campo(obligatorio).text()))
            return refuse(1, obligatorio);
    ClsExpresion expresion(mensajes_);
    expresion.strCadena(campo(cFormula).text());
    return expresion.booCompilada() || refuse(3, cFormula);
}

void F_REL::aceptar()
{
    if (!booCambios()) {
        close(windows::espCancelado);
        return;
    }
    if (!booValidarDatos())
        return;
    registro_.strDescripcion = campo(cDescripcion).text();
    registro_.CALCULO = campo(cFormula).text();
    close(windows::espAceptado);
}

// What was changed is not lost without a question, also after it was refused.
void F_REL::cancelar()
{
    if (booCambios() &&
        core::notices().show({TITULO, mensajes_.strMensaje(3, "GLOBAL"), core::Icon::Question,
                              core::Buttons::YesNo, core::Answer::Yes}) == core::Answer::Yes)
        aceptar();
    else
        close(windows::espCancelado);
}

} // namespace pgc
