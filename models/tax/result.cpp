#include "models/frame/rates.h"
#include "models/return/entityDeclaracion.h"
#include "models/tax/taxmodels.h"

namespace models {

using core::Currency;

namespace {

const Condition EUROPEAN_GROUPING = tfEuropea();
const Condition NON_PROFIT = ticked("ENT_REG_FIS");
const Condition IIC_ONE = iicUno();

const Terms YEAR = "CUO_EFE_RED -RET_SOC_TRANS_FIS -RET_ING_FIN -RET_CAP_INMO -DED_PRO_PRE";
const Terms DIFFERENTIAL = "CUO_EJER_IMP -PAG_FRAC -CUO_SOC_TRANS_FIS";
const Terms BEFORE_SURCHARGE =
    "CUO_DIFERENCIAL -DEV_ATR_RES -GUIONES +INC_PERD_ANT +INT_DEM -IMP_DEC_ORIG";

const Page RESULT = {
    .inner = {"TRIB_CONJ_G"},
    .sums = {{.target = "CUO_EFE", .terms = "LIQ_CUO_EFE_G.TOTAL", .when = !patrimonial()},
             {.target = "CUO_EFE", .terms = "LIQ_CUO_EFE_PATR.TOTAL", .when = patrimonial()},
             {.target = "CUO_EFE_RED", .terms = "CUO_EFE -REDUCCION", .floor = true}},
    .signs = {{}},
    .rules = {{.code = 595,
               .field = "TRIB_CONJ_G.VOL_TOT_OPER",
               .record = "LIQ_RDO_G",
               .when = ticked("TRIB_CONJ_EST") && empty("TRIB_CONJ_G.PORC_EST") &&
                       empty("TRIB_CONJ_G.PORC_ORV") && empty("TRIB_CONJ_G.PORC_ARD") &&
                       empty("TRIB_CONJ_G.PORC_SLM") && empty("TRIB_CONJ_G.PORC_TVN")},
              {"REDUCCION", Differs, "", 590, {}, {}, !NON_PROFIT},
              {"REDUCCION", Differs, "", 591, {}, {}, NON_PROFIT &&IIC_ONE},
              {"REDUCCION", Differs, "", 592, {}, {}, NON_PROFIT &&ticked("EPSV_FON_PEN")},
              {"REDUCCION", Differs, "", 593, {}, {}, NON_PROFIT &&EUROPEAN_GROUPING},
              {"REDUCCION", Differs, "3005.06", 594, {}, {}, NON_PROFIT && !zero("REDUCCION")},
              {"GUIONES", Differs, "", 604, {}, {}, EUROPEAN_GROUPING},
              {"GUIONES", Differs, "", 600, {}, {}, !positive("CUO_DIFERENCIAL")},
              {"GUIONES", Exceeds, "CUO_DIFERENCIAL", 601, {}, {}, positive("CUO_DIFERENCIAL")},
              {"INC_PERD_ANT", Differs, "", 610, {}, {}, EUROPEAN_GROUPING},
              {"INT_DEM", Differs, "", 620, {}, {}, EUROPEAN_GROUPING},
              {"INT_DEM", Differs, "", 621, {}, {}, zero("INC_PERD_ANT")},
              {"IMP_DEC_ORIG", Differs, "", 630, {}, {}, EUROPEAN_GROUPING},
              {"IMP_DEC_ORIG", Differs, "", 631, {}, {}, unticked("DAT_IDEN_DEC_G.DEC_COMP")},
              {.code = 640,
               .field = "REC_INT_DEM",
               .when = positive("RECARGO") && zero("REC_INT_DEM") &&
                       Condition([](const PageContext &c) {
                           return c.registro().curValor("PORC_RECARGO") == 10;
                       })},
              {"REC_INT_DEM", Greater, "", 641, {}, {}, !positive("RECARGO")}},
};

} // namespace

clsLIQ_RDO_G::clsLIQ_RDO_G() : PageModel(RESULT) {}

void clsLIQ_RDO_G::calcular(PageContext &c) const
{
    PageModel::calcular(c);
    auto &pagina = c.registro();
    const bool simplified = c.declaracion().strModelo() == u"201";
    const bool grouping = c.holds(EUROPEAN_GROUPING);

    const Currency year = grouping && !simplified ? Currency() : c.suma(YEAR);
    pagina.impValor("DIFERENCIA", simplified ? 0 : year);
    pagina.impValor(
        "CUO_EJER_IMP",
        simplified ? year : percentOfQuota(year, c.registro("TRIB_CONJ_G").curValor("PORC_ARD")));

    const Currency differential = grouping ? Currency() : c.suma(DIFFERENTIAL);
    pagina.impValor("CUO_DIFERENCIAL", differential);
    // A transparent entity is refunded only what does not go to its resident partners.
    const bool shared = !simplified && differential < 0 && c.holds(transparente());
    pagina.impValor(
        "DEV_ATR_RES",
        shared ? percentOfQuota(differential, c.registro("SOCIOS").curValor("IMP_BAS_IMPON")) : 0);

    const Currency due = c.suma(BEFORE_SURCHARGE);
    pagina.impValor("RECARGO", due > 0 ? percentOfQuota(due, pagina.curValor("PORC_RECARGO")) : 0);
    Currency total = due + pagina.impValor("RECARGO") + pagina.impValor("REC_INT_DEM");
    if (grouping || c.holds(ticked("ENT_GRP_SOC"))) // taxed at its members, or as a group
        total = 0;
    auto &declaracion = *c.declaracion().regDeclaracion();
    if (total < 0 && declaracion.booValor("RENUNCIA_DEVOLUCION"))
        total = 0;
    if (total > 0)
        declaracion.booValor("RENUNCIA_DEVOLUCION", false);
    pagina.impValor("TOTAL", total);
}

void clsLIQ_RDO_G::referencias(References &names) const
{
    names.add(Sums{{"DIFERENCIA", YEAR},
                   {"CUO_EJER_IMP", YEAR},
                   {"CUO_DIFERENCIAL", DIFFERENTIAL},
                   {"TOTAL", BEFORE_SURCHARGE}});
}

} // namespace models
