#include "main/pages/ListaFilas.h"

#include "main/pages/PlantillaPagina.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"

#include <QScopeGuard>

namespace pages {

using services::clsListaRegistros;

ListaFilas::ListaFilas(PlantillaPagina &pagina, const services::clsDefPantaItem &lista)
    : pagina_(pagina), item_(lista)
{
    tabla().onSelect = [this] { fila_ = tabla().selected(); };
    tabla().onColumnClick = [this](int columna) { ordenar(columna); };
    tabla().onContextMenu = [this] { menu(); };
    // Persons and companies of one name are told apart by their numbers.
    for (int columna = 1; columna <= tabla().columnCount(); ++columna)
        if (const QString &dato = tabla().column(columna).key; dato == u"NIF" || dato == u"CIF")
            tabla().columnWhole(columna);
}

windows::Table &ListaFilas::tabla() const
{
    return pagina_.control<windows::Table>(item_);
}

std::shared_ptr<clsListaRegistros> ListaFilas::filas() const
{
    return pagina_.registro(item_.strAsociado).objSubLista(item_.strOrigenDato);
}

void ListaFilas::boton(const QString &strComando, windows::Button &boton)
{
    ofrecer(boton);
    if (strComando == u"NUEVO") {
        boton.onClick = [this] { nueva(); };
        return;
    }
    deUnaFila_.push_back(&boton);
    const bool cambia = strComando == u"MODIFICAR";
    boton.onClick = [this, cambia] { cambia ? modificar() : borrar(); };
    (cambia ? tabla().onOpen : tabla().onDelete) = boton.onClick;
}

void ListaFilas::mostrar()
{
    const int cuantas = tabla().count();
    fila_ = std::clamp(fila_, std::min(1, cuantas), cuantas);
    tabla().select(fila_);
    for (windows::Button *boton : deUnaFila_)
        boton->enabled(cuantas > 0);
}

void ListaFilas::actualizar()
{
    pagina_.Calcular();
    pagina_.Mem_Pan();
    focus();
}

void ListaFilas::nueva()
{
    core::Steps("CMD_CLICK").run([&] {
        pagina_.Guardar();
        focus();
        if (pagina_.hook().adding(pagina_, item_))
            editar(0);
    });
}

void ListaFilas::modificar()
{
    core::Steps("CMD_CLICK").run([&] {
        pagina_.Guardar();
        if (const int fila = tabla().selected())
            editar(fila);
    });
}

void ListaFilas::editar(int fila)
{
    const int antes = intCount();
    pagina_.program().Ejecutar({.strAccion = item_.strPantalla,
                                .TipoAccion = accFila,
                                .lista = filas(),
                                .intIndex = fila,
                                .colRegistros = &pagina_.colRegistros()});
    if (intCount() > antes)
        fila_ = intCount();
    actualizar();
}

QString ListaFilas::strFila(int fila) const
{
    const auto registro = filas()->objRegistro(fila);
    const QString suyo = pagina_.hook().named(pagina_, item_, *registro);
    return suyo.isEmpty() ? models::PageContext::nombreFila(*registro, item_.strArgumento) : suyo;
}

void ListaFilas::borrar()
{
    core::Steps("CMD_CLICK").run([&] {
        pagina_.Guardar();
        const int fila = tabla().selected();
        if (fila == 0)
            return;
        focus();
        const auto mensaje = [this](const QString &codigo) {
            return pagina_.program().objServApp().strMensaje("BORRAR", codigo);
        };
        const QString pregunta = mensaje("1") + "\n\n => " + strFila(fila) + "\n\n" + mensaje("2");
        if (core::notices().show({pagina_.caption(), pregunta, core::Icon::Question,
                                  core::Buttons::YesNo, core::Answer::Yes}) != core::Answer::Yes)
            return;
        filas()->intRemove(fila);
        actualizar();
        pagina_.program().Guardar();
    });
}

void ListaFilas::ordenar(int columna)
{
    core::Steps("lsv_ColumnClick").run([&] {
        const auto lista = filas();
        const auto elegida = lista->objRegistro(fila_);
        descendente_ = columna == columna_ && !descendente_;
        columna_ = columna;
        lista->Ordenar(tabla().column(columna).key, descendente_);
        tabla().mark(columna, descendente_);
        fila_ =
            static_cast<int>(std::find(lista->begin(), lista->end(), elegida) - lista->begin()) + 1;
        pagina_.Mem_Pan();
    });
}

void ListaFilas::menu()
{
    core::Steps("").run([&] {
        windows::MenuEntry &menu = pagina_.addMenu("mnuOpciones");
        const auto quitar = qScopeGuard([&] { pagina_.removeMenu(menu); });
        menu.visible(false);
        int posicion = 0;
        windows::Button *elegido = nullptr;
        for (windows::Button *boton : botones_) {
            windows::MenuEntry &opcion = menu.add("mnuPU", posicion++, boton->caption());
            opcion.enabled(boton->enabled());
            opcion.onClick = [&elegido, boton] { elegido = boton; };
        }
        if (tabla().popUp(menu) && elegido)
            elegido->click();
    });
}

void ListaFilas::imprimir() const
{
    core::Steps("").run([&] {
        const auto columnas = pagina_.defPantalla().objDefListView(item_.strControl +
                                                                   QString::number(item_.intIndex));
        pagina_.program().objAgenteInterface().ItfImprimirListView(
            pagina_.caption(), {}, tabla(), *columnas, item_.booApaisado, item_.intPuntos, {},
            pagina_.program().objControlMain().Decla()->strTitular());
        focus();
    });
}

} // namespace pages
