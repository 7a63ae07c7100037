#include "main/filing/clsImpresion.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/textfile.h"
#include "registry/Main_Codigo.h"
#include "registry/clsListaStrings.h"
#include "tests/main/program.h"
#include "tests/support/windows/recorded.h"

#include <QRegularExpression>

namespace {

// The accounts of a company for the registry, from its returns of two years.
class RegistryAccounts : public test::MainProgram {
protected:
    QString dataFile(const QString &name, const std::vector<Item> &items)
    {
        newReturn("200");
        completeReturn();
        answer(items);
        auto &window = dynamic_cast<returnwindow::frmDeclaracion &>(user.form());
        window.Calcular();
        window.Calcular();
        const QString file = machine.path(name);
        EXPECT_TRUE(program->objGesImpresion().booGenerarFicheroImpresion(
            file, *program->objControlMain().Decla()->regDeclaracion()));
        program->bouMain().booCerrarDeclaracion();
        return file;
    }

    // Answers how the run ended.
    QString run(const std::map<QString, QString> &parameters)
    {
        const core::IniFile ini(machine.path("run.ini"));
        QFile::remove(ini.path());
        const QString errors = machine.path("errors.txt");
        ini.write("Parametros", "FICHEROERRORES", errors);
        for (const auto &[key, value] : parameters)
            ini.write("Parametros", key, value);
        const windows::PrintersScope scope(paper);
        paper.drawn.clear();
        registry::Main(ini.path());
        return core::readLines(errors).last().mid(28, 3);
    }

    // The grave ones of the last run, each behind the company's number.
    QStringList faults() const
    {
        QStringList result;
        for (const QString &line : core::readLines(machine.path("errors.txt")))
            if (line.mid(32, 2) == u"GR")
                result += core::trimmed(line.mid(7, 20)) + ' ' + core::trimmed(line.mid(38));
        return result;
    }

    int pages() const
    {
        return static_cast<int>(
            std::ranges::count_if(paper.drawn, [](const auto &drawn) { return drawn.picture; }));
    }

    support::RecordedPrinters paper;
    const std::vector<Item> thisYear = {
        {"DAT_IDEN_DEC_G", "PER_FIJO", "2.3"},     {"DAT_IDEN_DEC_G", "PER_NO_FIJO", "4.35"},
        {"APROVISIONAR_200", "CON_MER", "395000"}, {"DOTACIONES_200", "AMO_INMO_MAT", "5000"},
        {"INMOV_MAT_200", "INST_TEC", "50000"},    {"INMOV_MAT_200", "AMO_INST_TEC", "10000"},
        {"ACTIVO_200", "TESORERIA", "230000"}};
    const std::vector<Item> lastYear = {
        {"DAT_IDEN_DEC_G", "PER_FIJO", "1.5"},     {"DAT_IDEN_DEC_G", "PER_NO_FIJO", "0"},
        {"IMP_NET_CIF_200", "VENTAS", "300000"},   {"IMP_NET_CIF_200", "NEG_NAC", "300000"},
        {"APROVISIONAR_200", "CON_MER", "245000"}, {"DOTACIONES_200", "AMO_INMO_MAT", "5000"},
        {"DEBE_200", "IMP_SOC", "15000"},          {"INMOV_MAT_200", "INST_TEC", "50000"},
        {"INMOV_MAT_200", "AMO_INST_TEC", "5000"}, {"ACTIVO_200", "TESORERIA", "190000"},
        {"DISTRIBUCION_200", "DIS_RES_VOL", "0"},  {"DISTRIBUCION_200", "DIS_DIV", "35000"}};
};

} // namespace

