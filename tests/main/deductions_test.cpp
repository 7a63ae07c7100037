/*
 * Tests the pages on which deductions and negative bases are entered, and the two windows they
 * share: DEDUCCIONES lists the lines of a kind, and DEDUCCIONES_MNT edits one of them. Values go
 * in through the fields and come out in the lists and records of the return, where they are
 * compared. Some tests pass through a page, others open a kind directly with program.Ejecutar. The
 * steps for a window have to be registered with user.when before it opens, so the inner window is
 * prepared inside the steps of the outer one.
 */
#include "interface/edText.h"
#include "platform/windows/mainwindow.h"
#include "tests/main/openpages.h"

#include <algorithm>

using core::Currency;

namespace {

// Adds a main window of its own to the open pages, and helpers for the window of a single line.
class Deductions : public test::OpenPages {
protected:
    void SetUp() override
    {
        // Goes first, as the return that is changed below has to be there already.
        OpenPages::SetUp();
        main.show();
        control.Decla()->regDeclaracion()->strValor("MODELO", "200");
    }
    // A field is locked when it only shows a value, as the date fields do while their box has no
    // tick.
    bool locked(int field) const
    {
        return user.form().control<interface::edText>("edText", field).booDeSalida();
    }

    // With the keys, as "F" finds....
    void choose(int index, const QString &text)
    {
        auto &list = user.form().control<windows::ComboBox>("cbo", index);
        list.focus();
        // Tries one key press more than the list has entries. With three entries that is at most
        // four, so a text that is missing ends in the failure below and not in an endless loop.
        for (int n = list.count(); n >= 0 && list.value() != text; --n)
            user.press("Down");
        EXPECT_EQ(list.value(), text);
    }
    // Adds a line in the list of a kind.
    void add(const std::map<int, QString> &choices, const std::map<int, QString> &fields)
    {
        // Copies both maps, so the steps do not depend on the temporaries that the caller passed.
        user.when("DEDUCCIONES_MNT", [=, this] {
            EXPECT_EQ(user.focused(), "cbo(0)");
            // The lists are served in this order and not by number: 3, the year, comes before 2. A
            // list for which the map has no entry is left as it is.
            for (const int index : {0, 1, 3, 2})
                if (const auto choice = choices.find(index); choice != choices.end())
                    choose(index, choice->second);
            for (const auto &[field, text] : fields)
                user.type(QString("edTxt(%1)").arg(field), text);
            user.press("Alt+A");
        });
        user.press("Alt+N");
    }
    // Gives the stored texts in the order of the list DETALLE_CB, and so without the points and
    // decimals that the fields show.
    QString applied()
    {
        QStringList texts;
        for (const auto &line : *control.Decla()->objLista("DETALLE_CB"))
            texts += line->strXValor("APLICADO");
        return texts.join(' ');
    }

    windows::MainWindow main{"MAIN"};
};

// With whether it is a deferral.
constexpr std::pair<const char *, bool> KINDS[] = {
    {"DOBLE_IMPOSICION", false}, {"COMPENSACION_BASES", false},
    {"CBP_GR1", false},          {"CBP_GR2", false},
    {"CBP_GR3", false},          {"CBP_GR4", false},
    {"CON_LIMITE", false},       {"SIN_LIMITE", false},
    {"CON_LIMITE", true},        {"SIN_LIMITE", true}};

} // namespace

TEST_F(Deductions, ADateGoesWithItsTick)
{
    open("DED_CON_LIM_DT", [&] {
        EXPECT_TRUE(locked(63));
        user.click("chk(0)");
        EXPECT_FALSE(locked(63));
        // Typed without separators, day first: the record must hold 1 February 2003.
        user.type("edText(63)", "01022003");
        user.press("Alt+A");
    });
    EXPECT_EQ(record("ART_452NF").datValor("FEC_SOLICITUD"), QDate(2003, 2, 1));
    // This page comes up with its date unlocked, as the tick was set on the other page. Taking the
    // tick away empties the date, but cmd(1) leaves the page without storing that, so the first
    // page still shows the date afterwards.
    open("DED_SIN_LIM_DT", [&] {
        EXPECT_FALSE(locked(28));
        user.click("chk(0)");
        EXPECT_TRUE(locked(28));
        EXPECT_EQ(user.read("edText(28)"), "");
        user.click("cmd(1)");
    });
    open("DED_CON_LIM_DT", [&] {
        EXPECT_EQ(user.read("edText(63)"), "01/02/2003");
        user.press("Escape");
    });
}

