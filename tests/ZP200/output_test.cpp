#include "data/compiler/compiler.h"
#include "general/clsCompresorZip.h"
#include "platform/core/bytefile.h"
#include "platform/core/codepage.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"
#include "printing/helpers/compression.h"
#include "tests/ZP200/run.h"
#include "tests/support/windows/user.h"

#include <QElapsedTimer>
#include <QImage>
#include <QProcess>
#include <QThread>

#include <ZXing/ReadBarcode.h>

namespace {

class Output : public RunTest {
protected:
    // Filing asks for an account, to pay from as well.
    static DataFile withAccount()
    {
        return ordinaryReturn()
            .change("A01", "CPD_ENTIDAD=1234")
            .change("A01", "CPD_SUCURSAL=5678")
            .change("A01", "CPD_DC=01")
            .change("A01", "CPD_CUENTA=0123456789");
    }
    // What a reader finds on the last sheet of a copy.
    QString scanned(const QString &pdf)
    {
        const QString picture = machine.path("sheet");
        QProcess::execute("pdftoppm", {"-r", "200", "-gray", "-singlefile", "-png", "-f",
                                       QString::number(pages(pdf)), pdf, picture});
        const QImage image = QImage(picture + ".png").convertToFormat(QImage::Format_Grayscale8);
        std::map<int, QByteArray> inOrder;
        for (const auto &block :
             ZXing::ReadBarcodes({image.constBits(), image.width(), image.height(),
                                  ZXing::ImageFormat::Lum, static_cast<int>(image.bytesPerLine())}))
            if (block.format() == ZXing::BarcodeFormat::PDF417)
                inOrder[block.sequenceIndex()] =
                    QByteArray(reinterpret_cast<const char *>(block.bytes().data()),
                               static_cast<qsizetype>(block.bytes().size()));
        QByteArray joined;
        for (const auto &[index, bytes] : inOrder)
            joined += bytes;
        return core::fromAnsi(helpers::expand(joined));
    }
    int pages(const QString &pdf)
    {
        QProcess info;
        info.start("pdfinfo", {pdf});
        info.waitForFinished();
        for (const QString &line : core::linesOf(QString::fromUtf8(info.readAllStandardOutput())))
            if (line.startsWith("Pages:"))
                return line.sliced(6).trimmed().toInt();
        return 0;
    }
    bool printed(const QString &text) const
    {
        return std::ranges::any_of(paper.drawn,
                                   [&](const auto &drawn) { return drawn.text.contains(text); });
    }
    QString barCodeData() const
    {
        return core::fromAnsi(
            core::ByteFile(core::joinPath(core::settingsFolder(), "KVAPDF.TXT")).readAll());
    }
    // The filing file: its elements by name.
    QString element(const QString &name) const
    {
        for (const QString &line : filing)
            for (const QString &begin : {'<' + name + '>', "ID='" + name + "' IMP='S' PRC='S'>"})
                if (const qsizetype at = line.indexOf(begin); at >= 0)
                    return line.sliced(at + begin.size()).section(u'<', 0, 0);
        return "?";
    }
    void open(const QString &file)
    {
        general::clsCompresorZip zip;
        core::createFolder(machine.path("open"));
        ASSERT_TRUE(zip.booDescomprimir(file, machine.path("open")));
        filing = core::readLines(zip.strArchivo(1));
    }

    QStringList filing;
};

} // namespace

// A machine reads the figures of a printed return.
TEST_F(Output, BearsItsDataInTheBarCode)
{
    const QString pdf = machine.path("copy.pdf");
    windows::Printers machines;
    const windows::PrintersScope onPaper(machines);
    qputenv("JV200_PDF", pdf.toUtf8());
    const QStringList faults = run(ordinaryReturn(), {"IMPRESORA=PDF", "COPIASINTERESADO=0"});
    qunsetenv("JV200_PDF");
    ASSERT_EQ(faults, QStringList());
    const QString data = scanned(pdf);
    EXPECT_EQ(data, barCodeData());
    const QStringList records = core::linesOf(data);
    EXPECT_TRUE(records.first().contains("*&+00002400000#")) << records.first().toStdString();
    for (const char *box : {"*@+0480#*@+00000002400000#", "*@+0272#*@+00000027000000#",
                            "*@+0022#*@+00000001#", "*@+0014#*@+00001842#"})
        EXPECT_TRUE(data.contains(box)) << box;
    EXPECT_FALSE(data.contains("\r\nSA"));
}