TEST_F(RegistryAccounts, PutBothYearsSideBySide)
{
    const QString actual = dataFile("2003.txt", thisYear);
    const QString anterior = dataFile("2002.txt", lastYear);
    const QString accounts = machine.path("B24681355.ASC");
    const std::map<QString, QString> both = {
        {"FICHERODATOS", actual}, {"FICHERODATOS2", anterior}, {"FICHEROSALIDA", accounts}};

    auto parameters = both;
    parameters["OPCIONES"] = "A";
    EXPECT_EQ(run(parameters), "098");
    EXPECT_EQ(core::readLines(accounts).size(), 87);
    parameters["OPCIONES"] = "N";
    EXPECT_EQ(run(parameters), "098");
    const QStringList lines = core::readLines(accounts);
    EXPECT_EQ(lines.size(), 228);
    EXPECT_TRUE(lines.first().startsWith("1B24681355200353TALLERES PEÑA"));
    qsizetype at = 0;
    for (const char *line : {"2B246813552003810100+00000000000230+00000000000150",
                             "2B246813552003810110+00000000000435+00000000000000",
                             "2B246813552003190000+00000004000000+00000004500000",
                             "2B246813552003104020+00000005000000+00000005000000",
                             "2B246813552003104070-00000001000000-00000000500000",
                             "2B246813552003114000+00000023000000+00000019000000",
                             "2B246813552003100000+00000027000000+00000023500000",
                             "2B246813552003317000+00000007000000+00000003500000",
                             "2B246813552003401010+00000050000000+00000030000000"}) {
        const qsizetype next = lines.indexOf(line);
        EXPECT_GT(next, at) << line;
        at = next;
    }

    parameters["FICHEROSALIDA"] = "";
    parameters["COPIASADMINISTRACION"] = parameters["COPIASINTERESADO"] = "1";
    parameters["IMPRESORA"] = "HP";
    EXPECT_EQ(run(parameters), "098");
    EXPECT_EQ(pages(), 20);
    EXPECT_EQ(paper.jobs.size(), 2u); // each copy begins a sheet of its own
    parameters["OPCIONES"] = "A";
    EXPECT_EQ(run(parameters), "098");
    EXPECT_EQ(pages(), 10);
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(RegistryAccounts, AreWholeOrNotThere)
{
    const QString actual = dataFile("2003.txt", thisYear);
    const QString accounts = machine.path("B24681355.ASC");
    const QString damaged = machine.path("damaged.txt");
    core::writeLines(damaged, core::readLines(actual) + QStringList{"A03IM0272+0000000000X000"});
    const QString cut = machine.path("cut.txt"); // in an amount
    QStringList half = core::readLines(actual);
    half.resize(half.lastIndexOf(QRegularExpression("^A03IM.*")) + 1);
    half.last().chop(3);
    core::writeLines(cut, half);
    const QString other = machine.path("other.txt");
    core::writeLines(other, core::readLines(actual).replaceInStrings("B24681355", "A24681356"));
    const QString empty = machine.path("empty.txt");
    core::writeLines(empty, {});
    const QString unfinished = machine.path("unfinished.txt");
    core::writeLines(unfinished, core::readLines(actual), core::LastLineEnd::Omitted);
    const QString headed = machine.path("headed.txt"); // cut behind a line
    core::writeLines(headed, core::readLines(actual).first(1));
    const struct {
        QString file, last;
        const char *end;
    } cases[] = {{machine.path("none"), {}, "189"},
                 {empty, {}, "099"},
                 {damaged, {}, "099"},
                 {cut, {}, "099"},
                 {unfinished, {}, "099"},
                 {headed, {}, "099"},
                 {actual, unfinished, "099"},
                 {actual, headed, "099"},
                 {actual, other, "099"},
                 {actual, damaged, "099"}};
    for (const auto &[file, last, end] : cases) {
        EXPECT_EQ(run({{"FICHERODATOS", file},
                       {"FICHERODATOS2", last},
                       {"FICHEROSALIDA", accounts},
                       {"OPCIONES", "N"}}),
                  end)
            << file.toStdString() << last.toStdString();
        EXPECT_FALSE(core::fileExists(accounts));
    }

    support::AnsweredFileDialogs dialogs;
    const windows::FileDialogsScope answered(dialogs);
    EXPECT_EQ(run({{"FICHERODATOS", actual},
                   {"OPCIONES", "N"},
                   {"COPIASADMINISTRACION", "1"},
                   {"IMPRESORA", "PDF"}}),
              "504")
        << "no file for the PDF";
    EXPECT_EQ(pages(), 0);
    EXPECT_EQ(machine.notices.count(), 0);

    registry::Main(machine.path("none.ini"));
    EXPECT_TRUE(machine.notices.last().text.contains("none.ini"));
}

TEST_F(RegistryAccounts, TellTheFirstFaultOfARecord)
{
    const QString actual = dataFile("2003.txt", thisYear);
    const QStringList lines = core::readLines(actual);
    const auto written = [&](const char *name, const QStringList &content) {
        core::writeLines(machine.path(name), content);
        return machine.path(name);
    };
    const QString cut = written("cut.txt", QStringList{lines[0].left(70)} + lines.sliced(1));
    const QString letter = written("letter.txt", {"Querida Ane:", "", "Hasta pronto"});
    const QString headed = written("headed.txt", {lines[0]}); // without amounts
    const struct {
        QString file, last;
        const char *language, *fault;
    } cases[] = {
        {cut, {}, "C", "B24681355 Registro erróneo en la línea 1: "},
        {cut, {}, "E", "B24681355 Erregistro okerra 1. lerroan: "},
        {letter, {}, "E", " Urteko aitorpenaren datuak"},
        {actual, letter, "C", "B24681355 La declaración del ejercicio anterior"},
        {actual, headed, "C", "B24681355 El fichero de datos del ejercicio anterior no"},
    };
    for (const auto &[file, last, language, fault] : cases) {
        run({{"FICHERODATOS", file},
             {"FICHERODATOS2", last},
             {"FICHEROSALIDA", machine.path("out.asc")},
             {"IDIOMAMENSAJESEJECUCION", language},
             {"OPCIONES", "N"}});
        ASSERT_FALSE(faults().isEmpty());
        EXPECT_TRUE(faults().first().startsWith(fault)) << faults().first().toStdString();
        EXPECT_LE(faults().size(), 2); // a long text takes two lines
    }
}

TEST_F(RegistryAccounts, TellWhyTheyFailWhenStartedByHand)
{
    const QString missing = machine.path("falta ñ.txt");
    core::IniFile(core::settingsFile("Opciones.INI")).write("Opciones", "Archivo", missing);
    const QByteArray before = qgetenv("PATH");
    qputenv("PATH", machine.path("").toLocal8Bit()); // nothing opens the error file
    user.when("F_PAR", [&] {
        user.press("Alt+F, Alt+I");
        EXPECT_TRUE(user.form().control<windows::CheckBox>("chk").ticked());
        EXPECT_EQ(user.focused(), "txtCopias(0)");
        user.press("Alt+F, Alt+A");
    });
    const windows::PrintersScope scope(paper);
    registry::Main({});
    qputenv("PATH", before);
    ASSERT_EQ(machine.notices.count(), 1);
    EXPECT_EQ(machine.notices.last().text, "No se encuentra el fichero de datos: " + missing);
}

// They would name another one.
TEST_F(RegistryAccounts, AreNotWrittenWithoutTheListOfProvinces)
{
    const QString data = dataFile("2003.txt", thisYear);
    const QString accounts = machine.path("B24681355.ASC");
    const QString tables = "/REGMER/_TAB";
    core::createFolder(machine.path("tree" + tables));
    ASSERT_TRUE(QFile::link(PROGRAM_FOLDER "/MODIMP", machine.path("tree/MODIMP")));
    for (const QString &name : core::listFiles(PROGRAM_FOLDER + tables))
        if (name != u"LST_PRO.TXT")
            QFile::link(PROGRAM_FOLDER + tables + '/' + name,
                        machine.path("tree" + tables + '/' + name));
    machine.installIn("tree");
    EXPECT_EQ(run({{"FICHERODATOS", data}, {"FICHEROSALIDA", accounts}, {"OPCIONES", "N"}}), "099");
    EXPECT_FALSE(core::fileExists(accounts));
}

TEST(RegistryLists, AreSearchedByFieldsWithAWidth)
{
    const support::Environment machine;
    const QString file = machine.path("list.txt");
    core::writeLines(
        file, {"# A comment", "CODIGO:N5|NOMBRE:A6|OTRO", "00007|Uno   |x", "-0012|Dos   |y"});
    registry::clsManejadorTxt list;
    ASSERT_TRUE(list.booIniciar(file));
    const std::tuple<const char *, const char *, const char *> cases[] = {
        {"Codigo", "7", "x"},      {"CODIGO", "-12", "y"}, {"NOMBRE", "Uno", "x"},
        {"CODIGO", "12", nullptr}, {"OTRO", "x", nullptr}, {"NADA", "x", nullptr}};
    for (const auto &[field, value, found] : cases) {
        EXPECT_EQ(list.booBuscar(field, value), found != nullptr) << field << value;
        if (found) {
            EXPECT_EQ(list.strValor_Campo("OTRO"), found);
        }
    }
}

TEST(RegistryLists, TellWhatTheyHold)
{
    const support::Environment machine;
    const QString file = machine.path("list.txt");
    core::writeLines(file, {"CODIGO|DESCRIPCION", "a|1,5", "", "b|uno", "# The end"});
    registry::clsManejadorTxt reader;
    EXPECT_TRUE(reader.booEOF());
    ASSERT_TRUE(reader.booIniciar(file));
    const std::tuple<const char *, double, bool> lines[] = {
        {"a", 1.5, false}, {"b", 0, false}, {"b", 0, true}};
    for (const auto &[code, number, end] : lines) {
        reader.LineaInput();
        EXPECT_EQ(reader.strValor_Campo("CODIGO"), code);
        EXPECT_EQ(reader.dblValor_Campo("DESCRIPCION"), number) << code;
        EXPECT_EQ(reader.booEOF(), end) << code;
    }

    registry::clsListaStrings texts;
    EXPECT_FALSE(texts.booExiste("a"));
    ASSERT_TRUE(texts.booIniciar(file));
    EXPECT_EQ(texts.intCount(), 2);
    for (const auto &[code, found] : {std::pair("A", true), {"c", false}, {" ", false}}) {
        EXPECT_EQ(texts.booExiste(code), found) << code;
        texts.strString(code);
        EXPECT_EQ(texts.booFound(), found) << code;
    }
}
