#include "models/deductions/deductionmodels.h"

#include <algorithm>

namespace models {

using core::Currency;

namespace {

const Condition IIC_ONE = iicUno();

QString liquidacion(const PageContext &c)
{
    return c.holds(patrimonial()) ? "LIQ_CUO_EFE_PATR" : "LIQ_CUO_EFE_G";
}

// An amount of the liquidation that belongs to the kind of company.
Sums fromLiquidation(const char *target, const QString &item)
{
    return {{.target = target, .terms = "LIQ_CUO_EFE_G." + item, .when = !patrimonial()},
            {.target = target, .terms = "LIQ_CUO_EFE_PATR." + item, .when = patrimonial()}};
}

Rule rule(const Terms &left, Comparison comparison, const Terms &right, int code,
          const QString &field, const QString &page, const Condition &when = {})
{
    return {.left = left,
            .comparison = comparison,
            .right = right,
            .code = code,
            .field = field,
            .record = page,
            .when = when};
}

// How much deductions with this limit may take of the quota: the exact share, or the one in whole
// cents if that is more.
Currency limit(const PageContext &c, int percentage)
{
    const Currency share(percentage / 100.0 * c.importe("TOPE_CUOTA"));
    const qint64 up = share.scaled() + 50;
    return std::max(share, Currency::scaled(up - ((up % 100) + 100) % 100));
}
constexpr int LIMITS[] = {40, 45, 50, 70, 81};

Condition exceeds(const Terms &amounts, int percentage)
{
    return {[amounts, percentage](const PageContext &c) {
        return c.suma(amounts) > limit(c, percentage);
    }};
}

// The deductions that arose this year: what was generated and what is applied of it.
struct Deduction {
    const char *generated;
    const char *applied;
};
const Deduction THIS_YEAR[] = {
    {"INV_CAN_DEDUCCION", "INV_CAN_APLICADO"},
    {"ACT_FIJ_DEDUCCION", "ACT_FIJ_APLICADO"},
    {"DEC_PRI_DEDUCCION", "DEC_PRI_APLICADO"},
    {"DED_CON_LIM_DT.TOTAL", "DED_CON_LIM_APLICADO"},
};

Page withLimit()
{
    const QString page = "DED_CON_LIM_G";
    Page result{.sums = {{"INV_CAN_PENDIENTE", "INV_CAN_DEDUCCION -INV_CAN_APLICADO"},
                         {"ACT_FIJ_PENDIENTE", "ACT_FIJ_DEDUCCION -ACT_FIJ_APLICADO"},
                         {"DEC_PRI_PENDIENTE", "DEC_PRI_DEDUCCION -DEC_PRI_APLICADO"},
                         {"DED_CON_LIM_PENDIENTE", "DED_CON_LIM_DT.TOTAL -DED_CON_LIM_APLICADO"},
                         {"TOTAL", "DATOS_DCL.APLICADO +DATOS_FCL.APLICADO +INV_CAN_APLICADO "
                                   "+ACT_FIJ_APLICADO +DEC_PRI_APLICADO +DED_CON_LIM_APLICADO"}},
                .signs = {{}},
                .firstFaultOnly = true};
    for (const QString part : {"DOTACION", "MATERIALIZADO", "PENDIENTE"})
        result.sums.push_back(
            {"RES_CAN_SUM_IMP_" + part, "RES_CAN_2000_IMP_" + part + " +RES_CAN_2001_IMP_" + part});
    for (const auto &[target, item] :
         {std::pair("TOPE_APLICADO", "TOPE_DCL"), std::pair("TOPE_CUOTA", "CUOTA_DCL")})
        for (const auto &sum : fromLiquidation(target, item))
            result.sums.push_back(sum);

    // An investment institution taxed at 1 % deducts nothing.
    auto &rules = result.rules;
    for (const auto &[generated, applied] : THIS_YEAR)
        rules.push_back(rule(generated, Differs, {}, 365,
                             Item(generated).record.isEmpty() ? generated : applied, page,
                             IIC_ONE));
    for (const auto &[generated, applied] : THIS_YEAR)
        rules.push_back(rule(applied, Differs, {}, 366, applied, page, IIC_ONE));
    for (const auto &[amount, code] :
         {std::pair("DATOS_DCL.GENERADO_EJ_ACTUAL", 368), std::pair("TOTAL", 367),
          std::pair("DATOS_FCL.GENERADO_EJ_ACTUAL", 374)})
        rules.push_back(rule(amount, Differs, {}, code, WHOLE_PAGE, page, IIC_ONE));

    for (const auto &[generated, applied] : THIS_YEAR)
        rules.push_back(rule(applied, Greater, generated, 350, applied, page, !IIC_ONE));
    const auto share = [&](const char *amounts, int percentage, int code, const char *field) {
        rules.push_back(
            rule({}, Greater, {}, code, field, page, !IIC_ONE && exceeds(amounts, percentage)));
    };
    share("INV_CAN_APLICADO", 81, 371, "INV_CAN_APLICADO");
    share("ACT_FIJ_APLICADO", 50, 363, "ACT_FIJ_APLICADO");
    share("DEC_PRI_APLICADO +DED_CON_LIM_APLICADO", 45, 369, WHOLE_PAGE);
    share("", 40, 370, WHOLE_PAGE); // no deduction of the year has this share

    rules.push_back(
        rule("DEC_PRI_DEDUCCION", Differs, {}, 372, "DEC_PRI_DEDUCCION", page, patrimonial()));
    rules.push_back(rule("TOTAL", Greater, "TOPE_APLICADO", 280, WHOLE_PAGE, page));
    for (const QString year : {"RES_CAN_1999_IMP_", "RES_CAN_2000_IMP_", "RES_CAN_2001_IMP_"}) {
        const QString invested = year + "MATERIALIZADO";
        rules.push_back({invested, Greater, year + "DOTACION", 360});
        if (year != u"RES_CAN_1999_IMP_")
            rules.push_back({year + "PENDIENTE", Greater, year + "DOTACION -" + invested, 359});
    }
    rules.push_back({"", Greater, "RES_CAN_2002_IMP_DOTACION", 360, "RES_CAN_2002_IMP_DOTACION"});
    rules.push_back({"RES_2000_IMP_MATERIALIZADO_2001 +RES_2000_IMP_MATERIALIZADO_2002", Greater,
                     "RES_2000_IMP_DOTACION", 360, "RES_2000_IMP_DOTACION"});
    rules.push_back({"RES_2001_IMP_MATERIALIZADO_2002", Greater, "RES_2001_IMP_DOTACION", 360,
                     "RES_2001_IMP_DOTACION"});
    return result;
}

Page withoutLimit()
{
    const QString page = "DED_SIN_LIM_G";
    Page result{
        .sums = {{"DED_EJER_PEN", "DED_SIN_LIM_DT.TOTAL -DED_EJER_APLI"},
                 {"DED_GEN_SUM", "DATOS_DSL.GENERADO +DATOS_FSL.GENERADO "
                                 "+DED_SIN_LIM_DT.TOTAL"},
                 {"TOTAL", "DATOS_DSL.APLICADO +DATOS_FSL.APLICADO +DED_EJER_APLI"}},
        .signs = {{}},
        .rules = {rule("DED_SIN_LIM_DT.TOTAL", Greater, {}, 367, WHOLE_PAGE, page, IIC_ONE),
                  rule("DATOS_DSL.GENERADO_EJ_ACTUAL", Differs, {}, 369, WHOLE_PAGE, page, IIC_ONE),
                  rule("DATOS_FSL.GENERADO_EJ_ACTUAL", Differs, {}, 374, WHOLE_PAGE, page, IIC_ONE),
                  rule("TOTAL", Greater, {}, 368, WHOLE_PAGE, page, IIC_ONE),
                  rule("DATOS_DSL.APLICADO", Greater, "DATOS_DSL.GENERADO", 350, WHOLE_PAGE, page,
                       !IIC_ONE),
                  rule("DATOS_FSL.APLICADO", Greater, "DATOS_FSL.GENERADO", 350, WHOLE_PAGE, page,
                       !IIC_ONE),
                  rule("DED_EJER_APLI", Greater, "DED_SIN_LIM_DT.TOTAL", 350, "DED_EJER_APLI", page,
                       !IIC_ONE),
                  rule("TOTAL", Greater, "MAXIMA_DED", 280, WHOLE_PAGE, page,
                       !IIC_ONE && positive("TOTAL"))},
        .firstFaultOnly = true};
    for (const auto &sum : fromLiquidation("MAXIMA_DED", "TOPE_DSL"))
        result.sums.push_back(sum);
    return result;
}

// First what earlier years left, then the deferrals within what remains of the cap.
void deduct(PageContext &c, const char *deductions, const char *deferrals, const char *detail)
{
    const QString liquidation = liquidacion(c);
    c.calcular(deductions, {liquidation});
    c.calcular(deferrals, {liquidation});
    c.calcular(detail);
}

} // namespace

clsDED_CON_LIM_G::clsDED_CON_LIM_G() : PageModel(withLimit()) {}

void clsDED_CON_LIM_G::calcular(PageContext &c) const
{
    deduct(c, "DED_CON_LIM", "DIF_CON_LIM", "DED_CON_LIM_DT");
    PageModel::calcular(c);
    for (const int percentage : LIMITS)
        c.registro().impValor(QString("LIMITE_%1").arg(percentage), limit(c, percentage));
    if (c.suma("RES_2000_IMP_DOTACION -RES_2000_IMP_MATERIALIZADO_2001 "
               "-RES_2000_IMP_MATERIALIZADO_2002") > 0)
        c.intMensaje = 55;
}

void clsDED_CON_LIM_G::referencias(References &names) const
{
    names.pages = {"DED_CON_LIM_DT"};
    for (const int percentage : LIMITS)
        names.item(QString("LIMITE_%1").arg(percentage));
}

void clsDED_CON_LIM_G::validar(PageContext &c) const
{
    if (!c.holds(IIC_ONE))
        c.validar("DED_CON_LIM_DT");
    PageModel::validar(c);
}

clsDED_SIN_LIM_G::clsDED_SIN_LIM_G() : PageModel(withoutLimit()) {}

void clsDED_SIN_LIM_G::calcular(PageContext &c) const
{
    deduct(c, "DED_SIN_LIM", "DIF_SIN_LIM", "DED_SIN_LIM_DT");
    PageModel::calcular(c);
}

void clsDED_SIN_LIM_G::validar(PageContext &c) const
{
    if (!c.holds(IIC_ONE))
        c.validar("DED_SIN_LIM_DT");
    PageModel::validar(c);
}

void clsDED_SIN_LIM_G::referencias(References &names) const
{
    names.pages = {"DED_SIN_LIM_DT"};
}

} // namespace models
