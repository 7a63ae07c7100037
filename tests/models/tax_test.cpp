#include "models/pagemodels.h"
#include "models/tax/taxmodels.h"
#include "tests/models/openreturn.h"

using core::Currency;
using namespace models;

namespace {

Currency cents(qint64 amount)
{
    return Currency::scaled(amount * 100);
}

// What a test types before it computes a page: an amount, or a tick, which needs none. A bare name
// belongs to REG_FIS.
struct Typed {
    Typed(const char *tick) : item(tick) {}
    Typed(const char *amountItem, Currency amountTyped) : item(amountItem), amount(amountTyped) {}
    Item item;
    Currency amount;
};
using Amounts = std::vector<std::pair<const char *, Currency>>;

class Tax : public test::OpenReturn {
protected:
    void SetUp() override
    {
        OpenReturn::SetUp();
        form("200");
    }

    void form(const char *name) { control.Decla()->regDeclaracion()->strValor("MODELO", name); }
    void type(const std::vector<Typed> &typed)
    {
        for (const auto &[item, amount] : typed) {
            const QString holder = item.record.isEmpty() ? "REG_FIS" : item.record;
            if (record(holder).objDefinicion()->objDefItem(item.name)->kind() ==
                services::kind::Truth)
                record(holder).booValor(item.name, true);
            else
                record(holder).curValor(item.name, amount);
        }
    }
    // A return in which nothing else was typed.
    void start(const char *formName, const std::vector<Typed> &typed)
    {
        ASSERT_TRUE(open());
        form(formName);
        type(typed);
    }

    void calculate(const QString &page)
    {
        PageContext context(*control.Decla(), page);
        EXPECT_TRUE(modelo(page)->booCalcular(context)) << page.toStdString();
    }
    // The notes of a page as "block field code".
    QStringList validate(const QString &page)
    {
        clsValidacionInforme report;
        PageContext context(*control.Decla(), page, {}, &report);
        const bool ok = modelo(page)->booValidar(context);
        EXPECT_EQ(ok, report.intCount() == 0);
        QStringList notes;
        for (const auto &note : report)
            notes.append(note.strBloque + ' ' + note.strCampo + ' ' + note.strCodigo);
        return notes;
    }

    void expect(const Amounts &amounts)
    {
        for (const auto &[name, amount] : amounts) {
            const Item item(name);
            EXPECT_EQ(record(item.record).curValor(item.name), amount) << name;
        }
    }
};

TEST_F(Tax, TheAccountsOfEachFormGiveTheResult)
{
    const struct {
        const char *form;
        std::vector<Typed> accounts;
        Currency result, increase, decrease;
    } cases[] = {
        {"200", {{"DEBE_200.BENEFICIO", 2000}, {"HABER_200.PERDIDAS", 7}}, 2000, 0, 0},
        {"200", {{"HABER_200.PERDIDAS", 1500}, {"DEBE_200.IMP_SOC", -300}}, -1500, 0, 300},
        {"200A", {{"CTA_NOTEC_200A.RESULTADO", -9}, {"CTA_NOTEC_200A.IMP_BENEF", 4}}, -9, 4, 0},
        {"200B", {{"DEBE_200B.BENEFICIO", 5}, {"DEBE_200B.IMP_BENEF", 2}}, 5, 2, 0},
        {"201", {{"DEBE_201.RESULTADO", 6}, {"DEBE_201.IMPUESTO_SOC", 3}}, 6, 3, 0},
        {"201", {{"HABER_201.RESULTADO", 6}}, -6, 0, 0},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.form);
        start(c.form, c.accounts);
        type({{"AUMENTOS_G.IMP_SOC", 99}, {"DISMINUCIONES_G.IMP_SOC", 99}});
        calculate("COR_G");
        expect({{"COR_G.RESULTADO", c.result},
                {"AUMENTOS_G.IMP_SOC", c.increase},
                {"DISMINUCIONES_G.IMP_SOC", c.decrease},
                {"COR_G.BASE_IMP", c.result + c.increase - c.decrease}});
    }
}

