#include "main/pages/boundaryDeclaracion.h"

#include "general/KVG_COMUN.h"
#include "main/pages/PlantillaLista.h"
#include "main/pages/table.h"
#include "models/deductions/kinds.h"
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

QString strClaveNueva(const clsListaRegistros &lista)
{
    QString clave;
    do
        clave = general::strClaveTemporal();
    while (lista.intBuscar("CLAVE_INSERCION", clave) > 0);
    return clave;
}

// A page of a list has nothing else to do: its buttons are those of the list.
bool esDeLista(const services::clsDefPantalla &defPantalla)
{
    bool lista = false;
    for (const services::clsDefPantaItem &item : defPantalla) {
        if (item.booEsDeLista())
            return false;
        lista = lista || (item.booEsListView() && !item.strPantalla.isEmpty());
    }
    return lista;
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
        PanMantenimientoLista(accion);
    else if (accion.TipoAccion == accDeducciones)
        PanDeduccion(accion);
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
        std::vector<Entrega> entregas;
        for (const QString &nombre : defPantalla->colRegistros) {
            if (colRegistros && colRegistros->contains(nombre))
                continue;
            const auto copia = vivo(nombre)->objCopia();
            entregas.push_back({nombre, copia, [=] { vivo(nombre)->AsignarValores(*copia); }});
        }
        for (int posicion = 1; colRegistros && posicion <= colRegistros->count(); ++posicion)
            entregas.push_back({colRegistros->key(posicion), (*colRegistros)[posicion]});
        abrir(strDefPantalla, entregas);
    });
}

void boundaryDeclaracion::PanMantenimientoLista(const Accion &accion)
{
    core::Steps("Mantener Pantalla").run([&] {
        if (!models::modelo(accion.strAccion)) {
            faltaAcceso(accion.strAccion);
            return;
        }
        std::vector<Entrega> entregas = {fila(accion.lista, accion.intIndex)};
        for (int posicion = 1; accion.colRegistros && posicion <= accion.colRegistros->count();
             ++posicion)
            entregas.push_back(
                {accion.colRegistros->key(posicion), (*accion.colRegistros)[posicion]});
        // It stands before its list.
        abrir(accion.strAccion, entregas, windows::Form::Kind::Dialog);
    });
}

void boundaryDeclaracion::PanDeduccion(const Accion &accion)
{
    core::Steps("Mantener Pantalla").run([&] {
        const models::Registros suyos = models::deductionRecords(
            *program_.objControlMain().Decla(), accion.strDeduccion, accion.booDiferimiento);
        std::vector<Entrega> entregas;
        for (const models::Registros *registros : {&suyos, accion.colRegistros})
            for (int posicion = 1; registros && posicion <= registros->count(); ++posicion)
                entregas.push_back({registros->key(posicion), (*registros)[posicion]});
        abrir(accion.strAccion, entregas);
    });
}

boundaryDeclaracion::Entrega
boundaryDeclaracion::fila(const std::shared_ptr<clsListaRegistros> &lista, int intIndex)
{
    const QString nombre = lista->objDefinicion()->strNombre();
    if (intIndex == 0) {
        const auto nueva = lista->objDefinicion()->objCrearRegistro();
        nueva->strValor("CLAVE_INSERCION", strClaveNueva(*lista));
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
    const bool lista = esDeLista(*program_.objServApp().objGetDefPantalla(strPantalla));
    const auto pagina = lista ? std::make_unique<PlantillaLista>(program_, strPantalla)
                              : std::make_unique<PlantillaPagina>(program_, strPantalla, kind);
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
