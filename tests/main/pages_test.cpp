#include "tests/main/openpages.h"

using Pages = test::OpenPages;

TEST_F(Pages, TotalsAppearAsEachFieldIsLeft)
{
    open("GAS_PERS_200", [&] {
        user.type("edText(0)", "30000");
        user.press("Tab");
        user.keys("2000");
        user.press("Tab");
        EXPECT_EQ(user.read("edText(2)"), "32.000,00");
        user.keys("9000");
        user.press("Tab");
        user.keys("500");
        user.press("Return");
        user.keys("250");
        user.press("Tab");
        EXPECT_EQ(user.read("edText(6)"), "9.750,00");
        EXPECT_EQ(user.read("edText(7)"), "41.750,00");

        user.press("Alt+A");
    });
    EXPECT_EQ(record("GAS_PERS_200").impValor("TOTAL"), core::Currency(41750));
}
