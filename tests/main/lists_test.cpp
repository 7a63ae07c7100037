#include "platform/windows/mainwindow.h"
#include "tests/main/openpages.h"
#include "tests/support/windows/recorded.h"

#include <QCoreApplication>

using core::Answer;
using core::Currency;

namespace {

class Lists : public test::OpenPages {
protected:
    void SetUp() override
    {
        OpenPages::SetUp();
        main.show();
    }

    // What the user does in the window of a row.
    void fill(const QString &nif, const QString &name, const QString &amount)
    {
        user.type("edText(0)", nif);
        user.type("edText(1)", name);
        user.type("edText(2)", "MAQUINARIA");
        user.type("edText(3)", "2003");
        user.type("edText(4)", amount);
        user.press("Alt+A");
    }
    void add(const QString &nif, const QString &name, const QString &amount)
    {
        user.when("DESAFECTACION_INV_LST", [=, this] { fill(nif, name, amount); });
        user.press("Alt+N");
    }
    void addThree()
    {
        add("12345678Z", "DOS", "20");
        add("87654321X", "UNO", "3");
        add("11111111H", "TRES", "100");
    }

    windows::MainWindow main{"MAIN"};

    windows::Table &table() const { return user.form().control<windows::Table>("lsv"); }
    QString names() const
    {
        QStringList names;
        for (int row = 1; row <= table().count(); ++row)
            names.append(table().cell(row, 2));
        return names.join(' ');
    }
    QString selected() const
    {
        return table().selected() ? table().cell(table().selected(), 2) : QString();
    }
    const services::clsListaRegistros &rows()
    {
        return *control.Decla()->objLista("DESAFECTACION_INV_LST");
    }
};

} // namespace

TEST_F(Lists, TheSelectionFollowsEveryCommand)
{
    open("DESAFECTACION_INV", [&] {
        EXPECT_FALSE(user.form().control("cmd", 1).enabled());
        EXPECT_FALSE(user.form().control("cmd", 2).enabled());
        addThree();
        EXPECT_EQ(selected(), "TRES");
        EXPECT_EQ(user.focused(), "lsv(0)");
        EXPECT_EQ(user.read("edText(0)"), "123,00");

        user.when("DESAFECTACION_INV_LST", [&] {
            user.type("edText(1)", "NADIE");
            user.click("cmd(1)");
        });
        user.press("Alt+N");
        EXPECT_EQ(names(), "DOS UNO TRES");

        user.clickRow("lsv", 1);
        user.clickColumn("lsv", 5);
        EXPECT_EQ(names(), "UNO DOS TRES");
        EXPECT_EQ(selected(), "DOS");
        user.clickColumn("lsv", 5);
        EXPECT_EQ(names(), "TRES DOS UNO");

        user.when("DESAFECTACION_INV_LST", [&] {
            user.type("edText(4)", "25");
            user.press("Alt+A");
        });
        user.press("Return");
        EXPECT_EQ(names(), "TRES DOS UNO");
        EXPECT_EQ(selected(), "DOS");

        user.clickRow("lsv", 3);
        machine.notices.answer(Answer::No);
        user.press("Alt+B");
        EXPECT_EQ(table().count(), 3);
        EXPECT_EQ(user.focused(), "lsv(0)");
        EXPECT_TRUE(machine.notices.last().text.contains(" => UNO"));
        machine.notices.answer(Answer::Yes);
        user.press("Delete");
        EXPECT_EQ(selected(), "DOS");
        user.press("Alt+S");
    });
    ASSERT_EQ(rows().intCount(), 2);
    EXPECT_EQ(rows().impValor(2, "IMPORTE_DED"), Currency(25));
    EXPECT_EQ(record("DESAFECTACION_INV").impValor("SUM_DED_PRES_EJER"), Currency(125));
}

