#include "models/frame/model.h"
#include "tests/models/openreturn.h"
#include "tests/support/definitions.h"

using core::Currency;
using namespace models;

namespace {

const QString SHEETS = R"(
forms   | all
section | PYG
record  | CUENTA
record  | DEBE | CUENTA
box | GASTOS    | 2901 | IMPORTE | + | | Gastos       | Gastuak
box | SUELDOS   | 2902 | IMPORTE | + | | Sueldos      | Soldatak
box | BENEFICIO | 2903 | IMPORTE |   | | Beneficio    | Irabazia
box | TOTAL     | 2904 | IMPORTE |   | | Total debe   | Zorra guztira
box | FECHA     | 2905 | FECHA   | ! | | Fecha        | Data
record  | HABER | CUENTA
box | VENTAS    | 2906 | IMPORTE | + | | Ventas       | Salmentak
box | PERDIDA   | 2907 | IMPORTE |   | | Pérdida      | Galera
box | TOTAL     | 2908 | IMPORTE |   | | Total haber  | Hartzekoa guztira
record  | REG_FIS
box | ENT_INAT  | 2909 | MARCA   |   | | Inactiva     | Jarduerarik gabea
box | SOC_PATR  | 2910 | MARCA   |   | | Patrimonial  | Ondare-sozietatea
record  | HOJA
list    | FILAS
record  | FILAS
table   | FILAS | return
box | NOMBRE | | TEXTO 20 | | | Nombre | Izena
)";

const QString EXPENSES = "GASTOS +SUELDOS";
const QString INCOME = "HABER: VENTAS";
const Page ACCOUNT = {
    .records = {"DEBE", "HABER"},
    .sums = {{"BENEFICIO", INCOME, EXPENSES, "HABER.PERDIDA"},
             {"TOTAL", EXPENSES + " +BENEFICIO"},
             {"HABER.TOTAL", INCOME + " +PERDIDA"}},
    .signs = {{"DEBE"}, {"HABER", 55, "CUENTA"}},
    .content = {"CUENTA", "DEBE"},
};

class Frame : public support::Test {
protected:
    void SetUp() override
    {
        support::compileSheets(SHEETS, machine.path(""));
        services.emplace(machine.path("JV200R03.MDB"));
        decla.emplace(services->sapp);
        ASSERT_TRUE(decla->Crear());
        decla->regDeclaracion()->strValor("MODELO", "200");
        record("REG_FIS").booValor("ENT_INAT", true);
    }

    services::clsRegistro &record(const QString &name) { return *decla->objRegistro(name); }
    void set(const Item &item, Currency amount) { record(item.record).impValor(item.name, amount); }
    Currency get(const Item &item) { return record(item.record).impValor(item.name); }

    bool calculate(Page page)
    {
        PageContext context(*decla, "DEBE");
        return PageModel(std::move(page)).booCalcular(context);
    }
    // The notes as "entity field block code tag".
    QStringList validate(Page page, const Registros &own = {})
    {
        clsValidacionInforme report;
        PageContext context(*decla, "DEBE", own, &report);
        ok = PageModel(std::move(page)).booValidar(context);
        QStringList notes;
        for (const auto &note : report)
            notes.append(
                QStringList{note.strEntidad, note.strCampo, note.strBloque, note.strCodigo}.join(
                    u' ') +
                QString(note.strTag).replace("\r\n", "/"));
        return notes;
    }

    std::optional<test::Services> services;
    std::optional<entityDeclaracion> decla;
    bool ok = false;
};

TEST_F(Frame, BalancesATwoSidedAccount)
{
    const struct {
        int sales, costs, profit, loss, total;
    } cases[] = {{100, 30, 70, 0, 100}, {30, 100, 0, 70, 100}, {50, 50, 0, 0, 50}};
    for (const auto &c : cases) {
        set("HABER.VENTAS", c.sales);
        set("DEBE.GASTOS", c.costs - 10);
        set("DEBE.SUELDOS", 10);
        EXPECT_TRUE(calculate(ACCOUNT));
        EXPECT_EQ(get("DEBE.BENEFICIO"), c.profit);
        EXPECT_EQ(get("HABER.PERDIDA"), c.loss);
        EXPECT_EQ(get("DEBE.TOTAL"), c.total);
        EXPECT_EQ(get("HABER.TOTAL"), c.total);
    }
}

TEST_F(Frame, SumsFollowTheirRow)
{
    decla->objLista("FILAS")->objAddRegistro();
    set("DEBE.GASTOS", 5);
    set("HABER.VENTAS", 7);
    set("DEBE.BENEFICIO", 1);
    EXPECT_TRUE(calculate({.sums = {{"TOTAL", "-GASTOS +3.25 +#FILAS"},
                                    {.target = "SUELDOS", .terms = "-GASTOS", .floor = true},
                                    {.target = "BENEFICIO", .when = form("201")},
                                    {"HABER.TOTAL", "VENTAS +DEBE.TOTAL"}}}));
    EXPECT_EQ(get("DEBE.TOTAL"), Currency::scaled(-7500));
    EXPECT_EQ(get("DEBE.SUELDOS"), 0);
    EXPECT_EQ(get("DEBE.BENEFICIO"), 1);
    EXPECT_EQ(get("HABER.TOTAL"), Currency::scaled(62500));
}