TEST_F(Deductions, ArticlesOfNewAssetsExcludeEachOther)
{
    open("ACT_FIJ_MAT_NUE_G", [&] {
        // The highest amount with which the second box is offered. One cent more hides it, once
        // Tab has left the field.
        user.type("edText(1)", "60101,21");
        // Ticking one box must clear the other, so both directions are tried.
        user.click("chk(1)");
        user.click("chk(0)");
        EXPECT_EQ(user.read("chk(1)"), "0");
        user.click("chk(1)");
        EXPECT_EQ(user.read("chk(0)"), "0");
        EXPECT_TRUE(user.form().control("chk", 1).visible());
        user.type("edText(1)", "60101,22");
        user.press("Tab");
        EXPECT_FALSE(user.form().control("chk", 1).visible());
        user.press("Alt+A");
    });
    // The second box still had its tick when it was hidden, and the mark must nevertheless be
    // stored as false.
    EXPECT_FALSE(record("ACT_FIJ_MAT_NUE_G").booValor("MARCA_375"));
}

TEST_F(Deductions, NegativeBasesAreEnteredAndApplied)
{
    record("REG_FIS").booValor("SOC_NOR_ARD", true);
    open("COR_G", [&] {
        // The base that all figures below rest on. The 32.500,00 shown next are 32.5 per cent of
        // it.
        user.type("edText(18)", "100000");
        user.press("Alt+A");
    });
    const QString negative = "Bases imponibles negativas de sociedades no patrimoniales";
    open("LIQ_CUO_EFE_G", [&] {
        EXPECT_EQ(user.read("edText(10)"), "32.500,00");
        user.when("DEDUCCIONES", [&] {
            add({{0, "Normativa foral"}, {1, negative}, {3, "2001"}}, {{1, "70000"}});
            user.click("chk(0)");
            add({{0, "Normativa foral"}, {1, negative}, {3, "1999"}}, {{1, "60000"}});
            // The oldest year is used first, whatever the order of entry. The 60000 of 1999 go in
            // whole, and of the 70000 of 2001 only the 40000 that are left of the base. The other
            // 30000 appear in edText(5).
            EXPECT_EQ(applied(), "40000 60000");
            auto &list = user.form().control<windows::Table>("lsv");
            list.focus();
            for (const auto &[key, row] : {std::pair("Up", 1), {"Down", 2}, {"Home", 1}}) {
                user.press(key);
                EXPECT_EQ(list.selected(), row) << key; // though its first column is hidden
            }
            EXPECT_EQ(user.read("edText(5)"), "30.000,00");
            // The zeros are the letter O. Escape gives up the entry and leaves the window open.
            user.type("edText(1)", "8OOOO");
            user.press("Escape"); // would keep the 8
            user.type("edText(1)", "-80000"); // no amount here has a sign
            user.press("Tab");
            // The sign has been dropped, so 80000 are applied: again 60000 of 1999, then 20000 of
            // 2001. Of the base 20000 remain, which is what edText(7) shows.
            EXPECT_EQ(applied(), "20000 60000");
            EXPECT_EQ(user.read("edText(7)"), "20.000,00");
            user.click("chk(0)");
            user.when("DEDUCCIONES_MNT", [&] {
                user.type("edTxt(2)", "-20000");
                user.press("Alt+A");
            });
            user.openRow("lsv", 1);
            // The sign is dropped in the window of the line too, so the amount is 20000 as before.
            EXPECT_EQ(applied(), "20000 60000");
            user.press("Escape");
        });
        user.click("cmdPantalla(0)");
        // 32.5 per cent of the 20000 that remain, so the result of the window has reached the
        // page.
        EXPECT_EQ(user.read("edText(10)"), "6.500,00");
        user.press("Escape");
    });
    EXPECT_EQ(machine.notices.count(), 1) << machine.notices.last().text.toStdString();
}

