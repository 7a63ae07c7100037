#include "interface/edText.h"
#include "services/clsDefRegistro.h"
#include "tests/interface/openscreen.h"

using interface::edText;
using windows::CheckBox;
using windows::OptionButton;

namespace {

const char *const SHEETS = R"(
window | ALTA | Alta | Alta
record | ALTA | -
box    | NOMBRE  | | TEXTO 20 | | edText 0    | Nombre  | Izena
box    | IMPORTE | | IMPORTE  | | edText 1    | Importe | Zenbatekoa
box    | CLASE   | | CLASE    | | chkClase 0-1 | Clase  | Mota
box    | FORMA   | | CLASE    | | opbForma 0-1 | Forma  | Era
box    | ACTIVA  | | MARCA    | | chk 0       | Activa  | Aktiboa
record | OTRA | -
box    | IMPORTE | | IMPORTE  | | edText 2    | Otro importe | Beste zenbatekoa
box    | EMPLEADOS | | PLANTILLA | | edText 3 | Empleados | Langileak
box    | TONELADAS | | TONELADAS | | edText 4 | Toneladas | Tonak
box    | NIF       | | NIF       | | edText 5 | NIF | IFZ
type   | PLANTILLA | ND | ENTEROS=5 DECIMALES=2
type   | TONELADAS | NE | ENTEROS=6 SEPARADORMILES=.
type   | CLASE | TX | LISTAVALORES=CLASE LISTAFIJA=S
values | CLASE
value  | A1 | 1 | Primera | Lehena
value  | B2 | 2 | Segunda | Bigarrena
)";

class Window : public windows::Form {
public:
    Window() : Form("ALTA") {}
    bool broken = false; // its first field is missing

protected:
    void load() override
    {
        for (int index = broken; index < 6; ++index) {
            area().add<windows::Label>("lbl", index);
            area().add<edText>("edText", index);
        }
        for (const char *label : {"lblchkClase", "lblopbForma"})
            area().add<windows::Label>(label);
        for (int index = 0; index < 2; ++index) {
            area().add<CheckBox>("chkClase", index);
            area().add<OptionButton>("opbForma", index);
        }
        area().add<CheckBox>("chk");
    }
};

class Binding : public test::OpenScreen {
protected:
    Binding() : OpenScreen(SHEETS) {}

    void SetUp() override
    {
        OpenScreen::SetUp();
        for (const char *name : {"ALTA", "OTRA"})
            records.add(sapp.objGetDefRegistro(name)->objCrearRegistro(), name);
    }

    void open(Window &window)
    {
        window.show();
        agent.ItfConfigurarPantalla(window, *screen);
        showRecords(window);
    }
    void showRecords(Window &window)
    {
        agent.ItfDatosDeMemoriaAPantalla(window, *screen, {}, false, nullptr, &records);
    }
    bool store(Window &window)
    {
        return agent.ItfDatosDePantallaAMemoria(window, *screen, {}, &records);
    }

    interface::Registros records;
};

} // namespace

TEST_F(Binding, TicksAndOptionsStandForEntriesOfTheirList)
{
    Window window;
    open(window);
    EXPECT_EQ(window.control("chkClase", 1).caption(), "Segunda");
    const auto ticks = [&] {
        return user.read("chkClase(0)") + user.read("chkClase(1)") + user.read("opbForma(0)") +
               user.read("opbForma(1)") + user.read("chk(0)");
    };
    auto &record = *records["ALTA"];
    const struct {
        const char *clase, *forma;
        bool activa;
        const char *shown;
    } cases[] = {{"", "", false, "00000"},
                 {"A1", "B2", true, "10011"},
                 {"B2", "A1", false, "01100"},
                 {"??", "??", false, "00000"}};
    for (const auto &row : cases) {
        record.strValor("CLASE", row.clase);
        record.strValor("FORMA", row.forma);
        record.booValor("ACTIVA", row.activa);
        showRecords(window);
        EXPECT_EQ(ticks(), row.shown);
        // What was only shown is stored as it was, even a code that is in no list.
        EXPECT_TRUE(store(window));
        EXPECT_EQ(record.strValor("CLASE"), row.clase);
        EXPECT_EQ(record.strValor("FORMA"), row.forma);
    }
    for (const char *click :
         {"chkClase(0)", "chkClase(1)", "opbForma(0)", "opbForma(1)", "chk(0)"}) {
        user.click(click);
        EXPECT_TRUE(store(window));
    }
    EXPECT_EQ(ticks(), "01011");
    EXPECT_EQ(record.strValor("CLASE"), "B2");
    EXPECT_EQ(record.strValor("FORMA"), "B2");
    EXPECT_TRUE(record.booValor("ACTIVA"));
    user.click("chkClase(1)");
    EXPECT_TRUE(store(window));
    EXPECT_EQ(record.strValor("CLASE"), "");
}

