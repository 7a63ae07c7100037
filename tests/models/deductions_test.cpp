#include "models/frame/rates.h"
#include "models/return/clsControlDeducciones.h"
#include "platform/core/numbers.h"
#include "tests/models/openreturn.h"

using core::Currency;
using namespace models;

namespace {

class Deductions : public test::OpenReturn {
protected:
    struct Line {
        const char *concept_;
        int year;
        Currency generated;
        Currency applied = 0;
        int firstYear = 0;
        const char *type = "";
    };
    void lines(const QString &list, const std::vector<Line> &lines)
    {
        const auto target = control.Decla()->objLista(list);
        target->Clear();
        for (const Line &line : lines) {
            const auto row = target->objAddRegistro();
            row->strValor("CONCEPTO", line.concept_);
            row->lngValor("EJERCICIO", line.year);
            row->lngValor("PRIMER_EJERCICIO", line.firstYear);
            row->strValor("TIPO", line.type);
            row->impValor("GENERADO", line.generated);
            row->impValor("APLICADO", line.applied);
        }
    }
    // What the lines applied and what is pending: "600/0 400/300".
    QString result(const QString &list)
    {
        QStringList texts;
        for (const auto &line : *control.Decla()->objLista(list))
            texts += core::plainText(line->impValor("APLICADO")) + '/' +
                     core::plainText(line->impValor("PENDIENTE"));
        return texts.join(' ');
    }
    Currency value(const QString &record, const QString &item)
    {
        return this->record(record).curValor(item);
    }
    bool calculate(const QString &record)
    {
        return engine.booCalcular({*control.Decla(), record}, record);
    }

