#include "interface/edText.h"
#include "platform/windows/mainwindow.h"
#include "tests/main/openpages.h"

using core::Currency;

namespace {

class Deductions : public test::OpenPages {
protected:
    void SetUp() override
    {
        OpenPages::SetUp();
        main.show();
        control.Decla()->regDeclaracion()->strValor("MODELO", "200");
    }
    bool locked(int field) const
    {
        return user.form().control<interface::edText>("edText", field).booDeSalida();
    }

    windows::MainWindow main{"MAIN"};
};

} // namespace

TEST_F(Deductions, ADateGoesWithItsTick)
{
    open("DED_CON_LIM_DT", [&] {
        EXPECT_TRUE(locked(63));
        user.click("chk(0)");
        EXPECT_FALSE(locked(63));
        user.type("edText(63)", "01022003");
        user.press("Alt+A");
    });
    EXPECT_EQ(record("ART_452NF").datValor("FEC_SOLICITUD"), QDate(2003, 2, 1));
    open("DED_SIN_LIM_DT", [&] {
        EXPECT_FALSE(locked(28));
        user.click("chk(0)");
        EXPECT_TRUE(locked(28));
        EXPECT_EQ(user.read("edText(28)"), "");
        user.click("cmd(1)");
    });
    open("DED_CON_LIM_DT", [&] {
        EXPECT_EQ(user.read("edText(63)"), "01/02/2003");
        user.press("Escape");
    });
}

TEST_F(Deductions, ArticlesOfNewAssetsExcludeEachOther)
{
    open("ACT_FIJ_MAT_NUE_G", [&] {
        user.type("edText(1)", "60101,21");
        user.click("chk(1)");
        user.click("chk(0)");
        EXPECT_EQ(user.read("chk(1)"), "0");
        user.click("chk(1)");
        EXPECT_EQ(user.read("chk(0)"), "0");
        EXPECT_TRUE(user.form().control("chk", 1).visible());
        user.type("edText(1)", "60101,22");
        user.press("Tab");
        EXPECT_FALSE(user.form().control("chk", 1).visible());
        user.press("Alt+A");
    });
    EXPECT_FALSE(record("ACT_FIJ_MAT_NUE_G").booValor("MARCA_375"));
}
