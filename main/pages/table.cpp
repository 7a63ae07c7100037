#include "main/pages/table.h"

#include "main/pages/hooks.h"

namespace pages {

const PageRow &pageRow(const QString &strPantalla)
{
    static const PageRow plain;
    static const std::map<QString, PageRow> rows = {
        {"ACT_FIJ_MAT_NUE_G", {.hook = activosNuevos}},
        {"COR_G", {.hook = correcciones}},
        {"DAT_IDEN_DEC_G", {.hook = identificacionDeclaracion}},
        {"DAT_IDEN_EMP_G", {.hook = identificacionEmpresa}},
        {"DED_BAS_IMP_NEG_ANT", {.row = "DED_BAS_IMP_NEG_ANT_LST", .named = "RAZON_SOCIAL"}},
        {"DED_CON_LIM_DT", {.hook = deduccionesConLimite}},
        {"DED_SIN_LIM_DT", {.hook = deduccionesSinLimite}},
        {"DEDUCCIONES", {.hook = deducciones}},
        {"DEDUCCIONES_MNT", {.hook = lineaDeduccion}},
        {"DESAFECTACION_INV", {.row = "DESAFECTACION_INV_LST", .named = "RAZON_SOCIAL"}},
        {"FP", {.hook = formaPago}},
        {"LIQ_CUO_EFE_G", {.hook = cuotaEfectiva}},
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
