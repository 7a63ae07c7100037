#include "interface/edText.h"
#include "platform/windows/inside.h"
#include "platform/windows/look.h"
#include "platform/windows/mainwindow.h"
#include "tests/interface/openscreen.h"
#include "tests/support/windows/recorded.h"

#include <QPalette>

using interface::edText;

namespace {

const char *const SHEETS = R"(
window | ALTA | Alta | Alta
record | ALTA | -
box    | CLASE   | | CLASE   | | edText 0 | Clase   | Mota
box    | PUERTO  | | PUERTO  | | edText 1 | Puerto  | Portua
box    | IMPORTE | | IMPORTE | | edText 2 | Importe | Zenbatekoa
type   | CLASE | TX | LISTAVALORES=CLASE
values | CLASE
value  | A1 | 1 | Primera     | Lehena
value  | B2 | 2 | Una = otra & más | Bat = bestea
value  | C3 | 3 |
type   | PUERTO | TX | TABLAVALORES=PUERTOS
record | PUERTOS | -
table  | PUERTOS | definitions
box    | CODIGO      | | TEXTO
box    | DES_CAS     | | TEXTO
row    | 10 | Bermeo
row    | 2  | Zumaia
row    | 9  | Armintza
record | TABLAVALORES | -
box    | CODIGO      | | TEXTO
box    | DES_CAS     | | TEXTO
grid   | TABLAVALORES | TABLAVALORES
column | CODIGO      | 20 | Código      | Kodea
column | DES_CAS     | 80 | Descripción | Deskripzioa
)";

class Window : public windows::Form {
public:
    Window() : Form("ALTA") {}

protected:
    void load() override
    {
        for (int index = 0; index < 3; ++index) {
            area().add<windows::Label>("lbl", index);
            area().add<edText>("edText", index);
        }
    }
};

class Pickers : public test::OpenScreen {
protected:
    Pickers() : OpenScreen(SHEETS) {}

    void SetUp() override
    {
        OpenScreen::SetUp();
        main.show();
        window.show();
        agent.ItfConfigurarPantalla(window, *screen);
    }

    void pick(int field, bool description = true)
    {
        agent.ItfListarValores(window, *screen, "edText", field, sapp, description);
    }
    QString pickFromTable(const QString &text, bool description, std::function<void()> work)
    {
        user.type("edText(1)", text);
        user.when("FormTablaValores", std::move(work));
        pick(1, description);
        return user.read("edText(1)");
    }

    windows::MainWindow main{"MAIN"};
    Window window;
};

} // namespace

TEST_F(Pickers, AListGivesTheCode)
{
    sapp.objGetListaValores("CLASE")->booActivo(1, false);
    user.when("menuAgente", [&] { user.choose("2 = Una = otra && más"); });
    pick(0);
    EXPECT_EQ(user.read("edText(0)"), "2");
    EXPECT_TRUE(window.control<edText>("edText").booChanged());
    user.when("menuAgente", [&] { user.choose("3"); });
    pick(0);
    EXPECT_EQ(user.read("edText(0)"), "3");
    user.when("menuAgente", [&] { user.press("Escape"); });
    pick(0);
    EXPECT_EQ(user.read("edText(0)"), "3");
    pick(2); // neither list nor table
    EXPECT_EQ(user.read("edText(2)"), "");
}

TEST_F(Pickers, AFieldStaysMarkedWhenItHadNoRoomForWhatWasTyped)
{
    auto &field = window.control<edText>("edText", 1);
    field.maxLength(6);
    field.onClickButton = [&] { pick(1); };
    const struct {
        const char *typed, *pressed;
        bool marked;
    } cases[] = {
        {"Zumaia", "Tab", false},
        {"Zumaiak", "Tab", true},
        {"Zumaiak", "Backspace, Tab", false},
        {"Zumaiak", "F4, Tab", false}, // and chosen from the table
    };
    for (const auto &[typed, pressed, marked] : cases) {
        if (QString(pressed).contains("F4"))
            user.when("FormTablaValores", [&] { user.press("Alt+A"); });
        user.type("edText(1)", typed);
        user.press(pressed);
        // One that only flashes keeps the colour of its window.
        EXPECT_EQ(windows::Inside::widget(field)->palette().color(QPalette::Window) ==
                      QColor(windows::look::Refused),
                  marked)
            << typed << ' ' << pressed;
        EXPECT_EQ(user.read("edText(1)").size(), QString(pressed).startsWith('B') ? 5 : 6);
    }
}

TEST_F(Pickers, ATableIsSearchedInAnyOrder)
{
    const auto accept = [&] { user.press("Alt+A"); };
    const struct {
        const char *text;
        bool description;
        const char *chosen;
    } cases[] = {{"", true, "Zumaia"},           {"zumaia", true, "Zumaia"}, {"B", true, "Bermeo"},
                 {"Zz", true, "Zumaia"},         {"9", false, "9"},          {"2", false, "2"},
                 {"Armintza", true, "Armintza"}, {"bermeo", false, "10"},    {"armin", false, "9"}};
    for (const auto &row : cases)
        EXPECT_EQ(pickFromTable(row.text, row.description, accept), row.chosen) << row.text;

    EXPECT_EQ(pickFromTable("NADA", true, [&] { user.press("Escape"); }), "NADA");
    // What is typed there is a beginning of what the field takes.
    const auto type = [&](const QString &text) {
        return [=, this] {
            user.keys(text);
            user.press("Return");
        };
    };
    EXPECT_EQ(pickFromTable("", true, type("be")), "Bermeo");
    EXPECT_EQ(pickFromTable("", false, type("9")), "9");
    EXPECT_EQ(pickFromTable("", false, type("be")), "10"); // or of its neighbour
    EXPECT_EQ(pickFromTable("", true,
                            [&] {
                                user.keys("bex");
                                user.press("Return"); // there is none
                                EXPECT_EQ(user.form().name(), "FormTablaValores");
                                user.press("Escape");
                            }),
              "");
    EXPECT_EQ(pickFromTable("2", false,
                            [&] {
                                auto &table =
                                    user.form().control<windows::Table>("grdTablaValores");
                                user.click("optOrden(1)");
                                EXPECT_EQ(table.cell(1, 2), "Armintza");
                                EXPECT_EQ(table.selected(), 3);
                                user.click("optOrden(0)");
                                EXPECT_EQ(table.cell(1, 1), "2");
                                user.openRow("grdTablaValores", 2);
                            }),
              "9");
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Pickers, AListIsPrintedWithTheTotalsAskedFor)
{
    auto &table = window.area().add<windows::Table>("lsv");
    table.columns({{"Nombre"}, {"Importe", 0, windows::Align::Right}});
    table.rows({{{"Uno", "1.000,50"}}, {{"Dos", "dos"}}, {{"Tres", "2,25"}}});
    services::DefGrid columns;
    columns.add({.strOrigenDato = "NOMBRE", .strEtiqueta = "Nombre"});
    columns.add({.strOrigenDato = "IMPORTE", .strEtiqueta = "Importe"});
    support::RecordedPrinters printers;
    const windows::PrintersScope scope(printers);
    agent.ItfImprimirListView("Lista", {}, table, columns, false, 7, {" importe "});
    EXPECT_EQ(machine.notices.count(), 1); // "dos" is no amount
    EXPECT_EQ(machine.notices.last().title, "Cargar Grid");
    const auto &lines = printers.paper.lines;
    ASSERT_GT(lines.size(), 2u);
    EXPECT_EQ(core::trimmed(lines.at(lines.size() - 2).text), "1.002,75");
}
