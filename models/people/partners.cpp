#include "models/frame/rates.h"
#include "models/people/people.h"

namespace models {

using core::Currency;
using services::clsRegistro;

namespace {

const QString LISTA = "SOCIOS_LST";

// The regimes that pass their results on, and to whom.
enum Transparencia { Ninguna, Entidad, Agrupacion, Europea };

Transparencia transparencia(const PageContext &c)
{
    const auto &regimen = c.registro("REG_FIS");
    if (regimen.booValor("AEIE"))
        return Europea;
    if (regimen.booValor("UTE") || regimen.booValor("AIE"))
        return Agrupacion;
    return regimen.booValor("ENT_TRAN_FIS") ? Entidad : Ninguna;
}

bool residente(const clsRegistro &socio)
{
    return socio.strValor("MARCA_NO_RESI") != u"X";
}

// A transparent entity keeps its losses; those of a grouping belong to the partners. Only a
// European grouping has something for a non-resident, if he is taxed here.
bool participa(Transparencia tipo, const clsRegistro &socio, Currency base)
{
    switch (tipo) {
    case Entidad:
        return base > 0 && residente(socio);
    case Agrupacion:
        return residente(socio);
    case Europea:
        return residente(socio) || socio.booValor("MARCA_SUJ_PAS");
    case Ninguna:
        break;
    }
    return false;
}

Currency suma(const services::clsListaRegistros &lista, const QString &item,
              const std::function<bool(const clsRegistro &)> &cuenta = {})
{
    Currency total;
    for (const auto &fila : lista)
        if (!cuenta || cuenta(*fila))
            total += fila->curValor(item);
    return total;
}

} // namespace

void ClsSOCIOS::calcular(PageContext &c) const
{
    auto &pagina = c.registro();
    const auto &lista = c.lista(LISTA);
    const Transparencia tipo = transparencia(c);
    Currency residentes, noResidentes, resto;
    if (tipo != Ninguna) {
        residentes = suma(lista, "PORC_PARTICIP", residente);
        noResidentes = suma(lista, "PORC_PARTICIP") - residentes;
        resto = Currency(100) - residentes - noResidentes;
    }
    pagina.curValor("PORC_SOC_RESI", residentes);
    pagina.curValor("PORC_SOC_NO_RESI", noResidentes);
    pagina.curValor("PORC_SOC_RESTO", resto);
    if (tipo != Entidad) // groupings know all their partners
        pagina.booValor("MARCA_PORC_SOCIOS", false);
    pagina.lngValor("NUM_SOCIOS", lista.intCount());
    pagina.curValor("IMP_BAS_IMPON", tipo == Europea ? Currency() : residentes);

    const Currency base = c.importe({"LIQ_CUO_EFE_G", "BAS_IMP"});
    for (const auto &socio : lista)
        socio->impValor("BASE_IMPONIBLE",
                        participa(tipo, *socio, base)
                            ? percentOfShare(base, socio->curValor("PORC_PARTICIP"))
                            : Currency());
}

void ClsSOCIOS::validar(PageContext &c) const
{
    if (suma(c.lista(LISTA), "PORC_PARTICIP") > 100)
        c.nota(1);
    const auto &pagina = c.registro();
    if (pagina.impValor("PORC_SOC_RESTO") <= 0)
        return;
    // Only a transparent entity may have partners that it does not know.
    const auto &regimen = c.registro("REG_FIS");
    if (regimen.booValor("ENT_TRAN_FIS") ? !pagina.booValor("MARCA_PORC_SOCIOS")
                                         : transparencia(c) != Ninguna)
        c.nota(2);
}

void ClsSOCIOS::referencias(References &names) const
{
    names.lists.insert(LISTA);
    for (const char *item : {"NUM_SOCIOS", "PORC_SOC_RESI", "PORC_SOC_NO_RESI", "PORC_SOC_RESTO",
                             "IMP_BAS_IMPON", "MARCA_PORC_SOCIOS"})
        names.item(item);
    for (const char *item : {"PORC_PARTICIP", "BASE_IMPONIBLE", "MARCA_NO_RESI", "MARCA_SUJ_PAS"})
        names.item({LISTA, item});
    for (const char *item : {"AEIE", "AIE", "UTE", "ENT_TRAN_FIS"})
        names.item({"REG_FIS", item});
    names.item({"LIQ_CUO_EFE_G", "BAS_IMP"});
    for (int code : {1, 2})
        names.note({}, code);
}

namespace {

// Either there are rows, or it is marked that there is nothing to tell.
Page relacion(const QString &lista, const Rules &otras = {})
{
    Page pagina{
        .dropped = {{"MARCA", !noRows(lista)}},
        .rules = {{.code = 1, .field = WHOLE_PAGE, .when = noRows(lista) && empty("MARCA")}}};
    pagina.rules.insert(pagina.rules.end(), otras.begin(), otras.end());
    return pagina;
}

const Condition MAS_DE_CIEN = {
    [](const PageContext &c) { return suma(c.lista("REL_PAR_OTR_LST"), "PARTICIPACION") > 100; },
    "#REL_PAR_OTR_LST"};

} // namespace

const Pages PEOPLE = {
    {"REL_ADM_G", {.rules = {{.code = 1, .field = WHOLE_PAGE, .when = noRows("REL_ADM_LST")}}}},
    {"REL_EST_G", relacion("REL_EST_LST")},
    {"REL_PAR_DEC_G", relacion("REL_PAR_DEC_LST")},
    {"REL_PAR_OTR_G",
     relacion("REL_PAR_OTR_LST", {{.code = 2, .field = WHOLE_PAGE, .when = MAS_DE_CIEN}})},
};

} // namespace models