// The line names a rule and a concept that the catalogue does not have. Opening, changing and
// deleting it must work all the same, without its values being replaced by known ones.
TEST_F(Deductions, AnUnknownConceptIsKept)
{
    const auto lines = control.Decla()->objLista("DETALLE_CB");
    const auto line = lines->objDefinicion()->objCrearRegistro();
    for (const auto &[item, value] : {std::pair("NORMATIVA", "X"),
                                      {"CONCEPTO", "OLD"},
                                      {"EJERCICIO", "2000"},
                                      {"GENERADO", "100"}})
        line->strXValor(item, value);
    lines->intAddRegistro(0, line);
    open("LIQ_CUO_EFE_G", [&] {
        user.when("DEDUCCIONES", [&] {
            // Registered now, but run only by openRow below, after the first count of notices.
            user.when("DEDUCCIONES_MNT", [&] {
                user.type("edTxt(1)", "250");
                user.press("Alt+A");
            });
            EXPECT_EQ(machine.notices.count(), 1);
            user.openRow("lsv", 1);
            EXPECT_EQ(machine.notices.count(), 1); // it is told once, not at every computing
            const auto changed = control.Decla()->objLista("DETALLE_CB");
            // Both texts are compared at once: X is the rule and OLD the concept.
            EXPECT_EQ(changed->strValor(1, "NORMATIVA") + changed->strValor(1, "CONCEPTO"), "XOLD");
            EXPECT_EQ(changed->strXValor(1, "GENERADO"), "250");
            machine.notices.answer(core::Answer::Yes);
            user.press("Alt+B");
            // The question about deleting names the year of the line.
            EXPECT_TRUE(machine.notices.last().text.contains("=> 2000\n"));
            EXPECT_EQ(control.Decla()->objLista("DETALLE_CB")->intCount(), 0);
            user.press("Escape");
        });
        user.click("cmdPantalla(0)");
        user.press("Escape");
    });
}

// Also what its window has no field for, such as the rule of a line of double taxation.
TEST_F(Deductions, AStoredLineIsAcceptedAsItIs)
{
    const auto &catalogue = control.controlDeducciones();
    // The names CON_LIMITE and SIN_LIMITE come twice, and only the flag tells their deferral from
    // the plain kind. Name and flag must therefore be passed on together.
    for (const auto &[kind, deferral] : KINDS) {
        SCOPED_TRACE(kind);
        // Set to suit the kind: true for the CBP kinds and false for the others.
        record("REG_FIS").booValor("SOC_PATR", QString(kind).startsWith("CBP_"));
        const auto lines =
            control.Decla()->objLista(catalogue.strDeduccion_ObjLISTA(kind, deferral));
        for (const auto &concept_ :
             *catalogue.regDeduccion(kind, deferral)->objSubLista("CONCEPTOS")) {
            // The first detail of the concept provides the years, so that the line has years the
            // catalogue knows.
            const auto origin = concept_->objSubLista("DETALLES")->objRegistro(1);
            const auto line = lines->objAddRegistro();
            // The number of lines so far, this one included, gives each line a key of its own: 1,
            // 2, 3 and so on.
            line->strValor("CLAVE_INSERCION", QString::number(lines->intCount()));
            line->strValor("CONCEPTO", concept_->strValor("COD_CONCEPTO"));
            for (const char *item : {"NORMATIVA", "TIPO"})
                line->strValor(item, concept_->strValor(item));
            for (const char *item : {"EJERCICIO", "PRIMER_EJERCICIO"})
                line->lngValor(item, origin->lngValor(item));
            line->lngValor("ULTIMO_EJERCICIO", 2015);
            line->impValor("GENERADO", 100);
        }
        // Writes every item as name=value, so that a failure shows which item was changed. The
        // list is fetched anew at each call.
        const auto stored = [&] {
            QStringList texts;
            for (const auto &line :
                 *control.Decla()->objLista(catalogue.strDeduccion_ObjLISTA(kind, deferral)))
                for (const auto &item : *line->objDefinicion())
                    texts += item.strNombre + '=' + line->strXValor(item.strNombre);
            return texts;
        };
        user.when("DEDUCCIONES", [&] {
            // Taken when the window is already open, so only what the editing of the lines changes
            // is compared.
            const QStringList before = stored();
            for (int row = 1; row <= lines->intCount(); ++row) {
                // Has to be registered again for each row that is opened.
                user.when("DEDUCCIONES_MNT", [&] { user.press("Alt+A"); });
                user.openRow("lsv", row);
            }
            EXPECT_EQ(stored(), before);
            // An earlier version has emptied it.
            const QString rule = lines->strValor(1, "NORMATIVA");
            lines->strValor(1, "NORMATIVA", {});
            user.when("DEDUCCIONES_MNT", [&] { user.press("Alt+A"); });
            user.openRow("lsv", 1);
            // Double taxation gets its rule back from the catalogue, as its window has no field in
            // which a user could enter it. The other kinds stay empty.
            EXPECT_EQ(lines->strValor(1, "NORMATIVA"),
                      QString(kind) == u"DOBLE_IMPOSICION" ? rule : QString());
            user.press("Escape");
        });
        program.Ejecutar({.strAccion = "DEDUCCIONES",
                          .TipoAccion = pages::accDeducciones,
                          .strDeduccion = kind,
                          .booDiferimiento = deferral});
        // Always takes the first line until none is left, so that nothing remains for a kind that
        // uses the same list.
        while (lines->intCount() > 0)
            lines->intRemove(1);
    }
    EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
}

