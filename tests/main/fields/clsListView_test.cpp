/*
 * Tests the list view class that stands between a page and its table: it leaves out hidden
 * columns, keeps rows sorted and stores column widths in an INI file. The fixture connects it to a
 * table with three rows, whose keys a, b and c show their order as one short text.
 */
#include "main/fields/clsListView.h"
#include "platform/core/inifile.h"
#include "platform/windows/form.h"
#include "tests/support/environment.h"
#include "tests/support/windows/user.h"

using fields::clsListView;

namespace {

class ListViewTest : public support::Test {
protected:
    // Of the three columns Clave is hidden, yet each row passes a value for it. Column numbers
    // count only the visible ones, so NIF is column 2.
    ListViewTest()
    {
        list.strNombre("LV_IMPORTAR");
        list.Conectar(table, true, false);
        list.booAgregarColumna("Nombre", 40, windows::Align::Right);
        list.booAgregarColumna("Clave", 0, windows::Align::Left, false);
        list.booAgregarColumna("NIF", 30);
        list.booAgregarFila({"luz", "1", "B2"}, "a");
        list.booAgregarFila({"Agua", "2", "B1"}, "b");
        list.booAgregarFila({"Ñandú", "3", "B3"}, "c");
        form.show();
    }

    QString rows() const
    {
        QString keys;
        for (int row = 1; row <= table.count(); ++row)
            keys += table.row(row).key;
        return keys;
    }

    // The table lives in the form, which therefore has to be declared before it.
    windows::Form form{"PAGE"};
    windows::Table &table = form.area().add<windows::Table>("lv");
    clsListView list;
};

} // namespace

TEST_F(ListViewTest, ValuesOfHiddenColumnsAreSkipped)
{
    EXPECT_EQ(table.columnCount(), 2);
    EXPECT_EQ(table.cell(1, 2), "B2");
    // The first column stays on the left although the right was asked for.
    EXPECT_EQ(table.column(1).align, windows::Align::Left);
}

TEST_F(ListViewTest, AColumnSortsAndKeepsItsRowsSorted)
{
    list.ColumnClick(1);
    EXPECT_EQ(rows(), "abc") << "sorting is off";
    list.booPermitirOrdenar(true);
    EXPECT_EQ(rows(), "cab") << "the click before turned the order around";
    list.ColumnClick(2);
    // Another column keeps the direction, so this is NIF downwards: B3, B2, B1. Only the second
    // click turns it.
    EXPECT_EQ(rows(), "cab");
    list.ColumnClick(2);
    EXPECT_EQ(rows(), "bac");
    list.booAgregarFila({"Gas", "", "B25"}, "d");
    list.booAgregarFila({"Gas", "", "B0"}, "e");
    // New rows are put in place as text, so B25 comes between B2 and B3.
    EXPECT_EQ(rows(), "ebadc");

    list.SeleccionarFila(4);
    list.ColumnClick(2);
    // Row d moves from 4 to 2 when the order is turned, and the selection goes with it.
    EXPECT_EQ(list.lngElementoSeleccionado(), 2);
    std::vector<int> selected;
    list.SeleccionarTodos();
    EXPECT_TRUE(list.booElementosSeleccionados(selected));
    EXPECT_EQ(selected, (std::vector<int>{1, 2, 3, 4, 5}));
}

TEST_F(ListViewTest, WidthsAreKept)
{
    const QString file = machine.path("programa.ini");
    list.AnchoColumna(1, 12.5);
    list.GuardarConfiguracion(file);
    // Another width, so that only loading can bring the first one back.
    list.AnchoColumna(1, 50);
    list.CargarConfiguracion(file);
    EXPECT_NEAR(table.width(1), 12.5, 1);
    const core::IniContent content = core::IniFile(file).read();
    EXPECT_EQ(content.value("LV_IMPORTAR - Configuracion", "Columnas"), "2");
    EXPECT_TRUE(content.value("LV_IMPORTAR - Columna1", "Ancho"));
    list.AnchoColumna(9, 50);
    // There is no column 9, which gives a notice.
    EXPECT_EQ(machine.notices.count(), 1);
}
