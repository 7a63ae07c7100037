#include "interface/edText.h"
#include "platform/windows/mainwindow.h"
#include "tests/main/openpages.h"

#include <QCoreApplication>

using core::Answer;
using core::Currency;

namespace {

class People : public test::OpenPages {
protected:
    void SetUp() override
    {
        OpenPages::SetUp();
        main.show();
        record("DAT_IDEN_EMP_G").strValor("CIF", "B24681355");
    }

    // A new row of the list page in front, whose window is called so.
    void add(const QString &window, const std::function<void()> &work)
    {
        user.when(window, work);
        user.press("Alt+N");
    }
    QString label(int index) const { return user.form().control("lbl", index).caption(); }
    bool usable(const char *name, int index) const
    {
        return user.canUse(user.form().control(name, index));
    }
    QString said() const { return core::trimmed(machine.notices.last().text); }
    std::shared_ptr<services::clsRegistro> row(const QString &list, int at = 1)
    {
        return control.Decla()->objLista(list)->objRegistro(at);
    }

    windows::MainWindow main{"MAIN"};
};

} // namespace

TEST_F(People, ResidentsLiveInAProvinceAndAllOthersInACountry)
{
    open("REL_ADM_G", [&] {
        add("DAT_ADM_G", [&] {
            EXPECT_EQ(label(3), "Provincia");
            user.type("edText(0)", "45127836L");
            user.press("Tab");
            EXPECT_EQ(user.read("edText(1)"), "F");
            EXPECT_TRUE(user.form().control<interface::edText>("edText", 1).booDeSalida());
            user.click("chk(0)");
            EXPECT_EQ(label(3), "País");
            user.type("edText(1)", "j");
            user.type("edText(2)", "Ane");
            user.type("edText(3)", "fran");
            user.press("Tab");
            EXPECT_EQ(user.read("edText(3)"), "FRANCIA");
            user.click("chk(0)");
            EXPECT_EQ(label(3), "Provincia");
            EXPECT_EQ(user.read("edText(1)"), "F");
            for (const char *number : {"1234567l", "ie-7/4"}) { // typed before the tick
                user.type("edText(0)", number);
                user.click("chk(0)");
                EXPECT_EQ(user.read("edText(0)"), core::upper(number));
                user.click("chk(0)");
            }
            user.click("chk(0)");
            user.type("edText(0)", "uk-12/3");
            user.type("edText(1)", "J");
            user.press("Alt+A");
        });
        add("DAT_ADM_G", [&] {
            EXPECT_EQ(label(3), "Provincia");
            user.type("edText(0)", "B24681355");
            user.type("edText(2)", "Talleres");
            user.type("edText(3)", "torvega");
            user.press("Alt+A");
            EXPECT_EQ(said(), "La entidad declarante no puede ser su propio administrador");
            EXPECT_EQ(user.focused(), "edText(0)");
            machine.notices.answer(Answer::Yes);
            user.press("Escape");
        });
        EXPECT_EQ(user.read("edText(0)"), "1");
        user.press("Escape");
    });
    EXPECT_EQ(row("REL_ADM_LST")->strValor("COD_PRO"), "001");
    EXPECT_EQ(row("REL_ADM_LST")->strValor("FJ"), "J");
    EXPECT_EQ(row("REL_ADM_LST")->strValor("NIF"), "UK-12/3");
    EXPECT_EQ(machine.notices.count(), 2);
}

TEST_F(People, WhoIsKnownBringsNameKindAndPlace)
{
    test::answerLists(*control.Decla());
    control.booCalcular();
    open("REL_PAR_OTR_G", [&] {
        add("DAT_PART_OTR_G", [&] {
            machine.notices.answer(Answer::Yes);
            user.type("edText(0)", "45127836L");
            user.press("Tab");
            EXPECT_EQ(user.read("edText(1)") + user.read("edText(2)") + user.read("edText(3)"),
                      "FGIL PEÑA ANAARDENIA");
            EXPECT_FALSE(machine.notices.last().byBlank); // of a name that was typed on
            user.type("edText(4)", "0");
            user.press("Tab");
            EXPECT_EQ(said(), "El porcentaje de participación es 0.");
            user.type("edText(5)", "1000");
            user.press("Alt+A");
        });
        user.press("Escape");
    });
    EXPECT_EQ(row("REL_PAR_OTR_LST")->strValor("COD_PRO"), "53");
    EXPECT_EQ(machine.notices.count(), 2);
}

