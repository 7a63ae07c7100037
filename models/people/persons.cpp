#include "general/basVAL_GEN.h"
#include "models/frame/places.h"
#include "models/people/people.h"
#include "platform/core/text.h"
#include "services/clsDefRegistro.h"

namespace models {

using services::clsRegistro;

namespace {

const QString EMPRESA = "DAT_IDEN_EMP_G";

bool noResidente(const clsRegistro &fila, const QString &item)
{
    const auto *mark = fila.objDefinicion()->objDefItem(item);
    return mark && mark->kind() == services::kind::Truth ? fila.booValor(item)
                                                         : fila.strValor(item) == u"X";
}

Items checks(const Persona &p)
{
    std::map<QString, Items::Check> checks;
    checks[p.nif] = [p](const PageContext &c, const QString &item) -> Finding {
        if (noResidente(c.registro(), p.noResidente))
            return {};
        bool formato = false;
        if (general::booValidarNif_Cif(c.registro().strValor(item),
                                       p.persona.isEmpty() ? "CIF" : "", formato))
            return {};
        return formato ? p.otraPersona : p.nifIncorrecto;
    };
    if (!p.persona.isEmpty())
        checks[p.persona] = [p](const PageContext &c, const QString &item) -> Finding {
            const QString valor = c.registro().strValor(item);
            return valor == u"F" || valor == u"J" ? 0 : p.sinPersona;
        };
    checks[p.nombre] = [p](const PageContext &c, const QString &item) -> Finding {
        const bool fisica =
            !p.persona.isEmpty() && core::trimmed(c.registro().strValor(p.persona)) == u"F";
        if (general::booValidarNombre(c.registro().strValor(item), fisica ? "FL" : "J"))
            return {};
        return fisica ? p.nombreFisica : p.nombreJuridica;
    };
    checks["PROVINCIA"] = [resident = listed(p.provincia, provincia),
                           foreign = listed(p.pais, pais),
                           p](const PageContext &c, const QString &item) {
        return (noResidente(c.registro(), p.noResidente) ? foreign : resident)(c, item);
    };
    const auto hasta = [](core::Currency limite, int code) -> Items::Check {
        return [=](const PageContext &c, const QString &item) -> Finding {
            return c.registro().curValor(item) > limite ? code : 0;
        };
    };
    if (p.porcentaje)
        checks["PARTICIPACION"] = hasta(100, p.porcentaje);
    if (p.nominal)
        checks["NOMINAL"] = hasta(MAX_AMOUNT, p.nominal);
    // A code that two items share does not say which one is at fault.
    if (p.porcentaje == p.pais)
        for (const char *dato : {"PROVINCIA", "PARTICIPACION"})
            checks[dato] = [check = checks[dato], code = p.pais](const PageContext &c,
                                                                 const QString &item) {
                Finding finding = check(c, item);
                if (finding.code == code)
                    finding.tag = c.descripcion(item);
                return finding;
            };
    return {.checks = checks};
}

} // namespace

clsPersona::clsPersona(const Persona &persona)
    : PageModel({.records = {persona.registro}, .items = {checks(persona)}}), persona_(persona)
{
}

void clsPersona::calcular(PageContext &c) const
{
    auto &fila = c.registro();
    const bool fuera = noResidente(fila, persona_.noResidente);
    const auto &definicion = *fila.objDefinicion();
    codigoLugar(c.declaracion(), fila, "PROVINCIA", persona_.codigoLugar,
                fuera ? "LISTAPAISES" : "LISTAPROVINCIAS");
    if (definicion.objDefItem(persona_.noResidente)->kind() == services::kind::Text)
        fila.strValor(persona_.noResidente, fuera ? "X" : "R");
    if (fuera)
        return;
    if (definicion.booExisteItem("MARCA_SUJ_PAS"))
        fila.booValor("MARCA_SUJ_PAS", false);
    bool formato = false;
    const QString nif = fila.strValor(persona_.nif);
    if (!persona_.persona.isEmpty() && general::booValidarNif_Cif(nif, {}, formato))
        fila.strValor(persona_.persona,
                      general::booValidarNif_Cif(nif, "NIF", formato) ? "F" : "J");
}

void clsPersona::validar(PageContext &c) const
{
    const int antes = c.informe()->intCount();
    PageModel::validar(c);
    if (c.informe()->intCount() > antes)
        return;
    const auto &fila = c.registro();
    const auto &lista = c.lista(persona_.registro);
    const QString nif = core::trimmed(fila.strValor(persona_.nif));
    const int primera = lista.intBuscar(persona_.nif, nif);
    const int propia = c.intFila ? c.intFila
                                 : lista.intBuscar("CLAVE_INSERCION",
                                                   core::trimmed(fila.strValor("CLAVE_INSERCION")));
    if (primera != 0 && primera != propia)
        c.nota(persona_.repetida, persona_.nif);
    if (persona_.declarante && core::trimmed(c.registro(EMPRESA).strValor("CIF")) == nif)
        c.nota(persona_.declarante, persona_.nif);
}

void clsPersona::referencias(References &names) const
{
    names.lists.insert(persona_.registro);
    names.item({EMPRESA, "CIF"});
    for (const QString &item : {persona_.codigoLugar, persona_.noResidente, QString("PROVINCIA")})
        names.item(item);
    for (int code : {persona_.otraPersona, persona_.nifIncorrecto, persona_.nombreJuridica,
                     persona_.provincia, persona_.pais, persona_.repetida, persona_.declarante,
                     persona_.porcentaje, persona_.nominal})
        names.note({}, code);
    if (!persona_.persona.isEmpty())
        for (int code : {persona_.sinPersona, persona_.nombreFisica})
            names.note({}, code);
}

const std::map<QString, Persona> PERSONAS = {
    {"DAT_ADM_G", {.registro = "REL_ADM_LST"}},
    {"DAT_PART_DEC_G",
     {.registro = "REL_PAR_DEC_LST",
      .nif = "CIF",
      .persona = {},
      .nombre = "SOC_PAR",
      .otraPersona = 2,
      .nifIncorrecto = 9,
      .nombreJuridica = 3,
      .provincia = 4,
      .pais = 5,
      .repetida = 7,
      .declarante = 8,
      .porcentaje = 6,
      .nominal = 10}},
    {"DAT_PART_OTR_G",
     {.registro = "REL_PAR_OTR_LST",
      .nif = "CIF",
      .nombre = "SOC_PAR",
      .otraPersona = 2,
      .nifIncorrecto = 10,
      .declarante = 0,
      .porcentaje = 6,
      .nominal = 11}},
    {"SOCIOS_LST",
     {.registro = "SOCIOS_LST",
      .persona = "F_J",
      .codigoLugar = "COD_PROVINCIA",
      .noResidente = "MARCA_NO_RESI",
      .otraPersona = 2}},
};

} // namespace models