TEST_F(Lists, AFaultKeepsTheRowOpen)
{
    open("DESAFECTACION_INV", [&] {
        user.when("DESAFECTACION_INV_LST", [&] {
            user.type("edText(0)", "12345678Z");
            user.press("Alt+A");
            EXPECT_EQ(user.focused(), "edText(1)");
            fill("12345678Z", "UNO", "3");
        });
        user.press("Alt+N");
        user.press("Escape");
    });
    EXPECT_EQ(rows().intCount(), 1);
    EXPECT_EQ(machine.notices.count(), 1);
}

TEST_F(Lists, ShipsAreEnteredInTheirOwnWindow)
{
    record("REG_FIS").booValor("REG_TRIB_EMP_TR_MAR", true);
    open("LISTA_BUQUES", [&] {
        user.when("DATOS_BUQUE", [&] {
            user.type("edText(1)", "30000");
            user.type("edText(2)", "367");
            user.press("Alt+A");
            EXPECT_EQ(user.focused(), "edText(2)");
            user.keys("100");
            user.press("Alt+A");
        });
        user.press("Alt+N");
        EXPECT_EQ(user.read("edText(11)"), "100");
        // The list is narrower than its title.
        support::RecordedPrinters printers;
        const windows::PrintersScope scope(printers);
        user.press("Alt+I, Escape");
        EXPECT_EQ(
            printers.paper.lines.at(2).text,
            "BUQUES A LOS QUE SE APLICA EL RÉGIMEN ESPECIAL DE EMPRESAS DE TRANSPORTE MARÍTIMO");
    });
    EXPECT_EQ(machine.notices.count(), 1);
    EXPECT_EQ(record("LISTA_BUQUES").impValor("TOTAL"), Currency(14240));
}

TEST_F(Lists, WhatTheReturnKnowsIsOffered)
{
    open("DESAFECTACION_INV", [&] {
        add("12345678Z", "UNO", "3");
        user.when("DESAFECTACION_INV_LST", [&] {
            machine.notices.answer(Answer::Yes);
            user.type("edText(0)", "12345678Z");
            user.press("Tab");
            EXPECT_TRUE(machine.notices.last().text.endsWith(" 12345678Z ?"));
            EXPECT_EQ(user.read("edText(1)"), "UNO");
            user.type("edText(0)", "");
            user.click("cmd(1)");
        });
        user.press("Alt+N");
        user.press("Escape");
    });
    EXPECT_EQ(machine.notices.count(), 1);
}

TEST_F(Lists, EveryWayOutKeepsTheFieldsOfThePage)
{
    const std::function<void()> ways[] = {
        [&] { user.press("Escape"); },
        [&] {
            user.when("DESAFECTACION_INV_LST", [&] {
                user.type("edText(1)", "NADIE");
                windows::endWaits({});
            });
            user.press("Alt+N");
        },
    };
    int amount = 0;
    for (const auto &leave : ways) {
        open("DESAFECTACION_INV", [&] {
            user.type("edText(1)", QString::number(++amount));
            leave();
        });
        EXPECT_EQ(main.top(), nullptr);
        EXPECT_EQ(record("DESAFECTACION_INV").impValor("SUM_DED_APL_LIQ"), Currency(amount));
        QCoreApplication::processEvents();
    }
    EXPECT_EQ(rows().intCount(), 0);
}

TEST_F(Lists, ItsRowsArePrinted)
{
    support::RecordedPrinters printers;
    const windows::PrintersScope scope(printers);
    open("DESAFECTACION_INV", [&] {
        addThree();
        user.press("Alt+I");
        EXPECT_EQ(user.focused(), "lsv(0)");
        user.press("Escape");
    });
    ASSERT_EQ(printers.jobs.size(), 1U);
    EXPECT_EQ(printers.jobs[0].title, "Desafectación de inversiones");
    int printed = 0;
    for (const auto &line : printers.paper.lines)
        printed += line.text.contains("87654321X") && line.text.contains("3,00");
    EXPECT_EQ(printed, 1);
}
