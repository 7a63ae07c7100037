#include "main/pages/boundaryDeclaracion.h"

#include "main/pages/PlantillaPagina.h"
#include "main/pages/table.h"
#include "models/registry.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"

#include <QScopeGuard>

namespace pages {

using services::clsRegistro;

namespace {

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
            if (!entero)
                entregas.push_back(
                    {nombre, vivo(nombre)->objCopia(),
                     [=](const clsRegistro &copia) { vivo(nombre)->AsignarValores(copia); }});
        }
        for (const QString &nombre : vivos)
            entregas.push_back({nombre, vivo(nombre)});
        for (int posicion = 1; colRegistros && posicion <= colRegistros->count(); ++posicion)
            entregas.push_back({colRegistros->key(posicion), (*colRegistros)[posicion]});
        abrir(strDefPantalla, entregas);
    });
}

void boundaryDeclaracion::abrir(const QString &strPantalla, const std::vector<Entrega> &entregas)
{
    if (!abiertas_.insert(strPantalla).second)
        return;
    const auto cerrada = qScopeGuard([&] { abiertas_.erase(strPantalla); });
    PlantillaPagina pagina(program_, strPantalla);
    for (const Entrega &entrega : entregas)
        pagina.AgregarRegistro(entrega.registro, entrega.strClave);
    pagina.show();
    if (pagina.wait() != windows::espAceptado)
        return;
    core::Steps steps("Mantener Pantalla");
    for (const Entrega &entrega : entregas)
        if (entrega.devolver)
            steps.run([&] { entrega.devolver(*entrega.registro); });
}

} // namespace pages