TEST_F(People, TheKeyOfAnEstablishmentAsksForItsLandlord)
{
    open("REL_EST_G", [&] {
        user.click("chk(0)");
        user.press("Alt+N");
        EXPECT_TRUE(said().startsWith("Está marcado que no tiene ningún establecimiento"));
        user.click("chk(0)");
        add("DAT_EST_G", [&] {
            user.type("edText(0)", "cl");
            user.type("edText(1)", "Mayor");
            user.type("edText(4)", "Alverunda");
            user.type("edText(9)", "ard");
            const auto asks = [&](const char *key) {
                user.type("edText(5)", key);
                user.press("Tab");
                return QString("%1%2").arg(usable("edText", 6)).arg(usable("edText", 8));
            };
            EXPECT_EQ(asks("PR"), "00");
            EXPECT_EQ(asks("CE"), "10");
            EXPECT_EQ(asks("AR"), "11");
            user.type("edText(6)", "45127836L");
            user.type("edText(7)", "avila");
            user.press("Alt+A");
            EXPECT_TRUE(said().startsWith("Falta un dato obligatorio"));
            EXPECT_EQ(user.focused(), "edText(8)");
            user.type("edText(6)", "45127836LX"); // too long, and of no use any more
            EXPECT_EQ(asks("PR"), "00");
            user.press("Alt+A");
        });
        EXPECT_FALSE(usable("chk", 0));
        user.press("Escape");
    });
    EXPECT_EQ(row("REL_EST_LST")->strValor("NIF"), "");
    EXPECT_EQ(row("REL_EST_LST")->strValor("COD_PRO_EST"), "53");
    EXPECT_EQ(machine.notices.count(), 2);
}

TEST_F(People, AGroupingKnowsAllItsPartners)
{
    record("REG_FIS").booValor("AIE", true);
    record("SOCIOS").booValor("MARCA_PORC_SOCIOS", true);
    open("SOCIOS", [&] {
        EXPECT_FALSE(usable("chk", 0));
        add("SOCIOS_LST", [&] {
            EXPECT_FALSE(usable("chk", 1));
            user.type("edText(0)", "45127836L");
            user.type("edText(2)", "Gil Ana");
            user.type("edText(3)", "ard");
            user.type("edText(4)", "74,99");
            user.press("Alt+A");
        });
        EXPECT_EQ(user.read("edText(2)"), "25,01");
        user.press("Escape");
    });
    EXPECT_EQ(record("SOCIOS").curValor("PORC_SOC_RESI"), Currency::scaled(749'900));
    EXPECT_FALSE(record("SOCIOS").booValor("MARCA_PORC_SOCIOS"));
    EXPECT_EQ(row("SOCIOS_LST")->strValor("MARCA_NO_RESI"), "R");
}

// Whoever lacks something goes on elsewhere, and the list of errors reminds him.
TEST_F(People, ListsAreLeftWithTheirFault)
{
    record("REG_FIS").booValor("UTE", true);
    for (const char *page :
         {"REL_ADM_G", "REL_EST_G", "REL_PAR_DEC_G", "REL_PAR_OTR_G", "SOCIOS"}) {
        SCOPED_TRACE(page);
        for (const char *way : {"Escape", "Alt+S"}) {
            open(page, [&] {
                user.press(way);
                EXPECT_EQ(main.top(), nullptr);
                windows::endWaits({}); // else it would stay open for ever
            });
            QCoreApplication::processEvents();
        }
        models::clsValidacionInforme faults;
        control.booCalcular(&faults);
        int named = 0;
        for (int n = 1; n <= faults.intCount(); ++n)
            named += faults.Item(n).strBloque == page;
        EXPECT_EQ(named, 1);
    }
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(People, APageCanHaveTwoLists)
{
    const auto number = [&](const char *button, const char *window, const char *nif) {
        user.when(window, [&, nif] {
            const int before = machine.notices.count();
            user.type("edText(0)", nif);
            user.press("Alt+A");
            if (machine.notices.count() > before) {
                machine.notices.answer(Answer::Yes);
                user.press("Escape");
            }
        });
        user.click(button);
    };
    open("VOLUMEN_OPER_G", [&] {
        const auto rows = [&](int index) {
            return user.form().control<windows::Table>("lsvVOL_OPER_201", index).count();
        };
        for (const char *nif : {"A48000004", "A48000004", "45127836L"})
            number("cmdPantalla(0)", "VOLUMEN_OPER_LSTG_G", nif);
        number("cmdPantalla1(0)", "VOLUMEN_OPER_LSTNR_G", "45127836L");
        EXPECT_EQ(rows(0), 1);
        EXPECT_EQ(rows(1), 1);
        user.click("chk(0)");
        user.press("Alt+A");
        EXPECT_TRUE(said().contains("está marcado que la entidad no forma parte"));
        machine.notices.answer(Answer::Yes);
        user.click("cmdPantalla1(1)");
        EXPECT_TRUE(said().contains(" => 45127836L"));
        EXPECT_EQ(rows(1), 0);
        user.click("chk(0)");
        user.press("Alt+A");
    });
    EXPECT_EQ(row("VOLUMEN_OPER_LSTG_G")->strValor("CLAVE_INSERCION"), "GRUPO");
}
