#include "models/registry.h"
#include "platform/windows/mainwindow.h"
#include "tests/main/openpages.h"

#include <QCoreApplication>

using core::Currency;
using Pages = test::OpenPages;

TEST_F(Pages, TotalsAppearAsEachFieldIsLeft)
{
    open("GAS_PERS_200", [&] {
        user.keys("30000");
        user.press("Tab");
        user.keys("2000");
        user.press("Return");
        EXPECT_EQ(user.read("edText(2)"), "32.000,00");
        user.keys("9000");
        user.press("Tab");
        user.keys("500");
        user.press("Tab");
        user.keys("250");
        // The value is taken although its field is not left before.
        user.press("Alt+A");
    });
    EXPECT_EQ(record("GAS_PERS_200").impValor("CAR_SOC"), Currency(9750));
    EXPECT_EQ(record("GAS_PERS_200").impValor("TOTAL"), Currency(41750));

    open("GAS_PERS_200", [&] {
        user.type("edText(0)", "1");
        user.press("Tab");
        EXPECT_EQ(user.read("edText(7)"), "11.751,00");
        user.press("Escape");
    });
    EXPECT_EQ(record("GAS_PERS_200").impValor("TOTAL"), Currency(41750));
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Pages, AFaultIsNamedAndHasTheFocus)
{
    open("GAS_PERS_200", [&] {
        user.type("edText(3)", "-1");
        user.click("cmd(0)");
        EXPECT_EQ(machine.notices.last().title, "Gastos de personal");
        EXPECT_EQ(machine.notices.last().text, "El importe no puede ser negativo: "
                                               "Seguridad Social a cargo de la empresa");
        EXPECT_EQ(user.focused(), "edText(3)");
        user.keys("1");
        user.click("cmd(0)");
    });
    EXPECT_EQ(record("GAS_PERS_200").impValor("TOTAL"), Currency(1));
    EXPECT_EQ(machine.notices.count(), 1);
}

TEST_F(Pages, ASummaryShowsWhatItsPagesChange)
{
    windows::MainWindow main("MAIN");
    main.show();
    open("BAL_200", [&] {
        user.type("edText(13)", "43250");
        user.when("EXISTENCIAS_200", [&] {
            user.keys("1000");
            user.type("edText(6)", "1000,01");
            user.press("Alt+A");
            EXPECT_EQ(machine.notices.count(), 1);
            EXPECT_EQ(user.focused(), "edText(6)");
            user.keys("0");
            user.press("Alt+A");
        });
        user.click("cmdPantalla(3)");
        EXPECT_EQ(user.read("edText(9)"), "1.000,00");
        EXPECT_EQ(user.read("edText(13)"), "43.250,00");
        EXPECT_EQ(user.read("edText(15)"), "44.250,00");
        EXPECT_EQ(user.focused(), "cmdPantalla(3)");
        user.press("Escape");
    });
    EXPECT_EQ(record("EXISTENCIAS_200").impValor("TOTAL"), Currency(1000));
    EXPECT_EQ(record("ACTIVO_200").impValor("TESORERIA"), Currency());
}

TEST_F(Pages, EveryWayOutEndsTheWaits)
{
    windows::MainWindow main("MAIN");
    main.show();
    const std::function<void()> ways[] = {
        [&] { user.press("Escape"); },
        [&] { windows::endWaits({}); },
    };
    for (const auto &leave : ways) {
        open("BAL_200", [&] {
            user.when("EXISTENCIAS_200", leave);
            user.click("cmdPantalla(3)");
            user.press("Escape");
        });
        EXPECT_EQ(main.top(), nullptr);
        QCoreApplication::processEvents();
    }
    program.Ejecutar({"NADA"});
    EXPECT_EQ(machine.notices.last().text, "Falta por definir el acceso a: NADA");
}

// Every page that has a sheet and a model. With PICTURES=folder each is photographed, to be looked
// at.
TEST_F(Pages, AllOpenInBothLanguages)
{
    const QString folder = qEnvironmentVariable("PICTURES");
    windows::MainWindow main("MAIN");
    main.show();
    for (const QString &language : sapp.colIdiomas()) {
        sapp.strIdioma(language);
        core::setLanguage(language == u"EUS" ? core::Language::Basque : core::Language::Spanish);
        for (const auto &[key, model] : models::modelos()) {
            if (!sapp.objGetDefPantalla(key)->booPagina)
                continue;
            SCOPED_TRACE(key.toStdString() + " " + language.toStdString());
            open(key, [&] {
                QStringList accessKeys;
                for (const windows::Control *shown : user.form().controls()) {
                    const QString caption = shown->caption();
                    const auto at = caption.indexOf('&');
                    if (at >= 0 && shown->visible())
                        accessKeys.append(caption.mid(at + 1, 1).toUpper());
                }
                EXPECT_EQ(accessKeys.removeDuplicates(), 0);
                if (!folder.isEmpty())
                    user.picture(folder + '/' + key + '_' + language + ".png");
                user.press("Escape");
            });
        }
    }
    core::setLanguage(core::Language::Spanish);
    EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
}
