#include "platform/windows/files.h"
#include "platform/windows/printer.h"
#include "platform/windows/progress.h"
#include "tests/support/environment.h"
#include "tests/support/windows/user.h"

#include <QProcess>
#include <QRegularExpression>

using namespace windows;

namespace {

class PrinterTest : public support::Test {
protected:
    QString read(const QString &file, const QString &tool = "pdftotext")
    {
        QProcess process;
        process.start(tool,
                      tool == "pdftotext" ? QStringList{"-layout", file, "-"} : QStringList{file});
        process.waitForFinished();
        return process.readAllStandardOutput();
    }
};

} // namespace

TEST_F(PrinterTest, LinesGoOnAsManyPagesAsTheyNeed)
{
    const QString file = machine.path("lista.pdf");
    const auto printer = printers().open({.title = "Relación", .file = file});
    for (int line = 1; line <= 150; ++line)
        printer->line(QString("%1. Compañía Ñ").arg(line), {.points = 10, .bold = line == 1});
    printer->endPage();
    printer->line(QString(200, 'x') + "fin");
    EXPECT_TRUE(printer->endDocument());

    const QString text = read(file);
    EXPECT_TRUE(text.contains("150. Compañía Ñ"));
    EXPECT_TRUE(text.contains("xfin")) << "cut at the right";
    EXPECT_TRUE(read(file, "pdfinfo").contains(QRegularExpression("Pages: +4")))
        << text.toStdString();
}

TEST_F(PrinterTest, AFailureIsToldAndLeavesNoFile)
{
    const auto printer = printers().open({.file = machine.path("no/hay.pdf")});
    printer->line("uno");
    EXPECT_FALSE(printer->endDocument());
    EXPECT_EQ(printers().names().last(), "PDF");
}

TEST_F(PrinterTest, ProgressWaitsBeforeItAppears)
{
    support::User user;
    Progress patient(std::chrono::hours(1));
    patient.value(10);
    EXPECT_THROW(user.form(), core::Error);

    Progress progress(std::chrono::milliseconds(0));
    progress.cancellable("¿Cancelar?");
    progress.message("Uno");
    EXPECT_EQ(user.form().name(), "Progress");
    user.click("cancel");
    machine.notices.answer(core::Answer::Yes);
    while (!progress.cancelled())
        progress.value(progress.value() + 1);
    EXPECT_EQ(machine.notices.last().text, "¿Cancelar?");
}
