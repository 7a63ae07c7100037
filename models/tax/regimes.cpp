#include "models/tax/regimes.h"

#include "models/tax/corrections.h"

namespace models {

namespace {

// The pages that are emptied for all companies but those of their regime.
const std::pair<Item, Condition> CONTENTS[] = {
    {"TRIB_CONJ_G.VOL_TOT_OPER", ticked("TRIB_CONJ_EST")},
    {"TRANS_FIS_INT.REL_EMP", tfInternacional()},
    {"BAS_IMP_DER_NAV_G.NUM_TOT_BUQ", naviera() && !patrimonial()},
    {"COR_SOC_PATR_G.AUM_TOTAL", patrimonial()},
    {"COR_SOC_PATR_G.DIS_TOTAL", patrimonial()},
    {"LIQ_CUO_EFE_PATR.BAS_IMP_ECON", patrimonial()},
    {"LIQ_CUO_EFE_PATR.CEUTA_MELILLA", patrimonial()},
    {"ACT_MEC_PATR.TOTAL", patrimonial()},
    {"GAN_PER_INF_PATR.PERDIDA", patrimonial()},
    {"GAN_PER_SUP_PATR.PERDIDA", patrimonial()},
    // The bases to compensate move with the regime, and the limits of the user do not.
    {"DED_COMP_BAS_GR1.LIMITE", patrimonial()},
    {"DED_COMP_BAS_GR1.LIQ_APLICADO_ESPECIAL", patrimonial()},
    {"DED_COMP_BAS_GR2.LIMITE", patrimonial()},
    {"DED_COMP_BAS_GR3.LIMITE", patrimonial()},
    {"DED_COMP_BAS_GR4.LIMITE", patrimonial()},
    {"DED_COMP_BAS.LIMITE", !patrimonial()},
    {"LIQ_CUO_EFE_G.OTR_GRAVAMEN", !patrimonial() && !transparente()},
    {"LIQ_CUO_EFE_G.OTR_BONF", !patrimonial()},
    {"LIQ_CUO_EFE_G.BONF_ART", !patrimonial()},
};

} // namespace

std::vector<Item> notAdmitted(const PageContext &regimes)
{
    std::vector<Item> items;
    const auto add = [&](const Item &item, const Condition &admits) {
        if (!regimes.holds(admits) && !regimes.registro(item.record).booVacio(item.name))
            items.push_back(item);
    };
    for (const auto &[item, admits] : CONTENTS)
        add(item, admits);
    // Gains and losses of the same amount leave a gain of 0.
    for (const QString page : {"GAN_PER_INF_PATR", "GAN_PER_SUP_PATR"})
        if (!regimes.holds(patrimonial()) && regimes.booConDatos(page) &&
            regimes.importe({page, "PERDIDA"}) == 0)
            items.emplace_back(page, "GANANCIA");
    for (const auto &correction : REGIME_CORRECTIONS)
        for (const auto &record : correction.records)
            add({record, correction.item}, correction.regime);
    return items;
}

} // namespace models
