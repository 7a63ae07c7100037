#include "interface/edText.h"
#include "main/pages/PlantillaPagina.h"
#include "main/pages/table.h"
#include "models/pagemodels.h"
#include "platform/core/database.h"
#include "platform/core/folders.h"
#include "platform/windows/controls.h"
#include "platform/windows/inside.h"
#include "platform/windows/mainwindow.h"
#include "platform/windows/table.h"
#include "services/clsDefRegistro.h"
#include "services/clsListaValores.h"
#include "tests/main/openpages.h"

#include <QCoreApplication>

#include <random>

using core::Answer;
using core::Currency;
using Pages = test::OpenPages;

TEST_F(Pages, ValuesAreChosenFromTheirTable)
{
    const struct {
        const char *language;
        const char *meaning;
    } cases[] = {{"CAS", "Avenida"}, {"EUS", "Etorbidea"}};
    for (const auto &[language, meaning] : cases) {
        sapp.strIdioma(language);
        open("DAT_IDEN_EMP_G", [&] {
            user.type("edText(3)", "AV");
            user.when("FormTablaValores", [&] {
                const auto &values = user.form().control<windows::Table>("grdTablaValores");
                EXPECT_EQ(values.cell(values.selected(), 2), meaning);
                user.press("Return");
            });
            user.clickButton("edText(3)");
            EXPECT_EQ(user.read("edText(3)"), "AV");
            user.click("cmd(1)");
        });
    }
    EXPECT_EQ(machine.notices.count(), 0);
}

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
        user.click("cmd(1)");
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

TEST_F(Pages, AFaultOfAnotherPageHasTheFocusOnItsButton)
{
    open("PYG_200", [&] {
        user.press("Alt+A");
        EXPECT_TRUE(machine.notices.last().text.contains("volumen de operaciones"));
        EXPECT_EQ(user.focused(), "cmdPantalla(9)");
        user.press("Escape");
    });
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
        user.click("cmd(1)");
    });
    EXPECT_EQ(record("EXISTENCIAS_200").impValor("TOTAL"), Currency(1000));
    EXPECT_EQ(record("ACTIVO_200").impValor("TESORERIA"), Currency());
}

TEST_F(Pages, AskBeforeTheyDropWhatWasTyped)
{
    open("GAS_PERS_200", [&] {
        user.press("Escape"); // nothing to lose
    });
    EXPECT_EQ(machine.notices.count(), 0);
    open("GAS_PERS_200", [&] {
        user.type("edText(0)", "12");
        machine.notices.answer(Answer::No); // what Enter, Escape and the close box answer
        user.press("Escape");
        EXPECT_EQ(machine.notices.last().preset, Answer::No);
        EXPECT_EQ(user.focused(), "edText(0)");
        EXPECT_EQ(user.read("edText(0)"), "12");
        user.press("Return");
        EXPECT_EQ(user.focused(), "edText(1)");
        machine.notices.answer(Answer::Yes);
        user.press("Escape");
    });
    EXPECT_EQ(machine.notices.count(), 2);
    EXPECT_EQ(record("GAS_PERS_200").impValor("TOTAL"), Currency());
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
    for (const char *key : {"NADA", "OT_COR_DESC_201"}) { // the latter has a sheet, but no way in
        program.Ejecutar({key});
        EXPECT_EQ(machine.notices.last().text, QString("Falta por definir el acceso a: ") + key);
    }
}

// Every page that has a sheet and a model, and the windows of the rows of lists.
TEST_F(Pages, AllOpenInBothLanguages)
{
    test::answerLists(*control.Decla());
    record("REG_FIS").booValor("ENT_TRAN_FIS_INT", true); // for foreign companies
    windows::MainWindow main("MAIN");
    main.show();
    user.resizeWindow(1280, 868);
    std::map<QString, QString> begins; // where the cursor is in the window of a row
    const auto look = [&] {
        const windows::Form &form = user.form();
        SCOPED_TRACE(form.name().toStdString());
        QStringList accessKeys;
        std::set<int> ends; // of fields
        for (const windows::Control *shown : form.controls()) {
            const QWidget *widget = windows::Inside::widget(*shown);
            if (dynamic_cast<const interface::edText *>(shown) && widget->isVisible())
                ends.insert(widget->mapToGlobal(widget->rect().topRight()).x());
            const QString caption = shown->caption();
            const auto at = caption.indexOf('&');
            if (at >= 0 && shown->visible())
                accessKeys.append(caption.mid(at + 1, 1).toUpper());
        }
        EXPECT_EQ(accessKeys.removeDuplicates(), 0);
        EXPECT_EQ(user.cutOff(), QStringList());
        const auto near = [](int one, int next) { return next - one < 9; };
        EXPECT_EQ(std::ranges::adjacent_find(ends, near), ends.end()) << "a column out of line";
    };
    for (const QString language : {"CAS", "EUS"}) {
        sapp.strIdioma(language);
        core::setLanguage(language == u"EUS" ? core::Language::Basque : core::Language::Spanish);
        for (const auto &[key, model] : models::modelos()) {
            if (!sapp.objGetDefPantalla(key)->booPagina)
                continue;
            open(key, [&] {
                look();
                QString row; // of the list above its button
                QString create = "cmd(0)";
                const auto openRow = [&] {
                    user.when(row, [&] {
                        begins[row] = user.focused();
                        look();
                        user.press("Escape");
                    });
                    user.click(create);
                    row.clear();
                };
                for (const auto &item : *sapp.objGetDefPantalla(key)) {
                    if (item.booEsListView())
                        row = item.strPantalla;
                    create = QString("%1(%2)").arg(item.strControl).arg(item.intIndex);
                    if (item.booEsDeLista() && item.strPantalla == u"NUEVO")
                        openRow();
                }
                create = "cmd(0)";
                if (!row.isEmpty())
                    openRow();
                user.press("Escape");
            });
        }
    }
    core::setLanguage(core::Language::Spanish);
    for (const auto &[row, field] : begins)
        EXPECT_EQ(field, row == u"DATOS_BUQUE" ? "edText(1)" : "edText(0)") << row.toStdString();
    EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
}

