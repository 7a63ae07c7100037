#include "models/frame/context.h"
#include "models/return/clsControlDeducciones.h"
#include "models/return/entityDeclaracion.h"
#include "models/return/keys.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "services/clsDefRegistro.h"

#include <algorithm>

namespace models {

using core::Currency;
using services::clsListaRegistros;
using services::clsRegistro;

namespace {

// The amount from which a kind may be deducted, as the pages worked it out before. The groups of
// the compensation take it rounded.
Currency tope(const PageContext &contexto, const QString &strDeduccion, bool booDiferimiento)
{
    if (strDeduccion == u"COMPENSACION_BASES")
        return contexto.declaracion().objRegistro("COR_G")->curValor("BASE_IMP");
    // The groups are of patrimonial companies.
    static const std::map<QString, Item> grupos = {
        {"CBP_GR1", "LIQ_CUO_EFE_PATR.TOPE_TOTAL"},
        {"CBP_GR2", "GAN_PER_INF_PATR.GANANCIA"},
        {"CBP_GR3", "GAN_PER_SUP_PATR.GANANCIA"},
        {"CBP_GR4", "LIQ_CUO_EFE_PATR.BAS_IMP_GEN_PREV"}};
    if (const auto grupo = grupos.find(strDeduccion); grupo != grupos.end())
        return contexto.importe(grupo->second);
    if (contexto.holds(iicUno()))
        return 0;
    const auto &liquidacion =
        contexto.registro(contexto.holds(patrimonial()) ? "LIQ_CUO_EFE_PATR" : "LIQ_CUO_EFE_G");
    if (strDeduccion == u"DOBLE_IMPOSICION")
        return liquidacion.curValor("TOPE_DBL_IMP");

    // A deferral gets what the deduction with the same cap has left.
    const bool conLimite = strDeduccion == u"CON_LIMITE";
    const Currency total = liquidacion.curValor(conLimite ? "TOPE_DCL" : "TOPE_DSL");
    if (!booDiferimiento)
        return total;
    return total - contexto.declaracion()
                       .objRegistro(conLimite ? "DATOS_DCL" : "DATOS_DSL")
                       ->curValor("APLICADO");
}

Currency acumulado(const clsListaRegistros &lista, const QString &campo,
                   const QString &campoCondicion, const QString &valor, int ejercicio = 0)
{
    Currency suma;
    for (const auto &linea : lista)
        if (core::upper(core::trimmed(linea->strValor(campoCondicion))) == valor &&
            (ejercicio <= 0 || linea->lngValor("EJERCICIO") == ejercicio))
            suma += linea->curValor(campo);
    return suma;
}

// What the liquidation and the printed form need of a kind besides its totals.
void escribirResumen(const QString &strDeduccion, clsRegistro &maestro, const clsRegistro &datos,
                     const clsListaRegistros &lista, bool esPatrimonial)
{
    if (strDeduccion == u"DOBLE_IMPOSICION") {
        const auto concepto = [&](const QString &prefijo, const QString &strConcepto) {
            for (const QString importe : {"GENERADO", "APLICADO", "PENDIENTE"})
                maestro.curValor(prefijo + importe,
                                 acumulado(lista, importe, "CONCEPTO", strConcepto, TAX_YEAR));
        };
        concepto("IN_", esPatrimonial ? "DF02" : "DF01");
        concepto("INAL_", esPatrimonial ? "IF02" : "IF01");
        maestro.curValor("LIQ_INTERNA_APLICADO", acumulado(lista, "APLICADO", "TIPO", "I"));
        maestro.curValor("LIQ_INTERNACIONAL_APLICADO", acumulado(lista, "APLICADO", "TIPO", "N"));
    } else if (strDeduccion == u"CBP_GR1") {
        const Currency general =
            datos.impValor("APLICADO") - maestro.impValor("LIQ_APLICADO_ESPECIAL");
        maestro.impValor("LIQ_APLICADO_GENERAL", std::max(general, Currency()));
    } else if (strDeduccion == u"COMPENSACION_BASES" || strDeduccion.startsWith(u"CBP_")) {
        maestro.impValor("LIQ_APLICADO", datos.curValor("APLICADO"));
    }
}

// Writes what a line takes of the amount that is left, and what stays for later years.
void aplicar(clsRegistro &linea, bool automatico, Currency &resto)
{
    if (automatico) {
        linea.impValor("APLICADO", std::min(linea.impValor("GENERADO"), resto));
        resto -= linea.impValor("APLICADO");
    }
    linea.impValor("PENDIENTE",
                   std::max(linea.impValor("GENERADO") - linea.impValor("APLICADO"), Currency()));
}

void escribirTotales(clsRegistro &datos, const clsListaRegistros &lista)
{
    Currency generado, aplicado, pendiente, generadoActual, aplicadoActual;
    for (const auto &linea : lista) {
        generado += linea->curValor("GENERADO");
        aplicado += linea->curValor("APLICADO");
        pendiente += linea->curValor("PENDIENTE");
        if (linea->lngValor("EJERCICIO") == TAX_YEAR) {
            generadoActual += linea->curValor("GENERADO");
            aplicadoActual += linea->curValor("APLICADO");
        }
    }
    datos.curValor("GENERADO", generado);
    datos.curValor("APLICADO", aplicado);
    datos.curValor("PENDIENTE", pendiente);
    datos.curValor("GENERADO_EJ_ACTUAL", generadoActual);
    datos.curValor("APLICADO_EJ_ACTUAL", aplicadoActual);
    datos.curValor("GENERADO_EJ_ANTERIORES", generado - generadoActual);
    datos.curValor("APLICADO_EJ_ANTERIORES", aplicado - aplicadoActual);
}

} // namespace

bool clsControlDeducciones::booAutomatica(const clsRegistro &maestro)
{
    return core::upper(core::trimmed(maestro.strValor("APLICACION"))) == u"A";
}

bool clsControlDeducciones::booCalcular(const PageContext &contexto,
                                        const QString &strRegistro) const
{
    core::Steps steps("Calcular Deducción");
    steps.run([&] {
        clsRegistro &maestro = *contexto.declaracion().objRegistro(strRegistro);
        const Entrada &catalogo = entrada(maestro);
        const QString strDeduccion = catalogo.registro->strValor("DEDUCCION");
        const bool booDiferimiento = catalogo.registro->booValor("DIFERIMIENTO");
        clsRegistro &datos = *maestro.objSubRegistro(catalogo.registro->strValor("OBJ_DATOS"));
        const auto lineasDeclaradas = maestro.objSubLista(catalogo.registro->strValor("OBJ_LISTA"));
        const auto &lista = *lineasDeclaradas;
        const bool esPatrimonial = contexto.holds(patrimonial());

        Currency resto = std::max(tope(contexto, strDeduccion, booDiferimiento), Currency());
        datos.impValor("CUOTA", resto);
        // Patrimonial companies type what they deduct for double taxation. What the user said of
        // it before is there again when the regime was only tried.
        const bool automatico =
            booAutomatica(maestro) && (strDeduccion != u"DOBLE_IMPOSICION" || !esPatrimonial);
        // Only the compensation of bases has a limit of its own.
        if (automatico && maestro.objDefinicion()->booExisteItem("LIMITE"))
            if (const Currency limite = maestro.impValor("LIMITE"); limite > 0)
                resto = std::min(resto, limite);

        const auto lineas = enOrden(catalogo, lista);
        for (const auto &[orden, linea] : lineas) {
            describir(*linea, *catalogo.detalles[orden].concepto);
            aplicar(*linea, automatico, resto);
        }
        const int aplicadas = static_cast<int>(lineas.size());
        Aviso &aviso = avisos_[core::upper(strRegistro)];
        const Aviso ahora = {lineasDeclaradas, lista.intCount() - aplicadas};
        const bool nuevo = aviso.lista.lock() != lineasDeclaradas ||
                           aviso.intDesconocidas != ahora.intDesconocidas;
        aviso = ahora;
        if (ahora.intDesconocidas > 0) {
            if (nuevo)
                core::notices().inform(
                    strDeduccion + (booDiferimiento ? "-DIF" : "-DED"),
                    core::inLanguage(
                        "De las %1 deducciones consignadas, solo se pudieron aplicar %2.",
                        "Adierazitako %1 kenkarietatik %2 baino ezin izan dira aplikatu.")
                        .arg(lista.intCount())
                        .arg(aplicadas));
            steps.fail();
            return;
        }
        escribirTotales(datos, lista);
        escribirResumen(strDeduccion, maestro, datos, lista, esPatrimonial);
    });
    return steps.ok();
}

const clsControlDeducciones::Entrada &
clsControlDeducciones::entrada(const clsRegistro &maestro) const
{
    const QString &nombre = maestro.objDefinicion()->strNombre();
    for (const auto &kind : indices_)
        if (core::sameText(kind.registro->strValor("OBJ_MAESTRO"), nombre))
            return kind;
    throw core::Error(core::Error::InvalidCall, "No se encontró el registro del tipo "
                                                "'DATOS_DEDUCCION' en el registro de deducción '" +
                                                    nombre + "'");
}

std::map<int, std::shared_ptr<clsRegistro>>
clsControlDeducciones::enOrden(const Entrada &catalogo, const clsListaRegistros &lista) const
{
    std::map<int, std::shared_ptr<clsRegistro>> lineas;
    for (const auto &linea : lista) {
        const QString clave = strClaveDetalle(*linea);
        const Detalle *detalle = catalogo.detalles.find(clave);
        if (detalle && !lineas.emplace(detalle->orden, linea).second)
            throw core::Error::keyExists(clave);
    }
    return lineas;
}

void clsControlDeducciones::describir(clsRegistro &linea, const clsRegistro &concepto) const
{
    linea.strValor("DES_NORMATIVA", strNormativa_Descripcion(linea.strValor("NORMATIVA")));
    linea.strValor("DES_TIPO", strTipo_Descripcion(linea.strValor("TIPO")));
    linea.strValor("DES_CONCEPTO", descripcion(concepto));
    linea.strValor("LIMITE", concepto.strXValor("LIMITE"));
}

Currency clsControlDeducciones::curCalcularAcumulado(const clsListaRegistros &LReg,
                                                     const QString &strCampo,
                                                     const QString &strCampoCondicion,
                                                     const QString &strValorCampoCondicion,
                                                     int lngEjercicio)
{
    return core::Steps("curCalcularAcumulado").value([&] {
        return acumulado(LReg, strCampo, strCampoCondicion,
                         core::upper(core::trimmed(strValorCampoCondicion)), lngEjercicio);
    });
}

bool clsControlDeducciones::booValidar(const PageContext &contexto,
                                       const LineaDeduccion &ventana) const
{
    if (!ventana.booDetalle) {
        core::notices().plain("Validación completa");
        return true;
    }
    core::Steps steps("Validar");
    steps.run([&] {
        const clsRegistro &linea = *contexto.colRegistros()[1];
        const auto comprobar = [&](bool falta, const char *campo, int codigo) {
            if (!falta)
                return;
            contexto.informe()->AddNota("DEDUCCIONES", ventana.intReg, campo, "DEDUCCIONES",
                                        QString::number(codigo));
            steps.fail();
        };
        const bool booIIC = !ventana.booBases && contexto.holds(iicUno());
        const int ejercicio = linea.lngValor("EJERCICIO");
        const int primero = linea.lngValor("PRIMER_EJERCICIO");
        const int ultimo = linea.lngValor("ULTIMO_EJERCICIO");
        const Currency generado = linea.curValor("GENERADO");
        const Currency aplicado = linea.curValor("APLICADO");

        comprobar(booIIC && ejercicio == TAX_YEAR, "EJERCICIO", 22);
        comprobar(booIIC && linea.impValor("APLICADO") != 0, "APLICADO", 22);
        if (ventana.booUltimoEJ) {
            comprobar(ultimo < TAX_YEAR, "ULTIMO_EJERCICIO", 10);
            comprobar(ultimo < ejercicio, "ULTIMO_EJERCICIO", 11);
            comprobar(ventana.booPrimerEJ && ultimo < primero, "ULTIMO_EJERCICIO", 12);
        }
        if (ventana.booPrimerEJ) {
            comprobar(primero < ejercicio, "PRIMER_EJERCICIO", 13);
            comprobar(primero > TAX_YEAR, "PRIMER_EJERCICIO", 16);
        }
        comprobar(generado <= 0, "GENERADO", 17);
        comprobar(generado > MAX_AMOUNT, "GENERADO", 19);
        comprobar(!ventana.booAplicacionAUT && aplicado > generado, "APLICADO", 18);
        comprobar(aplicado > MAX_AMOUNT, "APLICADO", 19);
    });
    return steps.ok();
}

} // namespace models
