#include "models/registry.h"

namespace models {

namespace {

// The register: a page that is missing here has no model. Tables come in groups, models with code
// of their own one by one.
Modelos registro()
{
    Modelos all = {
        // {"COR_G", std::make_shared<clsCOR_G>()},
    };
    for (const auto *group : {&BALANCE, &DISPOSALS, &EXPENSES})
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
