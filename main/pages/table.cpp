#include "main/pages/table.h"

#include "main/pages/hooks.h"

namespace pages {

const PageRow &pageRow(const QString &strPantalla)
{
    static const PageRow plain;
    static const std::map<QString, PageRow> rows = {
        {"COR_G", {.hook = correcciones}},
        {"DAT_IDEN_DEC_G", {.hook = identificacionDeclaracion}},
        {"DAT_IDEN_EMP_G", {.hook = identificacionEmpresa}},
        {"DED_BAS_IMP_NEG_ANT", {.row = "DED_BAS_IMP_NEG_ANT_LST", .named = "RAZON_SOCIAL"}},
        {"DESAFECTACION_INV", {.row = "DESAFECTACION_INV_LST", .named = "RAZON_SOCIAL"}},
        {"FP", {.hook = formaPago}},
        {"GAN_PER_INF_PATR", {.live = {"DED_COMP_BAS_GR2"}}},
        {"GAN_PER_SUP_PATR", {.live = {"DED_COMP_BAS_GR3"}}},
        {"LIQ_CUO_EFE_G", {.live = {"DED_COMP_BAS", "DED_DOB_IMP"}, .hook = cuotaEfectiva}},
        {"LIQ_CUO_EFE_PATR",
         {.live = {"DED_COMP_BAS_GR1", "DED_COMP_BAS_GR3", "DED_COMP_BAS_GR4", "DED_DOB_IMP"}}},
        {"LIQ_RDO_G", {.hook = resultado}},
        {"LISTA_BUQUES", {.row = "DATOS_BUQUE", .named = "NUMERO"}},
        {"REG_ESP_SOC_ABS_ESC", {.row = "REG_ESP_SOC_ABS_ESC_LST", .named = "RAZON_SOCIAL"}},
        {"REG_ESP_TRAN_FIS", {.row = "REG_ESP_TRAN_FIS_LST", .named = "RAZON_SOCIAL"}},
        {"REG_FIS", {.hook = regimenFiscal}},
    };
    const auto found = rows.find(strPantalla);
    return found == rows.end() ? plain : found->second;
}

} // namespace pages
