#include "general/basVAL_GEN.h"
#include "models/deductions/deductionmodels.h"

#include <algorithm>

namespace models {

using core::Currency;
using services::clsRegistro;

namespace {

// What is wrong with the year of a row.
int yearFault(const clsRegistro &page, const QString &item)
{
    if (page.booVacio(item))
        return 1;
    const int year = page.lngValor(item);
    return year < 1000 || year > 9999 ? 99 : 0;
}

TenRows::RowFault checkReinvestment(const clsRegistro &page, const QString &row)
{
    static const QStringList classes = {"01", "02", "03", "1", "2", "3"};
    if (const int code = yearFault(page, "EJE_ENAJ_" + row))
        return {code, "EJE_ENAJ_"};
    if (page.booVacio("IMP_REIN_" + row))
        return {106, "IMP_REIN_"};
    if (page.booVacio("CLA_ACT_" + row))
        return {80, "CLA_ACT_"};
    return classes.contains(page.strValor("CLA_ACT_" + row)) ? TenRows::RowFault()
                                                             : TenRows::RowFault{98, "CLA_ACT_"};
}

TenRows::RowFault checkExpenses(const clsRegistro &page, const QString &row)
{
    if (const int code = yearFault(page, "EJERCICIO_" + row))
        return {code, "EJERCICIO_"};
    for (const char *amount : {"GAS_REAL_", "GAS_PEND_", "BASE_DED_"})
        if (!page.booVacio(amount + row))
            return {};
    return {106, "GAS_REAL_"};
}

Finding checkNif(const PageContext &c, const QString &item)
{
    bool wellFormed = false;
    if (general::booValidarNif_Cif(c.registro().strValor(item), {}, wellFormed))
        return 0;
    return wellFormed ? 2 : 3;
}

Finding checkYear(const PageContext &c, const QString &item)
{
    const int year = c.registro().lngValor(item);
    return year < 1980 || year > TAX_YEAR ? 4 : 0;
}

Finding checkAmount(const PageContext &c, const QString &item)
{
    return c.importe(item) > MAX_AMOUNT ? 5 : 0;
}

Pages others()
{
    Pages pages;
    for (const char *list : {"REG_ESP_SOC_ABS_ESC_LST", "REG_ESP_TRAN_FIS_LST",
                             "DESAFECTACION_INV_LST", "DED_BAS_IMP_NEG_ANT_LST"})
        pages[list] = {.items = {{.checks = {{"NIF", checkNif},
                                             {"EJERCICIO", checkYear},
                                             {"IMPORTE_DED", checkAmount}}}}};
    // What the pages of deductions take from the lists must be on them.
    pages["OTRAS_DEDUCCIONES"] = {
        .inner = {"REG_ESP_SOC_ABS_ESC", "REG_ESP_TRAN_FIS", "DESAFECTACION_INV",
                  "DED_BAS_IMP_NEG_ANT"},
        .rules = {{"DED_SIN_LIM_DT.DED_SIM_LIM_IMPUT +DED_CON_LIM_DT.DED_CON_LIM_IMPU_IMP", Greater,
                   "REG_ESP_TRAN_FIS.SUM_DED_PRES_EJER", 1, WHOLE_PAGE, "OTRAS_DEDUCCIONES"},
                  {"DED_SIN_LIM_DT.DED_SIM_LIM_GEN +DED_CON_LIM_DT.DED_CON_LIM_GEN_IMP", Greater,
                   "REG_ESP_SOC_ABS_ESC.SUM_DED_PRES_EJER", 2, WHOLE_PAGE, "OTRAS_DEDUCCIONES"}}};
    return pages;
}

} // namespace

TenRows::TenRows(const QStringList &items, const Check &check, const std::vector<int> &codes)
    : items_(items), check_(check), codes_(codes)
{
}

void TenRows::validar(PageContext &c) const
{
    const auto &page = c.registro();
    bool gap = false;
    for (int n = 1; n <= 10; ++n) {
        const QString row = QString::number(n);
        if (std::ranges::all_of(items_,
                                [&](const auto &item) { return page.booVacio(item + row); })) {
            gap = true;
            continue;
        }
        const RowFault fault = gap ? RowFault{100, items_.front()} : check_(page, row);
        if (fault.code) {
            c.nota(fault.code, fault.item + row);
            return;
        }
    }
}

void TenRows::referencias(References &names) const
{
    for (const auto &item : items_)
        for (int n = 1; n <= 10; ++n)
            names.item(item + QString::number(n));
    for (const int code : codes_)
        names.note({}, code);
}

TenRows reinvestedProfits()
{
    return {{"EJE_ENAJ_", "IMP_REIN_", "CLA_ACT_"}, checkReinvestment, {1, 80, 98, 99, 100, 106}};
}

TenRows deductedExpenses()
{
    return {
        {"EJERCICIO_", "GAS_REAL_", "GAS_PEND_", "BASE_DED_"}, checkExpenses, {1, 99, 100, 106}};
}

void OtherDeductions::calcular(PageContext &c) const
{
    Currency thisYear;
    for (const auto &row : c.lista(c.strPagina() + "_LST"))
        if (row->lngValor("EJERCICIO") == TAX_YEAR)
            thisYear += row->impValor("IMPORTE_DED");
    c.registro().impValor("SUM_DED_PRES_EJER", thisYear);
    PageModel::calcular(c);
}

void OtherDeductions::referencias(References &names) const
{
    names.total("SUM_DED_PRES_EJER");
}

const Pages LISTED_DEDUCTIONS = {
    {"REG_ESP_SOC_ABS_ESC",
     {.sums = {{"SUM_DED_APL_LIQ",
                "DED_SIN_LIM_DT.DED_SIM_LIM_GEN +DED_CON_LIM_DT.DED_CON_LIM_GEN_IMP"}}}},
    {"REG_ESP_TRAN_FIS",
     {.sums = {{"SUM_DED_APL_LIQ",
                "DED_SIN_LIM_DT.DED_SIM_LIM_IMPUT +DED_CON_LIM_DT.DED_CON_LIM_IMPU_IMP"}}}},
    {"DESAFECTACION_INV", {.signs = {{}}}},
    {"DED_BAS_IMP_NEG_ANT", {.signs = {{}}}},
};

const Pages OTHER_DEDUCTIONS = others();

} // namespace models
