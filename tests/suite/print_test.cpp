/*
 * Sends returns through the print module and inspects what would reach the paper. dataFile fills
 * in a return and has the program write its data file, which a test may alter as lines of text.
 * print writes those lines and a parameter file, runs the module against recorded printers and
 * answers the codes from its error file. The other helpers read the recording, so they tell about
 * the latest run. The tests cover whole returns, loose sheets, long lists and faulty data.
 */
#include "ZP200/clsMain.h"
#include "main/filing/clsImpresion.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/paths.h"
#include "platform/core/textfile.h"
#include "tests/main/program.h"
#include "tests/support/windows/recorded.h"

#include <QFileInfo>
#include <QRegularExpression>

namespace {

// A return on its way through the print module.
class Printing : public test::MainProgram {
protected:
    // The data file of a return without faults.
    QStringList dataFile(const QString &form)
    {
        newReturn(form);
        completeReturn();
        // The list is emptied and its "none" box marked, so that it needs no continuation sheet.
        program->objControlMain().Decla()->objLista("REL_EST_LST")->Clear();
        answer({{"REL_EST_G", "MARCA", "1"}});
        // Place, date and language are set directly, as no print window is opened here to ask for
        // them.
        auto &printing = *program->objControlMain().Decla()->objRegistro("DATOS_IMPRESIÓN");
        const std::pair<const char *, const char *> items[] = {{"LOCALIDAD", "GETAFE"},
                                                               {"FEC_DIA", "5"},
                                                               {"FEC_MES", "Julio"},
                                                               {"FEC_AÑO", "2004"},
                                                               {"IDIOMA", "C"}};
        for (const auto &[item, value] : items)
            printing.strValor(item, value);
        return dataOfTheOpenReturn();
    }
    QStringList dataOfTheOpenReturn()
    {
        // Writes the return as it is now, so changes made after dataFile reach the paper through
        // this method.
        EXPECT_TRUE(program->objGesImpresion().booGenerarFicheroImpresion(
            data, *program->objControlMain().Decla()->regDeclaracion()));
        return core::readLines(data);
    }

    // Runs the module; answers the codes of its error file but for the first, then the type of the
    // worst.
    QString print(const QStringList &lines, const QString &sheets = {})
    {
        core::writeLines(data, lines);
        core::IniFile(parameters).change([&](core::IniContent &content) {
            const std::pair<const char *, QString> values[] = {
                {"FICHERODATOS", data},    {"FICHEROERRORES", errors},
                {"COPIASINTERESADO", "1"}, {"COPIASADMINISTRACION", "1"},
                {"OPCIONES", sheets},      {"IMPRESORA", "HP"},
                {"IDIOMA", "C"},           {"KVA", "S"}};
            for (const auto &[key, value] : values)
                content.set("Parametros", key, value);
        });
        // From here to the end of the method the module draws on the recorder.
        const windows::PrintersScope scope(printers);
        // Without this the sheets of an earlier run would be counted again.
        printers.drawn.clear();
        ZP200::clsMain().RealizarDeclaracion(parameters);
        QStringList codes;
        // The code takes three characters from position 28 of a line. The codes 094 and 000 are
        // left out.
        for (const QString &line : core::readLines(errors))
            if (const QString code = line.mid(28, 3); code != u"094" && code != u"000")
                codes += code;
        return codes.join(u' ');
    }

    // The sheets in their order, by the names of their drawings.
    QString sheets() const
    {
        QStringList result;
        // A sheet is known by its picture: the file name without its first three characters is
        // read as a number, so leading zeros vanish.
        for (const auto &drawn : printers.drawn)
            if (drawn.picture && drawn.text.endsWith("SVG", Qt::CaseInsensitive))
                result += QString::number(QFileInfo(drawn.text).baseName().mid(3).toInt());
        return result.join(u' ');
    }
    // The first record of the bar code.
    static QString firstRecord()
    {
        // An empty file gives an empty string here and no failed access.
        return core::readLines(core::joinPath(core::settingsFolder(), "KVAPDF.TXT")).value(0);
    }
    // How often a text stands on the paper.
    int count(const QString &text) const
    {
        // The whole text must match apart from spaces at its ends, so "1 842" is not found inside
        // a longer line.
        return static_cast<int>(std::ranges::count_if(printers.drawn, [&](const auto &drawn) {
            return !drawn.picture && drawn.text.trimmed() == text;
        }));
    }

    const QString data = machine.path("datos.txt");
    const QString parameters = machine.path("run.ini");
    const QString errors = machine.path("errors.txt");
    support::RecordedPrinters printers;
};

} // namespace