// Each kind has its own title, and asks for what it has.
TEST_F(Deductions, TenKindsShareTheirWindows)
{
    // The numbers are those of the lists and fields that must be visible, and all others must be
    // hidden. List 4 belongs to double taxation alone, and list 2 to the deferrals.
    const struct {
        const char *kind;
        bool deferral;
        QList<int> choices, fields;
    } cases[] = {
        {"DOBLE_IMPOSICION", false, {4, 1, 3}, {0, 1, 2}},
        {"COMPENSACION_BASES", false, {0, 1, 3}, {1, 2}},
        {"CBP_GR1", false, {0, 1, 3}, {1, 2}},
        {"CBP_GR2", false, {0, 1, 3}, {1, 2}},
        {"CBP_GR3", false, {0, 1, 3}, {1, 2}},
        {"CBP_GR4", false, {0, 1, 3}, {1, 2}},
        {"CON_LIMITE", false, {0, 1, 3}, {0, 1, 2}},
        {"SIN_LIMITE", false, {0, 1, 3}, {0, 1, 2}},
        {"CON_LIMITE", true, {0, 1, 3, 2}, {0, 1, 2}},
        {"SIN_LIMITE", true, {0, 1, 3, 2}, {0, 1, 2}},
    };
    // Collects the captions of both languages, ten kinds in each, so twenty in all.
    QStringList titles;
    const auto visible = [&](const char *name, int count) {
        QList<int> result;
        for (int index = 0; index < count; ++index)
            if (user.form().control(name, index).visible())
                result += index;
        return result;
    };
    for (const QString language : {"CAS", "EUS"}) {
        // The application and the core each keep a language, and both have to be changed.
        sapp.strIdioma(language);
        core::setLanguage(language == u"EUS" ? core::Language::Basque : core::Language::Spanish);
        for (const auto &[kind, deferral, choices, fields] : cases) {
            SCOPED_TRACE(kind);
            user.when("DEDUCCIONES", [&] {
                titles += user.form().caption();
                user.when("DEDUCCIONES_MNT", [&] {
                    // The window of a line bears the same title as the list from which it was
                    // opened.
                    EXPECT_EQ(user.form().caption(), titles.last());
                    // Sorted in a copy, because visible() gives the numbers in rising order.
                    auto sorted = choices;
                    std::ranges::sort(sorted);
                    EXPECT_EQ(visible("cbo", 5), sorted);
                    EXPECT_EQ(visible("edTxt", 3), fields);
                    user.press("Escape");
                });
                user.click("cmd(0)");
                user.press("Escape");
            });
            program.Ejecutar({.strAccion = "DEDUCCIONES",
                              .TipoAccion = pages::accDeducciones,
                              .strDeduccion = kind,
                              .booDiferimiento = deferral});
        }
    }
    // This setting is not held by the fixture, so it is put back for the tests that follow.
    core::setLanguage(core::Language::Spanish);
    // The call returns how many it removed, so 0 means that no title occurs twice, not even across
    // the languages.
    EXPECT_EQ(titles.removeDuplicates(), 0) << titles.join('\n').toStdString();
    EXPECT_EQ(machine.notices.count(), 0) << machine.notices.last().text.toStdString();
}
