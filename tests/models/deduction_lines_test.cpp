#include "models/deductions/kinds.h"
#include "models/pagemodels.h"
#include "platform/core/numbers.h"
#include "tests/models/openreturn.h"

#include <algorithm>

using core::Currency;
using namespace models;

namespace {

// The windows of the lines of a kind and of one line, without the windows.
class DeductionLines : public test::OpenReturn {
protected:
    using Values = std::vector<std::pair<const char *, QString>>;

    void kind(const QString &deduction, bool deferral = false)
    {
        window = deductionRecords(*control.Decla(), deduction, deferral);
        list = window["DED_TEMPORAL"]->objSubLista("DETALLE");
    }
    std::shared_ptr<services::clsRegistro> newLine(const Values &values)
    {
        const auto line = list->objDefinicion()->objCrearRegistro();
        line->strValor("CLAVE_INSERCION", QString::number(++keys));
        fill(*line, values);
        return line;
    }
    void fill(services::clsRegistro &line, const Values &values)
    {
        for (const auto &[item, value] : values)
            line.strXValor(item, value);
    }
    PageContext context(const std::shared_ptr<services::clsRegistro> &line,
                        clsValidacionInforme *report = nullptr)
    {
        Registros records;
        records.add(line, "DETALLE_DEDUCCION");
        records.add(window["DATOS_DEDUCCION"], "DATOS_DEDUCCION");
        return {*control.Decla(), "DEDUCCIONES_MNT", records, report};
    }
    // What the line may hold, as "NORMATIVA=2 CONCEPTO=20".
    QString offered(const std::shared_ptr<services::clsRegistro> &line)
    {
        QStringList texts;
        for (const Eleccion &choice : elecciones(context(line)))
            texts += choice.strCampo + '=' + QString::number(choice.opciones.count());
        return texts.join(' ');
    }
    // The first fault as "FIELD code"; without one the line is added.
    QString accept(const std::shared_ptr<services::clsRegistro> &line)
    {
        clsValidacionInforme report;
        auto working = context(line, &report);
        const auto model = modelo("DEDUCCIONES_MNT");
        EXPECT_TRUE(model->booCalcular(working));
        if (model->booValidar(working)) {
            list->intAddRegistro(0, line);
            return {};
        }
        return report.Item(1).strCampo + ' ' + report.Item(1).strCodigo;
    }
    bool apply()
    {
        PageContext working(*control.Decla(), "DEDUCCIONES", window);
        return modelo("DEDUCCIONES")->booCalcular(working);
    }

    Registros window;
    std::shared_ptr<services::clsListaRegistros> list;
    int keys = 0;
};

} // namespace

