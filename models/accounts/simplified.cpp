#include "models/accounts/accounts.h"

namespace models {

namespace {

// The account balances: the result stands on the side that is short of it.
Page account()
{
    const QString expenses =
        "DEBE_201: +CONSUMOS +GAS_PER +DOTACIONES +VAR_PROV_TRAF +OTROS_GAS_EXP +GAS_FIN "
        "+VAR_PROV_INV +DIF_NEGATIVAS +VAR_PROV_INM +PER_INM_G.TOTAL +PER_OPER +GAS_EXT +GAS_EJER "
        "+IMPUESTO_SOC +OTROS_IMPUESTOS";
    const QString income = "HABER_201: +ING_EXP +ING_FIN +DIF_POSITIVAS +BENEF_ENAJEN_G.TOTAL "
                           "+BENEF_OPER +SUBVENCIONES +ING_EXT +ING_EJER";
    return {.records = {"DEBE_201", "HABER_201"},
            .inner = {"VOLUMEN_OPER_G"},
            .sums = {{"GAS_PER", "+SUEL_SAL_201.TOTAL +CARGAS_SOC_201.TOTAL"},
                     {"HABER_201.ING_EXP", "+IMPORTE_NETO +OTROS_ING_EXP"},
                     {"RESULTADO", income, expenses, "HABER_201.RESULTADO"},
                     {"TOTAL", expenses + " +RESULTADO"},
                     {"HABER_201.TOTAL", income + " +RESULTADO"}},
            .signs = {{"DEBE_201", 55}, {"HABER_201", 55}},
            .rules = {{"GAS_REDONDEO", Greater, "GAS_FIN", 50},
                      {"", Greater, "TOTAL", 10, WHOLE_PAGE, "PYG_201"},
                      {"HABER_201.ING_REDONDEO", Greater, "HABER_201.ING_FIN", 50},
                      {"", Greater, "HABER_201.TOTAL", 20, WHOLE_PAGE, "PYG_201"},
                      {"TOTAL", Differs, "HABER_201.TOTAL", 30, WHOLE_PAGE}},
            .content = {"PYG_201", "DEBE_201"}};
}

Page balance()
{
    const Condition profit = positive("DEBE_201.RESULTADO");
    return {
        .records = {"ACTIVO_201", "PASIVO_201", "RESTO_201"},
        .sums = {{.target = "PASIVO_201.BENEF_PERD", .terms = "DEBE_201.RESULTADO", .when = profit},
                 {.target = "PASIVO_201.BENEF_PERD",
                  .terms = "-HABER_201.RESULTADO",
                  .when = !profit},
                 {"PASIVO_201.FONDOS", "+CAPITAL +PRIMA +RES_REV +RESERVAS +REMANENTE "
                                       "-RESUL_NEG_ANT +BENEF_PERD -DIV_CUENTA -ACCI_PRO_REDUC "
                                       "+DIF_AJUS +RES_CANARIAS"},
                 {"TOTAL", "+ACCI_NOEXIG +GAS_ESTABLECIMINETO +INMO_INMA +INMO_MAT +INMO_FIN "
                           "+ACCI_PRO +DEU_TRAFICO +GAS_VAR_EJER +ACCI_EXIG +EXISTENCIAS "
                           "+DEUDORES +INV_FIN +ACCI_PRO_PLA +TESORERIA +AJUS_PERI"},
                 {"PASIVO_201.TOTAL",
                  "+FONDOS +ING_DISTRI +RIES_GAST +ACRE_LPZ +ACRE_CPZ +RIES_GAST_CPZ"},
                 {"RESTO_201.TOTAL", "+ANTI_OTROS +ANTI_SUJ_IVA"}},
        .signs = {{"ACTIVO_201", 53, "BAL_201"}, {"PASIVO_201"}, {"RESTO_201"}},
        .rules = {
            {"", Greater, "PASIVO_201.RESUL_NEG_ANT", 52, "PASIVO_201.RESUL_NEG_ANT", "BAL_201"},
            {"RESTO_201.RES_REV", Greater, "PASIVO_201.RES_REV", 40},
            {"RESTO_201.RES_INV", Greater, "PASIVO_201.RESERVAS", 45},
            {"TOTAL", Differs, "PASIVO_201.TOTAL", 50, WHOLE_PAGE, "BAL_201"}}};
}

// The date of the dividends is looked at only when all amounts are right.
Page distribution()
{
    const QString date = "DISTRIBUCION_201.FECHA_DIS";
    const QString dividends = "DISTRIBUCION_201.DIVIDENDOS";
    Rules rules = {
        {"REMANENTE", Greater, "PASIVO_201.REMANENTE", 60},
        {"RES_VOL +OTRAS_RES", Exceeds, "PASIVO_201: +PRIMA +RES_REV +RESERVAS", 61},
        {"DISTRIBUCION_201.COM_PER", Greater, "PASIVO_201.RESUL_NEG_ANT", 70},
        {"DISTRIBUCION_201.RES_INV", Greater, "PER_GAN", 80},
        {"DISTRIBUCION_201.TOTAL", Differs, "TOTAL", 90, WHOLE_PAGE, "DISTRIBUCION_201"},
    };
    for (Rule &rule : rules)
        rule.stops = rule.joined = true;
    rules.push_back(
        {.code = 93, .field = date, .when = empty(date) && positive(dividends), .describe = true});
    rules.push_back({.code = 94, .field = date, .when = !empty(date) && zero(dividends)});
    rules.push_back({.code = 91, .field = date, .when = badDate(date)});
    rules.push_back({.code = 92, .field = date, .when = !badDate(date) && yearBefore(date)});

    return {.records = {"BASE_REPARTO_201", "DISTRIBUCION_201"},
            .sums = {{"PER_GAN", "DEBE_201.RESULTADO"},
                     {"TOTAL", "+PER_GAN +REMANENTE +RES_VOL +OTRAS_RES"},
                     {"DISTRIBUCION_201.TOTAL", "+RES_LEGAL +RES_INV +RES_ESP +RES_VOL +OTRAS_RES "
                                                "+DIVIDENDOS +COM_PER +REMANENTE +OTRAS_APLI"}},
            .rules = rules};
}

} // namespace

const Pages ACCOUNTS_201 = {
    {"SUEL_SAL_201",
     {.sums = {{"TOTAL", "+SUEL_SAL +INDEMNIZACIONES"}}, .signs = {{"SUEL_SAL_201"}}}},
    {"CARGAS_SOC_201",
     {.sums = {{"TOTAL", "+SEGURIDAD_SOC +APORTACIONES +GAS_SOC"}}, .signs = {{"CARGAS_SOC_201"}}}},
    {"PYG_201", account()},
    {"BAL_201", balance()},
    {"DIS_201", distribution()},
    {"OT_COR_DESC_201", {.records = {"OTRAS_CORR_G"}}},
};

} // namespace models
