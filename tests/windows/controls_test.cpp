#include "platform/windows/clsManejadorControles.h"
#include "platform/windows/inside.h"
#include "tests/support/environment.h"
#include "tests/support/windows/user.h"

#include <QAbstractItemView>
#include <QApplication>
#include <QClipboard>
#include <QMimeData>
#include <QPlainTextEdit>
#include <QTextDocument>
#include <QTreeView>

using namespace windows;

namespace {

// Takes digits only, and pasted texts whole or not at all.
class Digits : public TextBox {
public:
    using TextBox::TextBox;

    int refused = 0;

protected:
    void typed(QChar character) override
    {
        if (character.isDigit())
            TextBox::typed(character);
        else
            ++refused;
    }
    void pasted(const QString &text) override
    {
        for (const QChar character : text) {
            if (!character.isDigit())
                return refuse();
        }
        TextBox::pasted(text);
    }
    void leaving() override { text(text().rightJustified(5, '0')); }
    bool keyDown(Key key) override
    {
        if (key != Key::Enter)
            return false;
        focusNext();
        return true;
    }
};

class ControlsTest : public support::Test {
protected:
    support::User user;
    Form form{"PAGE"};
};

QString columnOf(const Table &table, int column)
{
    QStringList cells;
    for (int row = 1; row <= table.count(); ++row)
        cells.append(table.cell(row, column));
    return cells.join(' ');
}

} // namespace

TEST_F(ControlsTest, AKindOfFieldDecidesOnEveryWayOfEnteringText)
{
    auto &field = form.area().add<Digits>("edText", 0);
    form.area().add<TextBox>("edText", 1);
    QString validated;
    field.onValidate = [&] { validated = field.text(); };
    form.show();

    user.type("edText(0)", "1a2b3");
    EXPECT_EQ(field.text(), "123");
    EXPECT_EQ(field.refused, 2);

    user.press("Ctrl+A, Ctrl+C");
    EXPECT_EQ(QApplication::clipboard()->text(), "123");
    user.keys("9");
    EXPECT_EQ(field.text(), "9");
    user.press("Ctrl+Z");
    EXPECT_EQ(field.text(), "123");

    QApplication::clipboard()->setText("4x");
    user.press("Ctrl+V");
    EXPECT_EQ(field.text(), "123");
    QApplication::clipboard()->setText("45");
    user.press("End, Ctrl+V");
    EXPECT_EQ(field.text(), "12345");
    user.press("Home, Ctrl+Backspace");
    EXPECT_EQ(field.text(), "12345");

    user.type("edText(0)", "7");
    user.press("Return");
    EXPECT_EQ(validated, "00007");
    EXPECT_EQ(user.focused(), "edText(1)");
}

TEST_F(ControlsTest, ALongTextIsReadFromItsBeginning)
{
    auto &field = form.area().add<TextBox>("edText", 0);
    auto &other = form.area().add<TextBox>("edText", 1);
    form.show();
    other.text("SOCIEDAD DE TRANSPORTES");
    EXPECT_EQ(other.selStart(), 0);
    field.focus();
    user.keys("SERVICIOS LOGISTICOS");
    EXPECT_EQ(field.selStart(), 20);
    user.press("Tab");
    EXPECT_EQ(field.selStart(), 0);
}

TEST_F(ControlsTest, AHiddenFieldKeepsItsPlaceUnlessItIsLeftOut)
{
    for (const int index : {0, 1})
        form.area().add<TextBox>("edText", index);
    form.show();
    form.control("edText", 1).focus();
    const auto place = [&] {
        QApplication::processEvents();
        return QApplication::focusWidget()->mapToGlobal(QPoint()).y();
    };
    const int below = place();
    form.control("edText", 0).visible(false);
    EXPECT_EQ(place(), below);
    form.control("edText", 0).leaveOut();
    EXPECT_LT(place(), below);
}

