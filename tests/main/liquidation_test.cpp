#include "platform/windows/mainwindow.h"
#include "tests/main/openpages.h"

using core::Currency;

namespace {

// A company whose only income is a correction of 250.000,00.
class Liquidation : public test::OpenPages {
protected:
    void SetUp() override
    {
        OpenPages::SetUp();
        main.show();
        control.Decla()->regDeclaracion()->strValor("MODELO", "200");
        regime("SOC_NOR_ARD");
    }
    windows::MainWindow main{"MAIN"};
    void regime(const QString &mark) { record("REG_FIS").booValor(mark, true); }
    void correct()
    {
        open("COR_G", [&] {
            user.type("edText(18)", "250000");
            user.press("Tab");
            EXPECT_EQ(user.read("edText(48)"), "250.000,00");
            user.press("Alt+A");
        });
    }
    bool enabled(const QString &name, int index) const
    {
        return user.form().control(name, index).enabled();
    }
    bool visible(const QString &name, int index) const
    {
        return user.form().control(name, index).visible();
    }
};

} // namespace

TEST_F(Liquidation, FromACorrectionToTheAmountToPay)
{
    regime("PEQ_EMP");
    correct();
    open("LIQ_CUO_EFE_G", [&] {
        EXPECT_EQ(user.read("edText(10)"), "78.750,00");
        EXPECT_FALSE(visible("opb", 0));
        user.click("chk(0)");
        user.when("OTRO_TGRAVAMEN", [&] {
            user.press("Alt+A");
            EXPECT_EQ(machine.notices.count(), 1);
            EXPECT_EQ(user.focused(), "opb(0)");
            user.click("opb(1)");
            user.press("Alt+A");
        });
        user.click("cmdPantalla(6)");
        EXPECT_EQ(user.read("edText(10)"), "50.000,00");
        user.click("opb(0)");
        EXPECT_EQ(user.read("edText(10)"), "62.500,00");
        user.click("chk(0)");
        EXPECT_EQ(user.read("edText(10)"), "78.750,00");
        user.press("Alt+A");
    });
    machine.notices.clear();
    open("LIQ_RDO_G", [&] {
        user.click("chk(1)");
        EXPECT_EQ(user.read("edText(17)"), "3.937,50");
        user.click("chk(0)");
        EXPECT_EQ(user.read("chk(1)"), "0");
        EXPECT_EQ(user.read("edText(17)"), "7.875,00");
        EXPECT_EQ(user.read("edText(19)"), "86.625,00");
        user.press("Alt+A");
        EXPECT_EQ(machine.notices.count(), 1);
        EXPECT_EQ(user.focused(), "edText(18)");
        user.keys("100");
        user.press("Alt+A");
    });
    EXPECT_EQ(record("LIQ_RDO_G").impValor("TOTAL"), Currency(86725));
    EXPECT_EQ(machine.notices.count(), 1);
}

TEST_F(Liquidation, AdministrationsShareTheTax)
{
    regime("PEQ_EMP");
    regime("TRIB_CONJ_EST");
    correct();
    open("LIQ_RDO_G", [&] {
        user.when("TRIB_CONJ_G", [&] {
            user.type("edText(0)", "1000000");
            user.type("edText(1)", "200000");
            user.type("edText(6)", "600000");
            user.type("edText(2)", "200000");
            user.press("Alt+A");
        });
        user.click("cmdPantalla(0)");
        EXPECT_EQ(Currency(user.form().control("edText", 22).value().section(',', 0, 0).toInt()),
                  75);
        EXPECT_EQ(user.read("edText(8)"), "59.062,50");
        user.press("Alt+A");
    });
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Liquidation, APatrimonialCompanyIsTaxedOnItsGains)
{
    regime("SOC_PATR");
    correct();
    open("LIQ_CUO_EFE_PATR", [&] {
        EXPECT_EQ(user.read("edText(24)"), "100.000,00");
        user.when("GAN_PER_INF_PATR", [&] {
            user.type("edText(5)", "10000");
            user.type("edText(6)", "500");
            user.type("edText(7)", "1200");
            user.type("edText(8)", "300");
            user.press("Tab");
            EXPECT_EQ(user.read("edText(9)"), "9.000,00");
            user.press("Alt+A");
        });
        user.click("cmdPantalla(0)");
        EXPECT_EQ(user.read("edText(24)"), "103.600,00");
        user.press("Alt+A");
    });
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Liquidation, TheRegimeDecidesWhatCanBeEntered)
{
    const struct {
        const char *form, *mark;
        bool nonProfit, depletion, ships, foreign, patrimonial;
    } cases[] = {
        {"200", "ENT_INAT", false, false, false, false, false},
        {"200", "ENT_REG_FIS_2", true, false, false, false, false},
        {"200A", "MINERIA", false, true, false, false, false},
        {"200B", "REG_TRIB_EMP_TR_MAR", false, false, true, false, false},
        {"200", "ENT_TRAN_FIS_INT", false, false, false, true, false},
        {"200", "SOC_PATR", false, false, false, false, true},
        {"201", "ENT_REG_FIS", true, false, false, false, false},
        {"201", "SOC_PATR", false, false, false, false, false},
    };
    for (const auto &c : cases) {
        SCOPED_TRACE(c.mark);
        control.Decla()->regDeclaracion()->strValor("MODELO", c.form);
        regime(c.mark);
        open("COR_G", [&] {
            EXPECT_EQ(enabled("edText", 14), c.nonProfit);
            EXPECT_EQ(enabled("edText", 45), c.depletion);
            EXPECT_EQ(enabled("edText", 54), c.ships);
            EXPECT_EQ(enabled("cmdPantalla", 0), c.foreign);
            EXPECT_EQ(enabled("cmdPantalla", 2), c.patrimonial);
            user.press("Escape");
        });
        record("REG_FIS").booValor(c.mark, false);
    }

    control.Decla()->regDeclaracion()->strValor("MODELO", "200");
    regime("REG_TRIB_EMP_TR_MAR");
    open("LIQ_CUO_EFE_G", [&] {
        EXPECT_FALSE(visible("fraPanel", 1));
        EXPECT_TRUE(visible("fraPanel", 2));
        user.press("Escape");
    });
}
