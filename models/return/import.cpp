#include "models/return/import.h"

#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "services/clsDefRegistro.h"

namespace models {

using services::clsListaRegistros;
using services::clsRegistro;

namespace {

// Every record of the return that a row of the table names: one, those of a list, or none.
std::vector<std::shared_ptr<clsRegistro>> sources(const entityDeclaracion &declaracion,
                                                  const QString &nombre)
{
    const auto &rutas = *declaracion.regDeclaracion()->objDefinicion()->colRuta();
    const auto ruta = rutas.find(nombre);
    if (ruta == rutas.end())
        return {};
    if (!ruta->second.back().booLista)
        return {declaracion.objRegistro(nombre)};
    const auto lista = declaracion.objLista(nombre);
    return {lista->begin(), lista->end()};
}

} // namespace

void loadImportData(entityDeclaracion &declaracion, const clsListaRegistros &tabla)
{
    if (tabla.intCount() == 0)
        return;
    const auto datos = tabla.objDefinicion()->objCrearListaRegistros();
    const int columnas = tabla.objDefinicion()->intCount();
    for (const auto &origen : tabla)
        for (const auto &registro : sources(declaracion, origen->strValor("NOMBRECURSOR"))) {
            const auto fila = datos->objAddRegistro();
            for (int j = 2; j <= columnas; ++j)
                if (const QString item = origen->strValor(j); !core::blank(item))
                    fila->strXValor(j, registro->strXValor(item));
        }
    declaracion.lrgTablaImportacion(tabla.objCopia());
    declaracion.lrgDatosImportacion(datos);
}

void copyImportData(entityDeclaracion &declaracion, clsRegistro &destino, int fila)
{
    const auto &tabla = declaracion.lrgTablaImportacion();
    const auto &datos = declaracion.lrgDatosImportacion();
    const QString nombre = destino.objDefinicion()->strNombre();
    const int origen = tabla ? tabla->intBuscar("NOMBRECURSOR", nombre) : 0;
    if (origen == 0 || !datos->objRegistro(fila))
        throw core::Error::keyNotFound(nombre);

    core::Steps steps("Volcado Datos Importación");
    for (int j = 2; j <= tabla->objDefinicion()->intCount(); ++j) {
        const QString item = tabla->strValor(origen, j);
        if (core::blank(item))
            continue;
        steps.run([&] {
            QString valor = datos->strXValor(fila, j);
            // Some records mark a non-resident with "1", others with "X" and everybody else with
            // "R".
            const bool marcado = valor == u"1" || valor == u"X";
            if (core::sameText(item, u"MARCA"))
                valor = marcado ? "1" : "";
            else if (core::sameText(item, u"MARCA_NO_RESI"))
                valor = marcado ? "X" : "R";
            destino.strXValor(item, valor);
        });
    }
}

} // namespace models
