#include "platform/core/inifile.h"
#include "tests/ZP200/run.h"

#include <QFileInfo>

// What lies on paper in the end.
class PrintedSheets : public RunTest {
protected:
    // The numbers of the sheets in their order; continuations begin at 41.
    QString sheets() const
    {
        QStringList result;
        for (const auto &drawn : paper.drawn)
            if (drawn.picture && drawn.text.endsWith("SVG", Qt::CaseInsensitive))
                result += QFileInfo(drawn.text).baseName().mid(3);
        return result.join(u' ');
    }
    // The texts that begin so, in the order in which they were printed.
    QStringList texts(const QString &beginning) const
    {
        QStringList result;
        for (const auto &drawn : paper.drawn)
            if (!drawn.picture && drawn.text.trimmed().startsWith(beginning))
                result += drawn.text.trimmed();
        return result;
    }
};

TEST_F(PrintedSheets, AreThoseOfBothCopies)
{
    EXPECT_EQ(run(ordinaryReturn()), QStringList());
    EXPECT_EQ(sheets(), "01 02 04 06 07 08 10 11 35 01 02 04 06 07 08 10 11");
    EXPECT_EQ(texts("Ejemplar para"), QStringList(9, "Ejemplar para la Administración") +
                                          QStringList(8, "Ejemplar para el interesado"));
    EXPECT_EQ(texts("1 842").size(), 2);
    EXPECT_EQ(texts("9 / 9").size(), 1);
    EXPECT_EQ(texts("8 / 8").size(), 1);
    EXPECT_EQ(paper.jobs.size(), 2u);
}

// No establishments, no holdings, no holders: that is told on sheet 2, and needs no other.
TEST_F(PrintedSheets, HaveTheListsThatAreAnsweredWithNone)
{
    for (const DataFile &empty : {ordinaryReturn(), simplifiedReturn()}) {
        const auto marks = [&](const DataFile &file) {
            paper.drawn.clear();
            EXPECT_EQ(run(file, {"COPIASINTERESADO=0"}), QStringList());
            return std::ranges::count_if(paper.drawn, [](const auto &drawn) {
                return drawn.page == 2 && drawn.text == u"X";
            });
        };
        const auto before = marks(empty);
        const QString usual = sheets();
        DataFile answered = empty;
        for (const char *list : {"PARTIDA=3801", "PARTIDA=3802", "PARTIDA=3803"})
            answered.add("A03MR", {list, "MARCA=X"});
        EXPECT_EQ(marks(answered), before + 3);
        EXPECT_EQ(sheets(), usual);
    }
}

TEST_F(PrintedSheets, WriteTheActivitiesOfTheirForm)
{
    for (const auto &[data, printed] :
         {std::pair(ordinaryReturn(), "1 999"), {simplifiedReturn(), "1999"}}) {
        paper.drawn.clear();
        run(DataFile(data).add("A03EP", {"PARTIDA=2004", "EPIGRAFE=1999"}));
        EXPECT_EQ(texts(printed).size(), 2) << printed;
    }
}

TEST_F(PrintedSheets, AreOnlyThoseThatWereAskedFor)
{
    EXPECT_EQ(run(ordinaryReturn(), {"OPCIONES=4, a4"}), QStringList());
    EXPECT_EQ(sheets(), "04 39");
    EXPECT_EQ(texts("Hojas sueltas").size(), 2);
    run(ordinaryReturn(), {"OPCIONES=99"});
    EXPECT_EQ(end(), "099");
}

TEST_F(PrintedSheets, GoOnUntilAListEnds)
{
    DataFile file = ordinaryReturn();
    file.remove("A042A1");
    QStringList names;
    for (int i = 1; i <= 80; ++i) {
        names += QString("SOCIO %1").arg(i, 2, 10, QChar(u'0'));
        file.add("A042A1", {"NIF=45127836L", "FJ=F", "NOMBRE_RS=" + names.last(),
                            "NOM_PROV=ARDENIA", "COD_PROV=53"});
    }
    EXPECT_EQ(run(file), QStringList());
    EXPECT_EQ(texts("SOCIO"), names + names);
    EXPECT_EQ(texts("SOCIO 11").size(), 2);
}

