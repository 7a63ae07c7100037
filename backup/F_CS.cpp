#include "backup/F_CS.h"

#include "platform/core/collation.h"

#include <algorithm>

namespace backup {

F_CS::F_CS(const QString &strNombre, Texto texto, std::vector<Declaracion> declaraciones)
    : Form(strNombre, Kind::Dialog), texto_(std::move(texto)),
      declaraciones_(std::move(declaraciones))
{
    // A company is looked for by its name.
    std::ranges::stable_sort(declaraciones_, [](const Declaracion &a, const Declaracion &b) {
        return core::compareSpanish(a.strNombre, b.strNombre) < 0;
    });
}

void F_CS::load()
{
    caption(texto_("T1"));
    size(110, 24);
    lista_ = &area().add<windows::Table>("lstListado", 0, {.grow = true});
    lista_->multiple(true);
    lista_->columns({{texto_("T2"), 15}, {texto_("T3")}, {texto_("T4"), 11}, {texto_("T5"), 20}});
    std::vector<windows::Row> filas;
    for (const Declaracion &declaracion : declaraciones_)
        filas.push_back({{declaracion.strNif, declaracion.strNombre, declaracion.strModelo,
                          declaracion.strFichero}});
    lista_->searched(2);
    lista_->rows(std::move(filas));
    lista_->onSelect = [this] { hacer_->enabled(lista_->selected() > 0); };

    auto &todos = footer().add<windows::Button>("cmdBoton", 2);
    todos.caption(texto_("T8"));
    todos.enabled(!declaraciones_.empty());
    todos.onClick = [this] {
        lista_->selectAll();
        hacer_->focus();
    };
    footer().space();
    hacer_ = &footer().add<windows::Button>("cmdBoton", 0);
    hacer_->caption(texto_("T6"));
    hacer_->enabled(false);
    hacer_->answersEnter();
    hacer_->onClick = [this] { Hacer(); };
    auto &salir = footer().add<windows::Button>("cmdBoton", 1);
    salir.caption(texto_("T7"));
    salir.answersEscape();
    salir.onClick = [this] { close(windows::espCancelado); };
}

void F_CS::Hacer()
{
    std::vector<Declaracion> elegidas;
    for (const int fila : lista_->selectedRows())
        elegidas.push_back(declaraciones_[static_cast<std::size_t>(fila - 1)]);
    onHacer(elegidas);
}

} // namespace backup
