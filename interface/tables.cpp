#include "interface/clsAgenteInterface.h"
#include "platform/core/steps.h"
#include "services/clsTipoPublico.h"

#include <QScopedValueRollback>

namespace interface {

using services::clsDefGridItem;
using services::clsRegistro;
using services::DefGrid;

namespace {

QStringList celdas(const DefGrid &defGrid, const clsRegistro &registro, int posicion)
{
    QStringList textos;
    for (const clsDefGridItem &columna : defGrid) {
        if (columna.booCabecera)
            continue;
        if (columna.booIndice)
            textos.append(QString::number(posicion));
        else if (core::blank(columna.strOrigenDato))
            textos.append(QString());
        else if (columna.objTipoDato && columna.objTipoDato->booBooleano()) // as on paper
            textos.append(registro.booValor(columna.strOrigenDato) ? "X" : "");
        else if (columna.objTipoDato)
            textos.append(
                columna.objTipoDato->strXtoPValor(registro.strXValor(columna.strOrigenDato)));
        else
            throw core::Error(core::Error::NoObject, {}, columna.strOrigenDato);
    }
    return textos;
}

std::vector<windows::Row> filas(const DefGrid &defGrid, const services::clsListaRegistros &lista,
                                const QString &strClave = {})
{
    std::vector<windows::Row> todas;
    for (const auto &registro : lista)
        todas.push_back({celdas(defGrid, *registro, static_cast<int>(todas.size()) + 1),
                         strClave.isEmpty() ? QString() : registro->strXValor(strClave)});
    return todas;
}

const DefGrid &columnas(const services::clsDefPantalla &defPantalla, const windows::Table &grid)
{
    const auto found = defPantalla.objDefGrid(grid.name() + QString::number(grid.index()));
    return found ? *found : throw core::Error(core::Error::NoObject, {}, grid.name());
}

core::Steps pasos(const QString &operacion)
{
    return core::Steps("[AgenteInterface] : " + operacion, core::Steps::Box::Numbered);
}

} // namespace

void clsAgenteInterface::ItfConfigurarGrid(windows::Table &grid, const DefGrid &defGrid)
{
    std::vector<windows::Column> todas;
    for (const clsDefGridItem &columna : defGrid) {
        if (columna.booCabecera)
            continue;
        const bool numero = columna.objTipoDato && columna.objTipoDato->booNumerico();
        todas.push_back({columna.strEtiqueta, static_cast<double>(columna.lngAncho),
                         numero ? windows::Align::Right : windows::Align::Left,
                         columna.strOrigenDato});
    }
    grid.columns(std::move(todas));
}

void clsAgenteInterface::ItfListaDeMemoriaAGrid1(windows::Table &grid, const DefGrid &defGrid,
                                                 const services::clsListaRegistros *lista)
{
    if (llenandoGrid_ || !lista)
        return;
    const QScopedValueRollback guard(llenandoGrid_, true);
    pasos("ListaDeMemoriaAGrid").run([&] {
        grid.rows(filas(defGrid, *lista));
        grid.select(std::min(1, grid.count()));
    });
}

void clsAgenteInterface::ItfListaDeMemoriaAGrid(windows::Table &grid,
                                                const services::clsDefPantalla &defPantalla,
                                                const services::clsListaRegistros *lista)
{
    pasos("ListaDeMemoriaAGrid").run([&] {
        ItfListaDeMemoriaAGrid1(grid, columnas(defPantalla, grid), lista);
    });
}

void clsAgenteInterface::ItfRegistroSetAGrid(windows::Table &grid,
                                             const services::clsDefPantalla &defPantalla,
                                             services::clsRegistroSet *registroSet)
{
    pasos("RegistroSetAGrid").run([&] {
        ItfRegistroSetAGrid(grid, columnas(defPantalla, grid), registroSet);
    });
}

void clsAgenteInterface::ItfRegistroSetAGrid(windows::Table &grid, const DefGrid &defGrid,
                                             services::clsRegistroSet *registroSet)
{
    if (llenandoGrid_ || !registroSet)
        return;
    const QScopedValueRollback guard(llenandoGrid_, true);
    pasos("RegistroSetAGrid").run([&] {
        ItfConfigurarGrid(grid, defGrid);
        std::vector<windows::Row> todas;
        for (; !registroSet->Eof(); registroSet->MoveNext())
            todas.push_back(
                {celdas(defGrid, *registroSet->objRegistro(), registroSet->lngCurrentReg())});
        grid.rows(std::move(todas));
        grid.select(std::min(1, grid.count()));
    });
    registroSet->Cerrar();
}

void clsAgenteInterface::ItfListaDeMemoriaAListView(windows::Table &listView,
                                                    const DefGrid &defListView,
                                                    const services::clsListaRegistros *lista,
                                                    const QString &strClave)
{
    if (llenandoLista_ || !lista)
        return;
    const QScopedValueRollback guard(llenandoLista_, true);
    pasos("ListaDeMemoriaAListView").run([&] {
        listView.rows(filas(defListView, *lista, strClave));
    });
}

} // namespace interface
