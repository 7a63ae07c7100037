#include "models/accounts/accounts.h"

namespace models {

namespace {

const std::vector<Sign> NOT_NEGATIVE = {Sign()};

Page intangibles()
{
    const QString assets = "+GAS_I_MAS_D +CONCESIONES +FONDO +DER_TRAS +APL_INFOR +DER_ARREN";
    return {.sums = {{"AMORTIZACIONES", "+AMO_GAS +AMO_DER +AMO_INMAT"},
                     {"TOTAL", assets + " +ANTICIPOS -PROVISIONES -AMORTIZACIONES"}},
            .rules = {{"AMO_GAS", Greater, "+GAS_I_MAS_D +CONCESIONES +APL_INFOR", 2},
                      {"AMO_DER", Greater, "DER_ARREN", 3},
                      {"AMO_INMAT", Greater, "+FONDO +DER_TRAS", 5},
                      {"PROVISIONES +AMORTIZACIONES", Greater, assets, 4}}};
}

Page tangibles()
{
    const QString assets = "+TER_CONS +INST_TEC +OTRAS_INST +ANTICIPOS +OTRO_INMO";
    return {.sums = {{"TER_CONS", "+TER_BIENES +CONSTRUCCIONES"},
                     {"OTRO_INMO", "+EQU_PROC_INF +ELE_TRANS +OTR_INMO_MAT"},
                     {"AMORTIZACIONES", "+AMO_CONS +AMO_INST_TEC +AMO_OTRAS_INST +AMO_EQUIPOS "
                                        "+AMO_TRANS +AMO_INMOV_MAT"},
                     {"TOTAL", assets + " -PROVISIONES -AMORTIZACIONES"}},
            .rules = {{"AMO_CONS", Greater, "CONSTRUCCIONES", 6},
                      {"AMO_INST_TEC", Greater, "INST_TEC", 7},
                      {"AMO_OTRAS_INST", Greater, "OTRAS_INST", 8},
                      {"AMO_EQUIPOS", Greater, "EQU_PROC_INF", 9},
                      {"AMO_TRANS", Greater, "ELE_TRANS", 10},
                      {"AMO_INMOV_MAT", Greater, "OTR_INMO_MAT", 11},
                      {"PROVISIONES +AMORTIZACIONES", Greater, assets, 12}}};
}

// The result of the year: a profit, or a loss below 0.
Sums result(const QString &modelo)
{
    const QString profit = "DEBE_" + modelo + ".BENEFICIO";
    const QString loss = "HABER_" + modelo + ".PERDIDAS";
    return {{.target = "PER_GAN", .terms = profit, .floor = true, .when = form(modelo)},
            {.target = "PER_GAN", .terms = "-" + loss, .when = form(modelo) && positive(loss)}};
}

Page equity()
{
    Page page = {.sums = {{.target = "PER_GAN", .when = !form("200", "200B")}},
                 .signs = NOT_NEGATIVE,
                 .rules = {{"RES_REVAL_ACT", Greater, "RES_REVAL", 26},
                           {"RES_INV_PROD +TRIB_NAVIERAS", Greater, "OTRAS_RES", 47}}};
    for (const char *modelo : {"200", "200B"})
        for (const Sum &sum : result(modelo))
            page.sums.push_back(sum);
    page.sums.push_back({"TOTAL", "+CAPITAL_SUS +PRIMA_EMISION +RES_REVAL +RES_LEGAL +RES_ACC_PROP "
                                  "+RES_ACC_SOC +RES_EST +DIF_AJUSTE_CAP +RES_CANARIAS +OTRAS_RES "
                                  "+REMANENTE -RESUL_NEG +APOR_SOC +PER_GAN -DIVIDENDO "
                                  "-ACCI_PROP"});
    return page;
}

// A company tells the volume of operations of its group, or that it belongs to none.
Page volume()
{
    const Condition told =
        !zero("TOTAL") || !noRows("VOLUMEN_OPER_LSTG_G") || !noRows("VOLUMEN_OPER_LSTNR_G");
    const Condition alone = ticked("VOLUMEN_OPER_G.MARCA");
    return {.rules = {{.code = 2, .field = WHOLE_PAGE, .when = alone && told},
                      {.code = 1, .field = WHOLE_PAGE, .when = !alone && !told}}};
}

Page distribution()
{
    const QString reserves = "FONDOS_PROP_200: +PRIMA_EMISION +RES_REVAL +RES_LEGAL +RES_ACC_PROP "
                             "+RES_ACC_SOC +OTRAS_RES";
    const QString productive = "DISTRIBUCION_200.DIS_INV_PROD";
    const QString dividends = "DISTRIBUCION_200.DIS_DIV";
    const QString date = "DISTRIBUCION_200.FEC_DIS_DIV";
    const Condition noReserves = !positive(reserves + " +RES_EST");
    const Condition noCooperative = unticked("COOP_PROT", "COOP_ESP_PROT");

    Rules rules = {
        {"BAS_RES_VOL +BAS_OTR_RES", Exceeds, reserves + " +RES_REVAL_ACT", 31},
        {"BAS_REM", Greater, "FONDOS_PROP_200.REMANENTE", 32},
        {"DISTRIBUCION_200.DIS_COM_PERD_ANT", Greater, "FONDOS_PROP_200.RESUL_NEG", 33},
        {productive, Greater, "BAS_BENEF", 34},
        {.left = productive, .comparison = Differs, .code = 35, .when = iicUno(), .joined = true},
        {.code = 45, .field = date, .when = empty(date) && positive(dividends)},
        {.code = 94, .field = date, .when = !empty(date) && zero(dividends)},
        {.code = 44, .field = date, .when = badDate(date), .joined = true},
        {.code = 46, .field = date, .when = yearBefore(date)},
        {"TOTAL", Differs, "DISTRIBUCION_200.TOTAL", 35, WHOLE_PAGE},
        {productive, Differs, "", 47, {}, {}, !positive("FONDOS_PROP_200.PER_GAN")},
        {"BAS_RES_VOL", Differs, "", 48, {}, {}, noReserves},
        {"BAS_OTR_RES", Differs, "", 48, {}, {}, noReserves},
        {"BAS_OTR_RES", Differs, "", 49, {}, {}, zero("FONDOS_PROP_200.REMANENTE")},
        {"BAS_REM", Differs, "", 50, {}, {}, zero("FONDOS_PROP_200.RESUL_NEG")},
    };
    // Nothing can be distributed out of an empty base.
    const Condition emptyBase = zero("DEBE_200.BENEFICIO +BAS_REM +BAS_RES_VOL +BAS_OTR_RES");
    for (const char *line : {"DIS_RES_LEG", "DIS_RES_ESP", "DIS_RES_VOL", "DIS_OTR_RES", "DIS_DIV",
                             "DIS_COM_PERD_ANT", "DIS_REM", "DIS_OTR_APL"})
        rules.push_back({QString("DISTRIBUCION_200.") + line, Differs, "", 51, {}, {}, emptyBase});
    rules.push_back({"DISTRIBUCION_200.DIS_FON_RES", Differs, "", 52, {}, {}, noCooperative});
    rules.push_back({"DISTRIBUCION_200.DIS_FON_EDU", Differs, "", 52, {}, {}, noCooperative});
    rules.push_back({productive, Differs, "", 53, {}, {}, patrimonial()});
    // The first fault ends the check, but for a remainder where there were no losses. The legal
    // reserve is looked at in any case.
    for (Rule &rule : rules) {
        rule.stops = rule.code != 50;
        rule.always = rule.left.first().name == u"DIS_RES_LEG";
    }

    return {.records = {"BAS_REPARTO_200", "DISTRIBUCION_200"},
            .sums = {{.target = "BAS_BENEF", .terms = "FONDOS_PROP_200.PER_GAN", .floor = true},
                     {"TOTAL", "+BAS_BENEF +BAS_REM +BAS_RES_VOL +BAS_OTR_RES"},
                     {"DISTRIBUCION_200.TOTAL",
                      "+DIS_RES_LEG +DIS_FON_RES +DIS_FON_EDU +DIS_INV_PROD +DIS_RES_ESP "
                      "+DIS_RES_VOL +DIS_OTR_RES +DIS_DIV +DIS_COM_PERD_ANT +DIS_REM "
                      "+DIS_OTR_APL"}},
            .rules = rules};
}

} // namespace

const Pages ACCOUNTS_200 = {
    // The profit-and-loss account and its detail pages.
    {"PYG_200",
     account("200",
             "+RED_EXISTENCIAS +APROVISIONAR_200.TOTAL +GAS_PERS_200.TOTAL +DOTACIONES_200.TOTAL "
             "+VAR_TRAF_200.TOTAL +GAS_EXP_200.TOTAL +GAS_FYA_200.TOTAL +VAR_INV_FIN +DIF_NEG "
             "+VAR_INMO_200.TOTAL +PER_INM_G.TOTAL +PERD_OPER +GAS_EXT +GAS_PERD_ANT +IMP_SOC "
             "+IMP_OTROS",
             "+IMP_NET_CIF_200.TOTAL +AUM_EXIT +TRAB_INMO_200.TOTAL +ING_EXP_200.TOTAL "
             "+ING_PAR_200.TOTAL +ING_OTROS_200.TOTAL +INT_ING_ASIM_200.TOTAL +DIF_POSI_CAM "
             "+BENEF_ENAJEN_G.TOTAL +BENEF_OPER +SUBVENCIONES +ING_EXT +ING_BENEF_ANT",
             {{"DEBE_200"}, {"HABER_200"}})},
    {"VOLUMEN_OPER_G", volume()},
    {"APROVISIONAR_200", total("+CON_MER +CON_MAT +GAS_EXT", NOT_NEGATIVE)},
    {"DOTACIONES_200", total("+AMO_GAST_EST +AMO_INMO_INMA +AMO_INMO_MAT", NOT_NEGATIVE)},
    {"VAR_TRAF_200", total("+VAR_TRAF_EXT +VAR_TRAF_PER +VAR_TRAF_OTRAS")},
    {"VAR_INMO_200", total("+VAR_INMO_INMA +VAR_INMO_MAT +VAR_CART_GRUP +VAR_CART_ASOC")},
    {"TRAB_INMO_200", total("+TRAB_INMO_INMA +TRAB_INMO_MAT +GAS_ESTYDEU", NOT_NEGATIVE)},
    {"ING_PAR_200", total("+ING_PAR_GRUP +ING_PAR_ASOC +ING_PAR_GRUP_EXT", NOT_NEGATIVE)},
    {"ING_OTROS_200", total("+ING_OTROS_GRUP +ING_OTROS_ASOC +ING_OTROS_GRUP_EXT", NOT_NEGATIVE)},
    {"GAS_PERS_200",
     {.sums = {{"SUEL_SAL_ASI", "+SUEL_SAL +INDEMNIZACIONES"},
               {"CAR_SOC", "+SEG_SOC +APOR_PLAN_PEN +GAS_SOC"},
               {"TOTAL", "+SUEL_SAL_ASI +CAR_SOC"}},
      .signs = NOT_NEGATIVE}},
    {"GAS_EXP_200",
     {.sums = {{"SER_EXT", "+GAS_INVES +ARREN_CAN +REPA_CONV +SER_PROF_IND +TRANSPORTES +PRI_SEG "
                           "+SER_BAN_SIM +PUB_PROP_REL +SUMINISTROS +OTROS"},
               {"TOTAL", "+SER_EXT +TRIBUTOS +GAS_GEST_CORR +DOT_FOND"}},
      .signs = NOT_NEGATIVE}},
    {"ING_EXP_200",
     {.sums = {{"ING_ACC", "+ING_ARR +ING_CED +ING_GES"},
               {"TOTAL", "+ING_ACC +SUBVENCIONES +EXCESO"}},
      .signs = NOT_NEGATIVE}},
    {"IMP_NET_CIF_200",
     {.sums = {{"TOTAL", "+VENTAS +PRES_SERV -DEV_RAP"}},
      .signs = NOT_NEGATIVE,
      .rules = {{"TOTAL", Differs, "+NEG_NAC +NEG_EXT", 1, "NEG_EXT"}}}},
    {"GAS_FYA_200",
     {.sums = {{"TOTAL", "+GAS_FIN_DEU_GRU +GAS_FIN_DEU_ASO +GAS_FIN_DEU_TER +PERD_INV_FINA"}},
      .signs = NOT_NEGATIVE,
      .rules = {{"GAS_DIF_EUR", Greater, "GAS_FIN_DEU_TER", 51}}}},
    {"INT_ING_ASIM_200",
     {.sums = {{"TOTAL", "+INT_ING_ASIM_GRUP +INT_ING_ASIM_ASOC +INT_OTROS +BENEFICIOS"}},
      .signs = {{"INT_ING_ASIM_200", 55}},
      .rules = {{"ING_DIF_EURO", Greater, "INT_OTROS", 50}}}},

    // The balance sheet and its detail pages.
    {"BAL_200", balance("200",
                        "+ACCI_NO_EXI +GAS_ESTA +INMOV_INMAT_200.TOTAL +INMOV_MAT_200.TOTAL "
                        "+INMOV_FIN_200.TOTAL +ACCI_PROP +DEU_LPZ +GAS_A_DISTRIB +ACCI_EXI "
                        "+EXISTENCIAS_200.TOTAL +DEUDORES_200.TOTAL +INV_FINAN_TEMP_200.TOTAL "
                        "+ACCI_CPZ +TESORERIA +AJUSTES_PER",
                        "+FONDOS_PROP_200.TOTAL +ING_A_DISTRIB_200.TOTAL +PROV_RIES_GAS_200.TOTAL "
                        "+ACRE_LARGO_200.TOTAL +ACRE_CORTO_200.TOTAL +PROV_RIES_GAS_CPZ_200.TOTAL",
                        NOT_NEGATIVE)},
    {"INMOV_INMAT_200", intangibles()},
    {"INMOV_MAT_200", tangibles()},
    {"INMOV_FIN_200",
     {.sums = {{"PROVISIONES", "+PROV_DEPREC_GRP +PROV_INSOL_GRP +PROV_DEPREC_ASOC "
                               "+PROV_INSOL_ASOC +PROV_DEPREC_LPZ +PROV_INSOL_LPZ "
                               "+PROV_DEP_FIN_LPZ"},
               {"TOTAL", "+PART_GRP +CRED_GRP +PART_ASOC +CRED_ASOC +CART_LPZ +OTROS_CRED "
                         "+DEP_FIN_LPZ -PROVISIONES +ADMINISTRACIONES"}},
      .rules = {{"PROV_DEPREC_GRP", Greater, "PART_GRP", 13},
                {"PROV_INSOL_GRP", Greater, "CRED_GRP", 14},
                {"PROV_DEPREC_ASOC", Greater, "PART_ASOC", 15},
                {"PROV_INSOL_ASOC", Greater, "CRED_ASOC", 16},
                {"PROV_DEPREC_LPZ", Greater, "CART_LPZ", 17},
                {"PROV_INSOL_LPZ", Greater, "OTROS_CRED", 18},
                {"PROV_DEP_FIN_LPZ", Greater, "DEP_FIN_LPZ", 19}}}},
    {"EXISTENCIAS_200",
     {.sums = {{"TOTAL", "+EXIST_COM +MAT_PRIMAS +PROD_EN_CUR +PROD_TER +SUBPRODUCTOS +ANTICIPOS "
                         "-PROVISIONES"}},
      .rules = {{"PROVISIONES", Greater,
                 "+EXIST_COM +MAT_PRIMAS +PROD_EN_CUR +PROD_TER +SUBPRODUCTOS", 42}}}},
    {"DEUDORES_200",
     {.sums = {{"TOTAL", "+CLTES_VENTAS +EMPRESAS_GRP +EMPRESAS_ASOC +DEU_VARIOS +PERSONAL "
                         "+ADMINISTRACIONES -PROVISIONES"}},
      .rules = {{"CLTES_DUD_COB", Greater, "+CLTES_VENTAS +DEU_VARIOS", 20},
                {"PROVISIONES", Greater,
                 "+CLTES_VENTAS +EMPRESAS_GRP +EMPRESAS_ASOC +DEU_VARIOS +PERSONAL "
                 "+ADMINISTRACIONES",
                 44}}}},
    {"INV_FINAN_TEMP_200",
     {.sums = {{"PROVISIONES", "+PROV_DEPREC_GRP +PROV_INSOL_GRP +PROV_DEPREC_ASOC "
                               "+PROV_INSOL_ASOC +PROV_OTRAS"},
               {"TOTAL", "+PART_GRP +CRED_GRP +PART_ASOC +CRED_ASOC +CART_CPZ +OTROS_CRED "
                         "+DEP_CPZ -PROVISIONES"}},
      .rules = {{"PROV_DEPREC_GRP", Greater, "PART_GRP", 21},
                {"PROV_INSOL_GRP", Greater, "CRED_GRP", 22},
                {"PROV_DEPREC_ASOC", Greater, "PART_ASOC", 23},
                {"PROV_INSOL_ASOC", Greater, "CRED_ASOC", 24},
                {"PROV_OTRAS", Greater, "+CART_CPZ +OTROS_CRED +DEP_CPZ", 25}}}},
    {"FONDOS_PROP_200", equity()},
    {"ING_A_DISTRIB_200", total("+SUBVENCIONES +DIF_POSITIVAS +OTROS_ING +ING_FISCALES")},
    {"PROV_RIES_GAS_200", total("+PROV_PENSIONES +PROV_IMP +OTRAS_PROV +FONDO_REVER")},
    {"PROV_RIES_GAS_CPZ_200", total("+PROV_PENSIONES +PROV_IMP +OTRAS")},
    {"ACRE_LARGO_200",
     total("+OBL_NO_CONV +OBL_CONV +DEU_VAL_NEG +DEU_ENT_CRED +ACRE_ARREN +DEU_GRP +DEU_ASOC "
           "+DEU_EFEC +OTRAS_DEU +FINANZAS_DEP +ADMINISTRACIONES +DESEM_GRP +DESEM_ASOC "
           "+DESEM_OTR +ACRE_OPER")},
    {"ACRE_CORTO_200",
     {.sums = {{"TOTAL", "+OBL_NO_CONV +OBL_CONV +DEU_VAL_NEG +INT_OBL +PRESTAMOS +DEU_INT "
                         "+ACRE_ARREN +DEU_GRP +DEU_ASOC +ANTICI_PED +DEU_COMPRAS +DEU_EFEC "
                         "+ADMINISTRACIONES +DEU_NO_COM +OTRAS_DEU +REMUNERACIONES +FIANZAS_DEP "
                         "+PROVISIONES +AJUSTES_PER"},
               {"TOT_ANTICI_EJER", "+ANTICI_EJER +RESTOS"}}}},

    {"DIS_200", distribution()},
};

} // namespace models
