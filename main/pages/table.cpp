#include "main/pages/table.h"

#include "main/pages/hooks.h"

namespace pages {

const PageRow &pageRow(const QString &strPantalla)
{
    static const PageRow plain;
    static const std::map<QString, PageRow> rows = {
        {"COR_G", {.hook = correcciones}},
        {"DAT_ADM_G", {.hook = persona}},
        {"DAT_EST_G", {.hook = establecimiento}},
        {"DAT_IDEN_DEC_G", {.hook = identificacionDeclaracion}},
        {"DAT_IDEN_EMP_G", {.hook = identificacionEmpresa}},
        {"DAT_PART_DEC_G", {.hook = persona}},
        {"DAT_PART_OTR_G", {.hook = persona}},
        {"FP", {.hook = formaPago}},
        {"GAN_PER_INF_PATR", {.live = {"DED_COMP_BAS_GR2"}}},
        {"GAN_PER_SUP_PATR", {.live = {"DED_COMP_BAS_GR3"}}},
        {"LIQ_CUO_EFE_G", {.live = {"DED_COMP_BAS", "DED_DOB_IMP"}, .hook = cuotaEfectiva}},
        {"LIQ_CUO_EFE_PATR",
         {.live = {"DED_COMP_BAS_GR1", "DED_COMP_BAS_GR3", "DED_COMP_BAS_GR4", "DED_DOB_IMP"}}},
        {"LIQ_RDO_G", {.hook = resultado}},
        {"REG_FIS", {.hook = regimenFiscal}},
        {"REL_EST_G", {.hook = establecimientos}},
        {"SOCIOS", {.hook = socios}},
        {"SOCIOS_LST", {.hook = persona}},
    };
    const auto found = rows.find(strPantalla);
    return found == rows.end() ? plain : found->second;
}

} // namespace pages
