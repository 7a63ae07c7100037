#include "tests/main/program.h"

namespace {

class Tax : public test::MainProgram {
protected:
    // Opens a section and does there what is told; it is accepted then.
    void section(int number, const QString &page, const std::function<void()> &work)
    {
        user.when(page, [&] {
            work();
            user.press("Alt+A");
        });
        user.click(QString("cmdApartado(%1)").arg(number));
        EXPECT_EQ(user.form().name(), "frmDeclaracion");
    }
    // Types into fields from the one with the focus on.
    void fill(const QStringList &texts)
    {
        for (const QString &text : texts) {
            user.keys(text);
            user.press("Tab");
        }
    }
};

} // namespace

TEST_F(Tax, FromTheCompanyToTheAmountToPay)
{
    newReturn("200");
    section(0, "DAT_IDEN_EMP_G", [&] {
        user.type("edText(0)", "B24681355");
        user.type("edText(1)", "Talleres Ardenia, SA");
        user.type("edText(3)", "PG");
        user.type("edText(10)", "ARD");
        user.type("edText(12)", "ALVERUNDA");
    });
    section(1, "REG_FIS", [&] {
        user.click("chk(20)");
        user.click("chk(8)");
    });
    section(2, "DAT_IDEN_DEC_G", [&] {
        fill({"01012003", "31122003"});
        user.type("edText(4)", "45127836L");
        user.type("edText(5)", "Ane García");
        user.type("edText(6)", "900123456");
        user.type("edText(7)", "1842");
        user.type("edText(15)", "45127836L");
        user.type("edText(18)", "Ane García");
        user.type("edText(21)", "04051999");
        user.type("edText(24)", "Alverunda");
    });
    section(14, "COR_G", [&] { user.type("edText(18)", "250000"); });
    section(15, "LIQ_CUO_EFE_G", [&] {
        EXPECT_EQ(user.read("edText(10)"), "78.750,00");
        user.click("chk(0)");
        user.click("opb(1)");
        EXPECT_EQ(user.read("edText(10)"), "50.000,00");
        user.click("chk(0)");
    });
    section(18, "LIQ_RDO_G", [&] {
        user.click("chk(0)");
        EXPECT_EQ(user.read("edText(17)"), "7.875,00");
        EXPECT_EQ(user.read("edText(19)"), "86.625,00");
        user.press("Alt+A");
        EXPECT_EQ(machine.notices.count(), 1); // the surcharge needs its interest
        user.keys("1");
    });
    EXPECT_EQ(machine.notices.count(), 1);
    user.click("cmd(0)");

    start();
    program->bouMain().Ejecutar("ABRIR_MENU_01");
    section(0, "DAT_IDEN_EMP_G", [&] {
        EXPECT_EQ(user.read("edText(0)"), "B24681355");
        EXPECT_EQ(user.read("edText(10)"), "ARDENIA");
    });
    section(1, "REG_FIS", [&] {
        EXPECT_EQ(user.read("chk(8)"), "1");
        EXPECT_EQ(user.read("chk(20)"), "1");
    });
    section(2, "DAT_IDEN_DEC_G", [&] {
        EXPECT_EQ(user.read("edText(1)"), "31/12/2003");
        EXPECT_EQ(user.read("edText(18)"), "ANE GARCIA");
        EXPECT_EQ(user.read("edText(21)"), "04/05/1999");
    });
    section(18, "LIQ_RDO_G", [&] {
        EXPECT_EQ(user.read("chk(0)"), "1");
        EXPECT_EQ(user.read("edText(19)"), "86.626,00");
    });
    EXPECT_EQ(machine.notices.count(), 1);
}
