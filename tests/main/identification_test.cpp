#include "main/pages/frmFP.h"
#include "platform/windows/mainwindow.h"
#include "tests/main/openpages.h"

using core::Answer;
using core::Currency;

namespace {

class Identification : public test::OpenPages {
protected:
    void SetUp() override
    {
        OpenPages::SetUp();
        main.show();
        control.Decla()->regDeclaracion()->strValor("MODELO", "200");
        record("DAT_IDEN_EMP_G").strValor("CIF", "B24681355");
    }
    bool enabled(const QString &name, int index) const
    {
        return user.form().control(name, index).enabled();
    }
    // On the page of the regimes.
    void toggle(const char *mark)
    {
        const auto page = sapp.objGetDefPantalla("REG_FIS");
        user.click(QString("chk(%1)").arg(page->objDefItemByOrigenDato(mark)->intIndex));
    }
    windows::MainWindow main{"MAIN"};
    // What stands in the only or last box.
    QString said() const { return machine.notices.last().text; }
};

} // namespace

TEST_F(Identification, PlacesAreCompletedAndGiveTheirCodes)
{
    open("DAT_IDEN_EMP_G", [&] {
        const auto &municipality = user.form().control<windows::TextBox>("edText", 12);
        EXPECT_FALSE(municipality.buttonVisible());
        user.type("edText(1)", "Talleres Peña");
        user.type("edText(3)", "cl");
        user.type("edText(10)", "torvega");
        user.press("Tab");
        EXPECT_EQ(user.read("edText(10)"), "ARDENIA");
        EXPECT_TRUE(municipality.buttonVisible());
        user.keys("48");
        user.press("Tab");
        EXPECT_EQ(user.read("edText(11)"), "48000");
        user.keys("alv");
        user.type("edText(13)", "9431234567");
        user.press("Alt+A");
        EXPECT_TRUE(said().contains(": Teléfono")) << "one digit more than a telephone has";
        EXPECT_EQ(user.focused(), "edText(13)");
        user.press("Alt+A");
    });
    const auto &company = record("DAT_IDEN_EMP_G");
    EXPECT_EQ(company.strValor("APEL_NOM"), "TALLERES PEÑA");
    EXPECT_EQ(company.strValor("COD_PRO"), "053");
    EXPECT_EQ(company.strValor("MUNICIPIO"), "ALVERUNDA");
    EXPECT_EQ(company.strValor("COD_MUN"), "001");
    EXPECT_EQ(machine.notices.count(), 1) << said().toStdString();

    open("DAT_IDEN_EMP_G", [&] {
        user.type("edText(0)", "45127836L");
        user.press("Tab");
        EXPECT_EQ(user.focused(), "edText(1)") << "the name, not the button beside the number";
        user.press("Alt+A");
        EXPECT_EQ(said(), "El CIF debe ser el de una entidad, y no el de una persona física ");
        EXPECT_EQ(user.focused(), "edText(0)");
        user.click("cmd(1)");
    });
}

TEST_F(Identification, AnotherCompanyDoesNotInheritTheAccount)
{
    record("DAT_IDEN_EMP_G").strValor("APEL_NOM", "TALLERES PEÑA");
    record("DATOS_BAN").strValor("BANCO", "1234");
    record("DATOS_BAN").strValor("NUM_CTA", "0123456789");
    const struct {
        const char *cif;
        std::vector<Answer> answers;
        const char *account;                // afterwards
    } cases[] = {{"B24681355", {}, "1234"}, // the same company
                 {"B12345674", {Answer::Closed, Answer::Yes}, "1234"},
                 {"B24681355", {Answer::No}, ""},
                 {"B12345674", {}, ""}}; // nothing to ask
    int asked = 0;
    for (const auto &[cif, answers, account] : cases) {
        open("DAT_IDEN_EMP_G", [&] {
            user.type("edText(0)", cif);
            for (const auto &[field, text] : {std::pair{3, "CL"}, {10, "ARDENIA"}, {12, "ALV"}})
                user.type(QString("edText(%1)").arg(field), text);
            for (const Answer answer : answers)
                machine.notices.answer(answer);
            for (std::size_t time = 0; time < std::max<std::size_t>(1, answers.size()); ++time)
                user.press("Alt+A");
        });
        EXPECT_EQ(machine.notices.count(), asked += static_cast<int>(answers.size()));
        EXPECT_EQ(record("DATOS_BAN").strValor("BANCO"), account);
        EXPECT_EQ(record("DAT_IDEN_EMP_G").strValor("CIF"), cif);
    }
    EXPECT_EQ(machine.notices.last().preset, Answer::No);
    EXPECT_TRUE(said().startsWith("La cuenta bancaria 1234 0123456789 es de TALLERES PEÑA, con "
                                  "CIF B12345674."));
}