TEST_F(Binding, AColumnShowsTicksAsPaperDoes)
{
    Window window;
    open(window);
    auto &table = window.area().add<windows::Table>("lsv");
    const auto rows = sapp.objGetDefRegistro("ALTA")->objCrearListaRegistros();
    rows->objAddRegistro()->booValor("ACTIVA", true);
    rows->objAddRegistro()->booValor("ACTIVA", false);
    services::DefGrid columns;
    columns.add({.strOrigenDato = "ACTIVA", .objTipoDato = sapp.objGetTipo("MARCA")});
    agent.ItfConfigurarGrid(table, columns);
    agent.ItfListaDeMemoriaAListView(table, columns, rows.get());
    EXPECT_EQ(table.cell(1, 1) + '|' + table.cell(2, 1), "X|");
}

TEST_F(Binding, ABrokenItemIsToldOnceAndLosesNoOther)
{
    Window window;
    window.broken = true;
    open(window);
    machine.notices.clear();
    user.type("edText(1)", "1234,5");
    user.type("edText(2)", "7");
    user.click("chk(0)");
    EXPECT_FALSE(store(window));
    EXPECT_EQ(machine.notices.count(), 1);
    EXPECT_EQ(records["ALTA"]->strXValor("IMPORTE"), "1234.5");
    EXPECT_EQ(records["OTRA"]->strXValor("IMPORTE"), "7");
    EXPECT_TRUE(records["ALTA"]->booValor("ACTIVA"));
}

TEST_F(Binding, TheFieldOfAFaultIsFoundByItsRecord)
{
    Window window;
    open(window);
    const std::pair<const char *, const char *> cases[] = {
        {"OTRA", "edText(2)"}, {"ALTA", "edText(1)"}, {"TERCERA", "edText(1)"}};
    for (const auto &[record, control] : cases) {
        agent.ItfSetFocusOrigenDato(window, *screen, "IMPORTE", record);
        EXPECT_EQ(user.focused(), control);
    }
    agent.ItfSetFocusOrigenDato(window, *screen, "NADA");
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Binding, AFieldShowsTwoFormsOfItsText)
{
    Window window;
    records["ALTA"]->impValor("IMPORTE", core::Currency(1234));
    open(window);
    auto &amount = window.control<edText>("edText", 1);
    EXPECT_EQ(amount.text(), "1.234,00");
    user.press("Tab");
    EXPECT_EQ(amount.text(), "1234,00");
    EXPECT_EQ(amount.selText(), "1234,00");
    EXPECT_FALSE(amount.booChanged());
    EXPECT_EQ(amount.strPValor(), "1.234,00");
    // The separator is stepped over and not deleted.
    user.press("End, Left, Left, Backspace, Backspace");
    EXPECT_EQ(amount.text(), "123,00");
    EXPECT_TRUE(amount.booChanged());
    user.press("Return");
    EXPECT_EQ(user.focused(), "edText(2)");
    EXPECT_EQ(amount.text(), "123,00");

    user.click("edText(1)");
    user.press("Ctrl+C, Shift+Tab, Ctrl+V");
    EXPECT_EQ(user.read("edText(0)"), "123,00");

    // An amount as it stands on paper.
    user.press("Tab");
    user.keys("1.415.000,50");
    EXPECT_EQ(amount.text(), "1.415.000,50");
    EXPECT_EQ(amount.strPValor(), "1.415.000,50");
    user.press("Backspace, Backspace, Backspace, Backspace");
    EXPECT_EQ(amount.text(), "141.500");
    user.keys("2");
    EXPECT_EQ(amount.text(), "1.415.002");
    user.press("Backspace, Backspace, Backspace");
    user.press("Return");
    EXPECT_EQ(amount.text(), "1.415,00");
    EXPECT_EQ(records["ALTA"]->strXValor("IMPORTE"), "1234");
    EXPECT_TRUE(store(window));
    EXPECT_EQ(records["ALTA"]->strXValor("IMPORTE"), "1415");

    // The separator is not cut out either.
    user.press("Shift+Tab, End, Left, Left, Shift+Left, Ctrl+X, Shift+Delete");
    EXPECT_EQ(amount.text(), "1415,00");
    user.press("Ctrl+A, Ctrl+X, Shift+Tab, Ctrl+V");
    EXPECT_EQ(amount.text(), "");
    EXPECT_EQ(user.read("edText(0)"), "1415,00");
}

