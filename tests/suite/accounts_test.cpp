/*
 * Fills in an ordinary and a simplified return through the windows, and checks the totals that
 * detail pages hand up to their parent page and on to the summary. An accept inside another runs
 * while the outer page is still open, and each ends with Alt+A, so a refused entry must be
 * corrected before its block ends. The figures are chosen to balance.
 */
#include "tests/suite/accounts.h"

namespace {

using Accounts = test::Accounts;

TEST_F(Accounts, OfTheOrdinaryReturn)
{
    newReturn("200");
    accept("cmdApartado(11)", "PYG_200", [&] {
        accept("cmdPantalla(8)", "IMP_NET_CIF_200", [&] {
            // Sales are 100000 + 20000 - 5000 = 115000, and fields 5 and 4 must split exactly that
            // sum; one cent less is refused.
            type({{0, "100000"}, {1, "20000"}, {2, "5000"}, {5, "100000"}, {4, "14999,99"}});
            refused("El importe neto de la cifra de negocios no coincide", "edText(4)");
            type({{4, "15000"}});
        });
        EXPECT_EQ(user.read("edText(18)"), "115.000,00");
        accept("cmdPantalla(1)", "GAS_PERS_200",
               {{0, "30000"}, {1, "2000"}, {3, "9000"}, {4, "500"}, {5, "250"}});
        accept("cmdPantalla(0)", "APROVISIONAR_200", {{0, "40000"}});
        accept("cmdPantalla(2)", "DOTACIONES_200", {{2, "3250"}});
        type({{14, "10000"}});
        // The page stays open after this press, because the volume page has to be accepted first.
        user.press("Alt+A");
        EXPECT_TRUE(machine.notices.last().text.startsWith("Comunicación del volumen"));
        accept("cmdPantalla(9)", "VOLUMEN_OPER_G", [&] { user.click("chk(0)"); });
        EXPECT_EQ(user.read("edText(17)"), "115.000,00");
        EXPECT_EQ(user.read("edText(33)"), "115.000,00");
    });
    accept("cmdApartado(12)", "BAL_200", [&] {
        type({{13, "43250"}});
        accept("cmdPantalla(1)", "INMOV_MAT_200", [&] {
            type({{1, "50000"}, {11, "50000,01"}});
            refused("La amortización acumulada de construcciones", "edText(11)");
            type({{11, "3250"}});
        });
        accept("cmdPantalla(6)", "FONDOS_PROP_200", {{0, "60000"}});
        // Own funds of 60000 plus the year's result: 115000 - 40000 - 41750 - 3250 - 10000 =
        // 20000.
        EXPECT_EQ(user.read("edText(16)"), "80.000,00");
        accept("cmdPantalla(10)", "ACRE_CORTO_200", {{12, "10000"}});
    });
    accept("cmdApartado(13)", "DIS_200", {{5, "2000"}, {10, "18000"}});
    EXPECT_EQ(summary(0, 5),
              (QStringList{"20.000,00", "", "90.000,00", "90.000,00", "20.000,00", "20.000,00"}));
    expectToStay();
    expectToPrint();
    // Two refusals and the volume notice; saving, reopening and printing must add none.
    EXPECT_EQ(machine.notices.count(), 3);
}

TEST_F(Accounts, OfTheSimplifiedReturnUpToItsResult)
{
    newReturn("201");
    accept("cmdApartado(11)", "PYG_201", [&] {
        type({{0, "40000"}, {4, "3250"}, {15, "5000"}, {20, "100000"}});
        accept("cmdPantalla(0)", "SUEL_SAL_201", {{0, "30000"}, {2, "2000"}});
        accept("cmdPantalla(1)", "CARGAS_SOC_201", {{0, "9000"}, {3, "500"}, {1, "250"}});
        EXPECT_EQ(user.read("edText(3)"), "41.750,00");
        EXPECT_EQ(user.read("edText(18)"), "10.000,00");
        accept("cmdPantalla(4)", "VOLUMEN_OPER_G", [&] { user.click("chk(0)"); });
    });
    accept("cmdApartado(12)", "BAL_201", [&] {
        // Assets of 50000 + 30000 equal 60000 + 10000 plus the result of 10000 from the page
        // before.
        type({{3, "50000"}, {13, "30000"}, {16, "60000"}, {31, "10000"}, {34, "0,01"}});
        refused("La reserva de revalorización por actualización", "edText(34)");
        type({{34, "0"}});
    });
    accept("cmdApartado(13)", "DIS_201", {{5, "1000"}, {8, "9000"}});
    EXPECT_EQ(summary(0, 5),
              (QStringList{"10.000,00", "", "80.000,00", "80.000,00", "10.000,00", "10.000,00"}));
    // The tax that was booked is added back, and 32.5 % are due.
    EXPECT_EQ(summary(6, 7), (QStringList{"10.000,00", "15.000,00"}));
    // 32.5 % of 15000, the result of 10000 with the booked 5000 added back.
    EXPECT_EQ(user.read("edText(9)"), "4.875,00");
    EXPECT_EQ(user.read("edText(15)"), "4.875,00");
    expectToStay();
    expectToPrint();
    EXPECT_EQ(machine.notices.count(), 1);
}

} // namespace
