#include "platform/core/steps.h"
#include "platform/core/textfile.h"
#include "platform/windows/clsImpresionPA.h"
#include "platform/windows/files.h"
#include "platform/windows/inside.h"
#include "platform/windows/messagebox.h"
#include "platform/windows/progress.h"
#include "tests/support/environment.h"
#include "tests/support/windows/recorded.h"
#include "tests/support/windows/user.h"

#include <QApplication>
#include <QImage>
#include <QProcess>
#include <QRegularExpression>
#include <QScreen>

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

// The names of the windows that were painted.
class Painted : public QObject {
public:
    Painted() { qApp->installEventFilter(this); }
    QStringList windows;

protected:
    bool eventFilter(QObject *object, QEvent *event) override
    {
        if (event->type() == QEvent::Paint)
            if (const auto *widget = qobject_cast<QWidget *>(object))
                windows.append(widget->window()->objectName());
        return false;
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

// Those who print a list count its lines, whatever fonts are installed.
TEST_F(PrinterTest, APageHasRoomForTheLinesOfAList)
{
    for (const auto &[lying, points, columns, rows] :
         {std::tuple(false, 8., 110, 75), {true, 7., 200, 60}}) {
        const QString file = machine.path("lista.pdf");
        const auto printer = printers().open({.file = file, .landscape = lying});
        for (int page = 1; page <= 2; ++page) {
            for (int heading = 1; heading <= 4; ++heading)
                printer->line(QString(columns, '-'), {.points = points, .bold = true});
            for (int row = 1; row <= rows; ++row)
                printer->line(QString::number(row), {.points = points});
            printer->endPage();
        }
        EXPECT_TRUE(printer->endDocument());
        EXPECT_TRUE(read(file, "pdfinfo").contains(QRegularExpression("Pages: +2")));
    }
}

TEST_F(PrinterTest, TextsAndPicturesStandWhereTheyShould)
{
    const QString drawing = machine.path("marco.svg");
    core::writeLines(drawing, {"<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 11906 16838'>"
                               "<rect x='2000' y='3000' width='400' height='200'/></svg>"});
    const QString file = machine.path("lugares.pdf");
    const auto printer = printers().open({.file = file});
    EXPECT_EQ(printer->font("COURIER NEW", 8), "COURIER NEW");
    EXPECT_NEAR(printer->size("[[").x, 2 * 96, 0.5);
    EXPECT_NEAR(printer->size("[").y, 181, 0.5);
    printer->endPage();
    EXPECT_TRUE(printer->picture({0, 0}, drawing));
    EXPECT_TRUE(printer->text({1440, 2880}, "uno"));
    printer->endPage();
    printer->endPage();
    printer->landscape(true);
    EXPECT_TRUE(printer->text({15000, 100}, "dos"));
    printer->landscape(false); // of the next page
    EXPECT_FALSE(printer->picture({0, 0}, machine.path("falta.bmp")));
    printer->endPage();
    EXPECT_TRUE(printer->text({100, 16000}, "tres"));
    EXPECT_TRUE(printer->text({1440, 12000}, "estrecho", 400));
    printer->endPage();
    ASSERT_TRUE(printer->endDocument());

    QProcess process;
    process.start("pdftotext", {"-bbox", file, "-"});
    process.waitForFinished();
    const QString places = process.readAllStandardOutput();
    QStringList pages;
    for (const auto &page : QRegularExpression("<page width=\"(\\d+)").globalMatch(places))
        pages += page.captured(1);
    EXPECT_EQ(pages, QStringList({"595", "842", "595"}));
    const auto left = [&](const QString &word) {
        return QRegularExpression("xMin=\"([0-9.]+)\"[^>]*>" + word).match(places).captured(1);
    };
    EXPECT_NEAR(left("uno").toDouble(), 72, 0.5);
    EXPECT_NEAR(left("dos").toDouble(), 750, 0.5);
    EXPECT_NEAR(left("tres").toDouble(), 5, 0.5);
    EXPECT_NEAR(left("estrecho").toDouble(), 72, 0.5);
    const auto right = QRegularExpression("xMax=\"([0-9.]+)\"[^>]*>estrecho").match(places);
    EXPECT_NEAR(right.captured(1).toDouble(), 92, 0.5);

    process.start("pdftoppm", {"-r", "144", "-f", "1", "-l", "1", "-png", file, machine.path("p")});
    process.waitForFinished();
    const QImage image(machine.path("p-1.png"));
    EXPECT_EQ(qGray(image.pixel(204, 304)), 0);
    EXPECT_EQ(qGray(image.pixel(236, 316)), 0);
    EXPECT_EQ(qGray(image.pixel(196, 304)), 255);
    EXPECT_EQ(qGray(image.pixel(244, 324)), 255);
}

TEST_F(PrinterTest, AFailureIsToldAndLeavesNoFile)
{
    for (const auto &[file, reason] : {std::pair(machine.path("no/hay.pdf"), "No se encuentra"),
                                       {QString("/dev/full"), "No queda espacio"}}) {
        const auto printer = printers().open({.file = file});
        printer->line("uno");
        core::Steps steps({}, core::Steps::Box::None);
        EXPECT_FALSE(steps.met([&] { return printer->endDocument(); }));
        ASSERT_TRUE(steps.error()) << file.toStdString();
        EXPECT_TRUE(steps.error()->description().startsWith(reason));
    }
    EXPECT_EQ(printers().names().last(), "PDF");

    const auto gone = printers().open({.printer = "HP"});
    gone->line("uno");
    core::Steps steps({}, core::Steps::Box::None);
    EXPECT_FALSE(steps.met([&] { return gone->endDocument(); }));
    ASSERT_TRUE(steps.error());
    EXPECT_TRUE(steps.error()->description().startsWith("La impresora 'HP' no ha aceptado"));
}

TEST_F(PrinterTest, CollectedLinesArePrintedAsOftenAsAskedFor)
{
    support::RecordedPrinters recorded;
    const PrintersScope scope(recorded);
    clsImpresionPA impresion;
    impresion.voidImprimirLinea("lost: no document was begun");
    for (const char *linea : {"uno", "dos", "tres"})
        impresion.AddItem(linea);
    impresion.intCopias(2);
    impresion.intCopias(-1);
    impresion.OrientacionHorizontal();
    EXPECT_TRUE(impresion.booImprimirBatch(" hp "));
    ASSERT_EQ(recorded.jobs.size(), 1u);
    EXPECT_EQ(recorded.jobs[0].printer, "HP");
    EXPECT_TRUE(recorded.jobs[0].landscape);
    EXPECT_EQ(recorded.paper.lines.size(), 6u);
    EXPECT_EQ(recorded.paper.pages, 2);

    impresion.ImpresionOnLine();
    EXPECT_TRUE(impresion.booIniciarImpresion("no hay"));
    EXPECT_EQ(recorded.jobs[1].printer, "");
    impresion.AddItem("cuatro");
    EXPECT_EQ(recorded.paper.lines.back().text, "cuatro");
    recorded.paper.fails = true;
    EXPECT_FALSE(impresion.voidFinalizarImpresion());
    EXPECT_EQ(machine.notices.count(), 1);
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
    progress.overall("Dos");
    const QWidget &cancel = *Inside::widget(user.form().control("cancel"));
    const QPoint middle = cancel.screen()->availableGeometry().center();
    EXPECT_LT((cancel.window()->geometry().center() - middle).manhattanLength(), 50);
    EXPECT_EQ(cancel.visibleRegion().boundingRect(), cancel.rect());
    user.click("cancel");
    machine.notices.answer(core::Answer::Yes);
    while (!progress.cancelled())
        progress.value(progress.value() + 1);
    EXPECT_EQ(machine.notices.last().text, "¿Cancelar?");

    user.when("MessageBox", [&] { // is not covered by the progress
        EXPECT_FALSE(cancel.isVisible());
        user.press("Escape");
    });
    MessageBoxes("Prueba").show({{}, "¿Sustituir?"});
    EXPECT_TRUE(cancel.isVisible());
}

// Its first word may be its last one for long.
TEST_F(PrinterTest, ProgressIsPaintedAtOnceAndWhatLiesBeneathBefore)
{
    Form beneath("BENEATH", Form::Kind::Dialog);
    auto &label = beneath.area().add<Label>("label");
    beneath.show();
    beneath.repaint();

    Painted painted;
    label.caption("Otro");
    Progress progress(std::chrono::milliseconds(0));
    EXPECT_TRUE(painted.windows.contains("BENEATH"));
    EXPECT_FALSE(painted.windows.contains("Progress"));
    progress.message("Uno");
    EXPECT_TRUE(painted.windows.contains("Progress"));
}