TEST_F(Binding, WhatANumberRefusesDoesNotJoinItsDigits)
{
    Window window;
    open(window);
    const struct {
        const char *field, *typed, *pressed, *more, *shown;
    } cases[] = {
        {"edText(1)", "12'50", "", "", "12,50"},
        {"edText(1)", "12/14", "", "", "12,00"},
        {"edText(1)", "12/", "End", "3", "123,00"}, // another key goes on
        {"edText(1)", "12/", "Ctrl+A", "345", "345,00"},
        {"edText(1)", "12500-", "", "", "-12.500,00"},
        {"edText(1)", "12-14", "", "", "-12,00"},
        {"edText(1)", "12,,50", "", "", "12,50"}, // only the key was pressed twice
        {"edText(1)", "1234,50", "Left, Left, Ctrl+Backspace", "", "1.234,50"},
        {"edText(1)", "1234,50", "Left, Left, Left, Ctrl+Delete", "", "1.234,50"},
        {"edText(1)", "1234,50", "Left, Left, Alt+Backspace", "", "1.234,50"},
        {"edText(3)", "3.125", "", "", "3,12"},
        {"edText(4)", "4.567,80", "", "", "4.567"},
        {"edText(4)", "4.5", "", "", "4"},
        {"edText(4)", "7B2", "", "", "7"},
        {"edText(4)", "12 14", "", "", "12"},
        {"edText(1)", "1.500.000", "Ctrl+Z", "", ""}, // as it was
        {"edText(0)", "Juan Peña", "Ctrl+Z", "", ""},
    };
    for (const auto &[field, typed, pressed, more, shown] : cases) {
        user.type(field, typed);
        if (*pressed)
            user.press(pressed);
        user.keys(more);
        user.press("Tab");
        EXPECT_EQ(user.read(field), shown) << typed << ' ' << pressed;
    }
    const auto &amount = window.control<edText>("edText", 1);
    user.click("edText(1)");
    user.keys("l200");
    user.press("Tab");
    EXPECT_TRUE(amount.booIncompleto()) << "a letter for a one, over what was selected";
    user.press("Shift+Tab");
    user.keys("1O0");
    user.press("Ctrl+A");
    user.keys("100");
    user.press("Tab");
    EXPECT_FALSE(amount.booIncompleto()) << "he saw it";
    user.type("edText(0)", "NIF: 45127836L");
    user.press("Ctrl+A, Ctrl+X");
    user.type("edText(5)", "");
    user.press("Ctrl+V");
    user.keys("45127836L");
    user.press("Shift+Tab");
    EXPECT_FALSE(window.control<edText>("edText", 5).booIncompleto()) << "typed after all";
}

TEST_F(Binding, OnlyWhatIsTypedIsRead)
{
    Window window;
    records["OTRA"]->strValor("NIF", "5127836D"); // from elsewhere, without its zero
    open(window);
    user.click("edText(5)");
    user.press("Shift+Tab");
    EXPECT_EQ(user.read("edText(5)"), "5127836D");
    user.type("edText(5)", "5.127.836-d");
    user.press("Shift+Tab");
    EXPECT_EQ(user.read("edText(5)"), "05127836D");
    showRecords(window);
    user.click("edText(5)");
    user.keys("5127836D");
    user.press("Shift+Tab");
    EXPECT_EQ(user.read("edText(5)"), "05127836D") << "typed as it was";
}

TEST_F(Binding, OneFieldIsStoredOnlyWhenItWasChanged)
{
    Window window;
    open(window);
    const auto storeOne = [&](const QString &control) {
        return agent.ItfbooDatoDePantallaAMemoria(window, *screen, {}, control, 1, &records);
    };
    EXPECT_FALSE(storeOne("edText"));
    user.type("edText(1)", "5");
    EXPECT_TRUE(storeOne("edText"));
    EXPECT_EQ(records["ALTA"]->impValor("IMPORTE"), core::Currency(5));
    EXPECT_FALSE(storeOne("edText"));
    EXPECT_FALSE(storeOne("nothing"));
    EXPECT_EQ(machine.notices.count(), 0);
}
