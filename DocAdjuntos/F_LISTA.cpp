#include "DocAdjuntos/F_LISTA.h"

#include "services/clsServApp.h"

namespace DocAdjuntos {

void F_LISTA::load()
{
    size(124, 28);
    auto &lista = area().add<windows::Table>("lsv", 0, {.grow = true});
    const auto modificar = [this] {
        if (tabla().selected() > 0)
            close(windows::espAceptado);
    };
    lista.onOpen = modificar;
    const auto boton = [this](int indice, std::function<void()> hacer) {
        footer().add<windows::Button>("cmd", indice).onClick = std::move(hacer);
    };
    boton(0, [this] { Imprimir(); });
    boton(1, [this] {
        booPorNIF_ = !booPorNIF_;
        const int fila = tabla().selected();
        CargarLista(fila > 0 ? tabla().row(fila).key : QString());
    });
    footer().space();
    boton(2, modificar);
    boton(3, [this] { close(windows::espCancelado); });
    control<windows::Button>("cmd", 3).answersEscape();

    const auto pantalla = escrito_.objServApp().objGetDefPantalla(name());
    objAgenteInterface_.ItfConfigurarPantalla(*this, *pantalla);
    if (escrito_.datos().tipo != Escrito::Requerimiento) {
        const int requerimiento = lista.columnCount();
        lista.width(2, lista.width(2) + lista.width(requerimiento));
        lista.columnVisible(requerimiento, false);
    }
    caption(escrito_.objServApp().strMensaje("ESCRITOS",
                                             QString::number(escrito_.clase().intMensajeLista)));
    CargarLista();
}

int F_LISTA::lngSecuencia() const
{
    return tabla().row(tabla().selected()).key.toInt();
}

void F_LISTA::CargarLista(const QString &strSecuencia)
{
    services::clsServApp &objServApp = escrito_.objServApp();
    objAgenteInterface_.ItfListaDeMemoriaAListView(tabla(),
                                                   *objServApp.objGetDefListView("ESCRITOS_LST"),
                                                   escrito_.Lista(booPorNIF_).get(), "SECUENCIA");
    tabla().select(strSecuencia.isEmpty() ? std::min(1, tabla().count())
                                          : tabla().find(strSecuencia));
    control("cmd", 1).caption(objServApp.strMensaje("ESCRITOS", booPorNIF_ ? "4" : "3"));
    for (const int indice : {0, 1, 2})
        control("cmd", indice).enabled(tabla().count() > 0);
    (tabla().count() > 0 ? static_cast<windows::Control &>(tabla()) : control("cmd", 3)).focus();
}

void F_LISTA::Imprimir()
{
    services::clsServApp &objServApp = escrito_.objServApp();
    const QString strTotal =
        objServApp.strMensaje("ESCRITOS", QString::number(escrito_.clase().intMensajeLista + 1));
    objAgenteInterface_.ItfImprimirListView(
        caption(), strTotal + ' ' + QString::number(tabla().count()), tabla(),
        *objServApp.objGetDefListView("ESCRITOS_LST"), false, 7, {},
        escrito_.datos().strEjercicio + u' ' + escrito_.datos().contribuyente.strNIF);
}

} // namespace DocAdjuntos
