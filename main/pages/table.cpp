#include "main/pages/table.h"

namespace pages {

const PageRow &pageRow(const QString &strPantalla)
{
    static const PageRow plain;
    static const std::map<QString, PageRow> rows = {
        {"DED_BAS_IMP_NEG_ANT", {.row = "DED_BAS_IMP_NEG_ANT_LST", .named = "RAZON_SOCIAL"}},
        {"DESAFECTACION_INV", {.row = "DESAFECTACION_INV_LST", .named = "RAZON_SOCIAL"}},
        {"GAN_PER_INF_PATR", {.live = {"DED_COMP_BAS_GR2"}}},
        {"GAN_PER_SUP_PATR", {.live = {"DED_COMP_BAS_GR3"}}},
        {"REG_ESP_SOC_ABS_ESC", {.row = "REG_ESP_SOC_ABS_ESC_LST", .named = "RAZON_SOCIAL"}},
        {"REG_ESP_TRAN_FIS", {.row = "REG_ESP_TRAN_FIS_LST", .named = "RAZON_SOCIAL"}},
    };
    const auto found = rows.find(strPantalla);
    return found == rows.end() ? plain : found->second;
}

} // namespace pages
