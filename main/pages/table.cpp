#include "main/pages/table.h"

#include "main/pages/hooks.h"

namespace pages {

const PageRow &pageRow(const QString &strPantalla)
{
    static const PageRow plain;
    static const std::map<QString, PageRow> rows = {
        {"ACT_FIJ_MAT_NUE_G", {.hook = activosNuevos}},
        {"COR_G", {.hook = correcciones}},
        {"DAT_ADM_G", {.hook = persona}},
        {"DAT_EST_G", {.hook = establecimiento}},
        {"DAT_IDEN_DEC_G", {.hook = identificacionDeclaracion}},
        {"DAT_IDEN_EMP_G", {.hook = identificacionEmpresa}},
        {"DAT_PART_DEC_G", {.hook = persona}},
        {"DAT_PART_OTR_G", {.hook = persona}},
        {"DED_CON_LIM_DT", {.hook = deduccionesConLimite}},
        {"DED_SIN_LIM_DT", {.hook = deduccionesSinLimite}},
        {"DEDUCCIONES", {.hook = deducciones}},
        {"DEDUCCIONES_MNT", {.hook = lineaDeduccion}},
        {"FP", {.hook = formaPago}},
        {"LIQ_CUO_EFE_G", {.hook = cuotaEfectiva}},
        {"LIQ_RDO_G", {.hook = resultado}},
        {"LISTA_BUQUES", {.sinValidar = true, .hook = buques}},
        {"OP_PARA_FISC_LST", {.hook = conPais}},
        {"REG_FIS", {.hook = regimenFiscal}},
        {"REL_ADM_G", {.sinValidar = true}},
        {"REL_EMP", {.hook = empresaExtranjera}},
        {"REL_EST_G", {.sinValidar = true, .hook = establecimientos}},
        {"REL_PAR_DEC_G", {.sinValidar = true, .hook = relacion}},
        {"REL_PAR_OTR_G", {.sinValidar = true, .hook = relacion}},
        {"SOCIOS", {.sinValidar = true, .hook = socios}},
        {"SOCIOS_LST", {.hook = persona}},
        {"TEN_VAL_PARA_FISC_LST", {.hook = valorParaiso}},
        {"TRANS_FIS_INT", {.hook = empresasExtranjeras}},
    };
    const auto found = rows.find(strPantalla);
    return found == rows.end() ? plain : found->second;
}

} // namespace pages
