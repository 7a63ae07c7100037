#include "models/tax/corrections.h"

#include "general/General.h"
#include "models/tax/taxmodels.h"

namespace models {

using core::Currency;

static const QString INCREASES = "AUMENTOS_G";
static const QString DECREASES = "DISMINUCIONES_G";

const std::vector<RegimeCorrection> REGIME_CORRECTIONS = {
    {"REG_ENT_NAV", {INCREASES, DECREASES}, naviera()},
    {"IMP_TRAN_BUQ", {INCREASES}, naviera()},
    {"FOND_RES_OBL", {DECREASES}, ticked("COOP_PROT", "COOP_ESP_PROT", "COOP_NO_PROT")},
    {"FOND_EDU_PRO", {DECREASES}, ticked("COOP_PROT", "COOP_ESP_PROT", "COOP_NO_PROT")},
    {"RED_FACT_AGOT", {INCREASES, DECREASES}, ticked("MINERIA", "ENT_INV_EXP_HID")},
    {"REG_FIS_ENT", {INCREASES, DECREASES}, ticked("ENT_PAR_EXE"), true},
    {"REG_FIS_INT", {INCREASES, DECREASES}, ticked("ENT_REG_FIS", "ENT_REG_FIS_2"), true},
};

namespace {

// What the corrections read of the accounts of each form: the profit, the loss when there is no
// profit, the tax that was booked, and what the distribution gives to the funds of a cooperative.
struct Account {
    const char *form;
    QString profit;
    QString loss;
    QString tax;
    QString reserveFund = {};
    QString educationFund = {};
};
const Account ACCOUNTS[] = {
    {"200", "DEBE_200.BENEFICIO", "HABER_200.PERDIDAS", "DEBE_200.IMP_SOC",
     "DISTRIBUCION_200.DIS_FON_RES", "DISTRIBUCION_200.DIS_FON_EDU"},
    {"200B", "DEBE_200B.BENEFICIO", "HABER_200B.PERDIDAS", "DEBE_200B.IMP_BENEF",
     "DISTRIBUCION_200B.FON_RES_OBL", "DISTRIBUCION_200B.FON_EDU_PRO"},
    {"201", "DEBE_201.RESULTADO", "HABER_201.RESULTADO", "DEBE_201.IMPUESTO_SOC"},
    // One item holds profit and loss.
    {"200A", "CTA_NOTEC_200A.RESULTADO", "", "CTA_NOTEC_200A.IMP_BENEF",
     "DISTRIBUCION_200A.FON_RES", "DISTRIBUCION_200A.FON_EDU"},
};

Sums sums()
{
    Sums rows;
    for (const auto &account : ACCOUNTS) {
        const Condition own = form(account.form);
        rows.push_back({.target = "RESULTADO", .terms = account.profit, .when = own});
        if (!account.loss.isEmpty())
            rows.push_back({.target = "RESULTADO",
                            .terms = '-' + account.loss,
                            .when = own && !positive(account.profit)});
        rows.push_back({.target = INCREASES + ".IMP_SOC",
                        .terms = account.tax,
                        .opposite = DECREASES + ".IMP_SOC",
                        .when = own});
    }
    for (const auto &correction : REGIME_CORRECTIONS)
        for (const auto &record : correction.records)
            rows.push_back({.target = {record, correction.item}, .when = !correction.regime});
    rows.push_back({INCREASES + ".TOTAL",
                    "IMP_RENT +AMO_LIB_ACE +OPE_ARREN_FIN +DOT_CONT_NO_DED +IMP_SOC "
                    "+GAS_CONT_NO_DED +APLI_VAL_MERC +DIF_BENEF_EXT +INT_RENT_PEND +INV_IMP_EMP "
                    "+GAS_CONT_ANT +OPE_PLZ +SUBCAPITALIZADO +APO_COL_ENT +REG_FIS_INT "
                    "+REG_FIS_ENT +VAL_BIEN_DER +OTRAS +RES_INV_CAN +RED_FACT_AGOT +REG_ENT_NAV "
                    "+IMP_TRAN_BUQ +TRANS_FIS_INT.TRANS_FIS_INT_POS +COR_SOC_PATR_G.AUM_TOTAL"});
    rows.push_back({DECREASES + ".TOTAL",
                    "IMP_RENT +AMO_LIB_ACE +OPE_ARREN_FIN +DOT_CONT_NO_DED +IMP_SOC "
                    "+APLI_VAL_MERC +RENT_DEP_MON +EXE_REINV +DIF_BENEF_EXT +INT_RENT_PEND "
                    "+INV_IMP_EMP +GAS_CONT_ANT +OPE_PLZ +APO_COL_ENT +REG_FIS_INT +REG_FIS_ENT "
                    "+VAL_BIEN_DER +EXE_DOB_IMP +OTRAS +RES_INV_CAN +FOND_RES_OBL +FOND_EDU_PRO "
                    "+RED_FACT_AGOT +REG_ENT_NAV +DIS_SOC_TRAN_FIS "
                    "+TRANS_FIS_INT.TRANS_FIS_INT_NEG +COR_SOC_PATR_G.DIS_TOTAL"});
    rows.push_back({"BASE_IMP", "RESULTADO +AUMENTOS_G.TOTAL -DISMINUCIONES_G.TOTAL"});
    return rows;
}

// A quarter of the tax base that there would be without the investment.
bool investsTooMuch(const PageContext &c)
{
    const Currency investment = c.importe("DISMINUCIONES_G.INV_IMP_EMP");
    const Currency ceiling((c.importe("COR_G.BASE_IMP") + investment) / 100 * 25);
    return investment > 0 && investment > general::curRound(ceiling, 2);
}

Rules rules()
{
    const auto corrected = [](const QString &item) {
        return !zero(Item(INCREASES, item)) || !zero(Item(DECREASES, item));
    };
    const Item depletion(DECREASES, "RED_FACT_AGOT");
    Rules rows = {
        {.code = 131,
         .field = INCREASES + ".REG_FIS_INT",
         .when = corrected("REG_FIS_INT") && unticked("ENT_REG_FIS", "ENT_REG_FIS_2")},
        {.code = 132,
         .field = INCREASES + ".REG_FIS_ENT",
         .when = corrected("REG_FIS_ENT") && unticked("ENT_PAR_EXE")},
        {.code = 133,
         .field = INCREASES + ".REG_ENT_NAV",
         .when = corrected("REG_ENT_NAV") && !naviera() && !form("201")},
        {.left = "DISMINUCIONES_G.RED_FACT_AGOT",
         .right = "COR_G.BASE_IMP +DISMINUCIONES_G.RED_FACT_AGOT",
         .code = 40,
         .when = positive(depletion) && !form("201")},
        {"DISMINUCIONES_G.INV_IMP_EMP", Greater, "30050605.22", 133},
        {.code = 134,
         .field = DECREASES + ".INV_IMP_EMP",
         .when = Condition(investsTooMuch, "COR_G.BASE_IMP DISMINUCIONES_G.INV_IMP_EMP")},
    };
    for (const auto &account : ACCOUNTS) {
        if (account.reserveFund.isEmpty())
            continue;
        // Twice the correction against the whole fund: half of it may end in half a cent.
        rows.push_back({.left = "DISMINUCIONES_G: FOND_RES_OBL +FOND_RES_OBL",
                        .right = account.reserveFund,
                        .code = 135,
                        .when = form(account.form) && positive(Item(DECREASES, "FOND_RES_OBL"))});
        rows.push_back({.left = "DISMINUCIONES_G.FOND_EDU_PRO",
                        .right = account.educationFund,
                        .code = 136,
                        .when = form(account.form) && positive(Item(DECREASES, "FOND_EDU_PRO"))});
    }
    return rows;
}

} // namespace

clsCOR_G::clsCOR_G()
    : PageModel({.records = {"COR_G", INCREASES, DECREASES},
                 .sums = sums(),
                 .signs = {{DECREASES}},
                 .rules = rules()})
{
}

void clsCOR_G::calcular(PageContext &c) const
{
    if (!c.holds(patrimonial()))
        c.vaciar("COR_SOC_PATR_G");
    PageModel::calcular(c);
}

const Pages CORRECTIONS = {
    {"COR_SOC_PATR_G",
     {.sums = {{"AUM_TOTAL", "AUM_REND_2MESES +AUM_REND_CAP_MOB +AUM_REND_INM_NO_ARREN "
                             "+AUM_GAS_CAP_MOB +AUM_DIF_AMO_REND_INM +AUM_EXC_INT_INM_ARREN "
                             "+AUM_GAN_PERD +AUM_GAS_DON +AUM_OTROS"},
               {"DIS_TOTAL", "DIS_REND_2MESES +DIS_REND_MOB_2A5AÑOS +DIS_DIF_AMO_REND_INM "
                             "+DIS_REND_INM_2A5AÑOS +DIS_REND_ACT_ECO_2A5AÑOS +DIS_GAN_PERD "
                             "+DIS_OTROS"}},
      .signs = {{}},
      .rules = {{.code = 130,
                 .field = WHOLE_PAGE,
                 .when = !patrimonial() && (!zero("AUM_TOTAL") || !zero("DIS_TOTAL"))}}}},
};

} // namespace models
