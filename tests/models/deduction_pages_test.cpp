#include "models/pagemodels.h"
#include "platform/core/numbers.h"
#include "tests/models/openreturn.h"

using core::Currency;
using namespace models;

namespace {

Currency cents(qint64 amount)
{
    return Currency::scaled(amount * 100);
}

class DeductionPages : public test::OpenReturn {
protected:
    void SetUp() override
    {
        OpenReturn::SetUp();
        control.Decla()->regDeclaracion()->strValor("MODELO", "200");
        record("DAT_IDEN_DEC_G").datValor("FECHA_FIN", QDate(2003, 12, 31));
    }

    void set(const Item &item, Currency amount) { record(item.record).curValor(item.name, amount); }
    void tick(const Item &item, bool value = true)
    {
        record(item.record).booValor(item.name, value);
    }
    Currency get(const Item &item) { return record(item.record).curValor(item.name); }

    bool calculate(const QString &page)
    {
        PageContext context(*control.Decla(), page);
        const bool ok = modelo(page)->booCalcular(context);
        message = context.intMensaje;
        return ok;
    }
    // The notes as "BLOCK FIELD code tag", without the block where it is the page itself.
    QString faults(const QString &page, const Registros &own = {})
    {
        clsValidacionInforme report;
        PageContext context(*control.Decla(), page, own, &report);
        const bool ok = modelo(page)->booValidar(context);
        EXPECT_EQ(ok, report.intCount() == 0);
        QStringList notes;
        for (const auto &note : report)
            if (note.intRegistro == 0) // the rows of its lists have their own
                notes += ((note.strBloque == page ? "" : note.strBloque + ' ') + note.strCampo +
                          ' ' + note.strCodigo + note.strTag)
                             .trimmed();
        return notes.join("; ");
    }

