#include "platform/core/database.h"
#include "platform/core/paths.h"
#include "tests/main/program.h"
#include "tests/support/windows/recorded.h"

#include <QFile>
#include <QFileInfo>

#include <algorithm>

namespace {

class Letters : public test::MainProgram {
protected:
    void newCompany(const QString &form = "200")
    {
        newReturn(form);
        completeIdentification();
    }
    // In the window of a letter: opens a section, types into its fields and accepts.
    void section(const char *button, const QString &window,
                 const std::vector<std::pair<const char *, QString>> &fields)
    {
        user.when(window, [&] {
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
    newCompany("201");
    for (const auto &[item, text] :
         {std::pair("LETRA", "B"), {"ESCALERA", "2"}, {"PISO", "1"}, {"MANO", "DCH"}})
        company().strXValor(item, text);
    user.when("F_REQUER", [&] {
        EXPECT_FALSE(user.canUse(user.form().control("cmd", 1)));
        user.when("F_CAB_REQ", [&] {
            EXPECT_EQ(user.read("edText(3)"), "2003");
            EXPECT_EQ(user.read("opb(1)"), "1") << "a simplified return";
            user.click("cmd(0)");
            EXPECT_EQ(machine.notices.last().text,
                      "Falta un dato obligatorio: Número de requerimiento");
            EXPECT_EQ(user.focused(), "edText(2)");
            user.type("edText(2)", "RQ-117");
            user.click("cmd(0)");
        });
        user.click("cmd(0)");
        user.when("F_PERSONAS", [&] {
            EXPECT_EQ(user.read("edText(4)"), "B24681355");
            EXPECT_EQ(user.focused(), "edText(5)"); // the number belongs to the return
            user.type("edText(14)", "45127836A");
            user.click("cmd(0)");
            EXPECT_EQ(machine.notices.last().text,
                      "El número de identificación no es correcto: 45127836A");
            EXPECT_EQ(user.focused(), "edText(14)");
            user.type("edText(14)", "45127836L");
            user.click("cmd(0)");
        });
        user.click("cmd(1)");
        write("cmd(2)", numbered("Motivo", 20));
        write("cmd(3)", numbered("Documento", 5));
        print("cmd(4)", "15032004", 2);
        user.click("cmd(5)");
    });
    user.press("Alt+O, C");
    EXPECT_EQ(forms(), (QStringList{"20001", "20005", "20001", "20005"}));
    EXPECT_EQ(printers.jobs.size(), 2u);
    for (const char *text :
         {"RQ-117", "Sociedades simplificado", "CL MAYOR", "7 B", "ESC 2 1 DCH", "45127836L",
          "GETAFE 15/03/2004", "Motivo 17", "15/03/2004", "Pág. 1 / 1", "Motivo 20"})
        EXPECT_EQ(texts().count(text), 2) << text;
    EXPECT_FALSE(texts(1).contains("Motivo 18"));

    // The next day, in the other language.
    program->bouMain().booCerrarDeclaracion();
    program->bouMain().Ejecutar("IDIOMAEUS");
    start();
    printers.drawn.clear();
    user.when("F_REQUER", [&] {
        user.when("F_LISTA", [&] {
            EXPECT_EQ(user.form().control<windows::Table>("lsv").cell(1, 5), "RQ-117");
            user.click("cmd(2)");
        });
        user.click("cmd(6)");
        user.when("F_ALEG_DOCU", [&] {
            EXPECT_EQ(user.read("txtMemo"), numbered("Motivo", 20).join("\r\n"));
            user.form().control("txtMemo").value("Berria");
            machine.notices.answer(core::Answer::No); // it would be lost
            user.press("Escape");
            EXPECT_EQ(user.read("txtMemo"), "Berria");
            machine.notices.answer(core::Answer::Yes);
            user.press("Escape");
        });
        user.click("cmd(2)");
        print("cmd(4)", "20040315");
        user.press("Escape");
    });
    program->bouMain().Ejecutar("REQUERIMIENTO");
    EXPECT_EQ(forms(), (QStringList{"20011", "20015"}));
    for (const char *text : {"Sozietateak, sinplifikatua", "GETAFE 2004/03/15", "2004/03/15",
                             "Agindei erantzuna", "Orr. 1 / 1"})
        EXPECT_EQ(texts().count(text), 1) << text;
    EXPECT_EQ(machine.notices.count(), 4);
}

TEST_F(Letters, ARectificationIsWrittenWithoutAReturn)
{
    user.when("F_RECTIF", [&] {
        section("cmd(0)", "F_CAB_REC", {});
        section("cmd(1)", "F_PERSONAS",
                {{"edText(4)", "1234567l"},
                 {"edText(5)", "GIL"},
                 {"edText(10)", "GETAFE"},
                 {"edText(11)", "ARDENIA"}});
        write("cmd(2)", {QStringList(50, "doce").join(' ') + " 'fin'"});
        print("cmd(4)");
        user.click("cmd(5)");
    });
    program->bouMain().Ejecutar("RECTIFICACION");
    EXPECT_EQ(forms(), QStringList{"20002"});
    EXPECT_TRUE(texts().contains("01234567L"));
    EXPECT_EQ(texts().count(QStringList(20, "doce").join(' ')), 2);
    EXPECT_TRUE(texts().contains(QStringList(10, "doce").join(' ') + " \"fin\""));

    // In a test installation it is a draft.
    printers.drawn.clear();
    user.when("F_RECTIF", [&] {
        user.when("F_LISTA", [&] { user.openRow("lsv", 1); });
        user.click("cmd(6)");
        print("cmd(4)");
        user.press("Escape");
    });
    DocAdjuntos::MostrarEscrito({.tipo = DocAdjuntos::Escrito::Rectificacion, .booPruebas = true},
                                program->objServApp(), program->objAgenteInterface(),
                                core::joinPath(program->strCarpetaTrabajo(), "QKVX03.MDB"));
    const auto mark = [](const auto &drawn) {
        return drawn.picture && drawn.text.endsWith("BOR.BMP") && QFileInfo::exists(drawn.text);
    };
    EXPECT_EQ(std::ranges::count_if(printers.drawn, mark), 4);
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Letters, AnAppealSaysHowManySheetsFollow)
{
    const char *town = "VILLANUEVA DE LAS TORRES Y SAN ESTEBAN A";
    newCompany();
    company().strXValor("NUMERO", "");
    user.when("F_RECURSO", [&] {
        user.when("F_PERSONAS", [&] {
            EXPECT_EQ(user.read("edText(7)"), "");
            user.type("edText(0)", "1234");
            user.type("edText(10)", town);
            user.click("cmd(0)");
        });
        user.click("cmd(0)");
        user.when("F_IDENTIFICACION", [&] {
            EXPECT_EQ(user.read("edText(3)"), "2003");
            user.type("edText(3)", "1T 2003");
            user.click("chk(2)");
            user.click("chk(5)");
            user.type("edText(0)", "TRIBUTOS DIRECTOS");
            user.type("edText(1)", "77/2003");
            user.type("edText(2)", "SOCIEDADES");
            user.type("edText(4)", "12345,67");
            user.click("cmd(0)");
        });
        user.click("cmd(1)");
        write("cmd(2)", numbered("Motivo", 80));
        write("cmd(3)", numbered("Documento", 16));
        user.when("F_SOL_SUSPENSION", [&] {
            user.click("chk(1)");
            user.type("edText(0)", "15000");
            user.click("cmd(0)");
        });
        user.click("cmd(4)");
        print("cmd(5)");
        user.click("cmd(6)");
    });
    user.press("Alt+O, R");
    EXPECT_EQ(forms(), (QStringList{"20003", "20005", "20005", "20004"}));
    EXPECT_EQ(texts().count("X"), 3);
    for (const char *text : {town, "1T 2003", "12.345,67", "15.000,00", "Pág. 2 / 2"})
        EXPECT_EQ(texts().count(text), 1) << text;
    EXPECT_EQ(texts(1).filter("Motivo").size(), 14);
    EXPECT_TRUE(texts(1).contains("2"));
    EXPECT_EQ(texts(2).filter("Motivo").size(), 65);
    EXPECT_EQ(texts(3).filter("Motivo"), QStringList{"Motivo 80"});
    EXPECT_EQ(texts(4).filter("Documento").size(), 16);
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Letters, TheListShowsThoseOfTheCompanyOrAll)
{
    for (const auto &[number, name] : {std::pair("45127836L", "ZUBIA"), {"B24681355", "ABAD"}}) {
        user.when("F_RECTIF", [&] {
            section("cmd(0)", "F_CAB_REC", {});
            section("cmd(1)", "F_PERSONAS",
                    {{"edText(4)", number},
                     {"edText(5)", name},
                     {"edText(10)", "GETAFE"},
                     {"edText(11)", "ARDENIA"}});
            user.click("cmd(5)");
        });
        program->bouMain().Ejecutar("RECTIFICACION");
    }
    const auto list = [&](const std::function<void()> &look) {
        user.when("F_RECTIF", [&, look] {
            user.when("F_LISTA", [&, look] {
                look();
                user.press("Escape");
            });
            user.click("cmd(6)");
            EXPECT_FALSE(user.canUse(user.form().control("cmd", 4)));
            user.press("Escape");
        });
    };
    const auto names = [&] {
        const auto &table = user.form().control<windows::Table>("lsv");
        QStringList result;
        for (int row = 1; row <= table.count(); ++row)
            result += table.cell(row, 2);
        return result;
    };
    list([&] {
        EXPECT_EQ(names(), (QStringList{"ABAD", "ZUBIA"}));
        user.clickRow("lsv", 2);
        user.click("cmd(1)");
        EXPECT_EQ(names(), (QStringList{"ZUBIA", "ABAD"}));
        EXPECT_EQ(user.form().control<windows::Table>("lsv").selected(), 1);
        EXPECT_EQ(user.form().control("cmd", 1).caption(), "&Ordenar por nombre");
        user.click("cmd(0)");
    });
    program->bouMain().Ejecutar("RECTIFICACION");
    const auto total = [](const auto &line) { return line.text.contains("NÚMERO DE ESCRITOS: 2"); };
    EXPECT_EQ(std::ranges::count_if(printers.paper.lines, total), 1);

    newCompany(); // B24681355
    list([&] { EXPECT_EQ(names(), QStringList{"ABAD"}); });
    user.press("Alt+O, E");
    company().strValor("CIF", "A00000000");
    list([&] {
        EXPECT_TRUE(names().isEmpty());
        EXPECT_FALSE(user.canUse(user.form().control("cmd", 2)));
    });
    user.press("Alt+O, E");
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Letters, ATextThatWasTakenBackChangesNothing)
{
    newCompany();
    user.when("F_RECTIF", [&] {
        section("cmd(0)", "F_CAB_REC", {});
        section("cmd(1)", "F_PERSONAS", {});
        write("cmd(2)", {"Uno"});
        core::Database colleague;
        ASSERT_EQ(colleague.open(core::joinPath(program->strCarpetaTrabajo(), "QKVX03.MDB")),
                  core::Database::Opening::Opened);
        user.when("F_ALEG_DOCU", [&] {
            const QString before = user.read("txtMemo");
            user.form().control("txtMemo").value("Tres");
            colleague.execute("UPDATE RECTIFICACION SET ALEGACION = 'Dos'");
            machine.notices.answer(core::Answer::No);
            user.click("cmd(0)");
            EXPECT_EQ(machine.notices.count(), 1);
            user.form().control("txtMemo").value(before);
            user.click("cmd(0)");
        });
        user.click("cmd(2)");
        EXPECT_EQ(machine.notices.count(), 1);
        EXPECT_EQ(colleague.query("SELECT ALEGACION FROM RECTIFICACION")[1][1].toText(), "Dos");
        user.press("Escape");
    });
    program->bouMain().Ejecutar("RECTIFICACION", "1");
}

TEST_F(Letters, NothingIsLostWhenTheFileFails)
{
    const QString file = core::joinPath(program->strCarpetaTrabajo(), "QKVX03.MDB");
    user.when("F_RECTIF", [&] {
        user.when("F_CAB_REC", [&] {
            user.type("edText(2)", "2002");
            core::Database other;
            ASSERT_EQ(other.open(file), core::Database::Opening::Opened);
            other.execute("ALTER TABLE RECTIFICACION RENAME TO OTHER");
            user.click("cmd(0)");
            EXPECT_EQ(machine.notices.count(), 1);
            EXPECT_EQ(user.form().name(), "F_CAB_REC");
            EXPECT_EQ(user.read("edText(2)"), "2002");
            other.execute("ALTER TABLE OTHER RENAME TO RECTIFICACION");
            user.click("cmd(0)");
        });
        user.click("cmd(0)");
        EXPECT_FALSE(user.canUse(user.form().control("cmd", 4)));
        // Its persons are still to come.
        user.when("F_LISTA", [&] { user.openRow("lsv", 1); });
        user.click("cmd(6)");
        user.click("cmd(4)");
        EXPECT_EQ(machine.notices.last().text, "Falta un dato obligatorio: NIF/CIF");
        EXPECT_EQ(user.focused(), "cmd(1)");
        user.click("cmd(5)");
    });
    program->bouMain().Ejecutar("RECTIFICACION");
    EXPECT_EQ(machine.notices.count(), 2);

    QFile damaged(file);
    ASSERT_TRUE(damaged.open(QFile::ReadWrite));
    damaged.write(QByteArray(4096, 'x'));
    damaged.close();
    machine.notices.answer(core::Answer::No);
    program->bouMain().Ejecutar("RECTIFICACION");
    EXPECT_EQ(machine.notices.count(), 3);
    EXPECT_EQ(machine.notices.last().preset, core::Answer::No);
    EXPECT_EQ(machine.notices.last().title, "Escrito de rectificación");
}