TEST_F(Identification, ActivitiesAccountAndContactAreHelpedAlong)
{
    open("DAT_IDEN_DEC_G", [&] {
        user.type("edText(7)", "1671");
        user.press("Tab");
        EXPECT_EQ(user.read("edText(9)"), "Servicios en restaurantes");
        user.type("edText(9)", "Sidrería");
        user.press("Tab");
        user.form().control("edText", 7).focus();
        user.press("Tab");
        EXPECT_EQ(user.read("edText(9)"), "SIDRERIA") << "he only passed through the heading";
        user.type("edText(7)", "1671");
        user.press("Tab");
        EXPECT_EQ(user.read("edText(9)"), "SIDRERIA") << "the same heading";
        user.type("edText(7)", "1");
        user.press("Tab");
        EXPECT_EQ(user.read("edText(9)"), "");
        user.type("edText(11)", "1a2");
        user.press("Tab");
        EXPECT_EQ(user.read("edText(11)"), "0012");
        // A key takes back a key, whatever came with it.
        for (const auto &[typed, back, more] : {std::tuple{"16", 1, "5 1 03"},
                                                {"16/", 2, "5/1/03"},
                                                {"15122003", 6, "0103"},
                                                {"15/11", 3, "/1/03"},
                                                {"15/11", 4, "5/1/03"},
                                                {"5/", 2, "15/1/03"},
                                                {"15/12/2003", 7, "1/03"}}) {
            user.type("edText(0)", typed);
            for (int times = 0; times < back; ++times)
                user.press("Backspace");
            user.keys(more);
            user.press("Tab");
            EXPECT_EQ(user.read("edText(0)"), "15/01/2003") << typed;
        }
        // In a date that was there, digits alone count.
        user.form().control("edText", 0).focus();
        user.press("End, Backspace, Backspace, Backspace, Backspace, Backspace, Backspace");
        user.keys("0203");
        user.press("Tab");
        EXPECT_EQ(user.read("edText(0)"), "15/02/2003");
        user.click("cmd(1)");
    });

    // A representative is offered as the person to contact, and not the other way round.
    record("REP_LEGALES").strValor("NIF_2", "45127836L");
    record("REP_LEGALES").strValor("APEL_NOM_2", "ANE GARCIA");
    control.booCalcular();
    machine.notices.answer(Answer::Yes);
    open("DAT_IDEN_DEC_G", [&] {
        user.type("edText(15)", "45127836L");
        user.press("Tab");
        EXPECT_EQ(machine.notices.count(), 0);
        user.type("edText(4)", "45127836L");
        user.press("Tab");
        EXPECT_EQ(machine.notices.count(), 1);
        EXPECT_EQ(user.read("edText(5)"), "ANE GARCIA");
        user.type("edText(17)", "45127836L");
        user.press("Tab");
        EXPECT_EQ(user.read("edText(20)"), "ANE GARCIA") << "the same person";
        EXPECT_EQ(machine.notices.count(), 1);
        user.click("cmd(1)");
    });

    control.Decla()->regDeclaracion()->strValor("MODELO", "201");
    open("DAT_IDEN_DEC_G", [&] {
        EXPECT_TRUE(enabled("edText", 8));
        EXPECT_FALSE(enabled("edText", 27));
        EXPECT_FALSE(enabled("edText", 30));
        user.click("cmd(1)");
    });
}