// The ships of the manual, in a suite that was built with them.
TEST_F(Output, BearsTheRowsOfANewList)
{
    QString ships;
    for (const QString &example :
         core::readLines(SHEETS_FOLDER "/README.md", core::Encoding::Utf8).join('\n').split("```"))
        if (example.startsWith("\n# data/pages/REL_BARCOS.txt"))
            ships = example;
    data::Compiler compiler;
    compiler.readFolder(SHEETS_FOLDER);
    compiler.readText("README.md", ships);
    machine.installIn("installed");
    const QString forms = core::joinPath(core::programFolder(), "MODIMP/");
    ASSERT_TRUE(compiler.write(core::programFolder()))
        << compiler.faults().join('\n').toStdString();
    core::writeLines(forms + "_TAB/F_ENT_200.TXT", compiler.formats());
    core::writeLines(forms + "_TAB/F_PDF_200.TXT", compiler.codes());
    for (const char *file : {"_TAB/F_LOG_200.TXT", "_TAB/PAR_ENTRADA_200.TXT", "_PRN/JUSTIF.TXT"})
        core::copyFile(PROGRAM_FOLDER "/MODIMP/" + QString(file), forms + file);

    const QString ship = QString("NORA").leftJustified(40) + QString("KORBEL").leftJustified(30);
    EXPECT_EQ(run(ordinaryReturn()
                      .line("A113" + ship + "+00000000150050")
                      .line("A113" + ship + "-00000000000005")),
              QStringList());
    EXPECT_EQ(core::linesOf(barCodeData()).filter("NORA"),
              (QStringList{"S11B246813553" + ship + "*@+00000000150050#",
                           "S11B246813553" + ship + "*@-00000000000005#"}));
}

TEST_F(Output, FilesAReturn)
{
    const struct {
        DataFile data;
        QString form, total, result, payment;
    } cases[] = {{withAccount(), "200", "24.000,00", "3", "2"},
                 {simplifiedReturn(), "201", "-600,00", "4", "2"}};
    for (const auto &[data, form, total, result, payment] : cases) {
        const QString target = machine.path("B24681355." + form);
        paper.drawn.clear();
        ASSERT_EQ(run(DataFile(data).add("A03EP", {"PARTIDA=2004", "EPIGRAFE=1999"}),
                      {"FICHEROINTERNET=" + target}),
                  QStringList());
        open(target);
        EXPECT_EQ(element("EPI_OTRA_3"), form == "200" ? "1999" : "?");
        EXPECT_EQ(element("NIF_ENT"), "B24681355");
        EXPECT_EQ(element("IMPORTETOTAL"), total);
        EXPECT_EQ(element("RDO"), result);
        EXPECT_EQ(element("FP"), payment);
        EXPECT_EQ(element("PEQ_EMP"), "X");
        EXPECT_EQ(element("ELEMS_ENT"), "3 B");
        QStringList records;
        for (const QString &line : filing)
            if (line.startsWith("<SUBREG"))
                records += line.section(u'>', 1).section("</SUBREG", 0, 0);
        EXPECT_FALSE(records.contains(QString()));
        EXPECT_EQ(records.join("\r\n") + "\r\n", barCodeData());
        EXPECT_EQ(paper.drawn.back().page, 1) << "the information sheet alone";
        EXPECT_TRUE(printed(core::groupDigits(QString::number(core::fileSize(target)))));
        core::deleteFile(target);
    }
}

TEST_F(Output, SavesTheInformationSheetBesideTheFileWithoutAQuestion)
{
    windows::Printers machines;
    const windows::PrintersScope onPaper(machines);
    support::AnsweredFileDialogs dialogs;
    const windows::FileDialogsScope answered(dialogs);
    core::createFolder(machine.path("INTERNET"));
    ASSERT_EQ(run(withAccount(),
                  {"IMPRESORA=PDF", "FICHEROINTERNET=" + machine.path("INTERNET/B24681355.200")}),
              QStringList());
    EXPECT_TRUE(dialogs.asked.empty());
    EXPECT_EQ(core::listFiles(machine.path("INTERNET")),
              QStringList({"B24681355.200", "B24681355.200.pdf"}));
    EXPECT_EQ(pages(machine.path("INTERNET/B24681355.200.pdf")), 1);

    // Printed on paper, it leaves the older one beside the new file.
    const windows::PrintersScope recorded(paper);
    // On another form before, and by an older program.
    for (const char *name : {"B24681355.201", "B24681355.201.pdf", "B24681355.pdf"})
        core::createFile(machine.path(QString("INTERNET/") + name));
    machine.notices.answer(core::Answer::Yes);
    ASSERT_EQ(run(withAccount(),
                  {"IMPRESORA=HP", "FICHEROINTERNET=" + machine.path("INTERNET/B24681355.200")}),
              QStringList());
    EXPECT_EQ(core::listFiles(machine.path("INTERNET")), QStringList("B24681355.200"));
}

