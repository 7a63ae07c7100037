#include "models/deductions/deductionmodels.h"
#include "models/deductions/kinds.h"
#include "models/return/entityDeclaracion.h"
#include "models/return/keys.h"
#include "services/clsDefRegistro.h"
#include "services/clsServApp.h"

namespace models {

using services::clsRegistro;

namespace {

const QString LINE = "DETALLE_DEDUCCION";
const QString TOTALS = "DATOS_DEDUCCION";
const QString BLOCK = "DEDUCCIONES";

constexpr int MISSING_CHOICE = 7;
constexpr int DUPLICATE_WITH_FIRST_YEAR = 14;
constexpr int DUPLICATE = 15;

// Where the engine finds the quota or gain from which a kind is deducted.
const std::vector<QString> CAPS = {"LIQ_CUO_EFE_G", "LIQ_CUO_EFE_PATR", "GAN_PER_INF_PATR",
                                   "GAN_PER_SUP_PATR"};

const clsControlDeducciones &engine(const PageContext &c)
{
    return c.declaracion().controlDeducciones();
}

// What a line holds, as the only thing that it is offered: in the words of the list.
std::vector<Eleccion> storedLine(const clsRegistro &linea, const DeductionKind &kind)
{
    std::vector<Eleccion> listas;
    const auto offer = [&](const QString &strCampo, const QString &strTexto) {
        const QString valor = linea.strXValor(strCampo);
        listas.push_back({strCampo, {}});
        if (!linea.booVacio(strCampo))
            listas.back().opciones.add({valor, strTexto.isEmpty() ? valor : strTexto}, valor);
    };
    for (const QString campo : {kind.strCampo(), "CONCEPTO"})
        offer(campo, linea.strValor("DES_" + campo));
    offer("EJERCICIO", {});
    if (kind.booDiferimiento)
        offer("PRIMER_EJERCICIO", {});
    return listas;
}

} // namespace

Registros deductionRecords(entityDeclaracion &declaracion, const QString &strDeduccion,
                           bool booDiferimiento)
{
    const auto &catalogo = declaracion.controlDeducciones();
    const auto maestro =
        declaracion.objRegistro(catalogo.strDeduccion_ObjMAESTRO(strDeduccion, booDiferimiento));
    const auto definition = declaracion.objSApp().objGetDefRegistro("DED_TEMPORAL");
    const auto temporal = definition->objCrearRegistro();
    temporal->objSubLista("DETALLE", declaracion.objLista(catalogo.strDeduccion_ObjLISTA(
                                         strDeduccion, booDiferimiento)));
    temporal->booValor("AUTOMATICA", clsControlDeducciones::booAutomatica(*maestro));
    for (const auto &[own, item] :
         {std::pair("LIMITE", "LIMITE"), std::pair("IMPORTE01", "LIQ_APLICADO_ESPECIAL")})
        if (maestro->objDefinicion()->booExisteItem(item))
            temporal->impValor(own, maestro->impValor(item));
    Registros registros;
    registros.add(temporal, "DED_TEMPORAL");
    registros.add(
        declaracion.objRegistro(catalogo.strDeduccion_ObjDATOS(strDeduccion, booDiferimiento)),
        TOTALS);
    return registros;
}

DeductionKind::DeductionKind(const PageContext &c)
    : strDeduccion(c.registro(TOTALS).strValor("DEDUCCION")),
      booDiferimiento(c.registro(TOTALS).booValor("DIFERIMIENTO")),
      strMaestro(engine(c).strDeduccion_ObjMAESTRO(strDeduccion, booDiferimiento)),
      strLista(engine(c).strDeduccion_ObjLISTA(strDeduccion, booDiferimiento))
{
}

bool booLineaNueva(const PageContext &c)
{
    return c.declaracion()
               .objLista(DeductionKind(c).strLista)
               ->intBuscar("CLAVE_INSERCION", c.registro(LINE).strValor("CLAVE_INSERCION")) == 0;
}

std::vector<Eleccion> elecciones(const PageContext &c)
{
    const DeductionKind kind(c);
    const auto &catalogo = engine(c);
    clsRegistro &linea = c.registro(LINE);
    // Lines of double taxation do not choose their rule: it is that of their concept.
    const auto ponerNormativa = [&] {
        const auto concepto = catalogo.regConcepto(kind.strDeduccion, kind.booDiferimiento,
                                                   linea.strValor("CONCEPTO"), true);
        linea.strValor("NORMATIVA", concepto ? concepto->strValor("NORMATIVA") : QString());
    };
    if (!booLineaNueva(c)) {
        if (kind.booDobleImposicion() && linea.booVacio("NORMATIVA"))
            ponerNormativa();
        return storedLine(linea, kind);
    }

    std::vector<Eleccion> listas;
    // Answers whether the line has a value of those offered.
    const auto offer = [&](const char *strCampo, const Opciones &opciones) {
        if (opciones.count() == 1)
            linea.strXValor(strCampo, opciones[1].strCodigo);
        else if (!opciones.contains(linea.strXValor(strCampo)))
            linea.strXValor(strCampo, {});
        listas.push_back({strCampo, opciones});
        return !linea.booVacio(strCampo);
    };
    const QString &deduccion = kind.strDeduccion;
    const bool diferimiento = kind.booDiferimiento;
    const char *campo = kind.strCampo();
    const bool first = offer(campo, catalogo.colListaTipos(deduccion, diferimiento, campo));
    const bool concepto =
        offer("CONCEPTO", first ? catalogo.colListaConceptos(deduccion, diferimiento, campo,
                                                             linea.strValor(campo))
                                : Opciones());
    const bool ejercicio =
        offer("EJERCICIO", concepto ? catalogo.colListaEjercicios(deduccion, diferimiento,
                                                                  linea.strValor("CONCEPTO"))
                                    : Opciones());
    if (diferimiento)
        offer("PRIMER_EJERCICIO",
              ejercicio ? catalogo.colListaPrimerEjercicio(deduccion, linea.strValor("CONCEPTO"),
                                                           linea.lngValor("EJERCICIO"))
                        : Opciones());
    if (kind.booDobleImposicion())
        ponerNormativa();
    return listas;
}

clsDeducciones::clsDeducciones() : PageModel({.records = {"DED_TEMPORAL"}}) {}

void clsDeducciones::calcular(PageContext &c) const
{
    const DeductionKind kind(c);
    clsRegistro &pagina = c.registro();
    clsRegistro &maestro = *c.declaracion().objRegistro(kind.strMaestro);
    if (kind.booDobleImposicion() && c.holds(patrimonial()))
        pagina.booValor("AUTOMATICA", false);
    maestro.strValor("APLICACION", pagina.booValor("AUTOMATICA") ? "A" : "M");
    for (const auto &[own, item] :
         {std::pair("LIMITE", "LIMITE"), std::pair("IMPORTE01", "LIQ_APLICADO_ESPECIAL")})
        if (maestro.objDefinicion()->booExisteItem(item))
            maestro.impValor(item, pagina.impValor(own));
    c.calcular(kind.strMaestro, CAPS);
    const clsRegistro &datos = c.registro(TOTALS);
    pagina.impValor("RESTO", datos.impValor("CUOTA") - datos.impValor("APLICADO"));
}

void clsDeducciones::referencias(References &names) const
{
    names.record(TOTALS);
    names.add(Terms("AUTOMATICA LIMITE IMPORTE01 RESTO"));
}

clsDeduccionesMNT::clsDeduccionesMNT() : PageModel({.records = {LINE}}) {}

void clsDeduccionesMNT::calcular(PageContext &c) const
{
    elecciones(c);
}

void clsDeduccionesMNT::validar(PageContext &c) const
{
    const auto fault = [&](int code, const QString &field, const QString &tag = {}) {
        c.informe()->AddNota(BLOCK, 0, field, BLOCK, QString::number(code), tag);
    };
    const clsRegistro &linea = c.registro();
    const DeductionKind kind(c);
    const bool nueva = booLineaNueva(c);
    for (const Eleccion &lista : elecciones(c))
        if (nueva && linea.booVacio(lista.strCampo))
            return fault(MISSING_CHOICE, lista.strCampo, c.descripcion(lista.strCampo));

    const bool automatica =
        clsControlDeducciones::booAutomatica(*c.declaracion().objRegistro(kind.strMaestro));
    if (!engine(c).booValidar(c.dentro(LINE, {LINE}), {.booUltimoEJ = !kind.booBases(),
                                                       .booPrimerEJ = kind.booDiferimiento,
                                                       .booBases = kind.booBases(),
                                                       .booAplicacionAUT = automatica}) ||
        !nueva)
        return;
    for (const auto &otra : *c.declaracion().objLista(kind.strLista))
        if (strClaveDetalle(*otra) == strClaveDetalle(linea))
            return fault(kind.booDiferimiento ? DUPLICATE_WITH_FIRST_YEAR : DUPLICATE, "CONCEPTO");
}

void clsDeduccionesMNT::referencias(References &names) const
{
    names.record(TOTALS);
    names.add(Terms("NORMATIVA TIPO CONCEPTO EJERCICIO PRIMER_EJERCICIO CLAVE_INSERCION"));
    for (const int code : {MISSING_CHOICE, DUPLICATE_WITH_FIRST_YEAR, DUPLICATE})
        names.note(BLOCK, code);
}

} // namespace models