TEST_F(ControlsTest, ASignStaysBesideTheLastWordOfItsCaption)
{
    auto &label = form.area().add<Label>("lbl");
    const auto narrowest = [&](const char *caption) {
        label.caption(caption);
        EXPECT_EQ(label.caption(), caption);
        return Inside::widget(label)->minimumSizeHint().width();
    };
    EXPECT_GT(narrowest("Aldaketa (+/-)"), narrowest("Aldaketa batzuk"));
}

TEST_F(ControlsTest, ADropDownListMarksTheEntryThatReturnChooses)
{
    auto &list = form.area().add<ComboBox>("cbo", 0);
    const auto &next = form.area().add<CheckBox>("chk", 0);
    list.items({"ARDENIA", "KORBEL"});
    list.select(0);
    form.show();
    list.focus();
    user.press("F4");
    const auto *entries = QApplication::activePopupWidget()->findChild<QAbstractItemView *>();
    EXPECT_EQ(entries->selectionModel()->selectedIndexes().value(0).data(), "ARDENIA");
    user.press("Return");
    EXPECT_EQ(list.value(), "ARDENIA");
    user.press("Return");
    EXPECT_TRUE(next.focused());
}

// As of a printer with a long name: the page would scroll sideways.
TEST_F(ControlsTest, ADropDownListIsNotWiderThanItsPage)
{
    form.size(40, 10);
    form.area().add<ComboBox>("cbo").items({QString(80, u'x')});
    form.show();
    EXPECT_EQ(user.cutOff(), QStringList());
}

TEST_F(ControlsTest, TheButtonOfAFieldLeavesTheFocusInTheText)
{
    auto &field = form.area().add<TextBox>("edText");
    form.area().add<Button>("cmd");
    field.buttonVisible(true);
    int clicks = 0;
    field.onClickButton = [&] {
        EXPECT_TRUE(field.focused());
        ++clicks;
    };
    form.show();
    form.control("cmd").focus();
    user.clickButton("edText");
    EXPECT_EQ(clicks, 1);
}

TEST_F(ControlsTest, KeysForTheMenuWriteNothing)
{
    auto &field = form.area().add<TextBox>("edText", 0);
    form.area().add<TextArea>("edText", 1);
    auto &button = form.area().add<Button>("cmd");
    button.caption("&Borrar");
    int pressed = 0;
    button.onClick = [&] { ++pressed; };
    field.onClickButton = [&] { ++pressed; };
    form.show();
    user.type("edText(0)", "1234,5");
    // AltGr comes as Ctrl+Alt, or as a key of its own.
    user.press("Ctrl+A, Alt+X, Alt+ñ, F4");
    EXPECT_EQ(field.selText(), "1234,5");
    user.type("edText(1)", "x");
    user.press("Alt+X");
    EXPECT_EQ(user.read("edText(1)"), "x");
    EXPECT_EQ(pressed, 0);

    user.press("Alt+B");
    EXPECT_EQ(pressed, 1);
    field.buttonVisible(true);
    field.focus();
    user.press("F4, Alt+Down");
    EXPECT_EQ(pressed, 3);
}

TEST_F(ControlsTest, ANarrowWindowShowsWholeLinesOfFixedPitch)
{
    auto &text = form.area().add<TextArea>("txt", 0, {.grow = true});
    text.fixedPitch(100);
    form.show();
    QWidget *window = Inside::window(form).frame;
    auto *area = static_cast<QPlainTextEdit *>(Inside::widget(text));
    const auto fits = [&] {
        return area->fontMetrics().horizontalAdvance(QString(100, '0')) <=
               area->viewport()->width();
    };
    const double points = area->font().pointSizeF();
    const int width = window->width();
    EXPECT_TRUE(fits());
    window->resize(width * 4 / 5, window->height());
    QApplication::processEvents();
    EXPECT_TRUE(fits());
    EXPECT_LT(area->font().pointSizeF(), points);
    window->resize(width, window->height());
    QApplication::processEvents();
    EXPECT_EQ(area->font().pointSizeF(), points);
}

