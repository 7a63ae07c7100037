#include "main/catalogue/clsListaDeclaraciones.h"

#include "general/KVG_COMUN.h"
#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/catalogue/frmUT_Informe.h"
#include "main/program/Mainbas.h"
#include "main/program/menus.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"
#include "platform/windows/menu.h"
#include "platform/windows/pointer.h"
#include "platform/windows/table.h"

namespace catalogue {

using windows::MenuEntry;

namespace {

const QString LISTA = QStringLiteral("LISTA_DECLARACIONES");

// The entries of the menu.
enum { Abrir = 1, Propiedades, Borrar, OrdenarPor, Separador, Importar, Exportar };

} // namespace

clsListaDeclaraciones::clsListaDeclaraciones(program::Mainbas &programa,
                                             clsGestorDeclaraciones &gestor, windows::Form &form,
                                             const QString &strPantalla)
    : programa_(programa), gestor_(gestor), form_(form), strPantalla_(strPantalla),
      lngColumna_(core::toInt32(
          core::leadingNumber(programa.ficheroINI().value(strPantalla, "OrdenCampo", "2"))))
{
    auto &lista = form.area().add<windows::Table>("lsv", 0, {.grow = true});
    lista.onOpen = [this] { onAbrir(); };
    lista.onColumnClick = [this](int columna) { Ordenar(columna); };
    lista.onContextMenu = [this] { MostrarMenu(); };
}

void clsListaDeclaraciones::Cargar(const QString &strFichero)
{
    programa_.objAgenteInterface().ItfConfigurarPantalla(
        form_, *programa_.objServApp().objGetDefPantalla(strPantalla_));
    tabla().columnWhole(1); // the company's number, by which returns of one name are told apart
    CrearMenu();
    Actualizar(strFichero);
}

windows::Table &clsListaDeclaraciones::tabla() const
{
    return form_.control<windows::Table>("lsv");
}

void clsListaDeclaraciones::CrearMenu()
{
    MenuEntry &menu = form_.addMenu("mnuPopUpMenu");
    menu.visible(false);
    program::AgregarEntradas(programa_, menu, LISTA, "mnuPU");
    program::ConfigurarMenu(programa_, form_, LISTA);
    form_.control<MenuEntry>("mnuPU", Abrir).onClick = [this] { onAbrir(); };
    form_.control<MenuEntry>("mnuPU", Propiedades).onClick = [this] { MostrarPropiedades(); };
    auto &orden = form_.control<MenuEntry>("mnuPU", OrdenarPor);
    for (int columna = 1; columna <= tabla().columnCount(); ++columna)
        orden.add("mnuOP", columna, tabla().column(columna).title).onClick = [this, columna] {
            Ordenar(columna);
        };
}

void clsListaDeclaraciones::MostrarMenu()
{
    const qsizetype seleccionadas = colFicherosSeleccionados().size();
    for (const int entrada : {Abrir, Propiedades})
        form_.control("mnuPU", entrada).enabled(seleccionadas == 1);
    for (const int entrada : {Borrar, Exportar})
        form_.control("mnuPU", entrada).enabled(seleccionadas > 0);
    tabla().popUp(form_.control<MenuEntry>("mnuPopUpMenu"));
}

void clsListaDeclaraciones::Actualizar(const QString &strFichero)
{
    const windows::WaitPointer espera;
    gestor_.Refresh();
    const services::clsListaRegistros &declaraciones = gestor_.lstDeclaraciones();
    lista_ = std::make_shared<services::clsListaRegistros>(declaraciones.objDefinicion());
    lista_->AsignarValores(declaraciones);
    Mostrar(strFichero);
}

void clsListaDeclaraciones::Mostrar(const QString &strFichero)
{
    // The settings may name a column that does not exist.
    if (lngColumna_ >= 1 && lngColumna_ <= tabla().columnCount()) {
        for (int columna = 1; columna <= tabla().columnCount(); ++columna)
            form_.control<MenuEntry>("mnuOP", columna).checked(columna == lngColumna_);
        tabla().mark(lngColumna_, false);
        lista_->Ordenar(tabla().column(lngColumna_).key);
    }
    programa_.objAgenteInterface().ItfListaDeMemoriaAListView(
        tabla(), *programa_.objServApp().objGetDefListView(LISTA), lista_.get(), "FICHERO");
    if (!strFichero.isEmpty())
        tabla().select(tabla().find(strFichero));
}

void clsListaDeclaraciones::Ordenar(int lngColumna)
{
    lngColumna_ = lngColumna;
    Mostrar(colFicherosSeleccionados().value(0));
    const core::IniFile &ajustes = programa_.ficheroINI();
    ajustes.write(strPantalla_, "OrdenCampo", QString::number(lngColumna));
    // Stays as it is: the list has one direction.
    ajustes.write(strPantalla_, "OrdenTipo", ajustes.value(strPantalla_, "OrdenTipo", "A"));
}

QStringList clsListaDeclaraciones::colFicherosSeleccionados() const
{
    QStringList ficheros;
    for (const int fila : tabla().selectedRows())
        ficheros.append(tabla().row(fila).key);
    return ficheros;
}

std::shared_ptr<services::clsRegistro>
clsListaDeclaraciones::objSeleccionada(const QString &strMensajeVarias) const
{
    const QStringList ficheros = colFicherosSeleccionados();
    if (ficheros.size() == 1)
        return gestor_.objDeclaracion(ficheros[0]);
    core::notices().inform(
        form_.caption(),
        programa_.strMensaje("DECLARACIONES", ficheros.isEmpty() ? "5" : strMensajeVarias));
    tabla().focus();
    return nullptr;
}

QString clsListaDeclaraciones::strFicheroVecino() const
{
    const std::vector<int> filas = tabla().selectedRows();
    if (filas.empty())
        return {};
    const int vecina = filas.back() < tabla().count() ? filas.back() + 1 : filas.front() - 1;
    return vecina < 1 ? QString() : tabla().row(vecina).key;
}

void clsListaDeclaraciones::MostrarPropiedades()
{
    const auto declaracion = objSeleccionada("7");
    if (!declaracion)
        return;
    frmUT_Informe informe;
    informe.strTitulo = form_.control("mnuPU", Propiedades).caption().remove('&');
    // Its texts are those of the current language.
    const auto definicion = programa_.objServApp().objGetDefRegistro("CABECERA_DECLARACION");
    for (const auto &item : *definicion)
        informe.AddMensaje(general::strJustificar(item.strDescripcion, 31, 11, 40) + " : " +
                           declaracion->strXValor(item.strNombre));
    informe.show();
    informe.wait();
}

} // namespace catalogue