TEST_F(Identification, TheDialogTellsTheCheckCharacter)
{
    const auto ask = [&](const QString &number) {
        user.type("edText(0)", number);
        user.press("Tab");
        return user.read("edText(1)") + user.read("lblMensaje");
    };
    open("DAT_IDEN_DEC_G", [&] {
        user.when("CAR_NIF", [&] {
            user.keys("45127836"); // the last digit moves on
            EXPECT_EQ(user.read("edText(1)"), "L");
            EXPECT_EQ(ask("b-24c68135"), "5");
            user.click("opb(1)");
            EXPECT_EQ(user.read("edText(1)"), "E");
            EXPECT_TRUE(ask("N1").startsWith("El número no comienza"));
            EXPECT_TRUE(ask("B").startsWith("Detrás de la letra"));
            user.press("Escape");
        });
        user.click("cmdPantalla(2)");
        EXPECT_EQ(user.focused(), "edText(16)");
        user.click("cmd(1)");
    });
}

TEST_F(Identification, RegimesAreLockedAsTheyExcludeEachOther)
{
    record("SOCIOS").impValor("PORC_SOC_RESI", 50);
    auto &regime = record("REG_FIS");
    regime.booValor("ENT_TRAN_FIS", true);
    machine.notices.answer(Answer::No);
    machine.notices.answer(Answer::Yes);
    open("REG_FIS", [&] {
        EXPECT_FALSE(enabled("chk", 0));
        EXPECT_FALSE(enabled("chk", 23));
        EXPECT_TRUE(enabled("opb2", 0));
        user.click("opb2(2)");
        user.type("edText(0)", "01/02/2003");
        user.click("chk(5)");
        EXPECT_FALSE(enabled("opb2", 0));
        EXPECT_EQ(user.read("opb2(2)"), "0");
        EXPECT_FALSE(user.form().control("edText", 0).visible());

        user.click("chk(8)");
        EXPECT_FALSE(enabled("chk", 9));
        user.click("cmd(2)");
        EXPECT_EQ(user.read("chk(8)"), "0");
        EXPECT_TRUE(enabled("chk", 9));
        for (const bool group : {true, false}) { // its number comes and goes with its text
            user.click("chk(21)");
            EXPECT_EQ(user.form().control("edText", 2).visible(), group);
            EXPECT_EQ(user.form().control("lbl", 2).visible(), group);
        }
        user.click("chk(20)");
        user.press("Alt+A");
        EXPECT_TRUE(said().startsWith("La sociedad ya no está en transparencia"));
        user.press("Alt+A");
    });
    EXPECT_FALSE(regime.booValor("ENT_TRAN_FIS"));
    EXPECT_TRUE(record("TIP_ENT_TRAN").booVacio("FEC_DIS_LIQ"));
    EXPECT_EQ(record("SOCIOS").impValor("PORC_SOC_RESI"), Currency());
    EXPECT_EQ(machine.notices.count(), 2);
}