TEST_F(ControlsTest, AFieldWithAButtonStandsLevelWithOthersBesideATallCaption)
{
    Panel &grid = form.area().grid();
    auto &caption = grid.add<Label>("lbl", 0, {.row = 0});
    caption.width(10);
    caption.caption("Primer representante de la sociedad");
    Panel &together = grid.row({.row = 0, .column = 1});
    const QWidget *fields[] = {Inside::widget(together.add<TextBox>("edText", 0)),
                               Inside::widget(grid.add<TextBox>("edText", 1, {0, 2}))};
    together.add<Button>("cmd");
    form.show();
    QApplication::processEvents();
    const auto middle = [&](const QWidget *field) {
        return field->mapTo(field->window(), field->rect().center()).y();
    };
    EXPECT_GT(Inside::widget(caption)->height(), fields[0]->height());
    EXPECT_NEAR(middle(fields[0]), middle(fields[1]), 1);
}

TEST_F(ControlsTest, AClickOnATextPressesItsButtonAfterTheFieldIsValidated)
{
    QString events;
    form.area().add<TextBox>("edText").onValidate = [&] { events += "validated "; };
    auto &text = form.area().add<Label>("lbl");
    auto &button = form.area().add<Button>("cmd");
    text.caption("Deudores");
    text.presses(button);
    button.onClick = [&] { events += "pressed "; };
    form.show();
    user.click("edText");
    user.click("lbl");
    button.enabled(false);
    user.click("lbl");
    EXPECT_EQ(events, "validated pressed ");
}

TEST_F(ControlsTest, DisablingAnAreaKeepsStatesAndFocus)
{
    Panel &panel = form.area().add<Panel>("fraArea");
    panel.add<TextBox>("edText", 0).enabled(false);
    auto &field = panel.add<TextBox>("edText", 1);
    int events = 0;
    field.onValidate = [&] { ++events; };
    form.show();
    EXPECT_EQ(user.focused(), "edText(1)");

    panel.enabled(false);
    user.keys("x");
    EXPECT_EQ(field.text(), "");
    panel.enabled(true);
    user.keys("x");
    EXPECT_EQ(field.text(), "x");
    EXPECT_FALSE(form.control("edText", 0).enabled());
    EXPECT_EQ(events, 0);

    EnabledStates states(form);
    states.disableAll();
    EXPECT_FALSE(field.enabled());
    states.restore();
    EXPECT_TRUE(field.enabled());
    EXPECT_FALSE(form.control("edText", 0).enabled());
}

TEST_F(ControlsTest, TabFollowsTheGivenOrder)
{
    form.area().add<TextBox>("edText", 4).tabIndex(windows::Control::Last);
    for (const int position : {3, 1, 2})
        form.area().add<TextBox>("edText", position).tabIndex(position);
    form.area().add<TextBox>("edText", 0);
    form.show();
    QString order;
    for (int step = 0; step < 5; ++step) {
        order += user.focused();
        user.press("Tab");
    }
    EXPECT_EQ(order, "edText(1)edText(2)edText(0)edText(3)edText(4)");
}

TEST_F(ControlsTest, ATipShowsTheNameOfACompanyAsItIs)
{
    auto &table = form.area().add<Table>("lsv");
    table.columns({{"Nombre", 40}});
    const QString name = "<img src='/dev/zero'> & Hijos";
    table.rows({{{name}}});
    const auto &view = dynamic_cast<QAbstractItemView &>(*Inside::widget(table));
    QTextDocument tip;
    tip.setHtml(view.model()->index(0, 0).data(Qt::ToolTipRole).toString());
    EXPECT_EQ(tip.toPlainText(), name);
}