TEST_F(Frame, ReportsSignsAndContent)
{
    set("DEBE.GASTOS", -1);
    set("HABER.VENTAS", -1);
    EXPECT_EQ(validate(ACCOUNT), (QStringList{"DEBE GASTOS DEBE 50Gastos",
                                              "HABER VENTAS CUENTA 55Ventas", "DEBE  DEBE 32"}));
    EXPECT_FALSE(ok);

    set("DEBE.GASTOS", 0);
    set("HABER.VENTAS", 0);
    EXPECT_EQ(validate(ACCOUNT), QStringList());
    EXPECT_TRUE(ok);
    record("REG_FIS").booValor("ENT_INAT", false);
    EXPECT_EQ(validate(ACCOUNT), QStringList("DEBE  DEBE 31"));

    // A window edits copies, and these count.
    const auto copy = record("DEBE").objCopia();
    copy->impValor("GASTOS", 1);
    Registros own;
    own.add(copy, "DEBE");
    EXPECT_EQ(validate(ACCOUNT, own), QStringList());
}

TEST_F(Frame, RulesCompareAndNameTheirField)
{
    set("DEBE.GASTOS", 10);
    set("DEBE.TOTAL", -3);
    const struct {
        Rule rule;
        const char *note; // none when the rule is kept
    } cases[] = {
        {{"GASTOS", Greater, "9", 1}, "DEBE GASTOS DEBE 1"},
        {{"GASTOS", Greater, "10", 1}, nullptr},
        {{"GASTOS", Differs, "HABER.VENTAS", 1, WHOLE_PAGE}, "DEBE  DEBE 1"},
        {{"SUELDOS", Exceeds, "TOTAL", 1}, nullptr}, // 0 exceeds nothing
        {{"SUELDOS", Greater, "TOTAL", 1}, "DEBE SUELDOS DEBE 1"},
        {{"", Greater, "TOTAL", 1, "TOTAL", "CUENTA"}, "DEBE TOTAL CUENTA 1"},
        {{"", Greater, "TOTAL", 1, WHOLE_PAGE, "CUENTA"}, "CUENTA  CUENTA 1"},
        {{"GASTOS", Differs, "", 1, "VENTAS", "HABER"}, "HABER VENTAS HABER 1"},
        {{"HABER: VENTAS -DEBE.GASTOS", Differs, "", 1}, "HABER VENTAS HABER 1"},
        {{.code = 1, .field = "FECHA", .when = empty("FECHA"), .describe = true},
         "DEBE FECHA DEBE 1/Fecha"},
        {{.code = 1, .when = ticked("SOC_PATR") || !form("200", "200A")}, nullptr},
        {{.code = 1, .when = unticked("SOC_PATR") && noRows("FILAS") && !patrimonial()},
         "DEBE  DEBE 1"},
        {{.code = 1, .when = yearBefore("FECHA") || badDate("FECHA")}, nullptr},
    };
    int number = 0;
    for (const auto &c : cases) {
        SCOPED_TRACE(++number);
        EXPECT_EQ(validate({.records = {"DEBE", "HABER"}, .rules = {c.rule}}),
                  c.note ? QStringList(c.note) : QStringList());
    }
}

TEST_F(Frame, AFaultStopsTheRulesThatAreNotJoined)
{
    const auto rule = [](int code, bool broken, bool stops = false, bool joined = false) {
        return Rule{.code = code,
                    .field = WHOLE_PAGE,
                    .when = broken ? Condition() : form("201"),
                    .stops = stops,
                    .joined = joined};
    };
    const auto codes = [&](const Rules &rules, bool firstFaultOnly = false) {
        QString result;
        for (const auto &note : validate({.rules = rules, .firstFaultOnly = firstFaultOnly}))
            result += note.back();
        return result;
    };
    EXPECT_EQ(codes({rule(1, true), rule(2, true)}), "12");
    EXPECT_EQ(codes({rule(1, true), rule(2, true)}, true), "1");
    EXPECT_EQ(codes({rule(1, true, true), rule(2, true, true, true), rule(3, true)}), "12");
    EXPECT_EQ(codes({rule(1, true, true), rule(2, true), rule(3, true, false, true)}), "1");
    EXPECT_EQ(codes({rule(1, false, true), rule(2, true, false, true), rule(3, true)}), "23");
}

TEST_F(Frame, GoesThroughTheItemsOfARecord)
{
    const Items items = {
        .checks = {{"GASTOS",
                    [](const PageContext &c, const QString &item) {
                        return c.importe(item) > 5 ? Finding(7, " : [5]") : 0;
                    }},
                   {"FECHA", [](const PageContext &, const QString &) { return 8; }}}};
    set("DEBE.GASTOS", 6);
    EXPECT_EQ(validate({.items = {items}}),
              (QStringList{"DEBE GASTOS DEBE 7 : [5]", "DEBE FECHA DEBE 1/Fecha"}));
    record("DEBE").datValor("FECHA", QDate(2003, 1, 1));
    EXPECT_EQ(validate({.items = {items}}).last(), "DEBE FECHA DEBE 8");
}

// A slip in a table shows one message; no note, and no amount from half a sum.
TEST_F(Frame, AnErrorEndsTheOperation)
{
    set("DEBE.GASTOS", 4);
    set("DEBE.TOTAL", 9);
    EXPECT_FALSE(calculate({.sums = {{"TOTAL", "GASTOS +SUELDO"}, {"BENEFICIO", "GASTOS"}}}));
    EXPECT_EQ(machine.notices.last().title, "Calcular:DEBE");
    EXPECT_EQ(get("DEBE.TOTAL"), 9);
    EXPECT_EQ(get("DEBE.BENEFICIO"), 0);

    EXPECT_EQ(validate({.rules = {{"GASTO", Differs, "1", 1}, {"GASTOS", Differs, "1", 2}}}),
              QStringList());
    EXPECT_FALSE(ok);
    EXPECT_EQ(machine.notices.last().title, "Validar:DEBE:DEBE");
    EXPECT_EQ(validate({.records = {"DEVE"}}), QStringList());
    EXPECT_FALSE(ok);
    EXPECT_EQ(machine.notices.count(), 3);
}

} // namespace