namespace {

// Something in each value of a record, as it is stored after it was typed.
void fill(services::clsRegistro &record, const services::clsDefPantalla &screen)
{
    namespace kind = services::kind;
    for (const auto &item : *record.objDefinicion()) {
        const QString &name = item.strNombre;
        const auto *shown =
            screen.objDefItemByOrigenDato(name, record.objDefinicion()->strNombre());
        const auto type = shown ? shown->objTipoDato : nullptr;
        if (type && type->booTieneListaValores())
            record.strXValor(name, type->objListaValores()->strValorInt(1));
        else if (item.kind() & kind::Truth)
            record.booValor(name, true);
        else if (item.kind() & kind::Date)
            record.datValor(name, QDate(2003, 2, 15));
        else if (item.kind() & kind::Integer)
            record.lngValor(name, 7);
        else if (item.kind() & kind::Number)
            record.strXValor(name, "12.34");
        else if (item.kind() & kind::Text)
            record.strXValor(name, type ? type->strPtoXValor(type->strEtoPValor("Ñu 1/2")) : "x");
    }
}

QStringList values(const services::Registros &records)
{
    QStringList result;
    for (const auto &record : records)
        for (const auto &item : *record->objDefinicion())
            if (!(item.kind() & (services::kind::Records | services::kind::Record)))
                result += record->objDefinicion()->strNombre() + '.' + item.strNombre + " = " +
                          record->strXValor(item.strNombre);
    return result;
}

} // namespace

// Who opens a page or a row and accepts it stores what was there, also what is not shown.
TEST_F(Pages, KeepWhatTheUserDidNotChange)
{
    windows::MainWindow main("MAIN");
    main.show();
    QStringList changed;
    const auto accept = [&] {
        auto &page = dynamic_cast<pages::PlantillaPagina &>(user.form());
        services::Registros computed; // without the screen
        for (int i = 1; i <= page.colRegistros().count(); ++i)
            computed.add(page.colRegistros()[i]->objCopia(), page.colRegistros().key(i));
        models::PageContext alone(*control.Decla(), page.strPantalla(), computed);
        models::modelo(page.strPantalla())->booCalcular(alone);
        EXPECT_TRUE(page.Pan_Mem());
        const QStringList expected = values(computed);
        for (const QString &value : values(page.colRegistros()))
            if (!expected.contains(value))
                changed += value;
        page.close(windows::espCancelado);
    };
    for (const auto &[key, model] : models::modelos()) {
        const auto screen = sapp.objGetDefPantalla(key);
        if (!screen->booPagina)
            continue;
        SCOPED_TRACE(key.toStdString());
        services::Registros own;
        for (const QString &name : screen->colRegistros) {
            fill(record(name), *screen);
            own.add(control.Decla()->objRegistro(name), name);
        }
        open(key, accept);
        for (const auto &item : *screen) {
            if (!item.booEsListView() || item.strPantalla.isEmpty())
                continue;
            const auto list = own[item.strAsociado]->objSubLista(item.strOrigenDato);
            fill(*list->objAddRegistro(), *sapp.objGetDefPantalla(item.strPantalla));
            user.when(item.strPantalla, accept);
            program.Ejecutar({.strAccion = item.strPantalla,
                              .TipoAccion = pages::accFila,
                              .lista = list,
                              .intIndex = list->intCount(),
                              .colRegistros = &own});
        }
    }
    EXPECT_EQ(changed.join(", "), "");
}