TEST_F(ControlsTest, AColumnThatIsNeverCutTakesTheRoomOfTheOthers)
{
    auto &table = form.area().add<Table>("lsv", 0, {.grow = true});
    table.columns({{"CIF", 5}, {"Nombre", 65}, {"Modelo", 30}});
    table.columnWhole(1);
    table.rows({{{"B24681355", "TALLERES PEÑA", "201"}}});
    form.show();

    const auto &view = *qobject_cast<QTreeView *>(Inside::widget(table));
    EXPECT_GT(view.columnWidth(0), view.fontMetrics().horizontalAdvance("B24681355"));
    EXPECT_LE(view.columnWidth(0) + view.columnWidth(1) + view.columnWidth(2),
              view.viewport()->width());
    EXPECT_NEAR(1.0 * view.columnWidth(1) / view.columnWidth(2), 65.0 / 30, 0.1);
}

TEST_F(ControlsTest, ATableSortsAndKeepsItsSelection)
{
    auto &table = form.area().add<Table>("lsv", 0, {.grow = true});
    table.columns(
        {{"Nombre", 40}, {"Importe", 30, Align::Right}, {"Clave", 0, Align::Left, "", false}});
    table.rows(
        {{{"Luz", "10,00", "a"}, "a"}, {{"agua", "9,50", "b"}, "b"}, {{"Ñandú", "", "c"}, "c"}});
    int selections = 0;
    int opened = 0;
    int column = 0;
    table.onSelect = [&] { ++selections; };
    table.onOpen = [&] { opened = table.selected(); };
    table.onColumnClick = [&](int clicked) { column = clicked; };
    form.show();

    EXPECT_EQ(table.selected(), 0);
    table.select(1);
    table.sort(2, false, Table::Order::Numbers);
    EXPECT_EQ(columnOf(table, 3), "b a c");
    EXPECT_EQ(table.selected(), 2);
    table.sort(1, true);
    EXPECT_EQ(columnOf(table, 3), "c a b");
    EXPECT_EQ(selections, 1);

    table.focus();
    user.press("Down, Return");
    EXPECT_EQ(opened, 3);
    table.onContextMenu = [&] { opened = -1; };
    user.press("Shift+F10");
    EXPECT_EQ(opened, -1);
    EXPECT_EQ(table.find("A"), 2);
    EXPECT_NEAR(table.width(1), 40, 1);
    EXPECT_EQ(table.width(3), 0);
    EXPECT_THROW(table.cell(4, 1), core::Error);
    user.clickColumn("lsv", 2);
    EXPECT_EQ(column, 2);
    user.openRow("lsv", 1);
    EXPECT_EQ(opened, 1);
}

TEST_F(ControlsTest, ANameIsFoundWhereItStandsInTheAlphabet)
{
    auto &table = form.area().add<Table>("lsv", 0, {.grow = true});
    table.columns({{"Clave", 30}, {"Nombre", 70}});
    table.rows({{{"N", "Zubia"}}, {{"A", "Ñandú"}}, {{"Z", "Álvarez"}}, {{"B", "Nogal"}}});
    table.sort(2, false);
    EXPECT_EQ(columnOf(table, 1), "Z B A N");
    form.show();
    table.focus();
    user.keys("z"); // in the column that is sorted, also when no row is chosen
    EXPECT_EQ(table.selected(), 4);
    table.select(0);
    user.press("Escape");
    user.keys("x");
    EXPECT_EQ(table.selected(), 0);
    user.press("End"); // from no row as well
    EXPECT_EQ(table.selected(), 4);

    table.ticks(true);
    table.select(2);
    user.press("Space"); // the cursor is in another column than the tick
    EXPECT_TRUE(table.row(2).ticked);
}

