#include "models/deductions/applicationdate.h"
#include "models/deductions/deductionmodels.h"

namespace models {

using core::Currency;
using services::clsRegistro;

namespace {

const char *const ACCOUNTS[] = {"215", "221", "222", "223", "225", "226", "227", "228", "229"};

QString item(const char *account, const char *ending)
{
    return QString("PGC_%1_%2").arg(account, ending);
}

QString sum(const char *ending)
{
    QString terms;
    for (const char *account : ACCOUNTS)
        terms += " +" + item(account, ending);
    return terms;
}

Page page()
{
    Page page{.sums = {{"PGC_TOTAL_BRUTO_ANT", sum("BRUTO_ANT") + " +PGC_SUM_BRUTO_ANT"},
                       {"VNC_ANT", "PGC_TOTAL_BRUTO_ANT -A_ACT_ANT"},
                       {"PGC_TOTAL_IMP_INV", sum("IMP_INV")}},
              .signs = {{}},
              .rules = {{"A_ACT_ANT", Greater, "PGC_TOTAL_BRUTO_ANT", 330}},
              .firstFaultOnly = true};
    for (const char *account : ACCOUNTS)
        page.rules.push_back({item(account, "SUBVENCIONES"), Greater, item(account, "IMP_INV"), 340,
                              item(account, "IMP_INV")});
    return page;
}

Currency percentage(Currency investment, Currency previous)
{
    if (previous == 0)
        return 0;
    return investment >= previous ? Currency(100) : Currency(investment / previous) * 100;
}

// Gives the accounts that qualify their base, and all others none.
template<class Qualifies>
void writeBases(clsRegistro &pagina, Qualifies &&qualifies)
{
    constexpr Currency subsidised = Currency::scaled(6750);
    Currency total;
    for (const char *account : ACCOUNTS) {
        const QString base = item(account, "BASE_DED");
        pagina.impValor(base, qualifies(account)
                                  ? pagina.impValor(item(account, "IMP_INV")) -
                                        subsidised * pagina.impValor(item(account, "SUBVENCIONES"))
                                  : Currency());
        total += pagina.impValor(base);
    }
    pagina.impValor("TOTAL", total);
}

} // namespace

clsACT_FIJ_MAT_NUE_G::clsACT_FIJ_MAT_NUE_G() : PageModel(models::page()) {}

void clsACT_FIJ_MAT_NUE_G::calcular(PageContext &c) const
{
    PageModel::calcular(c);
    auto &pagina = c.registro();
    for (const char *account : ACCOUNTS)
        pagina.impValor(item(account, "PORC"), percentage(c.importe(item(account, "IMP_INV")),
                                                          c.importe(item(account, "BRUTO_ANT"))));
    const Currency previous = c.importe("VNC_ANT");
    const Currency investment = c.importe("PGC_TOTAL_IMP_INV");
    pagina.impValor("PORCENTAJE", percentage(investment, previous));

    const bool communicated = pagina.booValor("MARCA_376");
    const bool grown = c.importe("PORCENTAJE") >= 10 || previous == 0;
    const bool excepted = pagina.booValor("MARCA_375") && grown;
    if (investment >= ENOUGH_INVESTMENT ? !grown : excepted) {
        writeBases(pagina, [&](const char *account) {
            return communicated || c.importe(item(account, "PORC")) >= 15 ||
                   c.importe(item(account, "BRUTO_ANT")) == 0;
        });
        c.intMensaje = 52;
    } else if (investment < ENOUGH_INVESTMENT && !communicated) {
        writeBases(pagina, [](const char *) { return false; });
        c.intMensaje = 51;
    } else {
        writeBases(pagina, [](const char *) { return true; });
    }
}

void clsACT_FIJ_MAT_NUE_G::validar(PageContext &c) const
{
    PageModel::validar(c);
    if (!c.booDetenido())
        applicationDate(c, "MARCA_376", "FEC_COMU_ADM", QDate(2005, 1, 30));
}

void clsACT_FIJ_MAT_NUE_G::referencias(References &names) const
{
    for (const int code : DATE_NOTES)
        names.note({}, code);
    for (const char *written : {"PORC", "BASE_DED"})
        names.add(Terms(sum(written)));
    names.add(Terms("PORCENTAJE TOTAL MARCA_375 MARCA_376 FEC_COMU_ADM"));
}

} // namespace models
