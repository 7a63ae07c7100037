/*
 * Fills in form 200A for an insurer and checks the results of its non-life, life and general
 * accounts up to the tax to pay. SetUp enters the sections in the order in which their results
 * feed one another and leaves a balanced return without notices. One test reads it as it stands,
 * one raises the claims until a refund is due, and one spoils single figures and expects the
 * matching refusal. Amounts typed later replace those of SetUp, so each test lists its differences
 * alone.
 */
#include "tests/suite/accounts.h"

namespace {

// An insurer with both kinds of insurance.
class Insurers : public test::Accounts {
protected:
    void SetUp() override
    {
        Accounts::SetUp();
        newReturn("200A");
        identify("SEGUROS ARDENIA", "A24681355");
        // The totals show which fields are subtracted. In the first row 1.000.000 - 200.000 -
        // 50.000 + 10.000 gives 760.000, where the last amount is a negative one taken away.
        accept("cmdApartado(11)", "PYG_200A", [&] {
            accept({
                {0,
                 "PRIM_NOVIDA_200A",
                 {{0, "1000000"}, {3, "200000"}, {4, "-50000"}, {6, "-10000"}},
                 760000},
                {1, "ING_INV_NOVIDA_200A", {{1, "45000"}}, 45000},
                {2,
                 "SINIES_NOVIDA_200A",
                 {{0, "500000"}, {2, "80000"}, {3, "-60000"}, {5, "-15000"}, {6, "20000"}},
                 485000},
                {4, "GAS_EXP_NOVIDA_200A", {{0, "150000"}, {1, "40000"}, {2, "30000"}}, 160000},
                {5, "GAS_TEC_NOVIDA_200A", {{0, "-2000"}, {3, "3000"}}, 5000},
                {6, "GAS_INV_NOVIDA_200A", {{0, "5000"}}, 5000},
            });
            type({{7, "-20000"}});
            accept({
                {7, "PRIM_VIDA_200A", {{0, "600000"}}, 600000},
                {8, "ING_INV_VIDA_200A", {{1, "115000"}}, 115000},
                {9, "SINIES_VIDA_200A", {{0, "250000"}}, 250000},
                {10, "VAR_PROV_TEC_200A", {{0, "400000"}, {2, "20000"}}, 380000},
                {11, "PAR_BENEF_VIDA_200A", {{0, "2000"}, {1, "-3000"}}, 5000},
                {12, "GAS_EXP_VIDA_200A", {{0, "60000"}, {1, "10000"}}, 50000},
                {15, "ING_INV_NOTEC_200A", {{1, "50000"}}, 50000},
                {16, "GAS_INV_NOTEC_200A", {{0, "10000"}}, 10000},
            });
            type({{31, "65000"}});
            refused("Comunicación del volumen de operaciones");
            accept("cmdPantalla(17)", "VOLUMEN_OPER_G", [&] { user.click("chk(0)"); });
            // Non-life income of 805.000 less 655.000 of costs and the 20.000 typed above gives
            // 130.000.
            EXPECT_EQ(user.read("edText(10)"), "130.000,00");
            // Life income of 715.000 less 685.000 gives 30.000.
            EXPECT_EQ(user.read("edText(22)"), "30.000,00");
            // The two results, 130.000 + 30.000, with 50.000 of other income, 10.000 of its costs
            // and 65.000 of tax make 135.000.
            EXPECT_EQ(user.read("edText(32)"), "135.000,00");
        });
        accept("cmdApartado(12)", "BAL_200A", [&] {
            accept({
                {3, "INV_MAT_200A", {{0, "500000"}, {3, "20000"}}, 480000},
                {5, "OTRAS_INV_FIN_200A", {{2, "2300000"}}, 2300000},
                {6, "PART_REA_200A", {{0, "60000"}, {2, "45000"}}, 105000},
                {7, "CREDITOS_200A", {{0, "120000"}, {1, "5000"}}, 115000},
                {8, "OTROS_ACT_200A", {{3, "100000"}}, 100000},
                {10, "CAPITAL_200A", {{0, "900000"}, {4, "200000"}, {7, "35000"}}, 1200000},
                {11,
                 "PROV_TEC_200A",
                 {{0, "250000"}, {1, "1200000"}, {2, "310000"}, {4, "40000"}},
                 1800000},
                {13, "DEUDAS_200A", {{3, "40000"}, {11, "60000"}}, 100000},
            });
            // One 400.000 goes to either side and brings both to 3.500.000. CAPITAL_200A already
            // contains the profit: 900.000 + 200.000 + 135.000 - 35.000 = 1.200.000.
            type({{8, "400000"}, {18, "400000"}});
        });
        // The four amounts share out the profit: 15.000 + 5.000 + 80.000 + 35.000 = 135.000. The
        // last field is a date, typed as day, month and year without separators.
        accept("cmdApartado(13)", "DIS_200A",
               {{5, "15000"}, {8, "5000"}, {12, "80000"}, {13, "35000"}, {17, "30062004"}});
        accept("cmdApartado(18)", "LIQ_RDO_G", {{4, "20000"}, {9, "15000"}});
        machine.notices.clear();
    }
};

TEST_F(Insurers, FileAReturnFromTheWizardToTheAmountToPay)
{
    EXPECT_EQ(summary(0, 5), (QStringList{"135.000,00", "", "3.500.000,00", "3.500.000,00",
                                          "135.000,00", "135.000,00"}));
    // The profit before tax, 135.000 + 65.000.
    EXPECT_EQ(user.read("edText(7)"), "200.000,00");
    EXPECT_EQ(user.read("edText(9)"), "65.000,00");
    // The tax of 65.000 less the 20.000 and 15.000 entered as payments.
    EXPECT_EQ(user.read("edText(15)"), "30.000,00");
    EXPECT_EQ(amount("DEUDAS_200A", "DEU_FIS"), core::Currency(60000));
    EXPECT_EQ(amount("DED_CON_LIM_DT", "RES_INV_BASE"), core::Currency(5000));
    EXPECT_EQ(faults(), QStringList());
    expectToStay();
    expectToPrint();
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Insurers, HaveATaxRefundedAfterALoss)
{
    accept("cmdApartado(11)", "PYG_200A", [&] {
        // Field 3 is subtracted, so -260.000 in place of -60.000 raises the claims by 200.000 to
        // 685.000.
        accept({{2, "SINIES_NOVIDA_200A", {{3, "-260000"}}, 685000}});
        EXPECT_EQ(user.read("edText(10)"), "-70.000,00");
    });
    accept("cmdApartado(12)", "BAL_200A", [&] {
        // The capital falls by the same 200.000, from 1.200.000 to 1.000.000, so the provisions
        // must grow by it to keep the balance at 3.500.000.
        accept({{11, "PROV_TEC_200A", {{2, "510000"}}, 2000000}});
    });
    // A loss leaves nothing to share out, so the amounts and the date of SetUp have to go.
    accept("cmdApartado(13)", "DIS_200A", {{5, "0"}, {8, "0"}, {12, "0"}, {13, "0"}, {17, ""}});
    EXPECT_EQ(amount("CAPITAL_200A", "TOTAL"), core::Currency(1000000));
    EXPECT_EQ(summary(0, 5),
              (QStringList{"", "65.000,00", "3.500.000,00", "3.500.000,00", "", ""}));
    EXPECT_EQ(user.read("edText(9)"), "");
    // The loss of 65.000 is the tax expense itself, so the result before tax is zero. No tax
    // arises and the payments of 35.000 come back.
    EXPECT_EQ(user.read("edText(15)"), "-35.000,00");
    EXPECT_EQ(faults(), QStringList());
    expectToPrint();
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Insurers, AreToldWhatIsWrong)
{
    accept("cmdApartado(12)", "BAL_200A", [&] {
        // A single cent is enough for a refusal, as the totals must match exactly.
        accept("cmdPantalla(8)", "OTROS_ACT_200A", {{3, "100000,01"}});
        refused("El total del activo no coincide con el total del pasivo");
        accept("cmdPantalla(8)", "OTROS_ACT_200A", {{3, "100000"}});
    });
    accept("cmdApartado(13)", "DIS_200A", [&] {
        type({{17, ""}});
        refused("Hay dividendos, pero falta la fecha", "edText(17)");
        type({{17, "31122002"}});
        refused("La fecha de distribución de los dividendos no puede ser anterior", "edText(17)");
        type({{17, "01012003"}, {8, "5000,01"}});
        refused("El total de la distribución no coincide");
        // 4.990 + 10 keeps the sum at 5.000, so the refusal concerns field 7 and not the total.
        type({{8, "4990"}, {7, "10"}});
        refused("Solo las cooperativas protegidas", "edText(7)");
        type({{8, "5000"}, {7, "0"}});
    });
    // One refusal for the balance and four for the distribution.
    EXPECT_EQ(machine.notices.count(), 5);
}

} // namespace