TEST_F(ControlsTest, NothingIsCopiedOrPastedWhereNothingIs)
{
    auto &table = form.area().add<Table>("lsv");
    table.columns({{"Nombre", 100}});
    auto &text = form.area().add<TextArea>("txt");
    form.show();
    QApplication::clipboard()->setMimeData(new QMimeData);
    table.focus();
    user.press("Ctrl+C");
    text.focus();
    user.press("Ctrl+V");
    user.keys("a");
    EXPECT_EQ(user.read("txt"), "a");
}

TEST_F(ControlsTest, WhoKnowsTheNameFindsItsCode)
{
    form.show();
    int tables = 0;
    for (const auto &[typed, row] :
         {std::pair("call", 3), {"poligono", 5}, {"cj", 2}, {"pp", 5}, {"44", 8}}) {
        auto &table = form.area().add<Table>("lsv", tables++, {.grow = true});
        table.columns({{"Código", 30}, {"Descripción", 70}});
        table.rows({{{"AL", "Alameda"}},
                    {{"CJ", "Calleja"}},
                    {{"CL", "Calle"}},
                    {{"PB", "Poblado"}},
                    {{"PG", "Polígono"}},
                    {{"42", "Soria"}},
                    {{"43", "Tarragona"}},
                    {{"44", "Teruel"}},
                    {{"4", "Almería"}}});
        table.focus();
        user.keys(typed);
        EXPECT_EQ(table.selected(), row) << typed;
        EXPECT_EQ(table.search("4"), 9) << "a code that others begin with";
    }
}

TEST_F(ControlsTest, APopUpMenuClosesBeforeItsCommandRuns)
{
    auto &button = form.area().add<Button>("cmd");
    MenuEntry &menu = form.addMenu("mnuPopUp");
    menu.visible(false);
    menu.add("mnuPU", 1, "Uno");
    menu.add("mnuPU", 2, "Dos");
    bool open = true;
    static_cast<MenuEntry &>(form.control("mnuPU", 2)).onClick = [&] {
        open = QApplication::activePopupWidget();
    };
    form.show();
    user.when("mnuPopUp", [&] { user.choose("Dos"); });
    EXPECT_EQ(menu.popUp(button), &form.control("mnuPU", 2));
    EXPECT_FALSE(open);

    user.when("mnuPopUp", [&] { user.press("Escape"); });
    EXPECT_EQ(menu.popUp(button), nullptr);
}

TEST_F(ControlsTest, AMenuCommandFindsTheFieldValidated)
{
    auto &field = form.area().add<TextBox>("edText");
    QString stored;
    field.onValidate = [&] { stored = field.text(); };
    QString saved;
    MenuEntry &menu = form.addMenu("mnuOp", 0, "&Datos");
    menu.add("mnuDec", 0, "&Guardar").onClick = [&] { saved = stored; };
    form.show();
    user.type("edText", "12");
    user.press("Alt+D, G");
    EXPECT_EQ(saved, "12");
    EXPECT_EQ(user.focused(), "edText(0)");
}

TEST_F(ControlsTest, SomeControlsKeepTheirValuesBetweenRuns)
{
    auto &field = form.area().add<TextBox>("txt");
    auto &tick = form.area().add<CheckBox>("chk", 2);
    clsManejadorControles manager;
    manager.strFicheroConfiguracion(machine.path("programa.ini"));
    manager.AsignarControlConMemoria(field, " Vista ", "Texto", "nada");
    manager.AsignarControlConMemoria(tick, "Vista", "Marca", "1");
    manager.CargarControlesConMemoria(form);
    EXPECT_EQ(field.text(), "nada");
    EXPECT_TRUE(tick.ticked());

    field.text("algo");
    tick.ticked(false);
    manager.GuardarControlesConMemoria(form);
    field.text("");
    tick.ticked(true);
    manager.CargarControlesConMemoria(form);
    EXPECT_EQ(field.text(), "algo");
    EXPECT_FALSE(tick.ticked());

    Form other("OTHER");
    manager.CargarControlesConMemoria(other);
    EXPECT_EQ(machine.notices.last().title, "Cargar Controles con Memoria");
}