    int message = 0;
};

TEST_F(DeductionPages, NewAssetsGiveABaseByWhatTheyGrow)
{
    const Currency enough = cents(6'010'122);
    const struct {
        Currency investment;
        bool excepted, communicated;
        int previous; // gross value of the account and of the others
        Currency total;
        int message;
    } cases[] = {
        {enough, false, false, 400'000, enough, 0},        // grows by 15 %
        {enough, false, false, 1'000'000, 0, 52},          // the account grows by 6 % only
        {enough, false, true, 1'000'000, enough, 52},      // but was communicated
        {enough, false, false, 0, enough, 0},              // had nothing before
        {enough - cents(1), false, false, 400'000, 0, 51}, // too little
        {enough - cents(1), true, false, 400'000, enough - cents(1), 52},
        {enough - cents(1), true, false, 1'000'000, 0, 51},
        {enough - cents(1), true, true, 1'000'000, enough - cents(1), 0},
        {enough - cents(1), false, true, 1'000'000, enough - cents(1), 0},
    };
    int number = 0;
    for (const auto &c : cases) {
        SCOPED_TRACE(++number);
        set("ACT_FIJ_MAT_NUE_G.PGC_223_IMP_INV", c.investment);
        set("ACT_FIJ_MAT_NUE_G.PGC_223_BRUTO_ANT", c.previous);
        tick("ACT_FIJ_MAT_NUE_G.MARCA_375", c.excepted);
        tick("ACT_FIJ_MAT_NUE_G.MARCA_376", c.communicated);
        EXPECT_TRUE(calculate("ACT_FIJ_MAT_NUE_G"));
        EXPECT_EQ(get("ACT_FIJ_MAT_NUE_G.TOTAL"), c.total);
        EXPECT_EQ(message, c.message);
    }
}

TEST_F(DeductionPages, NewAssetsTakeOffSubsidies)
{
    set("ACT_FIJ_MAT_NUE_G.PGC_221_IMP_INV", 800);
    set("ACT_FIJ_MAT_NUE_G.PGC_221_SUBVENCIONES", 1000);
    set("ACT_FIJ_MAT_NUE_G.PGC_221_BRUTO_ANT", 2400);
    set("ACT_FIJ_MAT_NUE_G.PGC_228_SUBVENCIONES", 1);
    tick("ACT_FIJ_MAT_NUE_G.MARCA_376");
    EXPECT_TRUE(calculate("ACT_FIJ_MAT_NUE_G"));
    EXPECT_EQ(get("ACT_FIJ_MAT_NUE_G.PGC_221_BASE_DED"), 125);
    EXPECT_EQ(get("ACT_FIJ_MAT_NUE_G.PGC_221_PORC"), cents(3333));
    EXPECT_EQ(faults("ACT_FIJ_MAT_NUE_G"), "PGC_221_IMP_INV 340");
    set("ACT_FIJ_MAT_NUE_G.A_ACT_ANT", 2401);
    EXPECT_EQ(faults("ACT_FIJ_MAT_NUE_G"), "A_ACT_ANT 330");
}

TEST_F(DeductionPages, ASpecialRegimeNeedsItsDate)
{
    const struct {
        bool marked;
        QDate date;
        const char *assets, *detail;
    } cases[] = {
        {false, {}, "", ""},
        {true, {}, "FEC_COMU_ADM 1", "FEC_SOLICITUD 1"},
        {true,
         {1995, 12, 31},
         "FEC_COMU_ADM 227 : [01/01/1996 / 30/01/2005]",
         "FEC_SOLICITUD 227 : [01/01/1996 / 31/12/2003]"},
        {true, {1996, 1, 1}, "", ""},
        {true, {2004, 1, 1}, "", "FEC_SOLICITUD 227 : [01/01/1996 / 31/12/2003]"},
        {true,
         {2005, 1, 31},
         "FEC_COMU_ADM 227 : [01/01/1996 / 30/01/2005]",
         "FEC_SOLICITUD 227 : [01/01/1996 / 31/12/2003]"},
        {false, {2010, 1, 1}, "", ""},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.date.toString().toStdString());
        tick("ACT_FIJ_MAT_NUE_G.MARCA_376", c.marked);
        record("ACT_FIJ_MAT_NUE_G").datValor("FEC_COMU_ADM", c.date);
        EXPECT_EQ(faults("ACT_FIJ_MAT_NUE_G"), c.assets);
        tick("ACT_FIJ_MAT_NUE_G.MARCA_376", false);
        tick("ART_452NF.MARCA", c.marked);
        record("ART_452NF").datValor("FEC_SOLICITUD", c.date);
        EXPECT_EQ(faults("DED_CON_LIM_DT"), c.detail);
        EXPECT_EQ(faults("DED_SIN_LIM_DT"), c.detail);
    }
    record("DAT_IDEN_DEC_G").datValor("FECHA_FIN", {});
    tick("ART_452NF.MARCA");
    record("ART_452NF").datValor("FEC_SOLICITUD", {1995, 12, 31});
    EXPECT_EQ(faults("DED_SIN_LIM_DT"), "FEC_SOLICITUD 227 : [desde 01/01/1996]");
}

TEST_F(DeductionPages, ConceptsWithLimitHaveTheirPercentage)
{
    const QString page = "DED_CON_LIM_DT";
    set({page, "BIENES_BASE"}, 1000);
    set({page, "BIENES_PORC"}, 99);
    set({page, "EDI_LIB_BASE"}, cents(123'456));
    set({page, "EDI_LIB_PORC"}, 99);
    set({page, "FOMENTO_PORC"}, 99);
    set({page, "IMASD_BIS_BASE"}, 200);
    set({page, "AGRP_INT_ECO_BASE"}, 100);
    set({page, "DED_CON_LIM_GEN_IMP"}, 7);
    set("DISTRIBUCION_200.DIS_INV_PROD", 50);
    set("ACT_FIJ_MAT_NUE_G.PGC_223_IMP_INV", 100'000);
    EXPECT_TRUE(calculate(page));
    EXPECT_EQ(get({page, "BIENES_IMP"}), 150);
    EXPECT_EQ(get({page, "BIENES_PORC"}), 15);
    EXPECT_EQ(get({page, "EDI_LIB_IMP"}), cents(6173));
    EXPECT_EQ(get({page, "FOMENTO_PORC"}), 0);
    EXPECT_EQ(get({page, "RES_INV_IMP"}), 5);
    EXPECT_EQ(get({page, "ACT_FIJ_MAT_NUE_IMP"}), 10'000);
    const Currency total = cents(1'034'873); // 150 + 61.73 + 100 + 25 + 7 + 5 + 10,000
    EXPECT_EQ(get({page, "TOTAL"}), total);
    EXPECT_EQ(get({page, "DED_SUM_45"}), 100);
    EXPECT_EQ(get({page, "DED_SUM_40"}), total - 100);

    tick("ART_452NF.MARCA");
    control.Decla()->regDeclaracion()->strValor("MODELO", "201");
    EXPECT_TRUE(calculate(page));
    EXPECT_EQ(get({page, "ACT_FIJ_MAT_NUE_IMP"}), 35'000);
    EXPECT_EQ(get({page, "AGRP_INT_ECO_IMP"}), 0);
    EXPECT_EQ(get({page, "TOTAL"}), total + 25'000 - 25 - 5);
}

TEST_F(DeductionPages, ConceptsWithLimitHaveConditions)
{
    const QString page = "DED_CON_LIM_DT";
    // From the last condition to the first, which hides the others.
    tick("REG_FIS.SOC_PATR");
    set({page, "RES_INV_BASE"}, 1);
    EXPECT_EQ(faults(page), "RES_INV_BASE 360");
    tick("REG_FIS.AIE");
    set({page, "AGRP_INT_ECO_BASE"}, 1);
    EXPECT_EQ(faults(page), "AGRP_INT_ECO_BASE 360");
    tick("REG_FIS.AIE", false);
    EXPECT_EQ(faults(page), "AGRP_INT_ECO_BASE 371");
    set({page, "IMASD_BASE"}, 10);
    set({page, "DED_ADI_IMASD_BASE"}, 10);
    EXPECT_EQ(faults(page), "AGRP_INT_ECO_BASE 371");
    set({page, "DED_ADI_IMASD_BASE"}, cents(1001));
    EXPECT_EQ(faults(page), "DED_ADI_IMASD_BASE 358");
    set({page, "APRO_ENRG_RENV_BASE"}, cents(1));
    EXPECT_EQ(faults(page), "APRO_ENRG_RENV_BASE 359");
    set({page, "RES_INV_PORC"}, 15);
    record("DAT_IDEN_DEC_G").datValor("FECHA_FIN", QDate(2003, 5, 10));
    EXPECT_EQ(faults(page), "APRO_ENRG_RENV_BASE 359");
    record("DAT_IDEN_DEC_G").datValor("FECHA_FIN", QDate(2003, 5, 9));
    set("ACT_FIJ_MAT_NUE_G.A_ACT_ANT", 1);
    EXPECT_EQ(faults(page), "ACT_FIJ_MAT_NUE_G A_ACT_ANT 330; RES_INV_PORC 349");
}

TEST_F(DeductionPages, NewJobsArePaidByPerson)
{
    const struct {
        int before[2], now[2];
        bool special;
        qint64 paid[2]; // cents
    } cases[] = {
        {{10, 2}, {12, 3}, false, {721'214, 661'113}},
        {{10, 2}, {12, 3}, true, {901'518, 751'265}},
        {{10, 5}, {13, 4}, false, {721'214, 0}},
        {{10, 5}, {9, 7}, false, {0, 661'113}},
        {{10, 5}, {12, 3}, false, {0, 0}},
    };
    for (const auto &c : cases) {
        for (const int group : {0, 1}) {
            const QString item = QString("DET%1_EJER_ANT").arg(group + 1);
            set({"DED_SIN_LIM_DT", item + '1'}, c.before[group]);
            set({"DED_SIN_LIM_DT", item + '2'}, c.now[group]);
        }
        tick("ART_452NF.MARCA", c.special);
        EXPECT_TRUE(calculate("DED_SIN_LIM_DT"));
        EXPECT_EQ(get("DED_SIN_LIM_DT.IMP1_EJER_INCR"), cents(c.paid[0]));
        EXPECT_EQ(get("DED_SIN_LIM_DT.IMP2_EJER_INCR"), cents(c.paid[1]));
        EXPECT_EQ(get("DED_SIN_LIM_DT.TOTAL"), cents(c.paid[0] + c.paid[1]));
    }
    set("DED_SIN_LIM_DT.DET1_EJER_ANT2", -10);
    EXPECT_TRUE(faults("DED_SIN_LIM_DT").startsWith("DET1_EJER_ANT2 50"));
}

TEST_F(DeductionPages, ConceptsWithoutLimit)
{
    const QString page = "DED_SIN_LIM_DT";
    set({page, "ADQ_VAL_BASE_6"}, 1000);
    set({page, "ADQ_BVK_BASE_10"}, 1000);
    set({page, "GAS_FOR_BASE_10"}, 100);
    set({page, "GAS_FOR_BASE_15"}, 100);
    set({page, "DED_SIM_LIM_IMPUT"}, 1);
    EXPECT_TRUE(calculate(page));
    EXPECT_EQ(get({page, "ADQ_VAL_PORC_6"}), cents(650));
    EXPECT_EQ(get({page, "ADQ_VAL_PORC_5"}), 0);
    EXPECT_EQ(get({page, "TOTAL"}), 65 + 105 + 10 + 15 + 1);
    EXPECT_EQ(faults(page), "");
    tick("REG_FIS.SOC_PATR");
    EXPECT_EQ(faults(page), "ADQ_BVK_BASE_10 372");
    set({page, "GAS_FOR_BASE_15"}, cents(10'001));
    EXPECT_EQ(faults(page), "GAS_FOR_BASE_15 575");
}

TEST_F(DeductionPages, SumUpWhatIsDeductedWithLimit)
{
    const QString page = "DED_CON_LIM_G";
    set("LIQ_CUO_EFE_G.TOPE_DCL", 100);
    set("LIQ_CUO_EFE_G.CUOTA_DCL", cents(10'001));
    record("DED_CON_LIM").strValor("APLICACION", "A");
    const auto line = control.Decla()->objLista("DETALLE_DCL")->objAddRegistro();
    line->strValor("CONCEPTO", "CF05");
    line->lngValor("EJERCICIO", 2000);
    line->impValor("GENERADO", 4);
    set("DED_CON_LIM_DT.BIENES_BASE", 200);
    set({page, "DED_CON_LIM_APLICADO"}, 10);
    set({page, "ACT_FIJ_DEDUCCION"}, 9);
    set({page, "ACT_FIJ_APLICADO"}, 5);
    set({page, "RES_2000_IMP_DOTACION"}, 100);
    set({page, "RES_2000_IMP_MATERIALIZADO_2001"}, 30);
    set({page, "RES_2000_IMP_MATERIALIZADO_2002"}, 50);
    set({page, "RES_CAN_2000_IMP_DOTACION"}, 2);
    set({page, "RES_CAN_2001_IMP_DOTACION"}, 3);
    EXPECT_TRUE(calculate(page));
    EXPECT_EQ(message, 55);
    EXPECT_EQ(get({page, "TOTAL"}), 19);
    EXPECT_EQ(get({page, "DED_CON_LIM_PENDIENTE"}), 20);
    EXPECT_EQ(get({page, "ACT_FIJ_PENDIENTE"}), 4);
    EXPECT_EQ(get({page, "RES_CAN_SUM_IMP_DOTACION"}), 5);
    EXPECT_EQ(get({page, "TOPE_APLICADO"}), 100);
    EXPECT_EQ(get({page, "TOPE_CUOTA"}), cents(10'001));
    EXPECT_EQ(faults(page), "");
    set({page, "RES_2000_IMP_MATERIALIZADO_2002"}, 70);
    EXPECT_TRUE(calculate(page));
    EXPECT_EQ(message, 0);
}

TEST_F(DeductionPages, WhatIsDeductedWithLimitKeepsItsShares)
{
    using Amounts = std::vector<std::pair<const char *, Currency>>;
    const struct {
        Amounts amounts;
        const char *fault;
    } cases[] = {
        {{{"INV_CAN_DEDUCCION", 100}, {"INV_CAN_APLICADO", cents(8101)}}, ""},
        {{{"INV_CAN_DEDUCCION", 100}, {"INV_CAN_APLICADO", cents(8102)}}, "INV_CAN_APLICADO 371"},
        {{{"INV_CAN_DEDUCCION", 90}, {"INV_CAN_APLICADO", 100}}, "INV_CAN_APLICADO 350"},
        {{{"DED_CON_LIM_APLICADO", 1}}, "DED_CON_LIM_APLICADO 350"},
        {{{"ACT_FIJ_DEDUCCION", 60}, {"ACT_FIJ_APLICADO", 51}}, "ACT_FIJ_APLICADO 363"},
        {{{"DEC_PRI_DEDUCCION", 46}, {"DEC_PRI_APLICADO", 46}}, "369"},
        {{{"TOPE_CUOTA", -10}}, "INV_CAN_APLICADO 371"},
        {{{"TOTAL", 101}}, "280"},
        {{{"RES_CAN_1999_IMP_MATERIALIZADO", 1}}, "RES_CAN_1999_IMP_MATERIALIZADO 360"},
        {{{"RES_CAN_2000_IMP_DOTACION", 100},
          {"RES_CAN_2000_IMP_MATERIALIZADO", 60},
          {"RES_CAN_2000_IMP_PENDIENTE", 40}},
         ""},
        {{{"RES_CAN_2001_IMP_DOTACION", 100},
          {"RES_CAN_2001_IMP_MATERIALIZADO", 60},
          {"RES_CAN_2001_IMP_PENDIENTE", 50}},
         "RES_CAN_2001_IMP_PENDIENTE 359"},
        {{{"RES_CAN_2002_IMP_DOTACION", -1}}, "RES_CAN_2002_IMP_DOTACION 360"},
        {{{"RES_2000_IMP_MATERIALIZADO_2001", 1}}, "RES_2000_IMP_DOTACION 360"},
        {{{"RES_2001_IMP_MATERIALIZADO_2002", 1}}, "RES_2001_IMP_DOTACION 360"},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.fault);
        record("DED_CON_LIM_G").Clear();
        set("DED_CON_LIM_G.TOPE_CUOTA", cents(10'001));
        set("DED_CON_LIM_G.TOPE_APLICADO", 100);
        for (const auto &[item, amount] : c.amounts)
            set({"DED_CON_LIM_G", item}, amount);
        EXPECT_EQ(faults("DED_CON_LIM_G"), c.fault);
    }
    tick("REG_FIS.SOC_PATR");
    set("DED_CON_LIM_G.DEC_PRI_DEDUCCION", 1);
    set("DED_CON_LIM_G.RES_2001_IMP_MATERIALIZADO_2002", 0);
    EXPECT_EQ(faults("DED_CON_LIM_G"), "DEC_PRI_DEDUCCION 372");
}

TEST_F(DeductionPages, AnInstitutionAtOnePerCentDeductsNothing)
{
    set("REG_FIS.INST_INV_COL_POR", 1);
    const std::pair<const char *, const char *> withLimit[] = {
        {"DATOS_FCL.GENERADO_EJ_ACTUAL", "374"},
        {"DED_CON_LIM_G.TOTAL", "367"},
        {"DATOS_DCL.GENERADO_EJ_ACTUAL", "368"},
        {"DED_CON_LIM_G.DEC_PRI_APLICADO", "DEC_PRI_APLICADO 366"},
        {"DED_CON_LIM_DT.TOTAL", "DED_CON_LIM_APLICADO 365"},
        {"DED_CON_LIM_G.ACT_FIJ_DEDUCCION", "ACT_FIJ_DEDUCCION 365"},
    };
    for (const auto &[item, fault] : withLimit) {
        set(item, 1);
        EXPECT_EQ(faults("DED_CON_LIM_G"), fault);
    }
    const std::pair<const char *, const char *> withoutLimit[] = {
        {"DED_SIN_LIM_G.TOTAL", "368"},
        {"DATOS_FSL.GENERADO_EJ_ACTUAL", "374"},
        {"DATOS_DSL.GENERADO_EJ_ACTUAL", "369"},
        {"DED_SIN_LIM_DT.TOTAL", "367"},
    };
    for (const auto &[item, fault] : withoutLimit) {
        set(item, 1);
        EXPECT_EQ(faults("DED_SIN_LIM_G"), fault);
    }
}

TEST_F(DeductionPages, SumUpWhatIsDeductedWithoutLimit)
{
    const QString page = "DED_SIN_LIM_G";
    set("LIQ_CUO_EFE_G.TOPE_DSL", -5);
    set("DED_SIN_LIM_DT.GAS_FOR_BASE_10", 1200);
    set({page, "DED_EJER_APLI"}, 30);
    EXPECT_TRUE(calculate(page));
    EXPECT_EQ(get({page, "DED_EJER_PEN"}), 90);
    EXPECT_EQ(get({page, "DED_GEN_SUM"}), 120);
    EXPECT_EQ(get({page, "TOTAL"}), 30);
    EXPECT_EQ(faults(page), "280");
    set({page, "DED_EJER_APLI"}, 121);
    EXPECT_EQ(faults(page), "DED_EJER_APLI 350");
    set({page, "DED_EJER_APLI"}, 0);
    EXPECT_TRUE(calculate(page));
    EXPECT_EQ(faults(page), "");
    set("DATOS_FSL.APLICADO", 1);
    EXPECT_EQ(faults(page), "350");
}

TEST_F(DeductionPages, RowsAreFilledWithoutAGap)
{
    const QString profits = "REIN_BENEF_EXT_G";
    const auto fill = [&](int row, int year, int amount, const char *assets) {
        const QString n = QString::number(row);
        record(profits).lngValor("EJE_ENAJ_" + n, year);
        record(profits).impValor("IMP_REIN_" + n, amount);
        record(profits).strValor("CLA_ACT_" + n, assets);
        return faults(profits);
    };
    EXPECT_EQ(fill(2, 2000, 5, "01"), "EJE_ENAJ_2 100");
    EXPECT_EQ(fill(1, 1000, 5, "1"), "");
    EXPECT_EQ(fill(10, 0, 5, "4"), "EJE_ENAJ_10 100");
    EXPECT_EQ(fill(1, 0, 5, "4"), "EJE_ENAJ_1 1");
    EXPECT_EQ(fill(1, 999, 5, "4"), "EJE_ENAJ_1 99");
    EXPECT_EQ(fill(1, 2000, 0, "4"), "IMP_REIN_1 106");
    EXPECT_EQ(fill(1, 2000, 5, ""), "CLA_ACT_1 80");
    EXPECT_EQ(fill(1, 2000, 5, "001"), "CLA_ACT_1 98");

    const QString expenses = "INF_DED_NF_G";
    record(expenses).lngValor("EJERCICIO_1", 2000);
    EXPECT_EQ(faults(expenses), "GAS_REAL_1 106");
    record(expenses).impValor("BASE_DED_1", 1);
    EXPECT_EQ(faults(expenses), "");
    record(expenses).impValor("GAS_PEND_2", 1);
    EXPECT_EQ(faults(expenses), "EJERCICIO_2 1");
}

TEST_F(DeductionPages, ListsCoverWhatIsDeductedFromThem)
{
    const QString page = "REG_ESP_TRAN_FIS";
    const auto list = control.Decla()->objLista(page + "_LST");
    for (const int year : {2003, 2003, 2002}) {
        const auto row = list->objAddRegistro();
        row->lngValor("EJERCICIO", year);
        row->impValor("IMPORTE_DED", 10);
    }
    set("DED_CON_LIM_DT.DED_CON_LIM_IMPU_IMP", 15);
    set("DED_SIN_LIM_DT.DED_SIM_LIM_IMPUT", 5);
    EXPECT_TRUE(calculate("OTRAS_DEDUCCIONES"));
    EXPECT_EQ(get({page, "SUM_DED_PRES_EJER"}), 20);
    EXPECT_EQ(get({page, "SUM_DED_APL_LIQ"}), 20);
    EXPECT_EQ(faults("OTRAS_DEDUCCIONES"), "");
    set("DED_SIN_LIM_DT.DED_SIM_LIM_IMPUT", cents(501));
    set("DED_SIN_LIM_DT.DED_SIM_LIM_GEN", cents(1));
    EXPECT_EQ(faults("OTRAS_DEDUCCIONES"), "1; 2");

    const auto row = list->objRegistro(1);
    Registros own;
    own.add(row, page + "_LST");
    row->strValor("RAZON_SOCIAL", "Entidad");
    row->strValor("CONCEPTO", "Formación");
    EXPECT_EQ(faults(page + "_LST", own), "NIF 1\r\nNIF/CIF");
    row->strValor("NIF", "12345678Z");
    EXPECT_EQ(faults(page + "_LST", own), "");
    row->strValor("NIF", "X");
    row->lngValor("EJERCICIO", 1979);
    row->impValor("IMPORTE_DED", Currency::scaled(9'999'999'999'999'900));
    EXPECT_EQ(faults(page + "_LST", own), "NIF 3; EJERCICIO 4");
    row->impValor("IMPORTE_DED", Currency::scaled(10'000'000'000'000'000));
    EXPECT_EQ(faults(page + "_LST", own), "NIF 3; EJERCICIO 4; IMPORTE_DED 5");
}

} // namespace
