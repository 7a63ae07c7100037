#include "general/basVAL_GEN.h"
#include "models/international/international.h"
#include "models/return/entityDeclaracion.h"
#include "services/clsServApp.h"

#include <algorithm>

namespace models {

using core::Currency;
using services::clsListaRegistros;

namespace {

constexpr int NO_ADMINISTRATOR = 5;

Finding checkName(const PageContext &c, const QString &item)
{
    return general::booValidarNombre(c.registro().strValor(item), "J") ? 0 : 3;
}

Finding checkCountry(const PageContext &c, const QString &item)
{
    entityDeclaracion &declaracion = c.declaracion();
    return declaracion.listas().booValidarPaises(c.registro().strValor(item), {},
                                                 declaracion.objSApp().strIdioma())
               ? 0
               : 6;
}

} // namespace

void clsTRANS_FIS_INT::calcular(PageContext &c) const
{
    Currency positive, negative;
    for (const auto &company : c.lista("REL_EMP")) {
        const Currency income = company->impValor("IMPORTE_RENT");
        (income < 0 ? negative : positive) += income;
    }
    c.registro().impValor("TRANS_FIS_INT_POS", positive);
    c.registro().impValor("TRANS_FIS_INT_NEG", -negative);
}

void clsTRANS_FIS_INT::referencias(References &names) const
{
    names.add(Terms("TRANS_FIS_INT_POS TRANS_FIS_INT_NEG"));
    names.lists.insert("REL_EMP");
}

clsREL_EMP::clsREL_EMP()
    : CountryRow("LISTAPAISES",
                 {.items = {{.checks = {{"NOMBRE", checkName}, {"PAIS", checkCountry}}}}})
{
}

void clsREL_EMP::validar(PageContext &c) const
{
    CountryRow::validar(c);
    if (!hasAdministrator(c.registro(), c.lista("LIST_ADM_EMP")))
        c.nota(NO_ADMINISTRATOR, WHOLE_PAGE);
}

void clsREL_EMP::referencias(References &names) const
{
    CountryRow::referencias(names);
    names.note({}, NO_ADMINISTRATOR);
    names.lists.insert("LIST_ADM_EMP");
}

bool hasAdministrator(const services::clsRegistro &company, const clsListaRegistros &administrators)
{
    const QString key = company.strValor("CLAVE_INSERCION");
    return std::ranges::any_of(administrators, [&](const auto &administrator) {
        return administrator->strValor("CLAVE_INSERCION2") == key;
    });
}

void removeLeftAdministrators(const clsListaRegistros &companies, clsListaRegistros &administrators)
{
    for (int n = administrators.intCount(); n > 0; --n)
        if (companies.intBuscar("CLAVE_INSERCION",
                                administrators.strValor(n, "CLAVE_INSERCION2")) == 0)
            administrators.intRemove(n);
}

const Pages FOREIGN_ADMINISTRATORS = {
    {"DAT_ADM_EMP", {.records = {"LIST_ADM_EMP"}, .items = {{}}}},
};

} // namespace models
