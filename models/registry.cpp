#include "models/registry.h"

#include "models/deductions/clsDeduccion.h"
#include "models/tax/taxmodels.h"

namespace models {

namespace {

// The register: a page that is missing here has no model. Tables come in groups, models with code
// of their own one by one.
Modelos registro()
{
    Modelos all = {
        {"ACT_MEC_PATR", std::make_shared<ClsACT_MEC_PATR>()},
        {"BAS_IMP_DER_NAV_G", std::make_shared<ClsBAS_IMP_DER_NAV_G>()},
        {"COR_G", std::make_shared<clsCOR_G>()},
        {"LIQ_RDO_G", std::make_shared<clsLIQ_RDO_G>()},
        {"LISTA_BUQUES", std::make_shared<clsBuques>()},
        {"PORCENTAJE_TRIBUTACION", std::make_shared<clsPORCENTAJE_TRIBUTACION>()},
        {"TRIB_CONJ_G", std::make_shared<ClsTRIB_CONJ_G>()},
    };
    for (const char *deduccion : {"DED_COMP_BAS", "DED_COMP_BAS_GR1", "DED_COMP_BAS_GR2",
                                  "DED_COMP_BAS_GR3", "DED_COMP_BAS_GR4", "DED_DOB_IMP",
                                  "DED_CON_LIM", "DIF_CON_LIM", "DED_SIN_LIM", "DIF_SIN_LIM"})
        all.emplace(deduccion, std::make_shared<clsDeduccion>());
    for (const auto *group : {&CORRECTIONS, &DISPOSALS, &EXPENSES})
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
