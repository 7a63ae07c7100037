// How the tax is shared: among administrations, and with the partners of a transparent entity.
#include "models/frame/rates.h"
#include "models/tax/taxmodels.h"

namespace models {

using core::Currency;

namespace {

const char *const TERRITORIES[] = {"EST", "ORV", "ARD", "SLM", "TVN"};

Currency curPorcentaje(Currency volumen, Currency neto)
{
    if (neto <= 0)
        return 0;
    return volumen > neto ? Currency(100) : Currency(volumen / neto * 100);
}

} // namespace

ClsTRIB_CONJ_G::ClsTRIB_CONJ_G()
    : PageModel({.rules = {{.left = "VOL_OPER_EXT",
                            .right = "VOL_TOT_OPER",
                            .code = 400,
                            .field = WHOLE_PAGE,
                            .when = ticked("TRIB_CONJ_EST"),
                            .stops = true},
                           {.left = "VOL_TOT_OPER -VOL_OPER_EXT",
                            .comparison = Differs,
                            .right = "VOL_OPER_EST +VOL_OPER_ORV +VOL_OPER_ARD +VOL_OPER_SLM "
                                     "+VOL_OPER_TVN",
                            .code = 401,
                            .field = WHOLE_PAGE,
                            .when = ticked("TRIB_CONJ_EST")}}})
{
}

void ClsTRIB_CONJ_G::calcular(PageContext &c) const
{
    auto &pagina = c.registro();
    if (c.holds(ticked("TRIB_CONJ_EST"))) {
        const Currency neto = pagina.impValor("VOL_TOT_OPER") - pagina.impValor("VOL_OPER_EXT");
        for (const QString territory : TERRITORIES)
            pagina.curValor("PORC_" + territory,
                            curPorcentaje(pagina.impValor("VOL_OPER_" + territory), neto));
        return;
    }
    pagina.impValor("VOL_TOT_OPER", 0);
    pagina.impValor("VOL_OPER_EXT", 0);
    for (const QString territory : TERRITORIES) {
        pagina.impValor("VOL_OPER_" + territory, 0);
        pagina.curValor("PORC_" + territory, territory == u"ARD" ? 100 : 0);
    }
}

clsPORCENTAJE_TRIBUTACION::clsPORCENTAJE_TRIBUTACION()
    : PageModel({.sums = {
                     {"RDO_CONTABLE"},
                     {.target = "RDO_CONTABLE", .terms = "COR_G.RESULTADO", .when = transparente()},
                     {"BAS_IMPONIBLE"},
                     {.target = "BAS_IMPONIBLE",
                      .terms = "LIQ_CUO_EFE_G.BAS_IMP",
                      .when = transparente() && !naviera()},
                     {.target = "BAS_IMPONIBLE",
                      .terms = "LIQ_CUO_EFE_G.BAS_IMP_PREV_NAV",
                      .when = transparente() && naviera()},
                     {.target = "RET_ING_CTA_TOT",
                      .terms = "LIQ_RDO_G: RET_ING_FIN +RET_SOC_TRANS_FIS +RET_CAP_INMO",
                      .when = transparente()},
                 }})
{
}

void clsPORCENTAJE_TRIBUTACION::calcular(PageContext &c) const
{
    PageModel::calcular(c);
    auto &pagina = c.registro();
    const Currency imputacion = c.registro("SOCIOS").curValor("IMP_BAS_IMPON");
    for (const QString imputed :
         {"BAS_DED_DBL_IMP_INTERNA", "BAS_DED_DBL_IMP_INTERNACIONAL", "BAS_BONIF",
          "BAS_DED_INC_FISCALES", "CREACION_EMPLEO", "PAGOS_FRAC", "RET_ING_CTA",
          "CUOT_IMP_SOC_SAT", "CUOT_IMP_ENT_TRANS"})
        pagina.impValor(imputed + "_IMP",
                        percentOfShare(pagina.impValor(imputed + "_TOT"), imputacion));
}

} // namespace models