TEST_F(Output, TellsThatTheChosenPrinterHasGone)
{
    const QString folder = machine.path("INTERNET");
    core::createFolder(folder);
    for (const QString &file : {QString(), core::joinPath(folder, "B24681355.200")}) {
        EXPECT_EQ(run(withAccount(),
                      {"IMPRESORA=Pasillo", "IMPRESORAELEGIDA=S", "FICHEROINTERNET=" + file}),
                  QStringList("097"));
        EXPECT_TRUE(text("097").contains("Pasillo")) << text("097").toStdString();
        EXPECT_TRUE(paper.jobs.empty());
        EXPECT_EQ(core::listFiles(folder), QStringList());
    }
}

TEST_F(Output, KeepsTheFileBeforeWhenTheUserCancels)
{
    // Slow enough for the window with the button to appear.
    class SlowPrinters : public support::RecordedPrinters {
    public:
        std::unique_ptr<windows::Printer> open(const windows::PrintJob &job) override
        {
            QElapsedTimer begun;
            for (begun.start(); begun.elapsed() < 300;)
                QThread::yieldCurrentThread();
            return RecordedPrinters::open(job);
        }
    } printers;
    const windows::PrintersScope slow(printers);
    const QString before = machine.path("B24681355.200");
    core::writeLines(before, {"before"});
    support::User user;
    user.when("Progress", [&] { user.click("cancel"); });
    machine.notices.answer(core::Answer::Yes);
    run(withAccount(), {"FICHEROINTERNET=" + before});
    EXPECT_EQ(end(), "504");
    EXPECT_EQ(core::readLines(before), QStringList("before"));
    EXPECT_EQ(core::listFiles(machine.path(""), "*.part"), QStringList());
}

TEST_F(Output, LeavesNoFileThatCannotBeFiled)
{
    // One from before stays as it was when the information sheet cannot be printed.
    const QString before = machine.path("B24681355.200");
    core::writeLines(before, {"before"});
    paper.paper.fails = true;
    EXPECT_EQ(run(withAccount(), {"FICHEROINTERNET=" + before}), QStringList("097"));
    EXPECT_EQ(core::readLines(before), QStringList("before"));
    EXPECT_EQ(core::listFiles(machine.path(""), "*.part"), QStringList());
    core::deleteFile(before);
    paper.paper.fails = false;

    // So does its sheet when the new file cannot take its place.
    core::createFolder(machine.path("taken/B24681355.200"));
    core::createFile(machine.path("taken/B24681355.200.pdf"));
    EXPECT_EQ(run(withAccount(), {"FICHEROINTERNET=" + machine.path("taken/B24681355.200")}),
              QStringList("097"));
    EXPECT_EQ(machine.notices.count(), 0); // nobody asks whether it may go
    paper.drawn.clear();

    // An installation without a key for the seal.
    core::createFolder(machine.path("tree"));
    ASSERT_TRUE(QFile::link(PROGRAM_FOLDER "/MODIMP", machine.path("tree/MODIMP")));
    const struct {
        QString target;
        bool sealed;
        QStringList codes;
        QString reason;
    } cases[] = {{"B24681355.201", true, {"505"}, ""},
                 {"missing/B24681355.200", true, {"097", "221"}, "fichero: No se ha podido copiar"},
                 {"B24681355.200", false, {"097", "221"}, "MD5: Falta la clave"}};
    for (const auto &[name, sealed, codes, reason] : cases) {
        if (!sealed)
            machine.installIn("tree");
        const QString target = machine.path(name);
        EXPECT_EQ(run(withAccount(), {"FICHEROINTERNET=" + target}), codes);
        EXPECT_TRUE(text("097").contains(reason)) << text("097").toStdString();
        EXPECT_FALSE(core::fileExists(target));
        EXPECT_TRUE(paper.drawn.empty());
    }
}

