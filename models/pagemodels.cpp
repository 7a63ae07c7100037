#include "models/pagemodels.h"

#include "models/accounts/accounts.h"
#include "models/deductions/clsDeduccion.h"
#include "models/deductions/deductionmodels.h"
#include "models/identification/identification.h"
#include "models/international/international.h"
#include "models/people/people.h"
#include "models/tax/taxmodels.h"

namespace models {

namespace {

// The register: a page that is missing here has no model. Tables come in groups, models with code
// of their own one by one.
Modelos registro()
{
    Modelos all = {
        {"ACT_FIJ_MAT_NUE_G", std::make_shared<clsACT_FIJ_MAT_NUE_G>()},
        {"ACT_MEC_PATR", std::make_shared<ClsACT_MEC_PATR>()},
        {"BAS_IMP_DER_NAV_G", std::make_shared<ClsBAS_IMP_DER_NAV_G>()},
        {"COR_G", std::make_shared<clsCOR_G>()},
        {"DAT_EST_G", std::make_shared<clsDAT_EST_G>()},
        {"DAT_IDEN_DEC_G", std::make_shared<clsDAT_IDEN_DEC_G>()},
        {"DAT_IDEN_EMP_G", std::make_shared<clsDAT_IDEN_EMP_G>()},
        {"DATOS_BUQUE", std::make_shared<clsBuque>()},
        {"DED_CON_LIM_DT", std::make_shared<clsDED_CON_LIM_DT>()},
        {"DED_CON_LIM_G", std::make_shared<clsDED_CON_LIM_G>()},
        {"DED_SIN_LIM_DT", std::make_shared<clsDED_SIN_LIM_DT>()},
        {"DED_SIN_LIM_G", std::make_shared<clsDED_SIN_LIM_G>()},
        {"DEDUCCIONES", std::make_shared<clsDeducciones>()},
        {"DEDUCCIONES_MNT", std::make_shared<clsDeduccionesMNT>()},
        {"GAN_PER_INF_PATR", std::make_shared<ClsGAN_PER_PATR>(
                                 "GAN_PER_INF_PATR", "COMP_PER_INF_PATR", "DED_COMP_BAS_GR2")},
        {"GAN_PER_SUP_PATR", std::make_shared<ClsGAN_PER_PATR>(
                                 "GAN_PER_SUP_PATR", "COMP_PER_SUP_PATR", "DED_COMP_BAS_GR3")},
        {"INF_DED_NF_G", std::make_shared<TenRows>(deductedExpenses())},
        {"OP_PARA_FISC", std::make_shared<CountedRows>("NUM_OPERACIONES", "OP_PARA_FISC_LST")},
        {"OP_PARA_FISC_LST", std::make_shared<clsOP_PARA_FISC_DET>()},
        {"REL_EMP", std::make_shared<clsREL_EMP>()},
        {"TEN_VAL_PARA_FISC",
         std::make_shared<CountedRows>("NUM_VALORES", "TEN_VAL_PARA_FISC_LST")},
        {"TEN_VAL_PARA_FISC_LST", std::make_shared<clsTEN_VAL_PARA_FISC_DET>()},
        {"TRANS_FIS_INT", std::make_shared<clsTRANS_FIS_INT>()},
        {"LIQ_CUO_EFE_G", std::make_shared<clsLIQ_CUO_EFE_G>()},
        {"LIQ_CUO_EFE_PATR", std::make_shared<clsLIQ_CUO_EFE_PATR>()},
        {"LIQ_RDO_G", std::make_shared<clsLIQ_RDO_G>()},
        {"LISTA_BUQUES", std::make_shared<clsBuques>()},
        {"PORCENTAJE_TRIBUTACION", std::make_shared<clsPORCENTAJE_TRIBUTACION>()},
        {"REG_FIS", std::make_shared<clsREG_FIS>()},
        {"REIN_BENEF_EXT_G", std::make_shared<TenRows>(reinvestedProfits())},
        {"SOCIOS", std::make_shared<ClsSOCIOS>()},
        {"TRIB_CONJ_G", std::make_shared<ClsTRIB_CONJ_G>()},
        {"VOLUMEN_OPER_LSTG_G",
         std::make_shared<clsVolumenFila>("VOLUMEN_OPER_LSTG_G", "GRUPO", "CIF")},
        {"VOLUMEN_OPER_LSTNR_G",
         std::make_shared<clsVolumenFila>("VOLUMEN_OPER_LSTNR_G", "NO RESIDENTES", "")},
    };
    for (const char *deduccion : {"DED_COMP_BAS", "DED_COMP_BAS_GR1", "DED_COMP_BAS_GR2",
                                  "DED_COMP_BAS_GR3", "DED_COMP_BAS_GR4", "DED_DOB_IMP",
                                  "DED_CON_LIM", "DIF_CON_LIM", "DED_SIN_LIM", "DIF_SIN_LIM"})
        all.emplace(deduccion, std::make_shared<clsDeduccion>());
    for (const auto &[key, persona] : PERSONAS)
        all.emplace(key, std::make_shared<clsPersona>(persona));
    for (const auto &[key, page] : LISTED_DEDUCTIONS)
        all.emplace(key, std::make_shared<OtherDeductions>(page));
    // clang-format off
    const Pages *const groups[] = {
        &ACCOUNTS_200,
        &ACCOUNTS_200A,
        &ACCOUNTS_200B,
        &ACCOUNTS_201,
        &CORRECTIONS,
        &DISPOSALS,
        &FOREIGN_ADMINISTRATORS,
        &IDENTIFICATION,
        &OTHER_DEDUCTIONS,
        &PEOPLE,
    };
    // clang-format on
    for (const Pages *group : groups)
        for (const auto &[key, page] : *group)
            all.emplace(key, std::make_shared<PageModel>(page));
    return all;
}

} // namespace

const Modelos &modelos()
{
    static const Modelos all = registro();
    return all;
}

std::shared_ptr<const iModeloPagina> modelo(const QString &strPagina)
{
    const auto found = modelos().find(strPagina);
    return found == modelos().end() ? nullptr : found->second;
}

} // namespace models
