#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/paths.h"
#include "platform/core/textfile.h"
#include "printing/helpers/printrun.h"
#include "tests/support/environment.h"
#include "tests/support/windows/recorded.h"

using namespace helpers;

namespace {

class PrintRunTest : public support::Test {
protected:
    PrintRunTest()
    {
        core::IniFile(parameters).write("Parametros", "FICHEROERRORES", errors);
        core::writeLines(errors, {"of an earlier run"});
        core::writeLines(messages, {"098|MEN|Bien|Ondo", "099|MEN|Mal|Gaizki", "504|MEN|No|Ez",
                                    "501|GRV|Vacío|Hutsik"});
    }
    // Code and type of each record, and what the run says in the last one.
    QString written()
    {
        QStringList result;
        QString last;
        for (const QString &line : core::readLines(errors)) {
            result += line.mid(28, 9).simplified();
            last = core::trimmed(line.sliced(38));
        }
        return result.join(u',') + u'|' + last;
    }

    const QString parameters = machine.path("run.ini");
    const QString errors = machine.path("errors.txt");
    const QString messages = machine.path("messages.txt");
};

} // namespace

TEST_F(PrintRunTest, TellsItsEndInTheLastRecord)
{
    const struct {
        const char *idioma;
        std::function<void(PrintRun &)> work;
        QString expected;
    } cases[] = {
        {"C",
         [](PrintRun &run) {
             run.end(PrintRun::End::Good, {1, "R1"});
         },
         "098 MEN|Bien: Ref. R1"},
        {"EUS", [](PrintRun &run) { run.end(PrintRun::End::Cancelled); }, "504 MEN|Ez"},
        {"C",
         [](PrintRun &run) {
             run.ColeccionarError("501", "GRV");
             run.end(PrintRun::End::Failed, {1, "R1"});
         },
         "501 GRV,099 MEN|Mal: Ref. R1"},
        {"C", [](PrintRun &run) { run.end(PrintRun::End::Failed); }, "097 GRAVE,099 MEN|Mal"},
        {"C", [](PrintRun &) {},
         "097 GRAVE|El programa de impresión se ha detenido antes de acabar."},
        {"C", [](PrintRun &run) { run.ColeccionarError("501", "GRV"); }, "501 GRV|Vacío"},
    };
    for (const auto &[idioma, work, expected] : cases) {
        {
            PrintRun run("KVA");
            ASSERT_TRUE(run.open(parameters));
            EXPECT_FALSE(core::fileExists(errors));
            ASSERT_TRUE(run.booCargarMensajes(messages));
            run.strIdioma(idioma);
            work(run);
        }
        EXPECT_EQ(written(), expected);
        EXPECT_EQ(core::readLines(core::joinPath(core::settingsFolder(), "KVAERR.TXT")),
                  core::readLines(errors));
    }
    EXPECT_TRUE(core::fileExists(core::joinPath(core::settingsFolder(), "KVAPAR.TXT")));
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(PrintRunTest, LeavesNothingThatNobodyWanted)
{
    core::IniFile(parameters).write("Parametros", "COPIADEBUG", "N");
    {
        PrintRun run("KVA");
        ASSERT_TRUE(run.open(parameters));
        run.giveUp();
    }
    EXPECT_FALSE(core::fileExists(errors));
    EXPECT_FALSE(core::fileExists(core::joinPath(core::settingsFolder(), "KVAPAR.TXT")));
}

// Who replaces one file is asked before one beside it is replaced too.
TEST_F(PrintRunTest, NumbersTheFilesOfFurtherDocuments)
{
    core::createFile(machine.path("copia-2.pdf"));
    support::AnsweredFileDialogs dialogs;
    const windows::FileDialogsScope asked(dialogs);
    dialogs.answer = machine.path("copia.pdf");
    const char *const further[] = {"copia-3.pdf", "copia-3.pdf", "copia-2.pdf"};
    for (int time = 0; time < 3; ++time) {
        if (time > 0) // the first file was new before
            machine.notices.answer(time == 2 ? core::Answer::Yes : core::Answer::No);
        support::RecordedPrinters paper;
        const windows::PrintersScope scope(paper);
        RunPrinters run;
        run.open({.printer = "PDF"});
        run.open({.printer = "PDF"});
        ASSERT_EQ(paper.jobs.size(), 2u);
        EXPECT_EQ(paper.jobs[0].file, dialogs.answer);
        EXPECT_EQ(paper.jobs[1].file, machine.path(further[time]));
        EXPECT_EQ(machine.notices.count(), time);
        core::writeLines(*dialogs.answer, {});
    }
    EXPECT_EQ(dialogs.asked.back().folder, core::folderName(*dialogs.answer));
}

// A chosen printer that has gone is told. A name out of a file is the desktop's own then.
TEST_F(PrintRunTest, PrintsOnThePrinterThatWasMeantOrOnNone)
{
    const struct {
        const char *chosen, *printer, *taken;
    } cases[] = {{"S", " hp ", "HP"},
                 {"S", "", "HP"},
                 {"S", "Pasillo", nullptr},
                 {"", "Pasillo", "HP"},
                 {"", "PDF", "PDF"}};
    for (const auto &[chosen, printer, taken] : cases) {
        SCOPED_TRACE(printer);
        support::RecordedPrinters paper;
        const windows::PrintersScope scope(paper);
        core::IniFile(parameters).write("Parametros", "IMPRESORAELEGIDA", chosen);
        PrintRun run("KVA");
        ASSERT_TRUE(run.open(parameters));
        run.impresoras.file(machine.path("copia.pdf"));
        const windows::PrintJob job{.printer = printer};
        if (!taken) {
            EXPECT_THROW(run.impresoras.prepare(job), core::Error);
            continue;
        }
        EXPECT_TRUE(run.impresoras.prepare(job));
        run.impresoras.open(job);
        EXPECT_EQ(paper.jobs.at(0).printer, taken);
    }
}

TEST_F(PrintRunTest, AsksOnceForThePrinters)
{
    class Slow : public support::RecordedPrinters {
    public:
        QStringList names() const override { return ++asked, RecordedPrinters::names(); }
        QString preset() const override { return ++asked, RecordedPrinters::preset(); }
        mutable int asked = 0;
    };
    for (const char *printer : {"HP", ""}) {
        Slow machines;
        const windows::PrintersScope scope(machines);
        RunPrinters run;
        for (int copy = 0; copy < 3; ++copy) {
            run.prepare({.printer = printer});
            run.open({.printer = printer});
            EXPECT_EQ(run.names().size(), 2);
        }
        EXPECT_EQ(machines.asked, QString(printer).isEmpty() ? 2 : 1);
    }
}

TEST_F(PrintRunTest, APrinterNamedPdfDoesNotTakeThePlaceOfTheFile)
{
    struct Virtual : support::RecordedPrinters {
        QStringList names() const override { return {"pdf", "PDF"}; }
    } machines;
    const windows::PrintersScope scope(machines);
    RunPrinters run;
    run.file(machine.path("copia.pdf"));
    run.open({.printer = "PDF"});
    EXPECT_EQ(machines.jobs.at(0).file, machine.path("copia.pdf"));
}

TEST_F(PrintRunTest, CopiesThatItDidNotPrintAgainMayGo)
{
    windows::Printers machines;
    const windows::PrintersScope onPaper(machines);
    support::AnsweredFileDialogs dialogs;
    const windows::FileDialogsScope asked(dialogs);
    dialogs.answer = machine.path("copia.pdf");
    const auto print = [&](int documents) {
        for (const QString &file : core::listFiles(machine.path(""), "*.pdf"))
            core::fileTime(machine.path(file), core::fileTime(machine.path(file)).addSecs(-60));
        RunPrinters run;
        for (int document = 1; document <= documents; ++document) {
            const auto printer = run.open({.printer = "PDF"});
            printer->line("24.000,00", {});
            printer->endDocument();
        }
        run.end();
        return core::listFiles(machine.path(""), "*.pdf");
    };
    const QStringList all = {"copia-2.pdf", "copia-3.pdf", "copia.pdf"};
    EXPECT_EQ(print(3), all);
    EXPECT_EQ(machine.notices.count(), 0);

    machine.notices.answer(core::Answer::Yes); // replaces the second one
    machine.notices.answer(core::Answer::No);
    EXPECT_EQ(print(2), all);
    EXPECT_TRUE(machine.notices.last().text.contains("copia-3.pdf"));
    EXPECT_FALSE(machine.notices.last().text.contains("copia-2.pdf"));

    // The one that was kept stays without another question.
    machine.notices.answer(core::Answer::Yes);
    EXPECT_EQ(print(1), QStringList({"copia-3.pdf", "copia.pdf"}));
    EXPECT_EQ(machine.notices.count(), 3);
}
