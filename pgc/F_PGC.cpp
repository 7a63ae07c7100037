/*
 * Shows the formulas of one form model in a table, and lets the user edit, evaluate, check and
 * print them. CargarGrid reads them into datos_, which the table, the selection and the printed
 * list share; a change of model or a stored edit runs it again. The window has two views, the
 * formulas and the results of a check, and EstablecerEstado switches the buttons, the Escape key
 * and the focus between them. Evaluation needs the balances behind partidas_; without them,
 * formulas can still be compiled.
 */
#include "pgc/F_PGC.h"

#include "pgc/ClsExpresion.h"
#include "pgc/F_REL.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/clsImpresionPA.h"
#include "platform/windows/pointer.h"

namespace pgc {

using windows::Align;
using windows::Button;
using windows::Label;
using windows::Panel;
using windows::Table;

namespace {

// Indexes of the "Cmd" buttons: load creates them under these, and EstablecerEstado finds them
// again by the same ones.
enum Boton { bModificar, bEvaluar, bComprobar, bCuentas, bSalir, bImprimir };

// Columns of the printed list, in characters.
constexpr int anchoDescripcion = 75;
constexpr int anchoPartida = 8;
constexpr int anchoFormula = 117;
// Counts lines of formulas; the four lines that cabecera prints come on top of them.
constexpr int lineasPagina = 60;

QString linea(const QString &descripcion, const QString &partida, const QString &formula)
{
    return core::fit(core::trimmed(descripcion), anchoDescripcion) +
           core::fit(partida, anchoPartida) + core::fit(formula, anchoFormula);
}

// What is too long for its column goes on in the next line.
QStringList lineas(const Formula &formula)
{
    // One character less than the column, so that a blank stays before the number.
    const QStringList descripcion = core::pieces(formula.strDescripcion, anchoDescripcion - 1);
    const QStringList calculo = core::pieces(formula.CALCULO, anchoFormula);
    QStringList todas;
    // Past its end a list gives an empty text, which pads the shorter column. The 1 keeps a line
    // for a formula with neither text.
    for (int n = 0; n < std::max({1, int(descripcion.size()), int(calculo.size())}); ++n)
        todas += linea(descripcion.value(n), n == 0 ? QString::number(formula.PARTIDA) : QString(),
                       calculo.value(n));
    return todas;
}

} // namespace

void F_PGC::load()
{
    size(190, 40);
    auto &titulo = header().add<Label>("lblTitulo");
    titulo.look(Label::Look::Title);
    titulo.tag("L10");

    auto &vistas = area().add<windows::Stack>("vistas", 0, {.grow = true});
    Panel &lista = vistas.add("framePGC");
    auto &tabla = lista.add<Table>("grdPGC", 0, {.grow = true});
    tabla.columns({{texto(2), 67}, {texto(3), 7, Align::Right}, {texto(4), 26}});
    tabla.keepEnds();
    tabla.onOpen = [this] { Modificar(); };
    Panel &pie = lista.row();
    pie.add<Label>("lbl").tag("L8");
    for (const auto &[index, modelo, codigo] :
         {std::tuple(0, "200", "L5"), std::tuple(1, "201", "L6")}) {
        auto &opcion = pie.add<windows::OptionButton>("optModelo", index);
        opcion.tag(codigo);
        // Chosen before onClick is set, so this first choice can't start CargarGrid while the
        // total and the buttons don't exist yet.
        opcion.chosen(strModelo_ == QLatin1StringView(modelo));
        opcion.onClick = [this, modelo](windows::By) {
            strModelo_ = modelo;
            CargarGrid();
        };
    }
    pie.space();
    pie.add<Label>("lbl", 1).tag("L9");
    pie.add<Label>("lblTotal").weight(windows::Control::Weight::Total);

    Panel &comprobacion = vistas.add("frameComprobar");
    for (const int index : {0, 1})
        comprobacion.add<Table>("lst", index, {.grow = true})
            .columns({{texto(3), 9, Align::Right},
                      {texto(index == 0 ? 24 : 25), 23, index == 0 ? Align::Right : Align::Left},
                      {texto(4), 68}});

    const auto boton = [this](const char *nombre, int index, const char *codigo,
                              void (F_PGC::*hacer)()) -> Button & {
        auto &nuevo = footer().add<Button>(nombre, index);
        nuevo.tag(codigo);
        nuevo.onClick = [this, hacer] {
            core::Steps(name() + ":click").run([&] { (this->*hacer)(); });
        };
        return nuevo;
    };
    boton("Cmd", bModificar, "L12", &F_PGC::Modificar);
    boton("Cmd", bEvaluar, "L23", &F_PGC::Evaluar).visible(partidas_);
    boton("Cmd", bComprobar, "L14", &F_PGC::Comprobar);
    boton("Cmd", bCuentas, "L11", &F_PGC::ListaPartidasConSigno);
    boton("Cmd", bImprimir, "L13", &F_PGC::ImprimirLista).icon("printer");
    footer().space();
    // This button and bSalir both end in salir, which decides by resultados_ what leaving means.
    boton("CmdVolver", 0, "L22", &F_PGC::salir);
    boton("Cmd", bSalir, "L15", &F_PGC::salir);

    mensajes_.CargarMensajes(*this, "F_PGC", 1);
    // Needs the controls built above, since it fills the table and the total and sets the buttons.
    CargarGrid();
}

// The formulas, or what a check of them found.
void F_PGC::EstablecerEstado(bool resultados)
{
    resultados_ = resultados;
    // false and true pick view 0 and view 1, in the order in which load added them.
    control<windows::Stack>("vistas").current(resultados);
    for (const int index : {bModificar, bComprobar, bCuentas, bImprimir, bSalir})
        control("Cmd", index).visible(!resultados);
    // Kept out of the loop above because it also depends on the balances.
    control("Cmd", bEvaluar).visible(!resultados && partidas_);
    // bCuentas is not in this list: its accounts come from formulas_, not from datos_.
    for (const int index : {bModificar, bEvaluar, bComprobar, bImprimir})
        control("Cmd", index).enabled(!datos_.empty());
    control("CmdVolver").visible(resultados);
    (resultados ? control<Button>("CmdVolver") : control<Button>("Cmd", bSalir)).answersEscape();
    (resultados ? lista(0) : grid()).focus();
}

void F_PGC::CargarGrid(int fila)
{
    const windows::WaitPointer espera;
    core::Steps("Cargar Grid").run([&] {
        // The rows are built in the order of datos_, and elegida relies on that to get from a row
        // to its formula.
        datos_ = formulas_.todas(strModelo_);
        std::vector<windows::Row> filas;
        for (const Formula &formula : datos_)
            filas.push_back(
                {{formula.strDescripcion, QString::number(formula.PARTIDA), formula.CALCULO}});
        grid().rows(std::move(filas));
        // A row past the end becomes the last one, and an empty table gives 0, which stands for no
        // row.
        grid().select(std::min(fila, grid().count()));
        control("lblTotal").caption(QString::number(datos_.size()));
    });
    EstablecerEstado(false);
}

const Formula *F_PGC::elegida() const
{
    // Rows count from 1, so row 3 is datos_[2]. The pointer holds until CargarGrid fills datos_
    // again.
    const int fila = grid().selected();
    return fila > 0 ? &datos_[fila - 1] : nullptr;
}

// The row changes only when the formula was stored.
void F_PGC::Modificar()
{
    const Formula *formula = elegida();
    if (!formula)
        return;
    F_REL dialogo(mensajes_, *formula);
    dialogo.show();
    if (dialogo.wait() != windows::espAceptado)
        return;
    // Taken before CargarGrid replaces the rows. It is a position, not a box number, so the same
    // place is selected after the reload.
    const int fila = grid().selected();
    if (core::Steps("Base de Datos").run([&] { formulas_.guardar(dialogo.registro()); }))
        CargarGrid(fila);
}

void F_PGC::Evaluar()
{
    const Formula *formula = elegida();
    if (!formula || !partidas_)
        return;
    ClsExpresion expresion(mensajes_);
    expresion.strCadena(formula->CALCULO);
    if (expresion.booCompilada())
        core::notices().inform(
            TITULO, core::spanishText(expresion.curEvaluarExpresion(*partidas_)) + " Euros");
    else
        core::notices().plain(texto(16));
}

void F_PGC::Comprobar()
{
    const windows::WaitPointer espera;
    std::vector<windows::Row> correctas, erroneas;
    ClsExpresion expresion(mensajes_);
    // Reads the formulas again instead of using datos_. One ClsExpresion serves the whole loop, as
    // strCadena clears what the formula before left.
    for (const Formula &formula : formulas_.todas(strModelo_)) {
        const QString partida = QString::number(formula.PARTIDA);
        expresion.strCadena(formula.CALCULO);
        if (!expresion.booCompilada()) {
            erroneas.push_back({{partida, texto(16), formula.CALCULO}});
            continue;
        }
        // Stays "0" without balances. Compiling decides which list a formula goes to; the amount
        // has no say in it.
        QString importe = "0";
        if (partidas_)
            importe = core::Steps(formula.CALCULO).value([&] {
                return core::spanishText(expresion.curEvaluarExpresion(*partidas_));
            });
        correctas.push_back({{partida, importe, formula.CALCULO}});
    }
    // Has to be read before erroneas is moved into its list.
    const bool todas = erroneas.empty();
    lista(0).rows(std::move(correctas));
    lista(1).rows(std::move(erroneas));
    for (const int index : {0, 1})
        lista(index).select(std::min(1, lista(index).count()));
    lista(1).visible(!todas);
    EstablecerEstado(true);
    mensajes_.informar(todas ? 18 : 17, "F_PGC");
}

void F_PGC::ListaPartidasConSigno()
{
    QStringList cuentas;
    for (const int cuenta : formulas_.cuentasConSigno(strModelo_))
        cuentas += QString::number(cuenta);
    if (cuentas.isEmpty())
        mensajes_.informar(28, "F_PGC");
    else
        core::notices().inform(TITULO, texto(27) + "\r\n" + cuentas.join(", "));
}

void F_PGC::ImprimirLista()
{
    const QString titulo = control("lblTitulo").caption();
    windows::clsImpresionPA impresion;
    impresion.strTitulo(titulo);
    impresion.ImpresionOnLine();
    impresion.OrientacionHorizontal();
    impresion.intTamañoLetra(7);
    // The title, orientation and letter size are set before the start. When it returns false, the
    // method ends without printing a line.
    if (!impresion.booIniciarImpresion())
        return;
    const windows::WaitPointer espera;
    const QString raya(anchoDescripcion + anchoPartida + anchoFormula, u'-');
    const auto cabecera = [&] {
        impresion.voidImprimirLinea(titulo, true);
        impresion.voidImprimirLinea(raya);
        impresion.voidImprimirLinea(linea(texto(2), texto(3), texto(4)));
        impresion.voidImprimirLinea(raya);
    };
    cabecera();
    // The first page starts at 1 and later ones at 0, so they take up to 59 and 60 lines of
    // formulas.
    qsizetype ocupadas = 1;
    for (const Formula &formula : datos_) {
        const QStringList todas = lineas(formula);
        // A formula is kept together: after 58 lines, one of two lines still fits, and one of
        // three opens a new page with its own heading.
        if (ocupadas + todas.size() > lineasPagina) {
            impresion.voidNuevaPagina();
            cabecera();
            ocupadas = 0;
        }
        ocupadas += todas.size();
        for (const QString &una : todas)
            impresion.voidImprimirLinea(una);
    }
    impresion.voidFinalizarImpresion();
}

void F_PGC::salir()
{
    // From the results this goes back to the formulas, without loading them again; from the
    // formulas it closes the window.
    if (resultados_)
        EstablecerEstado(false);
    else
        close(windows::espAceptado);
}

} // namespace pgc
