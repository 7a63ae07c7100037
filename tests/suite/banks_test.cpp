/*
 * Fills in form 200B for a credit cooperative through the program's windows and checks the figures
 * that come out. SetUp enters the account, the balance, the distribution, the corrections and the
 * payments in that order, because later sections build on earlier results. It leaves a return that
 * adds up and no notices. The tests then read its summary, turn the profit into a loss, or spoil
 * single figures, expect a refusal and put them right so that the window can close.
 */
#include "tests/suite/accounts.h"

namespace {

// A protected credit cooperative.
class Banks : public test::Accounts {
protected:
    void SetUp() override
    {
        Accounts::SetUp();
        newReturn("200B");
        identify("CAJA RURAL DE ARDENIA", "F24681355", {"chk(23)"});
        // A row gives the button's number, the window it opens, the amounts by field and the total
        // expected, such as 50.000 + 400.000 = 450.000.
        accept("cmdApartado(11)", "PYG_200B", [&] {
            accept({
                {0, "INT_CAR_ASI_200B", {{1, "50000"}, {3, "400000"}}, 450000},
                {2, "GAS_PER_200B", {{0, "250000"}, {1, "70000"}}, 320000},
                {3, "AMO_SAN_INMO_ACT_INMA_200B", {{1, "15000"}, {2, "25000"}}, 40000},
                {5, "INT_REN_ASI_200B", {{3, "900000"}, {6, "100000"}}, 1000000},
                {7, "BENEF_OPE_FIN_200B", {{5, "30000"}}, 30000},
            });
            type({{4, "80000"}, {8, "60000"}, {10, "56000"}, {16, "150000"}, {18, "20000"}});
            // The account cannot be left before the volume of operations is declared, so the
            // refusal has to come before that window is filled in.
            refused("Comunicación del volumen de operaciones");
            accept("cmdPantalla(9)", "VOLUMEN_OPER_G", [&] { user.click("chk(0)"); });
            // Income is 1.000.000 + 30.000 + 150.000 + 20.000 = 1.200.000. Expenses are 1.006.000
            // with the tax of 56.000, which leaves 194.000.
            EXPECT_EQ(user.read("edText(12)"), "194.000,00");
            EXPECT_EQ(user.read("edText(13)"), "1.200.000,00");
            EXPECT_EQ(user.read("edText(23)"), "1.200.000,00");
        });
        accept("cmdApartado(12)", "BAL_200B", [&] {
            accept({
                {0, "RENT_FIJA_200B", {{1, "700000"}}, 700000},
                {2, "INMOVILIZADO_200B", {{0, "50000"}, {1, "500000"}}, 550000},
                {5, "ACRE_OTR_RES_200B", {{0, "3000000"}, {1, "2500000"}, {2, "2500000"}}, 8000000},
                {7, "FON_ESP_200B", {{0, "60000"}, {1, "40000"}}, 100000},
                {8, "RESERVAS_200B", {{2, "500000"}}, 500000},
                {9, "BENEFICIOS_200B", {{0, "6000"}}, 200000},
            });
            // These bring both sides to 9.500.000. BENEFICIOS_200B above expects 200.000 because
            // the profit of 194.000 joins the 6.000 typed.
            type({{0, "150000"}, {3, "8000000"}, {6, "100000"}, {26, "700000"}});
        });
        accept("cmdApartado(13)", "DIS_200B",
               {{1, "6000"}, {5, "106000"}, {6, "40000"}, {7, "30000"}, {13, "24000"}});
        EXPECT_EQ(user.read("edText(7)"), "250.000,00");
        EXPECT_EQ(user.read("edText(9)"), "70.000,00");
        // The two corrections lower the base from 250.000 to 200.000.
        accept("cmdApartado(14)", "COR_G", {{43, "20000"}, {44, "30000"}});
        accept("cmdApartado(18)", "LIQ_RDO_G", {{4, "6000"}});
        // The refusal above left a notice, and the tests count from zero.
        machine.notices.clear();
    }
};

TEST_F(Banks, FileAReturnFromTheWizardToTheAmountToPay)
{
    EXPECT_EQ(summary(0, 5), (QStringList{"194.000,00", "", "9.500.000,00", "9.500.000,00",
                                          "200.000,00", "200.000,00"}));
    EXPECT_EQ(user.read("edText(7)"), "200.000,00");
    EXPECT_EQ(user.read("edText(9)"), "56.000,00");
    EXPECT_EQ(user.read("edText(15)"), "50.000,00");
    EXPECT_EQ(amount("FON_ESP_200B", "FON_INS"), core::Currency(100000));
    EXPECT_EQ(faults(), QStringList());
    expectToStay();
    expectToPrint();
    EXPECT_EQ(machine.notices.count(), 0);
}

// The loss stands among the assets.
TEST_F(Banks, BalanceWithALoss)
{
    accept("cmdApartado(11)", "PYG_200B", [&] {
        // Another 300.000 of expense turns the profit of 194.000 into a loss of 106.000.
        type({{8, "360000"}});
        user.press("Tab");
        EXPECT_EQ(user.read("edText(21)"), "106.000,00");
        EXPECT_EQ(user.read("edText(23)"), "1.306.000,00");
    });
    accept("cmdApartado(12)", "BAL_200B", [&] {
        // The assets rise by the loss to 9.606.000 and the other side falls to 9.306.000 without
        // the profit. The 300.000 added to the fund closes the gap.
        refused("El total del activo no coincide con el total del pasivo");
        accept({{7, "FON_ESP_200B", {{0, "360000"}}, 400000}});
    });
    EXPECT_EQ(amount("BENEFICIOS_200B", "TOTAL"), core::Currency(6000));
    EXPECT_EQ(summary(0, 4),
              (QStringList{"", "106.000,00", "9.606.000,00", "9.606.000,00", "6.000,00"}));
    // The distribution from SetUp still shares out 200.000, but 6.000 is left.
    EXPECT_EQ(faults(), QStringList("DISTRIBUCION_200B 35"));
    EXPECT_EQ(machine.notices.count(), 1);
}

TEST_F(Banks, AreToldWhatIsWrong)
{
    accept("cmdApartado(12)", "BAL_200B", [&] {
        type({{0, "150000,01"}});
        refused("El total del activo no coincide con el total del pasivo");
        type({{0, "150000"}});
    });
    accept("cmdApartado(13)", "DIS_200B", [&] {
        // Moving the 24.000 keeps the sum right, so that the missing date is what gets refused.
        type({{10, "24000"}, {13, "0"}});
        refused("Hay dividendos, pero falta la fecha", "edText(18)");
        type({{18, "31122002"}});
        refused("La fecha de distribución de los dividendos no puede ser anterior", "edText(18)");
        type({{18, "01012003"}, {5, "106000,01"}});
        refused("El total de la distribución no coincide");
        type({{5, "106000"}});
    });
    accept("cmdApartado(14)", "COR_G", [&] {
        type({{43, "20000,01"}});
        refused("", "edText(43)");
        type({{43, "20000"}});
    });
    accept("cmdApartado(1)", "REG_FIS", [&] {
        user.click("chk(23)");
        user.click("chk(25)");
    });
    accept("cmdApartado(13)", "DIS_200B", [&] {
        refused("Solo las cooperativas protegidas", "edText(6)");
        // The 40.000 and 30.000 move into field 5, so the sum stays at 200.000.
        type({{6, "0"}, {7, "0"}, {5, "176000"}});
    });
    EXPECT_EQ(machine.notices.count(), 6);
}

} // namespace
