#include "main/pages/table.h"

namespace pages {

const PageRow &pageRow(const QString &strPantalla)
{
    static const PageRow plain;
    static const std::map<QString, PageRow> rows = {
        {"GAN_PER_INF_PATR", {.live = {"DED_COMP_BAS_GR2"}}},
        {"GAN_PER_SUP_PATR", {.live = {"DED_COMP_BAS_GR3"}}},
    };
    const auto found = rows.find(strPantalla);
    return found == rows.end() ? plain : found->second;
}

} // namespace pages
