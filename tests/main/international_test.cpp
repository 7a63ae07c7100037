#include "platform/windows/mainwindow.h"
#include "platform/windows/table.h"
#include "tests/main/openpages.h"

using core::Currency;

namespace {

class International : public test::OpenPages {
protected:
    void SetUp() override
    {
        OpenPages::SetUp();
        main.show();
        control.Decla()->regDeclaracion()->strValor("MODELO", "200");
        record("REG_FIS").booValor("SOC_NOR_ARD", true);
    }
    void type(const std::vector<std::pair<int, const char *>> &fields)
    {
        for (const auto &[field, text] : fields)
            user.type(QString("edText(%1)").arg(field), text);
    }
    // A foreign company with administrators.
    void addCompany(const char *name, const char *income, const QStringList &administrators)
    {
        user.when("REL_EMP", [=, this] {
            type({{0, name}, {1, "RUE DE LA PAIX"}, {2, "FRAN"}, {3, income}});
            for (const QString &administrator : administrators) {
                user.when("DAT_ADM_EMP", [=, this] {
                    user.type("edText(0)", administrator);
                    user.press("Alt+A");
                });
                user.press("Alt+N");
            }
            user.press("Alt+A");
        });
        user.press("Alt+N");
    }
    QString administrators()
    {
        QStringList names;
        for (const auto &row : *control.Decla()->objLista("LIST_ADM_EMP"))
            names += row->strValor("ADMINISTRADORES");
        return names.join(' ');
    }

    windows::MainWindow main{"MAIN"};
};

} // namespace

TEST_F(International, TaxHavensAreNamedInFull)
{
    open("OP_PARA_FISC", [&] {
        EXPECT_EQ(user.read("edText(0)"), "0");
        user.when("OP_PARA_FISC_LST", [&] {
            type({{0, "ALQUILER"}, {1, "PEDRO GIL"}, {2, "F"}, {3, "FRANCIA"}, {4, "1000"}});
            user.press("Alt+A");
            EXPECT_EQ(machine.notices.count(), 1);
            EXPECT_EQ(user.focused(), "edText(3)");
            user.keys("AND");
            user.press("Tab");
            EXPECT_EQ(user.read("edText(3)"), "ANDORRA");
            user.press("Alt+A");
        });
        user.press("Alt+N");
        EXPECT_EQ(user.read("edText(0)"), "1");
        user.press("Escape");
    });
    const auto rows = control.Decla()->objLista("OP_PARA_FISC_LST");
    ASSERT_EQ(rows->intCount(), 1);
    EXPECT_EQ(rows->strValor(1, "COD_PAIS"), "043");
}

TEST_F(International, OnlyWhoHoldsPartOfAnEntitySaysHowMuch)
{
    open("TEN_VAL_PARA_FISC", [&] {
        user.when("TEN_VAL_PARA_FISC_LST", [&] {
            type({{0, "A"}, {1, "FONDO"}, {2, "GIBRALTAR"}, {3, "500"}});
            user.press("Alt+A");
            EXPECT_EQ(machine.notices.count(), 1);
            EXPECT_EQ(user.focused(), "edText(4)");
            user.keys("10");
            user.type("edText(0)", "C");
            user.press("Tab");
            EXPECT_FALSE(user.form().control("edText", 4).visible());
            user.press("Alt+A");
        });
        user.press("Alt+N");
        user.press("Escape");
    });
    const auto rows = control.Decla()->objLista("TEN_VAL_PARA_FISC_LST");
    ASSERT_EQ(rows->intCount(), 1);
    EXPECT_TRUE(rows->booVacio(1, "PORC_PARTICIPACION"));
}

