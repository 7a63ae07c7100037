#include "models/registry.h"
#include "models/tax/taxmodels.h"
#include "tests/models/openreturn.h"

using core::Currency;
using namespace models;

namespace {

Currency cents(qint64 amount)
{
    return Currency::scaled(amount * 100);
}

// What a test types before it computes a page: ticks of REG_FIS by their name, amounts by record
// and item.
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
            if (item.record.isEmpty())
                record("REG_FIS").booValor(item.name, true);
            else
                record(item.record).curValor(item.name, amount);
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

} // namespace