TEST_F(DeductionLines, EachChoiceRestrainsTheNext)
{
    kind("CON_LIMITE", true);
    const auto line = newLine({});
    EXPECT_EQ(offered(line).section(' ', 1), "CONCEPTO=0 EJERCICIO=0 PRIMER_EJERCICIO=0");
    fill(*line, {{"NORMATIVA", "F"}});
    EXPECT_FALSE(offered(line).contains("CONCEPTO=0"));
    fill(*line,
         {{"CONCEPTO", elecciones(context(line))[1].opciones[1].strCodigo}, {"EJERCICIO", "2001"}});
    EXPECT_TRUE(offered(line).endsWith("PRIMER_EJERCICIO=3"));
    fill(*line, {{"EJERCICIO", "1899"}});
    EXPECT_TRUE(offered(line).endsWith("PRIMER_EJERCICIO=0"));
    EXPECT_EQ(line->lngValor("EJERCICIO"), 0);
    fill(*line, {{"NORMATIVA", "E"}});
    offered(line);
    EXPECT_EQ(line->strValor("CONCEPTO"), "");

    // Double taxation is chosen by its type; there is one concept for a patrimonial company.
    kind("DOBLE_IMPOSICION");
    const auto other = newLine({{"TIPO", "N"}, {"CONCEPTO", "IF02"}});
    offered(other);
    EXPECT_EQ(other->lngValor("EJERCICIO"), 2003);
    EXPECT_EQ(other->strValor("NORMATIVA"), "F");
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(DeductionLines, OneFaultIsNamed)
{
    kind("CON_LIMITE");
    const Values complete = {{"NORMATIVA", "F"},
                             {"CONCEPTO", "CF12"},
                             {"EJERCICIO", "2000"},
                             {"ULTIMO_EJERCICIO", "2010"},
                             {"GENERADO", "12000"}};
    const std::pair<Values, const char *> cases[] = {
        {{{"CONCEPTO", ""}}, "CONCEPTO 7"},
        {{{"ULTIMO_EJERCICIO", "2002"}}, "ULTIMO_EJERCICIO 10"},
        {{{"APLICADO", "12000.01"}}, "APLICADO 18"},
        {{{"GENERADO", "0"}}, "GENERADO 17"},
        {{}, ""},
        {{}, "CONCEPTO 15"}, // the same again
        {{{"EJERCICIO", "2001"}}, ""},
    };
    int number = 0;
    for (const auto &[values, fault] : cases) {
        SCOPED_TRACE(++number);
        const auto line = newLine(complete);
        fill(*line, values);
        EXPECT_EQ(accept(line), fault);
    }
    kind("CON_LIMITE", true);
    for (const char *fault : {"", "CONCEPTO 14"}) {
        const auto line = newLine(complete);
        fill(*line, {{"PRIMER_EJERCICIO", "2002"}});
        EXPECT_EQ(accept(line), fault);
    }
}

TEST_F(DeductionLines, WhatTheCatalogueLacksStaysAsItWasStored)
{
    kind("COMPENSACION_BASES");
    const auto line = newLine({{"NORMATIVA", "X"},
                               {"DES_NORMATIVA", "Antigua"},
                               {"CONCEPTO", "OLD"},
                               {"EJERCICIO", "1980"}});
    list->intAddRegistro(0, line);
    const auto copy = line->objCopia();
    fill(*copy, {{"GENERADO", "5"}});
    EXPECT_EQ(offered(copy), "NORMATIVA=1 CONCEPTO=1 EJERCICIO=1");
    EXPECT_EQ(elecciones(context(copy))[0].opciones[1].strValor, "Antigua");
    EXPECT_EQ(accept(copy), "");
    EXPECT_EQ(copy->strValor("NORMATIVA") + copy->strValor("CONCEPTO"), "XOLD");
    EXPECT_EQ(copy->lngValor("EJERCICIO"), 1980);
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(DeductionLines, TheUserSaysHowTheyAreApplied)
{
    record("COR_G").impValor("BASE_IMP", 100'000);
    kind("COMPENSACION_BASES");
    for (const auto &[year, amount] : {std::pair("2001", "70000"), std::pair("1999", "60000")})
        EXPECT_EQ(accept(newLine({{"NORMATIVA", "F"},
                                  {"CONCEPTO", "BF01"},
                                  {"EJERCICIO", year},
                                  {"GENERADO", amount}})),
                  "");
    const auto applied = [&] {
        EXPECT_TRUE(apply());
        return core::plainText(list->impValor(1, "APLICADO")) + ' ' +
               core::plainText(list->impValor(2, "APLICADO")) + ' ' +
               core::plainText(window["DED_TEMPORAL"]->impValor("RESTO"));
    };
    EXPECT_EQ(applied(), "0 0 100000");
    window["DED_TEMPORAL"]->booValor("AUTOMATICA", true);
    EXPECT_EQ(applied(), "40000 60000 0");
    window["DED_TEMPORAL"]->impValor("LIMITE", 80'000);
    EXPECT_EQ(applied(), "20000 60000 20000");
    EXPECT_EQ(record("DED_COMP_BAS").strValor("APLICACION"), "A");

    // What was said is there when the window opens again.
    kind("COMPENSACION_BASES");
    EXPECT_TRUE(window["DED_TEMPORAL"]->booValor("AUTOMATICA"));
    EXPECT_EQ(window["DED_TEMPORAL"]->impValor("LIMITE"), Currency(80'000));

    // The company becomes patrimonial, and its bases go on being applied.
    record("REG_FIS").booValor("SOC_PATR", true);
    control.booCalcular();
    EXPECT_EQ(control.Decla()->objLista("DETALLE_CB_GR1")->intCount(), 2);
    EXPECT_EQ(record("DED_COMP_BAS_GR1").strValor("APLICACION"), "A");
    record("REG_FIS").booValor("SOC_PATR", false);
    control.booCalcular();
    EXPECT_EQ(record("DED_COMP_BAS").strValor("APLICACION"), "A");
}

TEST_F(DeductionLines, ThoseAppliedByHandStaySoAmongOthers)
{
    for (const bool first : {true, false}) {
        SCOPED_TRACE(first);
        record("REG_FIS").booValor("SOC_PATR", true);
        record("AUMENTOS_G").impValor("OTRAS", 500'000);
        control.booCalcular();
        const auto add = [&](const QString &group, const char *kindOfLoss, bool automatic) {
            kind(group);
            window["DED_TEMPORAL"]->booValor("AUTOMATICA", automatic);
            apply();
            EXPECT_EQ(accept(newLine({{"NORMATIVA", "F"},
                                      {"CONCEPTO", kindOfLoss},
                                      {"EJERCICIO", "2001"},
                                      {"GENERADO", "80000"},
                                      {"APLICADO", automatic ? "0" : "5000"}})),
                      "");
            control.booCalcular();
        };
        add("CBP_GR1", "BF01", !first);
        add("CBP_GR4", "BF04", first);
        const auto applied = [&] {
            return core::plainText(record("LIQ_CUO_EFE_PATR").impValor("BAS_IMP_GEN"));
        };
        EXPECT_EQ(applied(), "415000");
        record("REG_FIS").booValor("SOC_PATR", false);
        control.booCalcular();
        EXPECT_EQ(record("LIQ_CUO_EFE_G").impValor("BAS_IMP"), Currency(415'000));
        record("REG_FIS").booValor("SOC_PATR", true);
        control.booCalcular();
        EXPECT_EQ(applied(), "415000");
        for (const char *lines : {"DETALLE_CB_GR1", "DETALLE_CB_GR4"})
            control.Decla()->objLista(lines)->Clear();
    }
}

// Its page refuses it, but the lines were accepted in a window of their own.
TEST_F(DeductionLines, MoreLossesThanGainsAreToldWithTheWholeReturn)
{
    record("REG_FIS").booValor("SOC_PATR", true);
    kind("CBP_GR2");
    EXPECT_EQ(accept(newLine({{"NORMATIVA", "F"},
                              {"CONCEPTO", "BF02"},
                              {"EJERCICIO", "2001"},
                              {"GENERADO", "10000"},
                              {"APLICADO", "10000"}})),
              "");
    clsValidacionInforme report;
    control.booCalcular(&report);
    EXPECT_EQ(std::ranges::count(report, "GAN_PER_INF_PATR", &clsValidacionNota::strBloque), 1);
}

namespace {

// A company whose only income is a correction of 100.000,00.
class AppliedDeductions : public DeductionLines {
protected:
    void start(const char *regime)
    {
        control.Decla()->regDeclaracion()->strValor("MODELO", "200");
        record("REG_FIS").booValor(regime, true);
        record("AUMENTOS_G").impValor("OTRAS", 100'000);
        control.booCalcular();
    }
    // One line of a kind, applied automatically.
    void add(const QString &deduction, const Values &values, bool deferral = false)
    {
        kind(deduction, deferral);
        window["DED_TEMPORAL"]->booValor("AUTOMATICA", true);
        auto line = newLine({{"NORMATIVA", "F"}, {"ULTIMO_EJERCICIO", "2010"}});
        fill(*line, values);
        EXPECT_EQ(accept(line), "");
        EXPECT_TRUE(apply());
        control.booCalcular();
    }
};

} // namespace

TEST_F(AppliedDeductions, APatrimonialCompanyCompensatesBothBases)
{
    start("SOC_PATR");
    record("GAN_PER_SUP_PATR").impValor("RESTO_CONT", 20'000);
    control.booCalcular();
    const auto quota = [&] { return record("LIQ_CUO_EFE_PATR").impValor("CUO_INT"); };
    EXPECT_EQ(quota(), 43'000);
    add("CBP_GR1", {{"CONCEPTO", "BF01"}, {"EJERCICIO", "2000"}, {"GENERADO", "30000"}});
    EXPECT_EQ(quota(), 31'000);
    window["DED_TEMPORAL"]->impValor("IMPORTE01", 12'000);
    EXPECT_TRUE(apply());
    control.booCalcular();
    EXPECT_EQ(quota(), 34'000);
}

TEST_F(AppliedDeductions, ShareTheQuota)
{
    start("SOC_NOR_ARD");
    auto &page = record("DED_CON_LIM_G");
    QStringList limits;
    for (const char *item : {"LIMITE_40", "LIMITE_45", "LIMITE_50", "LIMITE_70", "LIMITE_81"})
        limits += page.strXValor(item);
    EXPECT_EQ(limits.join(' '), "13000 14625 16250 22750 26325");

    add("CON_LIMITE", {{"CONCEPTO", "CF12"}, {"EJERCICIO", "2000"}, {"GENERADO", "12000"}});
    add("SIN_LIMITE", {{"CONCEPTO", "SF06"}, {"EJERCICIO", "2001"}, {"GENERADO", "3000"}});
    add("SIN_LIMITE",
        {{"CONCEPTO", "SF06"},
         {"EJERCICIO", "2001"},
         {"PRIMER_EJERCICIO", "2002"},
         {"GENERADO", "1000"}},
        true);
    record("DED_CON_LIM_DT").impValor("IMASD_BASE", 60'000);
    for (const auto &[cents, faults] : {std::pair(1'462'501, 1), std::pair(1'462'500, 0)}) {
        page.impValor("DED_CON_LIM_APLICADO", Currency::scaled(cents * 100));
        control.booCalcular();
        clsValidacionInforme report;
        PageContext working(*control.Decla(), "DED_CON_LIM_G", {}, &report);
        modelo("DED_CON_LIM_G")->booValidar(working);
        EXPECT_EQ(report.intCount(), faults);
    }
    EXPECT_EQ(record("DED_CON_LIM_DT").impValor("TOTAL"), 18'000);
    EXPECT_EQ(record("LIQ_CUO_EFE_G").impValor("TOTAL"), 1'875);
}