TEST_F(International, ForeignCompaniesHaveTheirAdministrators)
{
    open("TRANS_FIS_INT", [&] {
        user.press("Alt+N");
        EXPECT_EQ(machine.notices.count(), 1);
        user.press("Escape");
    });
    record("REG_FIS").booValor("ENT_TRAN_FIS_INT", true);
    open("COR_G", [&] {
        user.type("edText(18)", "100000");
        user.press("Tab");
        user.when("TRANS_FIS_INT", [&] {
            addCompany("UNO", "1000,50", {"ANA"});
            addCompany("DOS", "-200,25", {"LUIS", "EVA", "IVAN"});
            addCompany("TRES", "0", {"OLGA"});
            addCompany("CUATRO", "-0,75", {"PILAR"});
            EXPECT_EQ(user.read("edText(0)"), "4");
            user.when("REL_EMP", [&] { // is refused without an administrator, and given up with one
                type({{0, "CINCO"}, {1, "VIA"}, {2, "ITALIA"}});
                user.press("Alt+A");
                EXPECT_EQ(machine.notices.count(), 2);
                EXPECT_EQ(user.focused(), "lsv(0)");
                user.when("DAT_ADM_EMP", [&] {
                    user.type("edText(0)", "NADIE");
                    user.press("Alt+A");
                });
                user.click("cmd1(0)");
                EXPECT_TRUE(administrators().endsWith("NADIE"));
                user.click("cmd(1)");
            });
            user.press("Alt+N");
            EXPECT_EQ(administrators(), "ANA LUIS EVA IVAN OLGA PILAR");
            user.press("Escape");
        });
        user.click("cmdPantalla(0)");
        EXPECT_EQ(user.read("edText(48)"), "100.799,50");
        user.press("Alt+A");
    });
    EXPECT_EQ(record("TRANS_FIS_INT").impValor("TRANS_FIS_INT_NEG"), Currency(201));
    EXPECT_EQ(record("LIQ_CUO_EFE_G").impValor("CUO_INT"), Currency::scaled(327'598'400));

    open("TRANS_FIS_INT", [&] {
        user.clickRow("lsv", 2);
        machine.notices.answer(core::Answer::Yes);
        user.press("Alt+B");
        EXPECT_TRUE(machine.notices.last().text.contains(" => DOS"));
        EXPECT_EQ(administrators(), "ANA OLGA PILAR");
        // A company that loses its last one needs another, even if its window was cancelled.
        user.clickRow("lsv", 1);
        user.when("REL_EMP", [&] {
            machine.notices.answer(core::Answer::Yes);
            user.press("Alt+B");
            user.press("Alt+C");
        });
        user.press("Alt+M");
        user.press("Escape");
        EXPECT_TRUE(machine.notices.last().text.endsWith(" => UNO"));
        ASSERT_EQ(user.form().name(), "TRANS_FIS_INT");
        machine.notices.answer(core::Answer::Yes);
        user.press("Alt+B");
        user.press("Escape");
    });
}

TEST_F(International, ShipsFillTheirBands)
{
    record("REG_FIS").booValor("REG_TRIB_EMP_TR_MAR", true);
    record("DAT_IDEN_DEC_G").datValor("FECHA_INI", QDate(2003, 1, 1));
    record("DAT_IDEN_DEC_G").datValor("FECHA_FIN", QDate(2003, 12, 31));
    open("LISTA_BUQUES", [&] {
        for (const auto &[tons, days] : {std::pair("12000", "200"), std::pair("30000", "365")}) {
            user.when("DATOS_BUQUE", [&, t = tons, d = days] {
                type({{1, t}, {2, d}});
                user.press("Alt+A");
            });
            user.press("Alt+N");
        }
        EXPECT_EQ(user.read("edText(5)") + ' ' + user.read("edText(9)"), "18.000 565");
        // The period may be what is wrong.
        record("DAT_IDEN_DEC_G").datValor("FECHA_FIN", QDate(2003, 6, 30));
        machine.notices.answer(core::Answer::No);
        user.press("Alt+B");
        EXPECT_TRUE(machine.notices.last().text.contains(" => Buque: #2 Toneladas = 30000"))
            << machine.notices.last().text.toStdString();
        user.press("Escape");
    });
    EXPECT_EQ(main.top(), nullptr);
    EXPECT_EQ(record("LISTA_BUQUES").impValor("TOTAL"), Currency(68056));
}
