#include "models/accounts/accounts.h"

namespace models {

Page total(const QString &terms, const std::vector<Sign> &signs)
{
    return {.sums = {{"TOTAL", terms}}, .signs = signs};
}

Page account(const QString &modelo, const QString &expenses, const QString &income,
             const std::vector<Sign> &signs)
{
    const QString debe = "DEBE_" + modelo;
    const QString haber = "HABER_" + modelo;
    const QString spent = debe + ": " + expenses;
    const QString earned = haber + ": " + income;
    return {.records = {debe, haber},
            .inner = {"VOLUMEN_OPER_G"},
            .sums = {{"BENEFICIO", earned, spent, haber + ".PERDIDAS"},
                     {"TOTAL", spent + " +BENEFICIO"},
                     {haber + ".TOTAL", earned + " +PERDIDAS"}},
            .signs = signs,
            .content = {"PYG_" + modelo, debe}};
}

Page balance(const QString &modelo, const QString &assets, const QString &liabilities,
             const std::vector<Sign> &signs)
{
    const QString other = "PASIVO_" + modelo + ".TOTAL";
    return {.records = {"ACTIVO_" + modelo, "PASIVO_" + modelo},
            .sums = {{"TOTAL", assets}, {other, liabilities}},
            .signs = signs,
            .rules = {{"TOTAL", Differs, other, 30, WHOLE_PAGE}}};
}

Page distribution(const Distribution &names)
{
    const QString total = names.base + ".TOTAL";
    const QString date = names.date;
    Rules rules = {
        {.code = 45, .field = date, .when = empty(date) && positive(names.dividends)},
        {.code = 44, .field = date, .when = badDate(date)},
        {.code = 46, .field = date, .when = yearBefore(date)},
        {"TOTAL", Differs, total, 35, WHOLE_PAGE},
    };
    const Condition noCooperative = unticked("COOP_PROT", "COOP_ESP_PROT", "SOC_AGR_TRANS");
    for (const QString &fund : names.funds)
        rules.push_back({fund, Differs, "", 52, {}, {}, noCooperative});
    return {
        .records = {names.uses, names.base},
        .sums = {{.target = names.base + '.' + names.profit, .terms = names.result, .floor = true},
                 {total, '+' + names.profit + ' ' + names.reserves},
                 {"TOTAL", names.lines}},
        .rules = rules,
        .firstFaultOnly = true};
}

} // namespace models