    clsControlDeducciones &engine = control.controlDeducciones();
};

TEST_F(Deductions, AreAppliedInTheOrderOfTheCatalogue)
{
    record("LIQ_CUO_EFE_G").impValor("TOPE_DCL", 1000);
    record("DED_CON_LIM").strValor("APLICACION", "a ");
    lines("DETALLE_DCL", {{"CF03", 2000, 600}, {"CF01", 2001, 700}});
    EXPECT_TRUE(calculate("DED_CON_LIM"));
    EXPECT_EQ(result("DETALLE_DCL"), "600/0 400/300");

    lines("DETALLE_DCL", {{"CF01", 2001, 700}, {"CF03", 2000, 600}});
    EXPECT_TRUE(calculate("DED_CON_LIM"));
    EXPECT_EQ(result("DETALLE_DCL"), "400/300 600/0");
    const auto &list = *control.Decla()->objLista("DETALLE_DCL");
    EXPECT_EQ(engine.curCalcularAcumulado(list, "GENERADO", "CONCEPTO", " cf03 ", 0), 600);
    EXPECT_EQ(engine.curCalcularAcumulado(list, "GENERADO", "CONCEPTO", "CF03", 2001), 0);
    EXPECT_EQ(value("DATOS_DCL", "CUOTA"), 1000);
    EXPECT_EQ(value("DATOS_DCL", "GENERADO"), 1300);
    EXPECT_EQ(value("DATOS_DCL", "APLICADO"), 1000);
    EXPECT_EQ(value("DATOS_DCL", "PENDIENTE"), 300);
    const auto line = control.Decla()->objLista("DETALLE_DCL")->objRegistro(1);
    EXPECT_EQ(line->strValor("DES_CONCEPTO"), "Activos fijos materiales nuevos");
    EXPECT_EQ(line->strValor("LIMITE"), "45");

    // The deferral gets what is left: nothing.
    record("DIF_CON_LIM").strValor("APLICACION", "A");
    lines("DETALLE_FCL", {{"CF01", 2000, 50, 50, 2002}});
    EXPECT_TRUE(calculate("DIF_CON_LIM"));
    EXPECT_EQ(result("DETALLE_FCL"), "0/50");
    EXPECT_EQ(value("DATOS_FCL", "CUOTA"), 0);
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Deductions, TakeWhatTheUserTyped)
{
    record("COR_G").impValor("BASE_IMP", 1000);
    record("DED_COMP_BAS").impValor("LIMITE", 500);
    const std::vector<Line> typed = {{"BF01", 1999, 800, 900}, {"BE01", 2002, 300, 100}};
    lines("DETALLE_CB", typed);
    EXPECT_TRUE(calculate("DED_COMP_BAS"));
    EXPECT_EQ(result("DETALLE_CB"), "900/0 100/200");
    EXPECT_EQ(value("DED_COMP_BAS", "LIQ_APLICADO"), 1000);

    // A limit of the user's own counts only when the program applies.
    record("DED_COMP_BAS").strValor("APLICACION", "A");
    EXPECT_TRUE(calculate("DED_COMP_BAS"));
    EXPECT_EQ(result("DETALLE_CB"), "500/300 0/300");
    EXPECT_EQ(value("DATOS_CB", "CUOTA"), 1000);
    record("DED_COMP_BAS").impValor("LIMITE", 0);
    EXPECT_TRUE(calculate("DED_COMP_BAS"));
    EXPECT_EQ(result("DETALLE_CB"), "800/0 200/100");

    lines("DETALLE_CB", {});
    EXPECT_TRUE(calculate("DED_COMP_BAS"));
    EXPECT_EQ(value("DED_COMP_BAS", "LIQ_APLICADO"), 0);
}

TEST_F(Deductions, TellDoubleTaxationApart)
{
    record("LIQ_CUO_EFE_G").impValor("TOPE_DBL_IMP", 1000);
    record("DED_DOB_IMP").strValor("APLICACION", "A");
    lines("DETALLE_DI", {{"DF01", 2003, 100, 0, 0, "I"},
                         {"DF01", 2001, 20, 0, 0, "I"},
                         {"IF01", 2003, 7, 0, 0, "N"},
                         {"DF02", 2003, 3, 2, 0, "I"}});
    EXPECT_TRUE(calculate("DED_DOB_IMP"));
    EXPECT_EQ(value("DED_DOB_IMP", "IN_GENERADO"), 100);
    EXPECT_EQ(value("DED_DOB_IMP", "INAL_APLICADO"), 7);
    EXPECT_EQ(value("DED_DOB_IMP", "LIQ_INTERNA_APLICADO"), 123);
    EXPECT_EQ(value("DED_DOB_IMP", "LIQ_INTERNACIONAL_APLICADO"), 7);
    EXPECT_EQ(value("DATOS_DI", "GENERADO_EJ_ACTUAL"), 110);
    EXPECT_EQ(value("DATOS_DI", "GENERADO_EJ_ANTERIORES"), 20);

    // A patrimonial company always types what it applies; another one finds its choice again.
    record("REG_FIS").booValor("SOC_PATR", true);
    record("LIQ_CUO_EFE_PATR").impValor("TOPE_DBL_IMP", 50);
    EXPECT_TRUE(calculate("DED_DOB_IMP"));
    EXPECT_EQ(value("DED_DOB_IMP", "LIQ_INTERNA_APLICADO"), 123);
    EXPECT_EQ(record("DED_DOB_IMP").strValor("APLICACION"), "A");
    EXPECT_EQ(value("DED_DOB_IMP", "IN_GENERADO"), 3);
    EXPECT_EQ(value("DED_DOB_IMP", "INAL_GENERADO"), 0);

    // Nor does an investment institution taxed at 1 % deduct anything.
    record("REG_FIS").booValor("SOC_PATR", false);
    record("REG_FIS").impValor("INST_INV_COL_POR", 1);
    record("DED_DOB_IMP").strValor("APLICACION", "A");
    EXPECT_TRUE(calculate("DED_DOB_IMP"));
    EXPECT_EQ(value("DATOS_DI", "APLICADO"), 0);
}

TEST_F(Deductions, GroupsOfPatrimonialCompaniesHaveCapsOfTheirOwn)
{
    record("REG_FIS").booValor("SOC_PATR", true);
    record("LIQ_CUO_EFE_PATR").impValor("TOPE_TOTAL", 100);
    record("LIQ_CUO_EFE_PATR").impValor("BAS_IMP_GEN_PREV", -5);
    record("GAN_PER_INF_PATR").impValor("GANANCIA", 30);
    record("GAN_PER_SUP_PATR").impValor("GANANCIA", 40);
    record("DED_COMP_BAS_GR1").impValor("LIQ_APLICADO_ESPECIAL", 60);
    const struct {
        const char *group, *concept_, *item;
        int applied, written;
    } cases[] = {{"GR1", "BF01", "LIQ_APLICADO_GENERAL", 100, 40},
                 {"GR2", "BE02", "LIQ_APLICADO", 30, 30},
                 {"GR3", "BF03", "LIQ_APLICADO", 40, 40},
                 {"GR4", "BF04", "LIQ_APLICADO", 0, 0}};
    for (const auto &c : cases) {
        SCOPED_TRACE(c.group);
        const QString master = QString("DED_COMP_BAS_") + c.group;
        record(master).strValor("APLICACION", "A");
        lines(QString("DETALLE_CB_") + c.group, {{c.concept_, 1990, 500}});
        EXPECT_TRUE(calculate(master));
        EXPECT_EQ(value(QString("DATOS_CB_") + c.group, "APLICADO"), c.applied);
        EXPECT_EQ(value(master, c.item), c.written);
    }
    record("DED_COMP_BAS_GR1").impValor("LIQ_APLICADO_ESPECIAL", 600);
    EXPECT_TRUE(calculate("DED_COMP_BAS_GR1"));
    EXPECT_EQ(value("DED_COMP_BAS_GR1", "LIQ_APLICADO_GENERAL"), 0);
}

TEST_F(Deductions, AnUnknownOrRepeatedLineLeavesTheTotals)
{
    record("LIQ_CUO_EFE_G").impValor("TOPE_DSL", 1000);
    record("DED_SIN_LIM").strValor("APLICACION", "A");
    lines("DETALLE_DSL", {{"SF01", 2000, 10}});
    EXPECT_TRUE(calculate("DED_SIN_LIM"));

    lines("DETALLE_DSL", {{"SF01", 2000, 20}, {"SF02", 1950, 20}, {"SF03", 2000, 20}});
    EXPECT_FALSE(calculate("DED_SIN_LIM"));
    EXPECT_EQ(machine.notices.last().title, "SIN_LIMITE-DED");
    EXPECT_EQ(machine.notices.last().text,
              "De las 3 deducciones consignadas, solo se pudieron aplicar 2.");
    EXPECT_EQ(result("DETALLE_DSL"), "20/0 0/0 20/0");

    lines("DETALLE_DSL", {{"SF01", 2000, 20}, {"sf01", 2000, 20}});
    EXPECT_FALSE(calculate("DED_SIN_LIM"));
    EXPECT_EQ(result("DETALLE_DSL"), "0/0 0/0");
    EXPECT_EQ(machine.notices.count(), 2);
    EXPECT_EQ(value("DATOS_DSL", "GENERADO"), 10);
}

TEST_F(Deductions, TheCatalogueFillsThePickLists)
{
    const auto codes = [](const Opciones &options) {
        QStringList texts;
        for (const auto &option : options)
            texts += option.strCodigo;
        return texts.join(' ');
    };
    const auto types = engine.colListaTipos("DOBLE_IMPOSICION", false, "TIPO");
    EXPECT_EQ(codes(types), "I N");
    EXPECT_EQ(types[2].strValor, "Internacional");
    EXPECT_EQ(codes(engine.colListaTipos("CON_LIMITE", false, "NORMATIVA")), "F E");
    EXPECT_EQ(codes(engine.colListaConceptos("doble_imposicion ", false, "TIPO", "I")),
              "DF01 DE01 DF02");
    EXPECT_EQ(codes(engine.colListaConceptos("DOBLE_IMPOSICION", false, "TIPO", "i")), "");
    EXPECT_EQ(codes(engine.colListaConceptos("CBP_GR2", false, "NORMATIVA", "E")), "BE02");
    EXPECT_EQ(
        engine.regDeduccion("COMPENSACION_BASES", false)->objSubLista("CONCEPTOS")->intCount(), 8);
    EXPECT_EQ(codes(engine.colListaEjercicios("SIN_LIMITE", true, "SF01")),
              "1996 1997 1998 1999 2000 2001 2002");
    EXPECT_EQ(codes(engine.colListaPrimerEjercicio("SIN_LIMITE", "SF01", 2001)), "2001 2002 2003");
    EXPECT_EQ(engine.regDetalle("COMPENSACION_BASES", false, "BF01", 2002, 0)->lngValor("ORDEN"),
              14 * 8 + 1);
    EXPECT_EQ(engine.strDeduccion_ObjLISTA("CBP_GR3", false), "DETALLE_CB_GR3");
    EXPECT_EQ(engine.strClaveLista("DETALLE_CB_GR2"), "DED_CBP_GR2");
    EXPECT_EQ(engine.strClaveLista("DETALLE_FCL"), "DIF_CON_LIMITE");
    EXPECT_EQ(record("DATOS_FCL").strValor("DEDUCCION"), "CON_LIMITE");
    EXPECT_TRUE(record("DATOS_FCL").booValor("DIFERIMIENTO"));
    EXPECT_EQ(machine.notices.count(), 0);

    EXPECT_FALSE(engine.regDeduccion("OTRA", false, true));
    EXPECT_EQ(machine.notices.count(), 0);
    EXPECT_FALSE(engine.regConcepto("CON_LIMITE", false, "SF01"));
    EXPECT_EQ(machine.notices.last().text,
              "No se pudo obtener: \r\n\r\nDeducción: 'CON_LIMITE'\r\n¿Diferimiento?: "
              "'No'\r\nConcepto: 'SF01'.");
    EXPECT_EQ(engine.strClaveLista("OTRA"), "");
    EXPECT_EQ(machine.notices.last().title, "strClaveLista");

    EXPECT_TRUE(engine.booInicializar());
}

TEST_F(Deductions, ChecksALine)
{
    const auto line = control.Decla()->objLista("DETALLE_DCL")->objAddRegistro();
    const auto faults = [&](int year, int first, int last, Currency generated, Currency applied,
                            const LineaDeduccion &window = {}) {
        line->lngValor("EJERCICIO", year);
        line->lngValor("PRIMER_EJERCICIO", first);
        line->lngValor("ULTIMO_EJERCICIO", last);
        line->impValor("GENERADO", generated);
        line->impValor("APLICADO", applied);
        Registros own;
        own.add(line);
        clsValidacionInforme report;
        const bool ok = engine.booValidar({*control.Decla(), "DED_CON_LIM", own, &report}, window);
        EXPECT_EQ(ok, report.intCount() == 0);
        QStringList notes;
        for (const auto &note : report) {
            notes += note.strCampo.left(3) + note.strCodigo;
            EXPECT_NE(sapp.strMensaje(note.strBloque, note.strCodigo, {}, "MENSAJES_VALIDACION"),
                      "");
        }
        return notes.join(' ');
    };
    const LineaDeduccion both{.booUltimoEJ = true, .booPrimerEJ = true};
    const Currency largest = Currency::scaled(9999999999999900);
    EXPECT_EQ(faults(2003, 2004, 2002, 1, 1), "");
    EXPECT_EQ(faults(2003, 2004, 2002, 1, 1, both), "ULT10 ULT11 ULT12 PRI16");
    EXPECT_EQ(faults(2002, 2001, 2003, 0, 1, both), "PRI13 GEN17 APL18");
    EXPECT_EQ(faults(2002, 2003, 2003, largest, largest, both), "");
    EXPECT_EQ(
        faults(2002, 0, 0, largest, largest + Currency::scaled(100), {.booAplicacionAUT = true}),
        "APL19");
    record("REG_FIS").impValor("INST_INV_COL_POR", 1);
    EXPECT_EQ(faults(2003, 0, 0, 5, 1), "EJE22 APL22");
    EXPECT_EQ(faults(2002, 0, 0, 5, 0), "");
    EXPECT_EQ(faults(2002, 0, 0, 5, 1, {.booBases = true}), "") << "its losses are compensated";
}

TEST(Rates, DifferInTheLastDigit)
{
    const struct {
        int cents;
        qint64 quota, share, base; // of 32.5 %
    } cases[] = {{43, 1398, 1397, 1398}, {211, 6857, 6858, 6858}, {449, 14593, 14593, 14592}};
    const Currency rate = Currency::scaled(325000);
    for (const auto &c : cases) {
        const Currency amount = Currency::scaled(c.cents * 100);
        EXPECT_EQ(percentOfQuota(amount, rate).scaled(), c.quota);
        EXPECT_EQ(percentOfShare(amount, rate).scaled(), c.share);
        EXPECT_EQ(percentOfBase(amount, rate).scaled(), c.base);
    }
}

} // namespace
