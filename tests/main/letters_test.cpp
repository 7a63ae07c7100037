#include "platform/core/database.h"
#include "platform/core/paths.h"
#include "tests/main/program.h"
#include "tests/support/windows/recorded.h"

#include <QFileInfo>

#include <algorithm>

namespace {

class Letters : public test::MainProgram {
protected:
    void newCompany()
    {
        newReturn("200");
        completeIdentification();
    }
    // The text of a window as a photograph, if they are wanted.
    void picture(const QString &name) const
    {
        if (const QString folder = qEnvironmentVariable("PICTURES"); !folder.isEmpty())
            user.picture(folder + "/letter-" + name + ".png");
    }
    // In the window of a letter: opens a section, types into its fields and accepts.
    void section(const char *button, const QString &window,
                 const std::vector<std::pair<const char *, QString>> &fields)
    {
        user.when(window, [&] {
            picture(window);
            for (const auto &[field, text] : fields)
                user.type(field, text);
            user.click("cmd(0)");
        });
        user.click(button);
    }
    void write(const char *button, const QStringList &lines)
    {
        user.when("F_ALEG_DOCU", [&] {
            user.form().control("txtMemo").value(lines.join("\r\n"));
            picture("F_ALEG_DOCU");
            user.click("cmd(0)");
        });
        user.click(button);
    }
    void print(const char *button, const QString &date = {}, int copies = 1)
    {
        user.when("F_IMPRESORA", [&] {
            user.type("txt(0)", "Getafe");
            if (!date.isEmpty())
                user.type("txt(3)", date);
            user.type("txt(1)", QString::number(copies));
            picture("F_IMPRESORA");
            user.click("Cmd(0)");
        });
        user.click(button);
    }
    // The forms on paper, by their codes.
    QStringList forms() const
    {
        QStringList result;
        for (const auto &drawn : printers.drawn)
            if (drawn.picture && drawn.text.endsWith("SVG", Qt::CaseInsensitive))
                result += QFileInfo(drawn.text).baseName();
        return result;
    }
    QStringList texts(int page = 0) const
    {
        QStringList result;
        for (const auto &drawn : printers.drawn)
            if (!drawn.picture && (page == 0 || drawn.page == page))
                result += drawn.text.trimmed();
        return result;
    }

    support::RecordedPrinters printers;
    windows::PrintersScope scope{printers};
};

QStringList numbered(const QString &text, int count)
{
    QStringList lines;
    for (int i = 1; i <= count; ++i)
        lines += text + ' ' + QString::number(i);
    return lines;
}

} // namespace

TEST_F(Letters, ARequirementIsAnsweredFromTheReturn)
{
    newCompany();
    user.when("F_REQUER", [&] {
        EXPECT_FALSE(user.canUse(user.form().control("cmd", 1)));
        section("cmd(0)", "F_CAB_REQ", {{"edText(2)", "RQ-117"}});
        section("cmd(1)", "F_PERSONAS", {});
        write("cmd(2)", numbered("Motivo", 20));
        write("cmd(3)", numbered("Documento", 5));
        picture("F_REQUER");
        print("cmd(4)", "15032004", 2);
        user.click("cmd(5)");
    });
    user.press("Alt+T, C");
    EXPECT_EQ(forms(), (QStringList{"20001", "20005", "20001", "20005"}));
    for (const QString &text : texts())
        std::cerr << text.toStdString() << "\n";
    for (const auto &n : machine.notices.all())
        std::cerr << n.text.toStdString() << "\n";
}
