#include "platform/core/files.h"
#include "platform/core/textfile.h"
#include "tests/main/program.h"

namespace {

// The main program with the real programs that it starts. Nothing opens a document there.
class Programs : public test::MainProgram {
protected:
    void SetUp() override
    {
        qputenv("PATH", machine.path("").toLocal8Bit());
        qputenv("JV200_PDF", pdf.toLocal8Bit());
        MainProgram::SetUp();
    }
    void TearDown() override
    {
        qputenv("PATH", path);
        qunsetenv("JV200_PDF");
    }

    const QByteArray path = qgetenv("PATH");
    const QString pdf = machine.path("B24681355.pdf");
};

} // namespace

TEST_F(Programs, BringAReturnToTheAuthorityAndToTheRegistry)
{
    newReturn("200");
    completeReturn();

    const auto listOfDocuments = [&] {
        user.when("frmJustificantes", [&] { user.press("Return"); });
    };
    user.when("F_IMPRESORA", [&] {
        user.type("txt(0)", "getafe");
        user.click("Cmd(0)");
    });
    listOfDocuments();
    user.click("cmd(1)");
    EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
    EXPECT_GT(core::fileSize(pdf), 50000);

    user.when("F_IMPRESORA", [&] { user.click("Cmd(0)"); });
    user.when("frmMsgInformativo", [&] { user.press("Return"); });
    listOfDocuments();
    user.when("F_ARDENLINE", [&] { user.click("cmd(1)"); });
    user.click("cmd(2)");
    EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
    EXPECT_GT(core::fileSize(machine.path("data/jv200/INTERNET/B24681355.200")), 1000);

    user.when("frmRegMer", [&] {
        user.click("opbTipo(1)");
        user.press("Return");
        user.click("opbModelo(0)");
        user.press("Return, Return");
    });
    user.click("cmd(3)");
    const QString accounts = machine.path("data/jv200/R_MERCAN/B24681355.ASC");
    ASSERT_GE(machine.notices.count(), 1);
    EXPECT_TRUE(machine.notices.all()[0].text.endsWith(accounts))
        << machine.notices.all()[0].text.toStdString();
    EXPECT_EQ(core::readLines(accounts).size(), 228);
}