TEST_F(Tax, CorrectionsFollowTheRegime)
{
    const struct {
        const char *tick;
        int increases, decreases;
    } cases[] = {{"PEQ_EMP", 1, 2},       {"ENT_PAR_EXE", 11, 12},
                 {"MINERIA", 11, 12},     {"ENT_REG_FIS_2", 11, 12},
                 {"COOP_NO_PROT", 1, 22}, {"REG_TRIB_EMP_TR_MAR", 21, 12},
                 {"SOC_PATR", 4, 6}};
    for (const auto &c : cases) {
        SCOPED_TRACE(c.tick);
        start("200", {c.tick,
                      {"TRANS_FIS_INT.TRANS_FIS_INT_POS", 1},
                      {"TRANS_FIS_INT.TRANS_FIS_INT_NEG", 2},
                      {"COR_SOC_PATR_G.AUM_OTROS", 3},
                      {"COR_SOC_PATR_G.DIS_OTROS", 4}});
        for (const char *record : {"AUMENTOS_G.", "DISMINUCIONES_G."})
            for (const QString item :
                 {"REG_FIS_INT", "REG_FIS_ENT", "RED_FACT_AGOT", "REG_ENT_NAV"})
                type({{qPrintable(record + item), 10}});
        type({{"AUMENTOS_G.IMP_TRAN_BUQ", 10},
              {"DISMINUCIONES_G.FOND_RES_OBL", 10},
              {"DISMINUCIONES_G.FOND_EDU_PRO", 10}});
        calculate("COR_SOC_PATR_G");
        calculate("COR_G");
        expect({{"AUMENTOS_G.TOTAL", c.increases},
                {"DISMINUCIONES_G.TOTAL", c.decreases},
                {"COR_G.BASE_IMP", c.increases - c.decreases}});
    }
}

