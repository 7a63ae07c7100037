#include "models/tax/taxmodels.h"

namespace models {

namespace {

// Gains and losses on four classes of assets: one scheme, where `result` is left of `more - less`.
Page disposals(const QString &record, const QString &intangible, const QString &result,
               const QString &more, const QString &less, int code)
{
    Page page;
    QString total;
    for (const auto &asset :
         {intangible, QString("INMO_MAT"), QString("CAR_GRP"), QString("CAR_ASOC")}) {
        page.sums.push_back({asset + result, asset + more + " -" + asset + less});
        page.rules.push_back({"", Greater, asset + result, code, asset + "_NETO"});
        total += " +" + asset + result;
    }
    page.sums.push_back({"TOTAL", total});
    page.signs = {{record}};
    return page;
}

} // namespace

const Pages DISPOSALS = {
    {"BENEF_ENAJEN_G", disposals("BENEF_ENAJEN_G", "INMO_INMA", "_BENEF", "_TRAN", "_NETO", 53)},
    {"PER_INM_G", disposals("PER_INM_G", "INMO_INMAT", "_PER", "_NETO", "_TRAN", 52)},
};

} // namespace models
