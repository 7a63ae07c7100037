#include "models/controlDeclaracion.h"

#include "models/return/entityDeclaracion.h"
#include "models/return/import.h"
#include "models/return/tables.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "services/clsServApp.h"

namespace models {

using services::clsListaRegistros;
using services::clsRegistro;

namespace {

const QString ACTIVIDAD = "ACTIVIDAD";

QString descripcion(const clsRegistro &calculo)
{
    QStringList lineas;
    for (const auto &[titulo, item] :
         {std::pair("Orden: ", "ORDEN"), std::pair("Modelo: ", "MODELO"),
          std::pair("Cálculo: ", "DEFCALCULO"), std::pair("Tipo: ", "TIPO"),
          std::pair("Tag01: ", "TAG01"), std::pair("Tag02: ", "TAG02")})
        lineas.append(titulo + ("'" + calculo.varValorItem(item).toText() + "'"));
    return lineas.join("\r\n");
}

} // namespace

controlDeclaracion::controlDeclaracion(services::clsServApp &objSApp)
    : objSApp_(&objSApp), controlDefRegistros_(objSApp), controlDeducciones_(objSApp)
{
}

bool controlDeclaracion::booCagarCalculos()
{
    core::Steps steps("Cargar Cálculos");
    steps.run([&] {
        auto orden = accessTo(*objSApp_, "CALCULO");
        orden.intClaveActiva(1);
        orden.lngValorClave("ORDEN", -1);
        orden.SQLOperador("ORDEN", services::SQLWhereDistinto);
        orden.booOrderBy("ORDEN", true);
        lstCalculos_ = installedRows(*objSApp_, orden);
        lstImportacion_ = installedRows(*objSApp_, accessTo(*objSApp_, "REG_IMPORTACION"));
        for (const auto &calculo : *lstCalculos_)
            if (!modelo(calculo->strValor("DEFCALCULO"))) {
                core::notices().inform(
                    "Cargar Cálculos",
                    "No se pudo crear el objeto correspondiente al siguiente cálculo: \r\n" +
                        descripcion(*calculo) +
                        "\r\nRevisar (función 'objObtenerObjeto' de la 'controlDeclaracion')");
                steps.fail();
            }
    });
    return steps.ok();
}

bool controlDeclaracion::booCalcular(entityDeclaracion &declaracion, clsValidacionInforme *informe,
                                     iActividad *actividad, const QString &strTitulo)
{
    core::Steps steps("Calcular Declaración");
    if (actividad) {
        actividad->strTituloInicial(objSApp_->strMensaje(ACTIVIDAD, strTitulo));
        actividad->strMensajeInicial(objSApp_->strMensaje(ACTIVIDAD, "5"));
        actividad->Mostrar();
    }
    steps.run([&] {
        if (!lstCalculos_)
            throw core::Error(core::Error::NoObject);
        for (const auto &calculo : *lstCalculos_) {
            // A row that cannot be judged is a failure of its own; the others run all the same.
            if (!steps.met([&] { return booCorresponde(declaracion, *calculo); }))
                continue;
            const QString cursor = calculo->strValor("DEFCALCULO");
            if (actividad)
                actividad->strMensaje(strPaso(cursor));
            if (!booAplicarApartado(declaracion, cursor, informe))
                steps.fail();
        }
    });
    // Its failure does not make the calculation wrong.
    core::Steps("Error").run([&] {
        if (lstImportacion_)
            loadImportData(declaracion, *lstImportacion_);
    });
    if (actividad)
        actividad->Descargar();
    return steps.ok();
}

bool controlDeclaracion::booCorresponde(entityDeclaracion &declaracion,
                                        const clsRegistro &calculo) const
{
    const QString modelo = core::upper(core::trimmed(calculo.strValor("MODELO")));
    if (modelo != u"COMUN" && modelo != declaracion.strModelo())
        return false;
    const QString tipo = calculo.strValor("TIPO");
    if (tipo.isEmpty())
        return true;
    const bool esPatrimonial = patrimonial().holds({declaracion, "REG_FIS"});
    if (tipo == u"PATRIMONIAL" || tipo == u"NO_PATRIMONIAL")
        return esPatrimonial == (tipo == u"PATRIMONIAL");
    core::notices().inform("Calcular", "Tipo de cálculo no procesable: '" + tipo +
                                           "' en el cálculo '" + calculo.strValor("DEFCALCULO") +
                                           "' del modelo '" + calculo.strValor("MODELO") + "'.");
    return false;
}

// What the waiting window says while a page is computed.
QString controlDeclaracion::strPaso(const QString &strCursor) const
{
    const auto definicion = objSApp_->objGetDefRegistro(strCursor);
    return definicion && !definicion->strDescripcion().isEmpty()
               ? definicion->strDescripcion()
               : objSApp_->strMensaje(ACTIVIDAD, "5");
}

bool controlDeclaracion::booAplicarApartado(entityDeclaracion &declaracion,
                                            const QString &strCursor, clsValidacionInforme *informe)
{
    const auto pagina = objObtenerObjeto(strCursor);
    if (!pagina)
        return false;
    core::Steps steps("booAplicarApartado");
    steps.run([&] {
        PageContext contexto(declaracion, strCursor, {}, informe);
        if (!pagina->booCalcular(contexto))
            steps.fail();
        if (informe && !pagina->booValidar(contexto))
            steps.fail();
    });
    return steps.ok();
}

std::shared_ptr<const iModeloPagina>
controlDeclaracion::objObtenerObjeto(const QString &strDefinicion) const
{
    auto pagina = modelo(strDefinicion);
    if (!pagina)
        core::notices().inform("Obtener Objeto",
                               "No se pudo cargar la clase '" + strDefinicion + "'");
    return pagina;
}

} // namespace models
