#include "models/accounts/accounts.h"

namespace models {

namespace {

// Life and other insurance have the same details. A change in provisions has the sign that its
// caption and the text above it tell.
const Page PREMIUMS = total("+PRIM_SEG_DIR +PRIM_REA_ACEP +PROV_PEND -PRIM_REA_CED +PROV_SEG_DIR "
                            "+PROV_REA_ACEP -PROV_REA_CED");
const Page INVESTMENT_INCOME = total("+ING_INV_MAT +ING_INV_FIN +COR_VAL_INV +BENEF_INV");
const Page CLAIMS = total("+PRES_SEG_DIR +PRES_REA_ACEP -PRES_REA_CED -PROV_SEG_DIR "
                          "-PROV_REA_ACEP +PROV_REA_CED +GAS_PRES");
const Page PROFIT_SHARING = total("+PRES_GAS -PROV_PART");
const QString LOSSES = " +AMORTIZACION +PROV_INV_MAT +PROV_INV_FIN +PER_INV_MAT +PER_INV_FIN";
const Page INVESTMENT_EXPENSES = total("+GAS_GES" + LOSSES);

// Two technical accounts, and the one that takes over their results.
Page accounts()
{
    const QString other = "CTA_TEC_NOVIDA_200A.SUBTOTAL";
    const QString life = "CTA_TEC_VIDA_200A.SUBTOTAL";
    return {.records = {"CTA_TEC_NOVIDA_200A", "CTA_TEC_VIDA_200A", "CTA_NOTEC_200A"},
            .inner = {"VOLUMEN_OPER_G"},
            .sums = {{other, "+PRIM_NOVIDA_200A.TOTAL +ING_INV_NOVIDA_200A.TOTAL +OTROS_ING_TEC "
                             "-SINIES_NOVIDA_200A.TOTAL +VAR_PROV_TEC -PAR_BENEF_NOVIDA_200A.TOTAL "
                             "-GAS_EXP_NOVIDA_200A.TOTAL +VAR_PROV_EST -GAS_TEC_NOVIDA_200A.TOTAL "
                             "-GAS_INV_NOVIDA_200A.TOTAL"},
                     {life, "+PRIM_VIDA_200A.TOTAL +ING_INV_VIDA_200A.TOTAL +PLUSVALIAS "
                            "+OTROS_ING_TEC -SINIES_VIDA_200A.TOTAL -VAR_PROV_TEC_200A.TOTAL "
                            "-PAR_BENEF_VIDA_200A.TOTAL -GAS_EXP_VIDA_200A.TOTAL "
                            "-GAS_INV_VIDA_200A.TOTAL -MINUSVALIAS -GAS_TEC_VIDA_200A.TOTAL"},
                     {"CTA_NOTEC_200A.RES_CTA_NOVIDA", other},
                     {"CTA_NOTEC_200A.RES_CTA_VIDA", life},
                     {"CTA_NOTEC_200A.RESULTADO",
                      "+RES_CTA_NOVIDA +RES_CTA_VIDA +ING_INV_NOTEC_200A.TOTAL "
                      "-GAS_INV_NOTEC_200A.TOTAL +OTROS_ING -OTROS_GAS +ING_EXT -GAS_EXT "
                      "-IMP_BENEF"},
                     {.target = "CTA_NOTEC_200A.BENEFICIO",
                      .terms = "RESULTADO",
                      .opposite = "CTA_NOTEC_200A.PERDIDAS"}},
            .content = {"PYG_200A", "CTA_TEC_NOVIDA_200A"}};
}

} // namespace

const Pages ACCOUNTS_200A = {
    // The profit-and-loss account and its detail pages.
    {"PYG_200A", accounts()},
    {"PRIM_NOVIDA_200A", PREMIUMS},
    {"ING_INV_NOVIDA_200A", INVESTMENT_INCOME},
    {"SINIES_NOVIDA_200A", CLAIMS},
    {"PAR_BENEF_NOVIDA_200A", PROFIT_SHARING},
    {"GAS_EXP_NOVIDA_200A", total("+GAS_ADQUI +GAS_ADMI -COM_PART")},
    {"GAS_TEC_NOVIDA_200A", total("+OTROS -PROV_INSOL -PROV_DEPRE -PRES_CONV")},
    {"GAS_INV_NOVIDA_200A", INVESTMENT_EXPENSES},
    {"PRIM_VIDA_200A", PREMIUMS},
    {"ING_INV_VIDA_200A", INVESTMENT_INCOME},
    {"SINIES_VIDA_200A", CLAIMS},
    {"VAR_PROV_TEC_200A", total("+PROV_SEG_DIR +PROV_REA_ACEP -PROV_REA_CED +PROV_INV_TOM")},
    {"PAR_BENEF_VIDA_200A", PROFIT_SHARING},
    {"GAS_EXP_VIDA_200A", total("+GAS_ADQUI -VAR_IMP_GAS +GAS_ADMI -COM_PART")},
    {"GAS_TEC_VIDA_200A", total("+OTROS -PROV_INSOL -PROV_DEPRE")},
    {"GAS_INV_VIDA_200A", INVESTMENT_EXPENSES},
    {"ING_INV_NOTEC_200A", INVESTMENT_INCOME},
    {"GAS_INV_NOTEC_200A", total("+GAS_INV +GAS_INV_MAT" + LOSSES)},

    // The balance sheet and its detail pages.
    {"BAL_200A",
     balance("200A",
             "+ACCI_NO_EXI +GAS_ESTA_200A.TOTAL +INMOV_INMAT_200A.TOTAL +GAS_A_DISTRIB_200A.TOTAL "
             "+INV_MAT_200A.TOTAL +INV_FINAN_200A.TOTAL +OTRAS_INV_FIN_200A.TOTAL +DEPOSITOS "
             "+INV_TOM +PART_REA_200A.TOTAL +CREDITOS_200A.TOTAL +OTROS_ACT_200A.TOTAL "
             "+AJUS_PER_200A.TOTAL",
             "+CAPITAL_200A.TOTAL +ING_A_DISTRIB +PAS_SUB +PROV_TEC_200A.TOTAL +PROV_TEC_SEG "
             "+PROV_RIES_200A.TOTAL +DEPOSITOS +DEUDAS_200A.TOTAL +AJUS_PER")},
    {"GAS_ESTA_200A", total("+GAS_CONS +GAS_EST +GAS_AMP_CAP")},
    {"INMOV_INMAT_200A", total("+GAS_ADQUI +OTRO -AMOR_ACU -PROVISIONES")},
    {"GAS_A_DISTRIB_200A", total("+GAS_COM +DIF_NEG +OTROS")},
    {"INV_MAT_200A", total("+TER_CONS +OTRAS +ANTI_INV -AMORTIZACIONES -PROVISIONES")},
    {"INV_FINAN_200A", total("+PART_GRP -DESEM_GRP +VAL_GRP +PART_ASOC -DESEM_ASOC +VAL_ASOC "
                             "+OTRAS_GRP +OTRAS_ASOC -PROVISIONES")},
    {"OTRAS_INV_FIN_200A", total("+INV_CAP -DES_PEND +VAL_FIJA +VAL_INDX +PRES_HIP +OTROS_PRES "
                                 "+PART_FON +DEPOSITOS +OTRAS -PROVISIONES")},
    {"PART_REA_200A", total("+PROV_PRIM +PROV_SEG +PROV_PRES +OTRAS")},
    {"CREDITOS_200A", total("+TOMADORES -PROV_PRIM +MEDIADORES -PROV_INSOL +CRED_REA +CRED_COA "
                            "+ACCI_NO_EXI +CRED_FIS -PROVISIONES")},
    {"OTROS_ACT_200A",
     total("+INMOV_MAT -AMOR_ACU -PROV_DEP +EFECTIVO +ACCI_PROP +OTROS -PROVISIONES")},
    {"AJUS_PER_200A", total("+INT_DEV +PRIM_DEV +OTRAS_CTAS +COMISIONES")},
    {"CAPITAL_200A",
     {.sums = {{"RES_EJER", "CTA_NOTEC_200A.RESULTADO"},
               {"TOTAL", "+CAP_SUS +PRIM_EMI +RES_REVAL +OTRAS_RES +RESERVAS -ACCI_PROP +REMANENTE "
                         "-RES_NEG +APORTACIONES +RES_EJER -DIV_CTA"}}}},
    {"PROV_TEC_200A", total("+PROV_PRIM +PROV_SEG +PROV_PRES +PROV_PART +PROV_ESTA +OTRAS")},
    {"PROV_RIES_200A", total("+PROV_PEN +PROV_TRIB +PROV_PAG +OTRAS")},
    {"DEUDAS_200A", total("+DEU_ASE +DEU_MED +DEU_CON +DEU_REA +DEU_COA +EMPRESITOS +DEU_ENT "
                          "+DEU_PRE +DEU_CES +OTRAS_CES +OTRAS_EMP +DEU_FIS")},

    {"DIS_200A", distribution({.base = "BASE_REPARTO_200A",
                               .profit = "PER_GAN",
                               .result = "CTA_NOTEC_200A.RESULTADO",
                               .reserves = "+REMANENTE +RES_VOL +OTRAS_RES",
                               .uses = "DISTRIBUCION_200A",
                               .lines = "+RESERVAS +FON_RES +FON_EDU +RES_INV +RES_ESP +RES_VOL "
                                        "+OTRAS_RES +DIVIDENDOS +COM_PER +REMANENTE +OTRAS_APLI",
                               .dividends = "DIVIDENDOS",
                               .date = "FECHA_DIS",
                               .funds = {"FON_RES", "FON_EDU"}})},
};

} // namespace models