TEST_F(Tax, CorrectionsHaveLimits)
{
    const char *const investment = "DISMINUCIONES_G INV_IMP_EMP 133";
    const struct {
        const char *form;
        std::vector<Typed> typed;
        QStringList notes;
    } cases[] = {
        {"200", {{"AUMENTOS_G.REG_FIS_INT", -5}}, {"AUMENTOS_G REG_FIS_INT 131"}},
        {"200", {{"DISMINUCIONES_G.REG_FIS_ENT", 5}}, {"AUMENTOS_G REG_FIS_ENT 132"}},
        {"200", {{"AUMENTOS_G.REG_ENT_NAV", 5}}, {"AUMENTOS_G REG_ENT_NAV 133"}},
        {"201", {{"AUMENTOS_G.REG_ENT_NAV", 5}}, {}},
        {"200", {{"DISMINUCIONES_G.RED_FACT_AGOT", 5}}, {}},
        {"200",
         {{"DISMINUCIONES_G.RED_FACT_AGOT", 5}, {"COR_G.BASE_IMP", cents(-1)}},
         {"DISMINUCIONES_G RED_FACT_AGOT 40"}},
        {"200",
         {{"DISMINUCIONES_G.INV_IMP_EMP", cents(3005060522)}, {"COR_G.BASE_IMP", 1'000'000'000}},
         {}},
        {"200",
         {{"DISMINUCIONES_G.INV_IMP_EMP", cents(3005060523)}, {"COR_G.BASE_IMP", 1'000'000'000}},
         {investment}},
        {"200",
         {{"DISMINUCIONES_G.INV_IMP_EMP", 400}, {"COR_G.BASE_IMP", 1000}},
         {"DISMINUCIONES_G INV_IMP_EMP 134"}},
        {"200", {{"DISMINUCIONES_G.INV_IMP_EMP", 350}, {"COR_G.BASE_IMP", 1050}}, {}},
        {"200",
         {{"DISMINUCIONES_G.FOND_RES_OBL", 500}, {"DISTRIBUCION_200.DIS_FON_RES", 1000}},
         {}},
        {"200B",
         {{"DISMINUCIONES_G.FOND_RES_OBL", cents(50001)}, {"DISTRIBUCION_200B.FON_RES_OBL", 1000}},
         {"DISMINUCIONES_G FOND_RES_OBL 135"}},
        {"200A",
         {{"DISMINUCIONES_G.FOND_EDU_PRO", 201}, {"DISTRIBUCION_200A.FON_EDU", 200}},
         {"DISMINUCIONES_G FOND_EDU_PRO 136"}},
        {"201", {{"DISMINUCIONES_G.FOND_EDU_PRO", 201}}, {}},
        // From before the form refused the minus of what it takes off itself.
        {"201", {{"DISMINUCIONES_G.OTRAS", -5}}, {"DISMINUCIONES_G OTRAS 50"}},
    };
    int number = 0;
    for (const auto &c : cases) {
        SCOPED_TRACE(++number);
        start(c.form, c.typed);
        EXPECT_EQ(validate("COR_G"), c.notes);
    }

    start("200", {{"COR_SOC_PATR_G.DIS_TOTAL", 10}});
    EXPECT_EQ(validate("COR_SOC_PATR_G"), QStringList("COR_SOC_PATR_G  130"));
    type({"SOC_PATR"});
    EXPECT_EQ(validate("COR_SOC_PATR_G"), QStringList());
}

TEST_F(Tax, AdministrationsShareByVolume)
{
    const std::vector<Typed> volumes = {{"TRIB_CONJ_G.VOL_TOT_OPER", 1'000'000},
                                        {"TRIB_CONJ_G.VOL_OPER_EXT", 200'000},
                                        {"TRIB_CONJ_G.VOL_OPER_ARD", 600'000},
                                        {"TRIB_CONJ_G.VOL_OPER_EST", 200'000}};
    type(volumes);
    calculate("TRIB_CONJ_G");
    expect({{"TRIB_CONJ_G.PORC_ARD", 100}, {"TRIB_CONJ_G.VOL_TOT_OPER", 0}});
    EXPECT_EQ(validate("TRIB_CONJ_G"), QStringList());

    type(volumes);
    type({"TRIB_CONJ_EST"});
    calculate("TRIB_CONJ_G");
    expect(
        {{"TRIB_CONJ_G.PORC_ARD", 75}, {"TRIB_CONJ_G.PORC_EST", 25}, {"TRIB_CONJ_G.PORC_SLM", 0}});
    EXPECT_EQ(validate("TRIB_CONJ_G"), QStringList());

    type({{"TRIB_CONJ_G.VOL_OPER_ORV", cents(1)}});
    EXPECT_EQ(validate("TRIB_CONJ_G"), QStringList("TRIB_CONJ_G  401"));
    type({{"TRIB_CONJ_G.VOL_OPER_EXT", 1'000'001}});
    EXPECT_EQ(validate("TRIB_CONJ_G"), QStringList("TRIB_CONJ_G  400"));
    calculate("TRIB_CONJ_G");
    expect({{"TRIB_CONJ_G.PORC_ARD", 0}});

    start("200", {"TRIB_CONJ_EST",
                  {"TRIB_CONJ_G.VOL_TOT_OPER", 300},
                  {"TRIB_CONJ_G.VOL_OPER_ARD", 100},
                  {"TRIB_CONJ_G.VOL_OPER_TVN", 301}});
    calculate("TRIB_CONJ_G");
    expect({{"TRIB_CONJ_G.PORC_ARD", Currency::scaled(333333)}, {"TRIB_CONJ_G.PORC_TVN", 100}});
}

TEST_F(Tax, TransparentEntitiesPassOnTheirShare)
{
    type({{"SOCIOS.IMP_BAS_IMPON", 40},
          {"COR_G.RESULTADO", 5},
          {"LIQ_CUO_EFE_G.BAS_IMP", 6},
          {"LIQ_CUO_EFE_G.BAS_IMP_PREV_NAV", 7},
          {"LIQ_RDO_G.RET_ING_FIN", 100},
          {"LIQ_RDO_G.RET_SOC_TRANS_FIS", 200},
          {"LIQ_RDO_G.RET_CAP_INMO", 300},
          {"PORCENTAJE_TRIBUTACION.BAS_BONIF_TOT", 1000},
          {"PORCENTAJE_TRIBUTACION.RET_ING_CTA_TOT", 10}});
    calculate("PORCENTAJE_TRIBUTACION");
    expect({{"PORCENTAJE_TRIBUTACION.RDO_CONTABLE", 0},
            {"PORCENTAJE_TRIBUTACION.BAS_IMPONIBLE", 0},
            {"PORCENTAJE_TRIBUTACION.BAS_BONIF_IMP", 400},
            {"PORCENTAJE_TRIBUTACION.RET_ING_CTA_IMP", 4}});

    type({"AIE"});
    calculate("PORCENTAJE_TRIBUTACION");
    expect({{"PORCENTAJE_TRIBUTACION.RDO_CONTABLE", 5},
            {"PORCENTAJE_TRIBUTACION.BAS_IMPONIBLE", 6},
            {"PORCENTAJE_TRIBUTACION.RET_ING_CTA_TOT", 600},
            {"PORCENTAJE_TRIBUTACION.RET_ING_CTA_IMP", 240}});
    type({"REG_TRIB_EMP_TR_MAR"});
    calculate("PORCENTAJE_TRIBUTACION");
    expect({{"PORCENTAJE_TRIBUTACION.BAS_IMPONIBLE", 7}});
}

TEST_F(Tax, ShipsPayByTonAndDay)
{
    const auto ships = control.Decla()->objLista("BUQUES_LST");
    const auto ship = [&](int tons, int days) {
        const auto row = ships->objAddRegistro();
        row->lngValor("TONELADAS", tons);
        row->lngValor("DIAS", days);
    };
    auto &period = record("DAT_IDEN_DEC_G");
    period.datValor("FECHA_INI", QDate(2003, 12, 31));
    period.datValor("FECHA_FIN", QDate(2003, 1, 1));

    ship(12'000, 200);
    ship(30'000, 365);
    calculate("LISTA_BUQUES");
    calculate("BAS_IMP_DER_NAV_G");
    expect({{"LISTA_BUQUES.DIAS_PERIODO", 365},
            {"BAS_IMP_DER_NAV_G.TOTAL", 68'056},
            {"BAS_IMP_DER_NAV_G.NUM_TOT_BUQ", 2},
            {"BAS_IMP_DER_NAV_G.NUM_BUQ_0Y1000", 2},
            {"BAS_IMP_DER_NAV_G.TON_TOT_1001Y10000", 18'000},
            {"BAS_IMP_DER_NAV_G.TON_TOT_10001Y25000", 17'000},
            {"BAS_IMP_DER_NAV_G.TOT_DIA_10001Y25000", 565},
            {"BAS_IMP_DER_NAV_G.NUM_BUQ_25001", 1},
            {"BAS_IMP_DER_NAV_G.TON_TOT_25001", 5'000},
            {"BAS_IMP_DER_NAV_G.TOT_DIA_25001", 365}});
    EXPECT_EQ(ships->lngValor(2, "NUMERO"), 2);
    EXPECT_EQ(validate("LISTA_BUQUES"), QStringList());

    ships->Clear();
    ship(1'000, 100);
    ship(1'001, 366);
    ship(0, 1);
    calculate("LISTA_BUQUES");
    expect({{"LISTA_BUQUES.TOTAL", cents(396360)},
            {"LISTA_BUQUES.NUMERO_01", 2},
            {"LISTA_BUQUES.TONELADAS_02", 1}});
    EXPECT_EQ(validate("LISTA_BUQUES"), QStringList("BUQUES_LST DIAS 1"));
    period.datValor("FECHA_INI", QDate(2003, 1, 2));
    EXPECT_EQ(validate("LISTA_BUQUES").size(), 2); // a period of two days
    period.datValor("FECHA_INI", {});
    EXPECT_EQ(validate("LISTA_BUQUES"), QStringList());
}

TEST_F(Tax, PatronageIsDeductedByPercentage)
{
    type({{"ACT_MEC_PATR.DONATIVO_221", 10'000},
          {"ACT_MEC_PATR.POR_DED_221", 20},
          {"ACT_MEC_PATR.DONATIVO_222", cents(33333)},
          {"ACT_MEC_PATR.POR_DED_222", 10},
          {"ACT_MEC_PATR.DONATIVO_331", 50},
          {"ACT_MEC_PATR.APLICADO", cents(203334)}});
    calculate("ACT_MEC_PATR");
    expect({{"ACT_MEC_PATR.DEDUCCION_222", cents(3333)}, {"ACT_MEC_PATR.TOTAL", cents(203333)}});
    EXPECT_EQ(validate("ACT_MEC_PATR"), QStringList("ACT_MEC_PATR APLICADO 1"));
    type({{"ACT_MEC_PATR.APLICADO", cents(203333)}});
    EXPECT_EQ(validate("ACT_MEC_PATR"), QStringList());
}

TEST_F(Tax, QuotaOfCompaniesThatAreNotPatrimonial)
{
    const Typed small("PEQ_EMP"), cooperative("COOP_ESP_PROT"), shipping("REG_TRIB_EMP_TR_MAR");
    const auto base = [](Currency amount) { return Typed("COR_G.BASE_IMP", amount); };
    const struct {
        const char *form;
        std::vector<Typed> typed;
        Amounts result; // of the page
    } cases[] = {
        {"200",
         {base(100'000)},
         {{"BAS_IMP", 100'000},
          {"RESTO_SOC", cents(3250)},
          {"CUO_INT", 32'500},
          {"TOTAL", 32'500}}},
        {"200",
         {base(250'000), small},
         {{"EMP_PEQ", 100'000}, {"EMP_PEQ_RES", 150'000}, {"CUO_INT", 78'750}}},
        {"201", {base(100'000), small}, {{"EMP_PEQ", 100'000}, {"EMP_PEQ_RES", 0}}},
        {"200", {base(150'000), small, cooperative}, {{"CUO_INT", 29'500}, {"BONF_COOP", 14'750}}},
        {"200", {base(150'000), small, cooperative, "COOP_TRAB_ASO"}, {{"BONF_COOP", 26'550}}},
        {"200", {base(150'000), small, cooperative, "EPSV_FON_PEN"}, {{"CUO_INT", 0}}},
        {"200", {base(100), "COOP_PROT", "BANCO"}, {{"CUO_INT", 28}, {"BONF_COOP", 0}}},
        {"200", {base(100), "COOP_PROT"}, {{"CUO_INT", 21}}},
        {"200", {base(100), "SOC_COT_PRIM", "ENT_REG_FIS"}, {{"CUO_INT", 25}}},
        {"200", {base(100), {"REG_FIS.INST_INV_COL_POR", 1}, "ENT_REG_FIS"}, {{"CUO_INT", 1}}},
        {"201", {base(100), "ENT_REG_FIS", "AIE"}, {{"CUO_INT", 10}, {"SOC_RES", 0}}},
        {"201",
         {base(100), small, "LIQ_CUO_EFE_G.OTR_GRAVAMEN_MARCA", {"LIQ_CUO_EFE_G.OTR_GRAVAMEN", 20}},
         {{"CUO_INT", 30}, {"OTR_GRAVAMEN", 0}}},
        {"200",
         {base(-100)},
         {{"BAS_IMP", -100}, {"BAS_LIQ", 0}, {"CUO_INT", 0}, {"TOPE_DSL", 0}, {"TOTAL", 0}}},
        {"200",
         {base(90'000), shipping, {"BAS_IMP_DER_NAV_G.TOTAL", 10'000}},
         {{"BAS_IMP_PREV", 0},
          {"BAS_IMP", 0},
          {"BAS_IMP_NAV", 100'000},
          {"CUO_INT", 32'500},
          {"CUO_INT_APLICABLE", 29'250}}},
        {"200",
         {base(-90'000), shipping, {"BAS_IMP_DER_NAV_G.TOTAL", 10'000}},
         {{"BAS_IMP_NAV", 10'000}, {"CUO_INT_APLICABLE", 0}, {"CUO_LIQ", 3'250}}},
        {"200",
         {base(100'000),
          "AIE",
          {"SOCIOS.PORC_SOC_RESI", 60},
          {"SOCIOS.PORC_SOC_NO_RESI", 30},
          {"SOCIOS.PORC_SOC_RESTO", 10},
          "LIQ_CUO_EFE_G.OTR_GRAVAMEN_MARCA"},
         {{"SOC_RES", 60'000}, {"SOC_RES_GRA", 0}, {"RESTO_SOC", 0}, {"CUO_INT", 14'550}}},
        {"200",
         {base(200'000),
          "ENT_TRAN_FIS",
          small,
          {"SOCIOS.PORC_SOC_RESI", 60},
          {"SOCIOS.PORC_SOC_NO_RESI", 30}},
         {{"EMP_PEQ", 100'000}, {"EMP_PEQ_RES", 80'000}, {"CUO_INT", 56'000}}},
        {"200",
         {base(100'000),
          small,
          "LIQ_CUO_EFE_G.OTR_GRAVAMEN_MARCA",
          {"LIQ_CUO_EFE_G.OTR_GRAVAMEN", 20}},
         {{"EMP_PEQ", 0}, {"EMP_PEQ_GRA", 0}, {"RESTO_SOC", 20}, {"CUO_INT", 20'000}}},
        {"200",
         {base(1'000), {"LIQ_CUO_EFE_G.OTR_BONF", 25}, {"LIQ_CUO_EFE_G.BONF_ART", 400}},
         {{"TOPE_OTR_BONF", 325},
          {"TOPE_BONF_ART", 300},
          {"CUOTA_DCL", -100},
          {"TOPE_DCL", 0},
          {"CUO_LIQ", 0}}},
    };
    int number = 0;
    for (const auto &c : cases) {
        SCOPED_TRACE(++number);
        start(c.form, c.typed);
        calculate("LIQ_CUO_EFE_G");
        for (const auto &[item, amount] : c.result)
            EXPECT_EQ(record("LIQ_CUO_EFE_G").curValor(item), amount) << item;
    }
}

TEST_F(Tax, QuotaHasLimits)
{
    const Typed iic("REG_FIS.INST_INV_COL_POR", 1), pensions("EPSV_FON_PEN");
    const struct {
        std::vector<Typed> typed;
        QString notes; // field and code; among them those of the pages of deductions
    } cases[] = {
        {{{"DATOS_CB.APLICADO", 5}, {"COR_G.BASE_IMP", 4}}, " 141"},
        {{{"DATOS_CB.APLICADO", 5}, {"COR_G.BASE_IMP", 4}, "REG_TRIB_EMP_TR_MAR"}, " 140"},
        {{{"DATOS_CB.APLICADO", 5}, {"COR_G.BASE_IMP", 5}}, ""},
        {{"LIQ_CUO_EFE_G.OTR_GRAVAMEN_MARCA",
          {"LIQ_CUO_EFE_G.OTR_GRAVAMEN", Currency::scaled(4000)}},
         "OTR_GRAVAMEN 35"},
        {{{"LIQ_CUO_EFE_G.BONF_COOP", 1}}, "BONF_COOP 151"},
        {{{"LIQ_CUO_EFE_G.OTR_BONF", 1}, iic}, "OTR_BONF 156,OTR_BONF 150,OTR_BONF 36"},
        {{{"LIQ_CUO_EFE_G.OTR_BONF", 1}, {"LIQ_CUO_EFE_G.TOPE_OTR_BONF", 1}, pensions},
         "OTR_BONF 155"},
        {{{"DATOS_DI.APLICADO", 1}, {"DATOS_DI.GENERADO_EJ_ACTUAL", 1}, iic}, " 36, 37"},
        {{{"DED_DOB_IMP.LIQ_INTERNA_APLICADO", 2},
          {"DED_DOB_IMP.LIQ_INTERNACIONAL_APLICADO", 2},
          {"LIQ_CUO_EFE_G.TOPE_DBL_IMP", 3},
          pensions},
         " 165, 175, 170"},
        {{{"LIQ_CUO_EFE_G.BONF_ART", 1}, iic}, "BONF_ART 185,BONF_ART 180,BONF_ART 36"},
        {{{"DED_CON_LIM_G.TOTAL", 1}, {"DED_SIN_LIM_G.TOTAL", 1}, pensions},
         " 280, 192, 190, 280, 197, 195"},
        {{{"DED_SIN_LIM_G.TOTAL", 1}, {"LIQ_CUO_EFE_G.TOPE_DSL", 1}, iic}, " 368, 198"},
    };
    int number = 0;
    for (const auto &c : cases) {
        SCOPED_TRACE(++number);
        start("200", c.typed);
        QStringList notes;
        for (const auto &note : validate("LIQ_CUO_EFE_G"))
            notes.append(note.section(u' ', 1));
        EXPECT_EQ(notes.join(u','), c.notes);
    }
}

TEST_F(Tax, AShippingCompanyIsToldWhatMayBeReduced)
{
    const std::vector<Typed> bonuses = {{"LIQ_CUO_EFE_G.OTR_BONF", 70'000},
                                        {"LIQ_CUO_EFE_G.TOPE_OTR_BONF", 65'000},
                                        {"LIQ_CUO_EFE_G.CUO_INT_APLICABLE", 65'000}};
    const auto told = [&] {
        clsValidacionInforme report;
        PageContext context(*control.Decla(), "LIQ_CUO_EFE_G", {}, &report);
        modelo("LIQ_CUO_EFE_G")->booValidar(context);
        return report.intCount() == 1 ? report.Item(1).strTag : "?";
    };
    start("200", bonuses);
    EXPECT_EQ(told(), "");
    type({"REG_TRIB_EMP_TR_MAR"});
    EXPECT_TRUE(told().endsWith(": 65.000,00)")) << told().toStdString();
}

TEST_F(Tax, QuotaOfPatrimonialCompanies)
{
    const auto calculated = [&](const std::vector<Typed> &typed, const Amounts &result) {
        start("200", typed);
        type({"SOC_PATR"});
        calculate("LIQ_CUO_EFE_PATR");
        expect(result);
    };
    calculated({{"COR_G.BASE_IMP", 100'000}, {"LIQ_CUO_EFE_G.TOTAL", 7}},
               {{"LIQ_CUO_EFE_PATR.CUO_INT_GEN", 40'000},
                {"LIQ_CUO_EFE_PATR.CUOTA_DCL", 0},
                {"LIQ_CUO_EFE_PATR.TOTAL", 40'000},
                {"LIQ_CUO_EFE_G.TOTAL", 0}});
    calculated({{"COR_G.BASE_IMP", 100'000},
                {"GAN_PER_INF_PATR.INMOV_MAT_CONT", 10'000},
                {"GAN_PER_INF_PATR.INMOV_MAT_CORR", 500},
                {"GAN_PER_INF_PATR.INMOV_MAT_AMO", 1'200},
                {"GAN_PER_INF_PATR.INMOV_MAT_ACTUAL", 300},
                {"GAN_PER_SUP_PATR.RESTO_CONT", 1'000},
                {"LIQ_CUO_EFE_PATR.BAS_IMP_ECON", 54'500},
                {"LIQ_CUO_EFE_PATR.CEUTA_MELILLA", 50}},
               {{"GAN_PER_INF_PATR.INMOV_MAT_FISCAL", 9'000},
                {"GAN_PER_INF_PATR.GANANCIA", 9'000},
                {"LIQ_CUO_EFE_PATR.CUO_INT_GEN", 43'600},
                {"LIQ_CUO_EFE_PATR.CUO_INT_ESP", 150},
                {"LIQ_CUO_EFE_PATR.CUOTA_DCL", 21'800},
                {"LIQ_CUO_EFE_PATR.TOTAL", 43'700}});
    calculated({{"COR_G.BASE_IMP", -100},
                {"GAN_PER_SUP_PATR.RESTO_CONT", -6'500},
                {"GAN_PER_SUP_PATR.INMOV_MAT_CONT", 4'000}},
               {{"GAN_PER_SUP_PATR.GANANCIA", 0},
                {"GAN_PER_SUP_PATR.PERDIDA", 2'500},
                {"LIQ_CUO_EFE_PATR.BAS_IMP_GEN", -100},
                {"LIQ_CUO_EFE_PATR.CUOTA_DCL", 0},
                {"LIQ_CUO_EFE_PATR.TOTAL", 0}});

    const QString page = "LIQ_CUO_EFE_PATR  ";
    start("200", {{"LIQ_CUO_EFE_PATR.CEUTA_MELILLA", 100}});
    EXPECT_EQ(validate("LIQ_CUO_EFE_PATR"),
              (QStringList{"LIQ_CUO_EFE_PATR CEUTA_MELILLA 8", page + '2'}));
    start("200", {{"DED_COMP_BAS_GR4.LIQ_APLICADO", 1},
                  {"DED_COMP_BAS_GR1.LIQ_APLICADO_GENERAL", 1},
                  {"DED_COMP_BAS_GR1.LIQ_APLICADO_ESPECIAL", 1}});
    EXPECT_EQ(validate("LIQ_CUO_EFE_PATR"),
              (QStringList{page + '1', page + '9', page + "10", page + "11"}));
    start("200", {{"DED_COMP_BAS_GR2.LIQ_APLICADO", 3}, {"GAN_PER_INF_PATR.GANANCIA", 2}});
    EXPECT_EQ(validate("GAN_PER_INF_PATR"), QStringList("GAN_PER_INF_PATR  1"));
    EXPECT_EQ(validate("GAN_PER_SUP_PATR"), QStringList());
}

// Whatever a company becomes, each of its negative bases stays once, in the list of its kind.
TEST_F(Tax, NegativeBasesMoveWithTheKindOfCompany)
{
    const QStringList concepts = {"BF01", "BE02", "BF03", "BE04", "BE01"};
    for (const auto &name : concepts) {
        const auto line = control.Decla()->objLista("DETALLE_CB")->objAddRegistro();
        line->strValor("CONCEPTO", name);
        line->lngValor("EJERCICIO", 2000);
        line->impValor("GENERADO", 10);
    }
    record("COR_G").impValor("RESULTADO", 0);
    for (const bool becomesPatrimonial : {true, false, true, false}) {
        record("REG_FIS").booValor("SOC_PATR", becomesPatrimonial);
        EXPECT_TRUE(control.booCalcular());
        EXPECT_TRUE(control.booCalcular());
        ASSERT_TRUE(control.booSave());
        ASSERT_TRUE(open());
        const auto held = [&](const QString &list) {
            QStringList names;
            for (const auto &line : *control.Decla()->objLista(list))
                names.append(line->strValor("CONCEPTO"));
            names.sort();
            return names.join(u' ');
        };
        EXPECT_EQ(held("DETALLE_CB"), becomesPatrimonial ? "" : "BE01 BE02 BE04 BF01 BF03");
        EXPECT_EQ(held("DETALLE_CB_GR1"), becomesPatrimonial ? "BE01 BF01" : "");
        EXPECT_EQ(held("DETALLE_CB_GR2"), becomesPatrimonial ? "BE02" : "");
        EXPECT_EQ(held("DETALLE_CB_GR3"), becomesPatrimonial ? "BF03" : "");
        EXPECT_EQ(held("DETALLE_CB_GR4"), becomesPatrimonial ? "BE04" : "");
    }
}

TEST_F(Tax, ResultToPayOrToRefund)
{
    const auto quota = [](Currency amount) { return Typed("LIQ_CUO_EFE_G.TOTAL", amount); };
    const Typed paid("LIQ_RDO_G.PAG_FRAC", 1'000), partners("SOCIOS.IMP_BAS_IMPON", 60);
    const std::vector<Typed> joint = {
        "TRIB_CONJ_EST", {"TRIB_CONJ_G.VOL_TOT_OPER", 800}, {"TRIB_CONJ_G.VOL_OPER_ARD", 500}};
    const struct {
        const char *form;
        std::vector<Typed> typed;
        Amounts result;
    } cases[] = {
        {"200", {quota(1'000), {"LIQ_RDO_G.REDUCCION", cents(300506)}}, {{"CUO_EFE_RED", 0}}},
        {"200",
         {quota(10'000), joint[0], joint[1], joint[2]},
         {{"DIFERENCIA", 10'000}, {"CUO_EJER_IMP", 6'250}, {"TOTAL", 6'250}}},
        {"201",
         {quota(10'000), joint[0], joint[1], joint[2]},
         {{"DIFERENCIA", 0}, {"CUO_EJER_IMP", 10'000}, {"TOTAL", 10'000}}},
        {"200",
         {{"LIQ_CUO_EFE_PATR.TOTAL", 8}, quota(5), "SOC_PATR"},
         {{"CUO_EFE", 8}, {"TOTAL", 8}}},
        {"200", {quota(10'000), paid, "AEIE"}, {{"DIFERENCIA", 0}, {"TOTAL", 0}}},
        {"200", {paid, partners, "AIE"}, {{"DEV_ATR_RES", -600}, {"TOTAL", -400}}},
        {"201", {paid, partners, "AIE"}, {{"DEV_ATR_RES", 0}, {"TOTAL", -1'000}}},
        {"200",
         {quota(2'000), {"LIQ_RDO_G.PORC_RECARGO", 10}, {"LIQ_RDO_G.REC_INT_DEM", 3}},
         {{"RECARGO", 200}, {"TOTAL", 2'203}}},
        {"200", {paid, {"LIQ_RDO_G.PORC_RECARGO", 10}}, {{"RECARGO", 0}, {"TOTAL", -1'000}}},
        {"200", {quota(10'000), "ENT_GRP_SOC"}, {{"DIFERENCIA", 10'000}, {"TOTAL", 0}}},
    };
    int number = 0;
    for (const auto &c : cases) {
        SCOPED_TRACE(++number);
        start(c.form, c.typed);
        calculate("LIQ_RDO_G");
        for (const auto &[item, amount] : c.result)
            EXPECT_EQ(record("LIQ_RDO_G").curValor(item), amount) << item;
    }

    // A waived refund stays waived; there is nothing to waive when the company pays.
    start("200", {paid});
    auto &declaracion = *control.Decla()->regDeclaracion();
    declaracion.booValor("RENUNCIA_DEVOLUCION", true);
    calculate("LIQ_RDO_G");
    expect({{"LIQ_RDO_G.TOTAL", 0}});
    EXPECT_TRUE(declaracion.booValor("RENUNCIA_DEVOLUCION"));
    type({quota(2'000)});
    calculate("LIQ_RDO_G");
    EXPECT_FALSE(declaracion.booValor("RENUNCIA_DEVOLUCION"));
}

TEST_F(Tax, ResultHasRules)
{
    const Typed nonProfit("ENT_REG_FIS");
    const auto reduction = [](Currency amount) { return Typed("LIQ_RDO_G.REDUCCION", amount); };
    const struct {
        std::vector<Typed> typed;
        QString notes;
    } cases[] = {
        {{reduction(cents(300506)), nonProfit}, ""},
        {{reduction(cents(300507)), nonProfit}, "REDUCCION 594"},
        {{reduction(1'000), nonProfit, "AEIE"}, "REDUCCION 593,REDUCCION 594"},
        {{reduction(cents(300506)), nonProfit, "EPSV_FON_PEN", {"REG_FIS.INST_INV_COL_POR", 1}},
         "REDUCCION 591,REDUCCION 592"},
        {{reduction(1'000), "AEIE"}, "REDUCCION 590"},
        {{{"LIQ_RDO_G.GUIONES", 100}}, "GUIONES 600"},
        {{{"LIQ_RDO_G.GUIONES", 100}, {"LIQ_RDO_G.CUO_DIFERENCIAL", 50}}, "GUIONES 601"},
        {{{"LIQ_RDO_G.GUIONES", 100}, {"LIQ_RDO_G.CUO_DIFERENCIAL", 100}}, ""},
        {{{"LIQ_RDO_G.GUIONES", 1}, {"LIQ_RDO_G.CUO_DIFERENCIAL", 1}, "AEIE"}, "GUIONES 604"},
        {{{"LIQ_RDO_G.INT_DEM", 1}, "AEIE"}, "INT_DEM 620,INT_DEM 621"},
        {{{"LIQ_RDO_G.INC_PERD_ANT", 1}, "AEIE"}, "INC_PERD_ANT 610"},
        {{{"LIQ_RDO_G.IMP_DEC_ORIG", 1}, "AEIE"}, "IMP_DEC_ORIG 630,IMP_DEC_ORIG 631"},
        {{{"LIQ_RDO_G.RECARGO", 1}, {"LIQ_RDO_G.PORC_RECARGO", 10}}, "REC_INT_DEM 640"},
        {{{"LIQ_RDO_G.RECARGO", 1}, {"LIQ_RDO_G.PORC_RECARGO", 5}}, ""},
        {{{"LIQ_RDO_G.REC_INT_DEM", 12}}, "REC_INT_DEM 641"},
        {{{"LIQ_RDO_G.REC_INT_DEM", -12}}, "REC_INT_DEM 50"},
        // From before the form refused the minus of what it takes off or adds itself.
        {{{"LIQ_RDO_G.PAG_FRAC", -9'000}}, "PAG_FRAC 50"},
        {{{"LIQ_RDO_G.INC_PERD_ANT", -1'000}, {"LIQ_RDO_G.INT_DEM", -300}},
         "INC_PERD_ANT 50,INT_DEM 50"},
        {{"TRIB_CONJ_EST"}, "VOL_TOT_OPER 595"},
        {{"TRIB_CONJ_EST", {"TRIB_CONJ_G.VOL_OPER_EXT", 1}}, " 400,VOL_TOT_OPER 595"},
    };
    int number = 0;
    for (const auto &c : cases) {
        SCOPED_TRACE(++number);
        start("200", c.typed);
        QStringList notes;
        for (const auto &note : validate("LIQ_RDO_G"))
            notes.append(note.section(u' ', 1));
        EXPECT_EQ(notes.join(u','), c.notes);
    }
}

} // namespace
