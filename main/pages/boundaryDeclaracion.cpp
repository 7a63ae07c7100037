#include "main/pages/boundaryDeclaracion.h"

#include "main/pages/PlantillaLista.h"
#include "main/pages/table.h"
#include "models/pagemodels.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "services/clsDefRegistro.h"

#include <QScopeGuard>

namespace pages {

using services::clsListaRegistros;
using services::clsRegistro;

namespace {

// The row may have moved since. One that is gone comes back at the end.
void sustituir(clsListaRegistros &lista, const std::shared_ptr<clsRegistro> &fila,
               const std::shared_ptr<clsRegistro> &nueva)
{
    const auto encontrada = std::find(lista.begin(), lista.end(), fila);
    const int posicion = static_cast<int>(encontrada - lista.begin()) + 1;
    if (encontrada != lista.end())
        lista.intRemove(posicion);
    lista.intAddRegistro(posicion, nueva);
}

void faltaAcceso(const QString &strPantalla)
{
    core::notices().plain(
        core::inLanguage("Falta por definir el acceso a: ", "Oraindik ez dago hona sartzerik: ") +
        strPantalla);
}

} // namespace

void boundaryDeclaracion::Ejecutar(const Accion &accion)
{
    if (accion.TipoAccion == accPagina || accion.TipoAccion == accGananciasPatr)
        PanMantenimiento(accion.strAccion, accion.colRegistros);
    else if (accion.TipoAccion == accFila)
        PanMantenimientoLista(accion.strAccion, accion.intIndex, accion.strParametros);
    else
        faltaAcceso(accion.strAccion);
}

void boundaryDeclaracion::PanMantenimiento(const QString &strDefPantalla,
                                           const models::Registros *colRegistros)
{
    core::Steps("Mantener Pantalla").run([&] {
        const auto defPantalla = program_.objServApp().objGetDefPantalla(strDefPantalla);
        if (!defPantalla->booPagina || !models::modelo(strDefPantalla)) {
            faltaAcceso(strDefPantalla);
            return;
        }
        const auto vivo = [this](const QString &nombre) {
            return program_.objControlMain().Decla()->objRegistro(nombre);
        };
        const std::vector<QString> &vivos = pageRow(strDefPantalla).live;
        std::vector<Entrega> entregas;
        for (const QString &nombre : defPantalla->colRegistros) {
            const bool entero = (colRegistros && colRegistros->contains(nombre)) ||
                                std::find(vivos.begin(), vivos.end(), nombre) != vivos.end();
            if (entero)
                continue;
            const auto copia = vivo(nombre)->objCopia();
            entregas.push_back({nombre, copia, [=] { vivo(nombre)->AsignarValores(*copia); }});
        }
        for (const QString &nombre : vivos)
            entregas.push_back({nombre, vivo(nombre)});
        for (int posicion = 1; colRegistros && posicion <= colRegistros->count(); ++posicion)
            entregas.push_back({colRegistros->key(posicion), (*colRegistros)[posicion]});
        abrir(strDefPantalla, entregas);
    });
}

void boundaryDeclaracion::PanMantenimientoLista(const QString &strDefPantalla, int intIndex,
                                                const QString &strClaveInsercion)
{
    core::Steps("Mantener Pantalla").run([&] {
        if (!models::modelo(strDefPantalla)) {
            faltaAcceso(strDefPantalla);
            return;
        }
        const auto defPantalla = program_.objServApp().objGetDefPantalla(strDefPantalla);
        std::vector<Entrega> entregas;
        for (const QString &lista : defPantalla->colRegistros)
            entregas.push_back(fila(lista, intIndex, strClaveInsercion));
        // It stands before its list.
        abrir(strDefPantalla, entregas, windows::Form::Kind::Dialog);
    });
}

boundaryDeclaracion::Entrega boundaryDeclaracion::fila(const QString &strLista, int intIndex,
                                                       const QString &strClaveInsercion)
{
    const auto lista = program_.objControlMain().Decla()->objLista(strLista);
    const QString nombre = lista->objDefinicion()->strNombre();
    if (intIndex == 0) {
        const auto nueva = lista->objDefinicion()->objCrearRegistro();
        nueva->strValor("CLAVE_INSERCION", strClaveInsercion);
        return {nombre, nueva, [=] { lista->intAddRegistro(0, nueva); }};
    }
    const auto fila = lista->objRegistro(intIndex);
    if (!fila)
        throw core::Error(core::Error::InvalidCall);
    const auto copia = fila->objCopia();
    return {nombre, copia, [=] { sustituir(*lista, fila, copia); }};
}

void boundaryDeclaracion::abrir(const QString &strPantalla, const std::vector<Entrega> &entregas,
                                windows::Form::Kind kind)
{
    if (!abiertas_.insert(strPantalla).second)
        return;
    const auto cerrada = qScopeGuard([&] { abiertas_.erase(strPantalla); });
    const auto pagina = pageRow(strPantalla).row.isEmpty()
                            ? std::make_unique<PlantillaPagina>(program_, strPantalla, kind)
                            : std::make_unique<PlantillaLista>(program_, strPantalla);
    for (const Entrega &entrega : entregas)
        pagina->AgregarRegistro(entrega.registro, entrega.strClave);
    pagina->show();
    if (pagina->wait() != windows::espAceptado)
        return;
    core::Steps steps("Mantener Pantalla");
    for (const Entrega &entrega : entregas)
        if (entrega.devolver)
            steps.run(entrega.devolver);
}

} // namespace pages