TEST_F(Identification, NoRegimeGoesWithItsDataUnasked)
{
    const struct {
        const char *mark, *record, *item, *said;
    } cases[] = {
        {"REG_TRIB_EMP_TR_MAR", "DISMINUCIONES_G", "REG_ENT_NAV",
         "Disminuciones del resultado contable - Régimen de transporte marítimo: gastos e ingresos "
         "de los buques y de su venta: 700.000,00"},
        {"SOC_PATR", "COR_SOC_PATR_G", "DIS_GAN_PERD",
         "Correcciones aplicables solo a las sociedades patrimoniales - Total de disminuciones: "
         "700.000,00"},
        {"SOC_PATR", "GAN_PER_INF_PATR", "RESTO_CONT",
         "Ganancias y pérdidas patrimoniales generadas en un año o menos - Ganancia patrimonial "
         "neta: 700.000,00"},
        {"SOC_PATR", "DED_COMP_BAS_GR4", "LIMITE",
         "Compensación de bases negativas: parte general de la base - Límite: 700.000,00"},
        {"MINERIA", "AUMENTOS_G", "RED_FACT_AGOT",
         "Aumentos del resultado contable - Reducción por factor de agotamiento: 700.000,00"},
        {"TRIB_CONJ_EST", "TRIB_CONJ_G", "VOL_TOT_OPER",
         "Tributación conjunta a varias administraciones - Volumen total de operaciones, incluidas "
         "las realizadas en el extranjero: 700.000,00"},
    };
    auto &regime = record("REG_FIS");
    regime.booValor("SOC_NOR_ARD", true);
    for (const auto &[mark, holder, item, data] : cases) {
        SCOPED_TRACE(mark);
        regime.booValor(mark, true);
        record(holder).impValor(item, 700'000);
        if (QString(mark) == "REG_TRIB_EMP_TR_MAR")
            control.Decla()->objLista("BUQUES_LST")->objAddRegistro();
        control.booCalcular();
        const int before = machine.notices.count();
        machine.notices.answer(Answer::No);
        open("REG_FIS", [&] {
            toggle(mark);
            user.press("Alt+A");
            EXPECT_TRUE(said().contains(data)) << said().toStdString();
            EXPECT_EQ(said().contains("Número de buques a los que se aplica el régimen: 1"),
                      QString(mark) == "REG_TRIB_EMP_TR_MAR");
            toggle(mark);
            user.press("Alt+A");
        });
        EXPECT_EQ(machine.notices.count(), before + 1);
        EXPECT_EQ(record(holder).impValor(item), Currency(700'000));

        machine.notices.answer(Answer::Yes);
        open("REG_FIS", [&] {
            toggle(mark);
            user.press("Alt+A");
        });
        EXPECT_EQ(record(holder).impValor(item), Currency());
        EXPECT_EQ(control.Decla()->objLista("BUQUES_LST")->intCount(), 0);
    }

    // A gain and a loss of the same amount.
    regime.booValor("SOC_PATR", true);
    record("GAN_PER_SUP_PATR").impValor("INMOV_MAT_CONT", 5'000);
    record("GAN_PER_SUP_PATR").impValor("RESTO_CONT", -5'000);
    control.booCalcular();
    machine.notices.answer(Answer::Yes);
    open("REG_FIS", [&] {
        toggle("SOC_PATR");
        user.press("Alt+A");
        EXPECT_TRUE(said().contains("Ganancia patrimonial neta: 0,00")) << said().toStdString();
    });

    // Transparent entities choose no other rate. The foreign company has no income.
    record("LIQ_CUO_EFE_G").booValor("OTR_GRAVAMEN_MARCA", true);
    record("LIQ_CUO_EFE_G").strXValor("OTR_GRAVAMEN", "25");
    control.Decla()->objLista("REL_EMP")->objAddRegistro();
    machine.notices.answer(Answer::Yes);
    open("REG_FIS", [&] {
        toggle("AIE");
        user.press("Alt+A");
        EXPECT_TRUE(said().contains("internacional: relación de empresas: 1\n"));
    });
    EXPECT_TRUE(record("LIQ_CUO_EFE_G").booVacio("OTR_GRAVAMEN"));
    EXPECT_EQ(control.Decla()->objLista("REL_EMP")->intCount(), 0);
}

TEST_F(Identification, OnlyADirectDebitNeedsAnAccount)
{
    pages::FormaPago payment;
    const auto choose = [&](std::function<void()> work) {
        user.when("FP", std::move(work));
        payment = pages::elegirFormaPago(program);
        return payment.modo;
    };
    EXPECT_EQ(choose([&] {
                  EXPECT_FALSE(enabled("edText", 0));
                  user.press("Alt+A");
              }),
              pages::FormaPago::CartaDePago);
    EXPECT_EQ(choose([&] { user.press("Escape"); }), pages::FormaPago::Cancelada);
    EXPECT_EQ(machine.notices.count(), 0);
    EXPECT_EQ(choose([&] {
                  user.click("opb(0)");
                  user.type("edText(0)", "1234");
                  user.type("edText(1)", "5678");
                  user.type("edText(2)", "10");
                  user.type("edText(3)", "123456789");
                  user.press("Alt+A");
                  EXPECT_EQ(machine.notices.count(), 1);
                  EXPECT_EQ(user.focused(), "edText(2)");
                  user.keys("1");
                  user.press("Alt+A");
              }),
              pages::FormaPago::Domiciliacion);
    EXPECT_EQ(payment.cuenta->strValor("NUM_CTA"), "0123456789");
    EXPECT_TRUE(record("DATOS_BAN").booVacio("BANCO"));
}
