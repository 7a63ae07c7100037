#include "models/tax/taxmodels.h"

#include <algorithm>
#include <climits>
#include <cstdlib>

namespace models {

using core::Currency;

namespace {

// Net tons are taxed by bands, by day and hundred tons. A ship counts in every band that it enters.
struct Band {
    const char *number;
    int from;
    int width;
    double amount;
    const char *page; // what the items of the tax base page end with

    int tons(int ship) const { return std::clamp(ship - from, 0, width); }
};
const Band BANDS[] = {
    {"01", 0, 1'000, 0.85, "0Y1000"},
    {"02", 1'000, 9'000, 0.71, "1001Y10000"},
    {"03", 10'000, 15'000, 0.40, "10001Y25000"},
    {"04", 25'000, INT_MAX, 0.20, "25001"},
};

// A tax period never has more than a year; one without its dates is taken for a whole one.
int diasPeriodo(const PageContext &c)
{
    const auto &declaracion = c.registro("DAT_IDEN_DEC_G");
    const QDate start = declaracion.datValor("FECHA_INI");
    const QDate end = declaracion.datValor("FECHA_FIN");
    if (!start.isValid() || !end.isValid())
        return 366;
    return static_cast<int>(std::min<qint64>(std::abs(start.daysTo(end)) + 1, 366));
}

} // namespace

void clsBuques::calcular(PageContext &c) const
{
    // Amounts refuse to overflow.
    struct Totals {
        Currency ships, tons, days;
    } totals[std::size(BANDS)];
    Currency base;
    int row = 0;
    for (const auto &buque : c.lista("BUQUES_LST")) {
        buque->lngValor("NUMERO", ++row);
        const int tons = buque->lngValor("TONELADAS");
        const int days = buque->lngValor("DIAS");
        double daily = 0;
        for (std::size_t i = 0; i < std::size(BANDS); ++i) {
            const int within = BANDS[i].tons(tons);
            daily += within * BANDS[i].amount / 100;
            if (within > 0) {
                totals[i].ships += 1;
                totals[i].tons += within;
                totals[i].days += days;
            }
        }
        base += Currency(daily * days);
    }

    auto &pagina = c.registro();
    pagina.lngValor("DIAS_PERIODO", diasPeriodo(c));
    for (std::size_t i = 0; i < std::size(BANDS); ++i) {
        const QString band = BANDS[i].number;
        pagina.curValor("NUMERO_" + band, totals[i].ships);
        pagina.curValor("TONELADAS_" + band, totals[i].tons);
        pagina.curValor("DIAS_" + band, totals[i].days);
    }
    pagina.impValor("TOTAL", base);
}

// No ship works more days than the tax period has.
void clsBuque::validar(PageContext &c) const
{
    if (c.registro().lngValor("DIAS") > diasPeriodo(c))
        c.nota(1, "DIAS");
}

void clsBuque::referencias(References &names) const
{
    names.item("DIAS");
    names.note({}, 1);
}

void ClsBAS_IMP_DER_NAV_G::calcular(PageContext &c) const
{
    auto &pagina = c.registro();
    const auto &lista = c.registro("LISTA_BUQUES");
    for (const auto &band : BANDS) {
        const QString number = band.number;
        pagina.curValor(QString("NUM_BUQ_") + band.page, lista.curValor("NUMERO_" + number));
        pagina.curValor(QString("TON_TOT_") + band.page, lista.curValor("TONELADAS_" + number));
        pagina.curValor(QString("TOT_DIA_") + band.page, lista.curValor("DIAS_" + number));
    }
    pagina.lngValor("NUM_TOT_BUQ", c.lista("BUQUES_LST").intCount());
    pagina.impValor("TOTAL", lista.impValor("TOTAL"));
}

} // namespace models
