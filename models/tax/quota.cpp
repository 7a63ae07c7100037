#include "general/FuncConversionYColecciones.h"
#include "models/frame/rates.h"
#include "models/return/entityDeclaracion.h"
#include "models/tax/taxmodels.h"
#include "services/clsServApp.h"

#include <algorithm>

namespace models {

using core::Currency;
using services::clsRegistro;

namespace {

const QString PAGE = "LIQ_CUO_EFE_G";
const Condition SHIPPING = naviera();
const Condition PENSIONS = ticked("EPSV_FON_PEN");
const Condition IIC_ONE = iicUno();

// Each cap is stored before the deductions that read it are applied. What belongs to the other
// regime, shipping or not, stays 0.
const Sums PREVIOUS_BASE = {
    {"BAS_IMP_PREV"},
    {"BAS_IMP_PREV_NAV"},
    {.target = "BAS_IMP_PREV", .terms = "COR_G.BASE_IMP", .when = !SHIPPING},
    {.target = "BAS_IMP_PREV_NAV", .terms = "COR_G.BASE_IMP", .when = SHIPPING},
};
const Sums BASE = {
    {"COMP_NEG_ANT"},
    {"COMP_NEG_ANT_NAV"},
    {"BAS_IMP"},
    {"BAS_IMP_NAV"},
    {.target = "COMP_NEG_ANT", .terms = "DED_COMP_BAS.LIQ_APLICADO", .when = !SHIPPING},
    {.target = "BAS_IMP", .terms = "BAS_IMP_PREV -COMP_NEG_ANT", .when = !SHIPPING},
    {.target = "COMP_NEG_ANT_NAV", .terms = "DED_COMP_BAS.LIQ_APLICADO", .when = SHIPPING},
    // A negative base of other activities does not reduce that of the ships.
    {.target = "BAS_IMP_NAV",
     .terms = "BAS_IMP_PREV_NAV -COMP_NEG_ANT_NAV",
     .when = SHIPPING && (positive("BAS_IMP_PREV_NAV") || zero("BAS_IMP_PREV_NAV"))},
    {.target = "BAS_IMP_NAV", .terms = "BAS_IMP_NAV +BAS_IMP_DER_NAV_G.TOTAL", .when = SHIPPING},
    {.target = "BAS_LIQ", .terms = "BAS_IMP +BAS_IMP_NAV", .floor = true},
};
const Sums BONUSES = {
    {.target = "TOPE_OTR_BONF", .terms = "CUO_INT_APLICABLE -BONF_COOP", .floor = true},
    {.target = "TOPE_DBL_IMP", .terms = "TOPE_OTR_BONF -OTR_BONF", .floor = true},
};
const Sums LIQUID_QUOTA = {
    {"DED_DBL_IMP_INTERNA", "DED_DOB_IMP.LIQ_INTERNA_APLICADO"},
    {"DED_DBL_IMP_INTERNACIONAL", "DED_DOB_IMP.LIQ_INTERNACIONAL_APLICADO"},
    {.target = "CUO_LIQ",
     .terms = "CUO_INT -BONF_COOP -OTR_BONF -DED_DBL_IMP_INTERNA -DED_DBL_IMP_INTERNACIONAL "
              "-BONF_ART",
     .floor = true},
    {.target = "TOPE_BONF_ART",
     .terms = "TOPE_DBL_IMP -DED_DBL_IMP_INTERNA -DED_DBL_IMP_INTERNACIONAL",
     .floor = true},
    {"CUOTA_DCL", "TOPE_BONF_ART -BONF_ART"}, // may be negative
    {.target = "TOPE_DCL", .terms = "CUOTA_DCL", .floor = true},
};
const Sums LIMITED_DEDUCTIONS = {
    {"DED_CON_LIM", "DED_CON_LIM_G.TOTAL"},
    {.target = "TOPE_DSL", .terms = "TOPE_DCL -DED_CON_LIM", .floor = true},
};
const Sums EFFECTIVE_QUOTA = {
    {"DED_SIN_LIM", "DED_SIN_LIM_G.TOTAL"},
    {.target = "TOTAL", .terms = "CUO_LIQ -DED_CON_LIM -DED_SIN_LIM", .floor = true},
};

// Another rate applies, but it is not said which one.
bool rateMissing(const PageContext &c)
{
    const auto &pagina = c.registro();
    return pagina.booValor("OTR_GRAVAMEN_MARCA") && pagina.lngValor("OTR_GRAVAMEN") == 0;
}

// The quota of a shipping company is larger than what may be taken from it.
constexpr int SHIPPING_LIMIT = 149;
QString shippingLimit(const PageContext &c)
{
    if (!c.holds(SHIPPING))
        return {};
    return '(' +
           c.declaracion().objSApp().strMensaje(PAGE, QString::number(SHIPPING_LIMIT), {},
                                                "MENSAJES_VALIDACION") +
           ' ' + general::strCurrencyMEM_PAN(c.importe("CUO_INT_APLICABLE"), true, 2, true) + ')';
}
Rule limited(const Terms &amount, const Terms &limit, int code, const QString &field = {},
             const QString &record = {})
{
    return {.left = amount,
            .comparison = Exceeds,
            .right = limit,
            .code = code,
            .field = field,
            .record = record,
            .explain = shippingLimit};
}

const Rules QUOTA_RULES = {
    {"DATOS_CB.APLICADO", Exceeds, "COR_G.BASE_IMP", 141, WHOLE_PAGE, PAGE, !SHIPPING},
    {"DATOS_CB.APLICADO", Exceeds, "COR_G.BASE_IMP", 140, WHOLE_PAGE, PAGE, SHIPPING},
    {.code = 35, .field = "OTR_GRAVAMEN", .when = {rateMissing, "OTR_GRAVAMEN_MARCA OTR_GRAVAMEN"}},
    {"BONF_COOP", Greater, "CUO_INT_APLICABLE", 151},
    {"OTR_BONF", Differs, "", 155, {}, {}, PENSIONS},
    {"OTR_BONF", Differs, "", 156, {}, {}, IIC_ONE},
    limited("OTR_BONF", "TOPE_OTR_BONF", 150),
    {"OTR_BONF", Differs, "", 36, {}, {}, IIC_ONE},
    {"DATOS_DI.APLICADO", Differs, "", 36, WHOLE_PAGE, "DED_DOB_IMP", IIC_ONE},
    {"DATOS_DI.GENERADO_EJ_ACTUAL", Differs, "", 37, WHOLE_PAGE, "DED_DOB_IMP", IIC_ONE},
    {"DED_DOB_IMP.LIQ_INTERNA_APLICADO", Differs, "", 165, WHOLE_PAGE, PAGE, PENSIONS},
    limited("DED_DOB_IMP.LIQ_INTERNA_APLICADO", "TOPE_DBL_IMP", 160, WHOLE_PAGE, PAGE),
    {"DED_DOB_IMP.LIQ_INTERNACIONAL_APLICADO", Differs, "", 175, WHOLE_PAGE, PAGE, PENSIONS},
    limited("DED_DOB_IMP.LIQ_INTERNACIONAL_APLICADO",
            "TOPE_DBL_IMP -DED_DOB_IMP.LIQ_INTERNA_APLICADO", 170, WHOLE_PAGE, PAGE),
    {"BONF_ART", Differs, "", 185, {}, {}, IIC_ONE},
    limited("BONF_ART", "TOPE_BONF_ART", 180),
    {"BONF_ART", Differs, "", 36, {}, {}, IIC_ONE},
};
const Rules LIMITED_RULES = {
    {"DED_CON_LIM_G.TOTAL", Differs, "", 192, WHOLE_PAGE, PAGE, PENSIONS},
    limited("DED_CON_LIM_G.TOTAL", "TOPE_DCL", 190, WHOLE_PAGE, PAGE),
};
const Rules UNLIMITED_RULES = {
    {"DED_SIN_LIM_G.TOTAL", Differs, "", 198, WHOLE_PAGE, PAGE, IIC_ONE},
    {"DED_SIN_LIM_G.TOTAL", Differs, "", 197, WHOLE_PAGE, PAGE, PENSIONS},
    limited("DED_SIN_LIM_G.TOTAL", "TOPE_DSL", 195, WHOLE_PAGE, PAGE),
};

const Condition SIMPLIFIED = form("201");
const Condition TRANSPARENT = transparente();
const Condition GROUPING = ticked("AEIE", "AIE", "UTE");

// What the tax base is charged with, in per cent.
struct Rate {
    Condition when;
    Currency rate;
    Currency rest = 0; // small companies: the rate of what lies above the first band
};
constexpr Currency FIRST_BAND = 100'000;
constexpr Currency GENERAL_RATE = Currency::scaled(325'000);
constexpr Currency UNIDENTIFIED_PARTNERS_RATE = 48;

const Condition NON_PROFIT = ticked("ENT_REG_FIS", "ENT_REG_FIS_2");
const Condition PROTECTED_COOPERATIVE = ticked("COOP_PROT", "COOP_ESP_PROT");
// The first one that holds.
const std::vector<Rate> RATES = {
    {ticked("SOC_COT_PRIM"), 25},
    {ticked("ENT_INV_EXP_HID"), 40},
    {PENSIONS, 0},
    {IIC_ONE, 1},
    {NON_PROFIT, 10},
    {PROTECTED_COOPERATIVE && ticked("BANCO"), 28},
    {PROTECTED_COOPERATIVE && ticked("PEQ_EMP"), 19, 21},
    {PROTECTED_COOPERATIVE, 21},
    {ticked("ENT_PAR_EXE"), 25},
    {ticked("PEQ_EMP"), 30, GENERAL_RATE},
    {{}, GENERAL_RATE},
};
const std::vector<Rate> SIMPLIFIED_RATES = {
    {NON_PROFIT, 10},
    {ticked("ENT_PAR_EXE"), 25},
    {ticked("PEQ_EMP"), 30, GENERAL_RATE},
    {{}, GENERAL_RATE},
};

// Parts of the liquidable base that have rates of their own.
const std::pair<const char *, const char *> PARTS[] = {{"SOC_RES", "SOC_RES_GRA"},
                                                       {"SOC_NO_RES", "SOC_NO_RES_GRA"},
                                                       {"SOC_NO_IDE", "SOC_NO_IDE_GRA"},
                                                       {"EMP_PEQ", "EMP_PEQ_GRA"},
                                                       {"EMP_PEQ_RES", "EMP_PEQ_RES_GRA"}};

// Splits the base of a transparent entity among its partners. Answers what a small one is charged
// for in two bands.
Currency splitAmongPartners(const PageContext &c, clsRegistro &pagina, const Rate &own)
{
    const auto &socios = c.registro("SOCIOS");
    for (const auto &[part, share] :
         {std::pair("SOC_RES", "PORC_SOC_RESI"), std::pair("SOC_NO_RES", "PORC_SOC_NO_RESI"),
          std::pair("SOC_NO_IDE", "PORC_SOC_RESTO")})
        pagina.impValor(part, percentOfQuota(socios.curValor(share), pagina.impValor("BAS_LIQ")));
    // Groupings leave the tax on their share to the resident partners.
    const bool grouping = c.holds(GROUPING);
    pagina.curValor("SOC_NO_IDE_GRA", UNIDENTIFIED_PARTNERS_RATE);
    if (own.rest == 0) {
        pagina.curValor("SOC_RES_GRA", grouping ? 0 : own.rate);
        pagina.curValor("SOC_NO_RES_GRA", own.rate);
    }
    return pagina.impValor("SOC_NO_RES") + (grouping ? 0 : pagina.impValor("SOC_RES"));
}

void applyRates(const PageContext &c, clsRegistro &pagina)
{
    const bool simplified = c.holds(SIMPLIFIED);
    const bool transparent = c.holds(TRANSPARENT);
    if (simplified || transparent) // they choose no other rate
        pagina.booValor("OTR_GRAVAMEN_MARCA", false);
    if (!pagina.booValor("OTR_GRAVAMEN_MARCA"))
        pagina.curValor("OTR_GRAVAMEN", 0);
    for (const auto &[part, rate] : PARTS) {
        pagina.impValor(part, 0);
        pagina.curValor(rate, 0);
    }
    pagina.curValor("RESTO_SOC", 0);

    const auto &rates = simplified ? SIMPLIFIED_RATES : RATES;
    const auto own = std::find_if(rates.begin(), rates.end(),
                                  [&](const Rate &rate) { return c.holds(rate.when); });
    Currency banded = pagina.impValor("BAS_LIQ");
    if (!simplified && transparent) {
        banded = splitAmongPartners(c, pagina, *own);
    } else if (pagina.booValor("OTR_GRAVAMEN_MARCA")) {
        pagina.curValor("RESTO_SOC", pagina.curValor("OTR_GRAVAMEN"));
        return;
    } else if (own->rest == 0) {
        pagina.curValor("RESTO_SOC", own->rate);
    }
    if (own->rest != 0) {
        pagina.impValor("EMP_PEQ", std::min(banded, FIRST_BAND));
        pagina.impValor("EMP_PEQ_RES", banded - std::min(banded, FIRST_BAND));
        pagina.curValor("EMP_PEQ_GRA", own->rate);
        pagina.curValor("EMP_PEQ_RES_GRA", own->rest);
    }
}

// The sum is rounded after each part.
void chargeParts(clsRegistro &pagina)
{
    const auto add = [&pagina](const char *part, const char *rate) {
        pagina.impValor("CUO_INT",
                        pagina.impValor("CUO_INT") +
                            percentOfQuota(pagina.curValor(rate), pagina.impValor(part)));
    };
    pagina.impValor("CUO_INT", 0);
    for (const auto &[part, rate] : PARTS)
        add(part, rate);
    add("BAS_LIQ", "RESTO_SOC");
    pagina.impValor("CUO_INT", std::max(pagina.impValor("CUO_INT"), Currency()));
}

// Bonuses and deductions do not touch the quota on the base of the ships.
Currency reducibleQuota(const PageContext &c, const clsRegistro &pagina)
{
    const Currency quota = pagina.impValor("CUO_INT");
    if (!c.holds(SHIPPING))
        return quota;
    const Currency whole = pagina.impValor("BAS_IMP_NAV");
    const Currency other =
        pagina.impValor("BAS_IMP_PREV_NAV") - pagina.impValor("COMP_NEG_ANT_NAV");
    return whole == 0 ? Currency() : std::max(Currency(quota / whole * other), Currency());
}

Currency cooperativeBonus(const PageContext &c, Currency quota)
{
    if (c.holds(PENSIONS || !ticked("COOP_ESP_PROT")))
        return 0;
    const double part = c.holds(ticked("COOP_TRAB_ASO")) ? 0.9
                        : c.holds(ticked("COOP_AGR"))    ? 0.75
                                                         : 0.5;
    return Currency(quota * part);
}

} // namespace

void clsLIQ_CUO_EFE_G::calcular(PageContext &c) const
{
    if (!c.holds(SHIPPING)) {
        c.vaciar("BAS_IMP_DER_NAV_G");
        c.vaciar("LISTA_BUQUES");
    }
    for (const char *group : {"GR1", "GR2", "GR3", "GR4"}) {
        moveBases(c, group, {});
        c.vaciar(QString("DED_COMP_BAS_") + group);
    }
    c.vaciar("LIQ_CUO_EFE_PATR", true);
    c.vaciar("ACT_MEC_PATR");

    c.sumas(PREVIOUS_BASE);
    c.calcular("DED_COMP_BAS", {PAGE});
    c.sumas(BASE);

    auto &pagina = c.registro();
    applyRates(c, pagina);
    chargeParts(pagina);
    pagina.impValor("CUO_INT_APLICABLE", reducibleQuota(c, pagina));
    pagina.impValor("BONF_COOP", cooperativeBonus(c, pagina.impValor("CUO_INT")));
    c.sumas(BONUSES);
    c.calcular("DED_DOB_IMP", {PAGE});
    c.sumas(LIQUID_QUOTA);
    c.calcular("DED_CON_LIM_G", {PAGE});
    c.sumas(LIMITED_DEDUCTIONS);
    c.calcular("DED_SIN_LIM_G", {PAGE});
    c.sumas(EFFECTIVE_QUOTA);
}

void clsLIQ_CUO_EFE_G::validar(PageContext &c) const
{
    PageModel::validar(c);
    c.reglas(QUOTA_RULES);
    c.validar("DED_CON_LIM_G", {PAGE});
    c.reglas(LIMITED_RULES);
    c.validar("DED_SIN_LIM_G", {PAGE});
    c.reglas(UNLIMITED_RULES);
}

void clsLIQ_CUO_EFE_G::referencias(References &names) const
{
    names.pages = {"DED_CON_LIM_G", "DED_SIN_LIM_G"};
    for (const auto *sums :
         {&PREVIOUS_BASE, &BASE, &BONUSES, &LIQUID_QUOTA, &LIMITED_DEDUCTIONS, &EFFECTIVE_QUOTA})
        names.add(*sums);
    names.total("CUO_INT");
    for (const auto *rules : {&QUOTA_RULES, &LIMITED_RULES, &UNLIMITED_RULES})
        names.add(*rules);
    names.note(PAGE, SHIPPING_LIMIT);
}

} // namespace models
