#include "models/accounts/accounts.h"

namespace models {

const Pages ACCOUNTS_200B = {
    // The profit-and-loss account and its detail pages.
    {"PYG_200B",
     account(
         "200B",
         "+INT_CAR_ASI_200B.TOTAL +CORR_COM +PER_OPE_FIN_200B.TOTAL +GAS_PER_200B.TOTAL +GAS_GEN "
         "+CONT_IMP +AMO_SAN_INMO_ACT_INMA_200B.TOTAL +QUE_DIVERSOS +INSOLVENCIAS "
         "+QUE_EXTRA_200B.TOTAL +IMP_BENEF +OTR_IMP",
         "+INT_REN_ASI_200B.TOTAL +DIVIDENDOS_200B.TOTAL +COMISIONES +BENEF_OPE_FIN_200B.TOTAL "
         "+REC_OTR +PROD_DIV +BENEF_EXT_ATI_200B.TOTAL")},
    {"INT_CAR_ASI_200B", total("+BAN_ESP +ENT_CRE +ACRE_ADM_PUB +ACRE_OTR_RES +ACRE_NO_RES "
                               "+EMP_OTR_VAL +FIN_SUB +OTR_INT_CAR")},
    {"PER_OPE_FIN_200B", total("+PER_CAR_NEGO +PER_CAR_RENT_FIJ +PER_CAR_RENT_VAR +PER_VENT "
                               "+QUE_OPE_FUT +QUE_DIF_CAM +ACRE_VAL")},
    {"GAS_PER_200B", total("+SUEL_GRAT +SEG_SOC +FON_PEN +IND_DESP +GAS_FORM +OTROS")},
    {"AMO_SAN_INMO_ACT_INMA_200B",
     total("+MOB_INS_VEH +EQU_INF +INMUEBLES +DERECHOS +BIEN_REC +GAS_AMO")},
    {"QUE_EXTRA_200B", total("+PER_NET_PAR +PER_NET_ENAJ +OTR_DOT +PAG_PEN_DOT +OTROS")},
    {"INT_REN_ASI_200B", total("+BAN_ESP +ENT_CRE +CRE_ADM_PUB +CRE_OTR_RES +CRE_NO_RES "
                               "+ACT_DUDOSOS +RENT_FIJA +OTROS")},
    {"DIVIDENDOS_200B", total("+DIV_PAR_GRUP +DIV_PAR +OTROS")},
    {"BENEF_OPE_FIN_200B", total("+BENEF_NEGO +BENEF_RENT_FIJA +BENEF_RENT_VAR +BENEF_OTR "
                                 "+OPE_FUT +DIF_CAM +ACREEDORES")},
    {"BENEF_EXT_ATI_200B", total("+BENEF_NET_VENT +BENEF_NET_INMO +OTROS")},

    // The balance sheet and its detail pages. The result of the year stands among the losses to be
    // regularised or among the profits.
    {"BAL_200B",
     balance(
         "200B",
         "+CAJ_200B +ENT_CRE +CRE_ADM_PUB +CRE_OTROS_RES +CRE_NO_RES +RENT_FIJA_200B.TOTAL "
         "+ACT_DUDOSOS +RENT_VAR_200B.TOTAL +INMOVILIZADO_200B.TOTAL +FON_SOC_EDU +ACT_INMA "
         "+VAL_PRO_ACC +ACTIVO_CUEN_DIV_200B.TOTAL +ACTIVO_CUEN_PER +PERD_ANT_REG_200B.TOTAL",
         "+BAN_ESP +ENT_CRE +ACRE_ADM_PUB +ACRE_OTR_RES_200B.TOTAL +ACRE_NO_RES +EMP_OTR_VAL "
         "+FIN_SUBORD +PASIVO_CUEN_DIV_200B.TOTAL +PASIVO_CUEN_PER +FON_ESP_200B.TOTAL +FON_DOT "
         "+RESERVAS_200B.TOTAL +FON_SOC_EDU +BENEFICIOS_200B.TOTAL")},
    {"RENT_FIJA_200B", total("+BAN_ESP +ADM_PUB +ENT_CRE +OTR_RES_NO_RES")},
    {"RENT_VAR_200B", total("+PAR_ENT_GRUP +PAR_EMP_GRUP +PAR_OTR_ENT +PAR_OTR_EMP +OTR_ACC_TIT")},
    {"INMOVILIZADO_200B", total("+INMO_MOB +INMO_INMU +INMO_ADJ +INMO_DERC")},
    {"ACTIVO_CUEN_DIV_200B", total("+DIV_CUENT +HAC_PUB +OTRAS")},
    {"PERD_ANT_REG_200B",
     {.sums = {{.target = "PERDIDAS", .terms = "HABER_200B.PERDIDAS", .floor = true},
               {"TOTAL", "+PERD_ANT +PERDIDAS"}}}},
    {"ACRE_OTR_RES_200B", total("+CUENT_CORR +CUENT_AHOR +IMP_PLZ +CES_TEMP_ACT +OTR_CUEN")},
    {"PASIVO_CUEN_DIV_200B", total("+BENEF_DIF +OTR_CUEN")},
    {"FON_ESP_200B",
     {.sums = {{"FON_INS", "+FON_INS_COB_ESP +FON_INS_COB_GEN +FON_INS_COB_EST"},
               {"TOTAL", "+FON_INS +FON_RIES +FON_FLU_RENT_FIJ +FON_FLU_RENT_VAR +OPER_FUT "
                         "+FON_COB_INMO +FON_PEN_INT +PROV_IMP +FON_COB_OTR +OTR_PROV +BLO_BENEF "
                         "+FOND_RIES_GEN"}}}},
    {"RESERVAS_200B", total("+PRI_EMI_ACC +REG_BAL +OTRAS")},
    {"BENEFICIOS_200B",
     {.sums = {{.target = "BENEF_EJER", .terms = "DEBE_200B.BENEFICIO", .floor = true},
               {"TOTAL", "+REMANENTE +BENEF_EJER"}}}},

    {"DIS_200B", distribution({.base = "BAS_REPA_200B",
                               .profit = "BENEFICIO",
                               .result = "DEBE_200B.BENEFICIO",
                               .reserves = "+REMANENTE +RES_VOL +OTRAS",
                               .uses = "DISTRIBUCION_200B",
                               .lines = "+RESERVAS +FON_RES_OBL +FON_EDU_PRO +RES_INV +INT_APOR "
                                        "+DIV_ACT +DOTACION +FRO_FEP +COOP_CRE +OTR_APL "
                                        "+COMP_PER_ANT +REMANENTE",
                               .dividends = "DIV_ACT",
                               .date = "FEC_DIS_DIV",
                               .funds = {"FON_RES_OBL", "FON_EDU_PRO"}})},
};

} // namespace models
