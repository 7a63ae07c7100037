#include "models/identification/identification.h"

#include "general/basVAL_GEN.h"
#include "models/frame/places.h"
#include "models/return/entityDeclaracion.h"
#include "platform/core/dates.h"
#include "platform/core/text.h"
#include "services/clsServApp.h"

namespace models {

namespace {

const QDate FIRST_DAY(TAX_YEAR, 1, 1);
const QDate LAST_DAY(TAX_YEAR, 12, 31);
const QDate LAST_END(TAX_YEAR + 1, 12, 31);
// A period that ends later has 29 February in it.
const QDate BEFORE_LEAP_DAY(TAX_YEAR + 1, 2, 28);

// A check of a text by an item's name; an empty one is right.
Items::Check text(const QString &registro, std::function<Finding(const QString &)> check)
{
    return [=](const PageContext &c, const QString &item) {
        const QString value = c.registro(registro).strValor(item);
        return core::blank(value) ? Finding() : check(value);
    };
}

bool isDate(QDate date)
{
    return date.isValid() && general::booValidarFecha(core::shortDate(date));
}

Finding start(const PageContext &c, const QString &item)
{
    const QDate first = c.registro().datValor(item);
    if (!isDate(first))
        return 2;
    if (first < FIRST_DAY || first > LAST_DAY)
        return {3, entreFechas(FIRST_DAY, LAST_DAY)};
    return {};
}

Finding end(const PageContext &c, const QString &item)
{
    const QDate first = c.registro().datValor("FECHA_INI");
    const QDate last = c.registro().datValor(item);
    if (!isDate(last))
        return 2;
    if (last > LAST_END || (first.isValid() && last < first))
        return {4, entreFechas(first.isValid() && first <= LAST_DAY ? first : FIRST_DAY, LAST_END)};
    const qint64 longest = last > BEFORE_LEAP_DAY ? 366 : 365;
    return first.isValid() && first.daysTo(last) + 1 > longest ? 5 : 0;
}

// The number of a natural person: the code for another kind of number, and for no number at all.
std::function<Finding(const QString &)> person(int wrongKind, int wrongNumber)
{
    return [=](const QString &number) -> Finding {
        bool format = false;
        if (general::booValidarNif_Cif(number, "NIF", format))
            return {};
        return format ? wrongKind : wrongNumber;
    };
}

std::function<Finding(const QString &)> fullName(int code)
{
    return [=](const QString &name) -> Finding {
        return general::booValidarNombre(name, "FL") ? 0 : code;
    };
}

std::function<Finding(const QString &)> telephone(int code)
{
    return [=](const QString &number) -> Finding {
        return general::booValidarTelefono(number) ? 0 : code;
    };
}

// The main activity, its heading and its description. Only an inactive entity does without.
Finding mainActivity(const PageContext &c, const QString &item)
{
    if (!c.registro("ACTIVIDADES").booVacio(item) || !c.holds(unticked("ENT_INAT")))
        return {};
    return {1, c.descripcion({"ACTIVIDADES", item})};
}

Finding activity(const PageContext &c, const QString &item)
{
    const QString code = c.registro("ACTIVIDADES").strValor(item);
    if (!core::blank(code)) {
        auto &declaracion = c.declaracion();
        return declaracion.listas().booValidarEpigrafes(code, declaracion.objSApp().strIdioma())
                   ? 0
                   : 2;
    }
    return item == u"EPI_PRINC" ? mainActivity(c, item) : Finding();
}

// A representative is the items with the same digit at their end.
const char *const REPRESENTATIVE[] = {"NIF_", "APEL_NOM_", "FECHA_", "NOTARIA_"};

bool represents(const PageContext &c, QChar digit)
{
    const auto &all = c.registro("REP_LEGALES");
    return std::any_of(std::begin(REPRESENTATIVE), std::end(REPRESENTATIVE),
                       [&](const char *item) { return !all.booVacio(item + QString(digit)); });
}

// Whoever is named must be named completely; what the first one needs is told by the definition.
Items representatives()
{
    const QString registro = "REP_LEGALES";
    const auto complete = [=](const Items::Check &check) -> Items::Check {
        return [=](const PageContext &c, const QString &item) -> Finding {
            if (!c.registro(registro).booVacio(item))
                return check ? check(c, item) : Finding();
            if (item.back() == u'1' || !represents(c, item.back()))
                return {};
            return {2, c.descripcion({registro, item})};
        };
    };
    const auto date = [=](const PageContext &c, const QString &item) -> Finding {
        return isDate(c.registro(registro).datValor(item)) ? 0 : 5;
    };
    Items items{.record = registro, .obligatory = 2};
    for (const char *digit : {"1", "2", "3"}) {
        items.checks[QString("NIF_") + digit] = complete(text(registro, person(3, 6)));
        items.checks[QString("APEL_NOM_") + digit] = complete(text(registro, fullName(4)));
        items.checks[QString("FECHA_") + digit] = complete(date);
        items.checks[QString("NOTARIA_") + digit] = complete({});
    }
    return items;
}
const Items REPRESENTATIVES = representatives();

Condition wrongAccount(bool obligatory)
{
    return {[obligatory](const PageContext &c) {
                const auto &account = c.registro("DATOS_BAN");
                return !general::booValidarDatosBancarios(
                    account.strValor("BANCO"), account.strValor("SUCURSAL"),
                    account.strValor("DIG_CONT"), account.strValor("NUM_CTA"), obligatory);
            },
            "DATOS_BAN: BANCO SUCURSAL DIG_CONT NUM_CTA"};
}
const Rules ACCOUNT = {{.code = 1, .field = "DATOS_BAN.DIG_CONT", .when = wrongAccount(false)}};

} // namespace

clsDAT_IDEN_DEC_G::clsDAT_IDEN_DEC_G()
    : PageModel(
          {.records = {"DAT_IDEN_DEC_G", "PERSONA_CON", "ACTIVIDADES", "REP_LEGALES", "DATOS_BAN"},
           .signs = {{}},
           .items = {{.checks = {{"FECHA_INI", start}, {"FECHA_FIN", end}}},
                     {.record = "PERSONA_CON",
                      .checks = {{"NIF", text("PERSONA_CON", person(1, 3))},
                                 {"APEL_NOM", text("PERSONA_CON", fullName(2))},
                                 {"TELEFONO", text("PERSONA_CON", telephone(4))}},
                      .obligatory = 5},
                     {.record = "ACTIVIDADES",
                      .checks = {{"EPI_PRINC", activity},
                                 {"DES_PRINC", mainActivity},
                                 {"EPI_OTRA", activity},
                                 {"EPI_OTRA_2", activity},
                                 {"EPI_OTRA_3", activity}},
                      .obligatory = 0}}})
{
}

void clsDAT_IDEN_DEC_G::validar(PageContext &c) const
{
    PageModel::validar(c);
    Items items = REPRESENTATIVES;
    if (!represents(c, u'1')) {
        c.nota(1, {"REP_LEGALES", "NIF_1"});
        items.obligatory = 0;
    }
    c.partidas(items);
    c.reglas(ACCOUNT);
}

void clsDAT_IDEN_DEC_G::referencias(References &names) const
{
    names.add(Page{.items = {REPRESENTATIVES}, .rules = ACCOUNT});
    for (int code : {2, 3, 4, 5})
        names.note("DAT_IDEN_DEC_G", code);
    for (int code : {1, 2, 3, 4})
        names.note("PERSONA_CON", code);
    for (int code : {1, 2})
        names.note("ACTIVIDADES", code);
    for (int code : {1, 3, 4, 5, 6})
        names.note("REP_LEGALES", code);
}

namespace {

// Regimes are for certain kinds of company, told by the first letter of its number.
int regimeFault(const PageContext &c, const QString &number)
{
    const QString letter = number.left(1);
    const auto is = [&](const QString &letters) {
        return !letter.isEmpty() && letters.contains(letter);
    };
    if (is("F") && c.holds(form("201")))
        return 10;
    if (c.holds(ticked("ENT_REG_FIS", "ENT_REG_FIS_2")) && !is("GQF"))
        return 12;
    if (c.holds(ticked("ENT_PAR_EXE")) && !is("GQ"))
        return 13;
    if (c.holds(ticked("EPSV_FON_PEN")) && !is("G"))
        return 14;
    return c.holds(ticked("SOC_COT_PRIM")) && is("BF") ? 15 : 0;
}

Finding company(const PageContext &c, const QString &item)
{
    const QString number = c.registro().strValor(item);
    bool format = false;
    if (general::booValidarNif_Cif(number, "CIF", format))
        return regimeFault(c, number);
    return format ? 2 : 7;
}

// Only the municipalities of the province whose administration takes the return are known. Last
// year's program may have stored its name in small letters.
bool inArdenia(const PageContext &c)
{
    return core::sameText(core::trimmed(c.registro().strValor("PROVINCIA")), general::ARDENIA);
}

Finding municipality(const PageContext &c, const QString &item)
{
    static const auto known = listed(6, &clsListasCodigos::booValidarMunicipios);
    return inArdenia(c) ? known(c, item) : Finding();
}

Finding streetNumber(const PageContext &c, const QString &item)
{
    return c.registro().lngValor(item) > 999999 ? 16 : 0;
}

Finding companyName(const PageContext &c, const QString &item)
{
    return general::booValidarNombre(c.registro().strValor(item), "J") ? 0 : 3;
}

const QString COMPANY = "DAT_IDEN_EMP_G";

} // namespace

clsDAT_IDEN_EMP_G::clsDAT_IDEN_EMP_G()
    : PageModel({.items = {{.checks = {{"CIF", company},
                                       {"APEL_NOM", companyName},
                                       {"SIGLAS", listed(4, &clsListasCodigos::booValidarSiglas)},
                                       {"NUMERO", streetNumber},
                                       {"PROVINCIA", listed(5, provincia)},
                                       {"MUNICIPIO", municipality},
                                       {"TELEFONO", text(COMPANY, telephone(8))},
                                       {"FAX", text(COMPANY, telephone(9))}}}}})
{
}

// The codes follow the names, also when their lists were corrected since. Without a province they
// stay.
void clsDAT_IDEN_EMP_G::calcular(PageContext &c) const
{
    auto &empresa = c.registro();
    const QString provincia = core::trimmed(empresa.strValor("PROVINCIA"));
    if (provincia.isEmpty())
        return;
    const auto codigo = [&](const QString &nombre, const QString &lista) {
        return codigoLugar(c.declaracion(), nombre, lista).rightJustified(3, u'0');
    };
    empresa.strValor("COD_PRO", codigo(provincia, "LISTAPROVINCIAS"));
    empresa.strValor("COD_MUN", inArdenia(c)
                                    ? codigo(empresa.strValor("MUNICIPIO"), "LISTAMUNICIPIOS")
                                    : QString());
}

void clsDAT_IDEN_EMP_G::referencias(References &names) const
{
    names.add(Terms("PROVINCIA COD_PRO MUNICIPIO COD_MUN"));
}

const Pages IDENTIFICATION = {
    {"FP",
     {.records = {"DATOS_BAN"},
      .rules = {{.code = 1, .field = "DIG_CONT", .when = wrongAccount(true)}}}},
    // Descriptions alone.
    {"OTRAS_CORR_G", {}},
    {"INC_PER_BEN_DESC", {.records = {"INC_PER_DESC_G"}}},
};

} // namespace models