TEST_F(Printing, PutsBothReturnsOnPaper)
{
    // 098 is the answer of the runs that print, and 099 ends the answers of those that do not.
    EXPECT_EQ(print(dataFile("200")), "098");
    // Lists that are answered with "none" need no sheet.
    EXPECT_EQ(sheets(), "1 2 4 6 7 8 9 10 11 35 1 2 4 6 7 8 9 10 11");
    // The amount stands in cents after its sign: 00002400000 is 24.000,00.
    EXPECT_TRUE(firstRecord().contains("*&+00002400000#")) << firstRecord().toStdString();
    for (const char *text : {"1 842", "1 / 10", "9 / 9", "24.000,00", "270.000,00", "70.000,00",
                             "100.000,00", "30.000,00", "GETAFE,5 JULIO 2004",
                             "Ejemplar para la Administración", "Ejemplar para el interesado"})
        EXPECT_GT(count(text), 0) << text;
    EXPECT_EQ(count("0123456789"), 0) << "an account is for refunds";
    // The first return is closed before the next one is created.
    program->bouMain().booCerrarDeclaracion();

    // The lines are not needed yet, because the data file is written again once the partner is
    // added.
    dataFile("201");
    program->objControlMain()
        .Decla()
        ->objLista("SOCIOS_LST")
        ->objAddRegistro()
        ->strValor("NIF", "45127836L"); // of last year's return: the form has no place for it
    EXPECT_EQ(print(dataOfTheOpenReturn()), "098");
    // Seven sheets for either copy, and sheet 35 once, in the first of them.
    EXPECT_EQ(sheets(), "1 2 3 4 5 6 7 35 1 2 3 4 5 6 7");
    EXPECT_TRUE(firstRecord().contains("*&-00000060000#")) << firstRecord().toStdString();
    // Once in each of the two copies.
    EXPECT_EQ(count("0123456789"), 2);
    EXPECT_GT(count("-600,00"), 0);

    // Nothing to refund, no account.
    answer({{"LIQ_RDO_G", "RET_ING_FIN", "3000"}});
    // The result follows from the amount just entered, so it is calculated before the data file is
    // written again.
    program->objControlMain().booCalcular();
    EXPECT_EQ(print(dataOfTheOpenReturn()), "098");
    EXPECT_EQ(count("-600,00"), 0);
    EXPECT_EQ(count("0123456789"), 0);
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Printing, PrintsLooseSheetsAndNothingElse)
{
    EXPECT_EQ(print(dataFile("200"), "4, A4"), "098");
    // A4 appears as picture 39. Both sheets come once, although one copy of either kind is asked
    // for.
    EXPECT_EQ(sheets(), "4 39");
    EXPECT_EQ(count("Hojas sueltas"), 2);
}

TEST_F(Printing, ContinuesLists)
{
    QStringList lines = dataFile("200");
    const qsizetype first = lines.indexOf(QRegularExpression("^A042A1.*"));
    // Stops here if the record is absent, as the index is used below.
    ASSERT_GE(first, 0);
    QStringList names;
    for (int i = 1; i < 80; ++i) {
        // The new name has 16 characters, like the one it replaces with its four spaces, so the
        // columns after it stay in place.
        names += QString("ADMINISTRADOR %1").arg(i, 2, 10, QChar(u'0'));
        lines.insert(first + i, QString(lines[first]).replace("GIL PEÑA ANA    ", names.last()));
    }
    EXPECT_EQ(print(lines), "098");
    QStringList printed;
    for (const auto &drawn : printers.drawn)
        if (drawn.text.startsWith("ADMINISTRADOR "))
            printed += drawn.text.trimmed();
    // The 79 names must come in their order and without gaps, first in one copy and then in the
    // other.
    EXPECT_EQ(printed, names + names);
}

TEST_F(Printing, NamesWhatIsWrongAndPrintsNothing)
{
    const QStringList lines = dataFile("200");
    const auto without = [&](const QString &type) {
        // Keeps the lines that do not begin with the given type.
        return lines.filter(QRegularExpression("^(?!" + type + ')'));
    };
    const struct {
        const char *what;
        QStringList lines;
        QString codes;
    } cases[] = {
        {"empty", {}, "501 099"},
        {"no representative", without("A02"), "507 099"},
        {"no identification", without("A01"), "506 099"},
        {"unknown record", lines + QStringList{"A12"}, "215 099"},
        {"unknown list", lines + QStringList{"A108"}, "216 099"},
        {"amount in a text", lines + QStringList{"A03IM0002+00000000000100"}, "209 099"},
    };
    for (const auto &[what, faulty, codes] : cases) {
        // Every case starts from the same good lines or from none, so the first code belongs to
        // the one thing changed.
        EXPECT_EQ(print(faulty), codes) << what;
        EXPECT_TRUE(printers.drawn.empty()) << what;
    }
    // Faults go into the error file and raise no message on screen.
    EXPECT_EQ(machine.notices.count(), 0);
}