TEST_F(Output, TellsWhichDocumentsBelongToIt)
{
    const QString list = machine.path("Documentos.txt");
    DataFile file = ordinaryReturn();
    EXPECT_EQ(run(file, {"FICHEROSALIDA=" + list}), QStringList());
    EXPECT_EQ(core::readLines(list),
              QStringList("Certificados de las retenciones e ingresos a cuenta"));
    EXPECT_TRUE(printed("CERTIFICADOS DE LAS RETENCIONES E INGRESOS A CUENTA") ||
                printed("Certificados de las retenciones e ingresos a cuenta"));
    file.change("A01", "IDIOMA=E")
        .remove("A03IM0471")
        .amount(589, -100)
        .amount(1191, 1)
        .amount(640, 721214);
    EXPECT_EQ(run(file, {"FICHEROSALIDA=" + list}), QStringList());
    EXPECT_EQ(core::readLines(list), QStringList({"PREVER programaren kenkariaren ziurtagiria",
                                                  "Ikerketa- eta garapen-jardueren txostena",
                                                  "Bi ekitaldietako langile finkoen zerrenda"}));
}

TEST_F(Output, AddsUpTheListsOfDeductions)
{
    DataFile file = ordinaryReturn();
    const auto deduction = [&](int year, const char *code, int cents) {
        const QString amount = QString::number(cents);
        file.add("A102", {QString("EJ_ORIGEN=%1").arg(year), "NORMATIVA=F",
                          QString("CONCEPTO=") + code, "ULTIMO_ANYO=2010", "IM_INICIAL=" + amount,
                          "IM_APLICADO=0", "IM_PENDIENTE=" + amount});
    };
    deduction(2001, "DF01", 100000);
    deduction(2002, "DF01", 25050);
    deduction(2003, "DF01", 10000);
    EXPECT_EQ(run(file), QStringList());
    EXPECT_TRUE(printed("1.350,50"));
    EXPECT_TRUE(barCodeData().contains("*@+000000000135050#"));

    file.add("A104", {"EJ_ORIGEN=2002", "NORMATIVA=F", "CONCEPTO=CF01", "PORCENTAJE=45000",
                      "ULTIMO_ANYO=2007", "IM_INICIAL=100", "IM_APLICADO=0", "IM_PENDIENTE=100"});
    EXPECT_EQ(run(file), QStringList());
    EXPECT_TRUE(printed("45,000"));
    EXPECT_TRUE(barCodeData().contains("CF01*@+00000000045000#"));
}

TEST_F(Output, HasARecordForShips)
{
    DataFile file = ordinaryReturn();
    file.add("A03N0", {"PARTIDA=2029", "SIGNO=+", "VALOR=365"});
    file.add("A03N3", {"PARTIDA=5903", "SIGNO=+", "PENTERA=2", "SEPARADOR=.", "PDECIMAL=500"});
    EXPECT_EQ(run(file), QStringList());
    EXPECT_TRUE(barCodeData().contains("*@+5903#*@+00002500#")) << "always three decimals";
    EXPECT_FALSE(core::linesOf(barCodeData()).last().startsWith("SA"));
    file.add("A03MR", {"PARTIDA=1886", "MARCA=X"});
    EXPECT_EQ(run(file), QStringList());
    const QString last = core::linesOf(barCodeData()).last();
    EXPECT_TRUE(last.startsWith("SA") && last.contains("*&+000000365#")) << last.toStdString();
}

// The forms can be handed in all the same.
TEST_F(Output, DoesWithoutABarCodeWhenTheDataAreTooMany)
{
    DataFile file = ordinaryReturn();
    for (quint32 i = 1; i < 600; ++i) {
        const quint32 noise = i * 2654435761U;
        file.add("A042B1", {"NIF=B24681355", "FJ=J",
                            QString("NOMBRE_RS=%1%2").arg(noise, 0, 36).arg(noise * noise, 0, 36),
                            "COD_PROV=53", "SIGNO=+", QString("IMPORTE=%1").arg(noise),
                            "PARTICIPACION=001.000"});
    }
    EXPECT_EQ(run(file), QStringList({"526", "527", "528", "529"}));
    EXPECT_EQ(end(), "098");
    EXPECT_TRUE(printed("270.000,00"));
    EXPECT_EQ(run(file, {"OPCIONES=4"}), QStringList()) << "loose sheets never have one";
}