TEST_F(Pages, TheTabKeyReachesWhatCanBeUsed)
{
    test::answerLists(*control.Decla());
    windows::MainWindow main("MAIN");
    main.show();
    user.resizeWindow(1280, 868);
    for (const auto &[key, model] : models::modelos()) {
        if (!sapp.objGetDefPantalla(key)->booPagina)
            continue;
        SCOPED_TRACE(key.toStdString());
        open(key, [&] {
            QStringList reached;
            const auto places = user.places();
            for (; !reached.contains(user.focused()); user.press("Tab"))
                reached.append(user.focused());
            EXPECT_EQ(user.places(), places) << "something moved";
            for (const windows::Control *shown : user.form().controls()) {
                const auto *field = dynamic_cast<const interface::edText *>(shown);
                const bool usable = field ? !field->booDeSalida()
                                          : dynamic_cast<const windows::CheckBox *>(shown) ||
                                                dynamic_cast<const windows::Button *>(shown);
                if (usable && user.canUse(*shown)) {
                    const QString name = QString("%1(%2)").arg(shown->name()).arg(shown->index());
                    EXPECT_TRUE(reached.contains(name)) << name.toStdString();
                }
            }
            user.press("Escape");
        });
    }
}

// Also to the faults that another page found. Only a page as a whole needs no field.
TEST_F(Pages, LeadToTheFaultsThatTheyTell)
{
    namespace kind = services::kind;
    auto &root = *control.Decla()->regDeclaracion();
    std::minstd_rand random; // the same numbers in each run
    const std::function<void(services::clsRegistro &, int)> fill = [&](auto &holder, int tenths) {
        for (const auto &item : *holder.objDefinicion()) {
            const int number = static_cast<int>(random() % 1000);
            const bool filled = number % 10 < tenths;
            if (item.kind() == kind::Record)
                fill(*holder.objSubRegistro(item.intIndice), tenths);
            else if (item.kind() == kind::Amount)
                holder.impValor(item.intIndice, filled ? number - 300 : 0);
            else if (item.kind() == kind::Truth)
                holder.booValor(item.intIndice, filled);
            else if (item.kind() == kind::Date)
                holder.datValor(item.intIndice, filled ? QDate(1990 + number % 20, 1, 1) : QDate());
        }
    };
    std::set<QString> told;
    for (int round = 0; round < 60; ++round) {
        fill(root, round / 4 % 5);
        root.strValor("MODELO", std::array{"200", "200A", "200B", "201"}[round % 4]);
        record("REG_FIS").impValor("INST_INV_COL_POR", round % 3);
        for (const auto &[key, page] : models::modelos()) {
            const auto screen = sapp.objGetDefPantalla(key);
            const auto names = page->referencias(key).records;
            if (screen->intCount() == 0 || !std::ranges::all_of(names, [&](const QString &name) {
                    return root.objDefinicion()->colRuta()->contains(name);
                }))
                continue; // the window of a row, or no window
            models::clsValidacionInforme report;
            models::PageContext context(*control.Decla(), key, {}, &report);
            page->booValidar(context);
            for (const auto &note : report) {
                const QString name = key + ": " + note.strBloque + ' ' + note.strCodigo;
                told.insert(name);
                EXPECT_TRUE(pages::dondeSeCorrige(program, *screen, note) ||
                            (note.strCampo.isEmpty() && note.strBloque == key))
                    << name.toStdString();
            }
        }
    }
    EXPECT_GT(told.size(), 200u);
}

// Nobody should wonder whether two names mean two things.
TEST_F(Pages, CallAThingInBasqueByOneNameWhereverItStands)
{
    core::Database definitions;
    ASSERT_EQ(
        definitions.open(core::programFolder() + "/JV200R03.MDB", core::Database::Access::ReadOnly),
        core::Database::Opening::Opened);
    QStringList several;
    for (const auto &row : definitions.query(R"(
             SELECT spanish, GROUP_CONCAT(basque, ' / ') FROM (
                 SELECT drDescripcionCAS AS spanish, drDescripcionEUS AS basque FROM DefRegistros
                 UNION SELECT dpTextoCAS, dpTextoEUS FROM DefPantallas
                 UNION SELECT dgTextoCAS, dgTextoEUS FROM DefListas
                 UNION SELECT meTextoCAS, meTextoEUS FROM MENSAJES_VALIDACION
                 ORDER BY basque)
             GROUP BY spanish COLLATE BINARY HAVING COUNT(*) > 1 ORDER BY spanish)"))
        several.append(row[1].toText() + ": " + row[2].toText());
    // The interest of credit institutions and their securities; a body and a bank.
    EXPECT_EQ(several.join(u'\n'),
              "De entidades de crédito: Kreditu-erakundeak / Kreditu-erakundeenak\n"
              "Entidad: Entitatea / Erakundea");
}