TEST_F(PrintedSheets, HaveABlockForSixAdministratorsOfAnEntity)
{
    DataFile file = ordinaryReturn();
    for (int entity = 1; entity <= 7; ++entity) {
        file.add("A08S", {QString("RAZON_SOCIAL=ENTIDAD %1").arg(entity), "DOMICILIO_SOCIAL=CALLE",
                          "COD_PAIS=011", "SIGNO=+", "IMPORTE=12345"});
        for (int i = 1; i <= (entity == 3 ? 8 : 1); ++i)
            file.add("A08A", {QString("RAZON_SOCIAL=PERSONA %1%2").arg(entity).arg(i)});
    }
    EXPECT_EQ(run(file, {"COPIASINTERESADO=0"}), QStringList());
    EXPECT_EQ(texts("ENTIDAD"), (QStringList{"ENTIDAD 1", "ENTIDAD 2", "ENTIDAD 3", "ENTIDAD 3",
                                             "ENTIDAD 4", "ENTIDAD 5", "ENTIDAD 6", "ENTIDAD 7"}));
    EXPECT_EQ(texts("123,45").size(), 7);
    EXPECT_EQ(texts("PERSONA 3").size(), 8);
}

// The main program takes only 098 for a success.
TEST_F(PrintedSheets, AreNotPromisedWhenTheyCouldNotBePrinted)
{
    EXPECT_EQ(run(DataFile()), QStringList("501"));
    EXPECT_EQ(end(), "099");

    support::AnsweredFileDialogs dialogs;
    const windows::FileDialogsScope answered(dialogs);
    for (const auto &[sheets, name] :
         {std::pair("", "Impuesto sobre Sociedades 200 2003 B24681355.pdf"),
          {"4", "Hojas sueltas 200 2003 B24681355.pdf"}}) {
        dialogs.asked.clear();
        run(ordinaryReturn(), {"IMPRESORA=PDF", QString("OPCIONES=") + sheets});
        EXPECT_EQ(end(), "504") << "no file for the PDF";
        ASSERT_EQ(dialogs.asked.size(), 1u);
        EXPECT_EQ(dialogs.asked[0].name, name);
        EXPECT_TRUE(paper.drawn.empty());
    }

    paper.paper.fails = true;
    run(ordinaryReturn(), {"IMPRESORA=HP", "OPCIONES="});
    EXPECT_EQ(end(), "099") << "the printer failed";
    EXPECT_TRUE(text("097").startsWith("No se ha podido imprimir todo."));
    EXPECT_EQ(paper.jobs.size(), 1u);
}

TEST_F(PrintedSheets, LeaveNoFileWithHalfOfThem)
{
    // An installation in which the drawings of all but the first sheet are missing.
    core::createFolder(machine.path("tree/MODIMP/_WMF"));
    for (const char *name : {"_OBJ", "_PRN", "_TAB", "_WMF/20001.SVG"})
        ASSERT_TRUE(QFile::link(QString(PROGRAM_FOLDER "/MODIMP/") + name,
                                machine.path(QString("tree/MODIMP/") + name)));
    machine.installIn("tree");
    windows::Printers machines;
    const windows::PrintersScope onPaper(machines);
    support::AnsweredFileDialogs dialogs;
    const windows::FileDialogsScope answered(dialogs);
    dialogs.answer = machine.path("copy.pdf");
    run(ordinaryReturn(), {"IMPRESORA=PDF"});
    EXPECT_EQ(end(), "099");
    EXPECT_EQ(dialogs.asked.size(), 1u);
    EXPECT_FALSE(core::fileExists(*dialogs.answer));
}
