#include "interface/FormTablaValores.h"

#include "platform/core/text.h"

#include <algorithm>

namespace interface {

using core::inLanguage;
using windows::Button;
using windows::OptionButton;

FormTablaValores::FormTablaValores(clsAgenteInterface &agente,
                                   std::shared_ptr<const services::DefGrid> colDefinicion,
                                   services::clsRegistroSet &valores)
    : Form("FormTablaValores", Kind::Dialog), agente_(agente),
      colDefinicion_(std::move(colDefinicion)), valores_(valores)
{
}

void FormTablaValores::load()
{
    size(90, 34);
    grid_ = &area().add<windows::Table>("grdTablaValores", 0, {.grow = true});
    agente_.ItfRegistroSetAGrid(*grid_, *colDefinicion_, &valores_);
    grid_->onOpen = [this] { aceptar(); };
    // Else Enter would take a row that only begins alike.
    grid_->onMiss = [this] { grid_->select(0); };

    const auto orden = [this](int index, Columna columna, const QString &texto) {
        auto &opcion = area().add<OptionButton>("optOrden", index);
        opcion.caption(texto);
        opcion.chosen(index == 0);
        opcion.onClick = [this, columna](windows::By) { ordenar(columna); };
    };
    orden(0, Codigo, inLanguage("Ordenar por código", "Ordenatu kodearen arabera"));
    orden(1, Descripcion, inLanguage("Ordenar por descripción", "Ordenatu deskripzioaren arabera"));

    const auto boton = [this](const QString &nombre, const QString &texto) -> Button & {
        auto &nuevo = footer().add<Button>(nombre);
        nuevo.caption(texto);
        return nuevo;
    };
    footer().space();
    Button &imprimir = boton("cmdImprimir", inLanguage("&Imprimir listado", "I&nprimatu zerrenda"));
    imprimir.icon("printer");
    imprimir.onClick = [this] {
        agente_.ItfImprimirListView(caption(), {}, *grid_, *colDefinicion_, false, 10);
    };
    Button &ok = boton("cmdAceptar", inLanguage("&Aceptar", "&Onartu"));
    ok.onClick = [this] { aceptar(); };
    ok.answersEnter();
    ok.enabled(grid_->count() > 0);
    Button &cancelar = boton("cmdCancelar", inLanguage("&Cancelar", "&Utzi"));
    cancelar.onClick = [this] { close(windows::espCancelado); };
    cancelar.answersEscape();

    ordenar(Codigo);
    const Columna columna = booAsignarADescripcion() ? Descripcion : Codigo;
    grid_->searched(columna);
    const int fila = core::blank(strValor()) ? 0 : intBuscarValor(strValor(), columna);
    grid_->select(fila > 0 ? fila : std::min(1, grid_->count()));
}

int FormTablaValores::intBuscarValor(const QString &valor, Columna columna) const
{
    if (const int fila = grid_->search(valor))
        return fila;
    int siguiente = 0;
    for (int fila = 1; fila <= grid_->count(); ++fila) {
        const QString texto = grid_->cell(fila, columna);
        const core::TextLess antes;
        if (antes(valor, texto) &&
            (siguiente == 0 || antes(texto, grid_->cell(siguiente, columna))))
            siguiente = fila;
    }
    return siguiente;
}

void FormTablaValores::ordenar(Columna columna)
{
    grid_->sort(columna, false, windows::Table::Order::Numbers);
    grid_->select(grid_->selected());
}

void FormTablaValores::aceptar()
{
    const int fila = grid_->selected();
    if (fila == 0)
        return;
    strCodigo_ = grid_->cell(fila, Codigo);
    strDescripcion_ = grid_->cell(fila, Descripcion);
    close(windows::espAceptado);
}

} // namespace interface
