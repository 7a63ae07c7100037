#pragma once

#include "platform/windows/control.h"

#include <QPoint>
#include <QStringList>

#include <vector>

class QTreeWidget;
class QTreeWidgetItem;

namespace windows {

class ListView;
class MenuEntry;
class TableModel;

struct Column {
    QString title;
    double width = 0; // per cent of the table; 0: as wide as the others leave room
    Align align = Align::Left;
    QString key = {};
    bool visible = true;
    bool whole = false; // its cells are never cut: the other columns give way
};

struct Row {
    QStringList cells;
    QString key = {};
    QString icon = {}; // one of ours ("warning")
    bool bold = false;
    bool ticked = false;
};

// Lists and grids. Rows and columns count from 1. A hidden column has cells like any other.
class Table : public Control {
public:
    explicit Table(const Place &place);

    // Columns replace those before and take the rows away.
    void columns(std::vector<Column> columns);
    int columnCount() const;
    const Column &column(int column) const;
    void title(int column, const QString &text);
    void align(int column, Align align);
    void columnVisible(int column, bool visible);
    void columnWhole(int column);
    // The width as it is now, also after the user moved a border, in per cent of the table.
    double width(int column) const;
    void width(int column, double percent);

    // Fills the table at once, in place of the rows before. No row is selected.
    void rows(std::vector<Row> rows);
    void add(Row row, int before = 0); // 0: at the end
    void remove(int row);
    void clear() { rows({}); }
    int count() const;
    const Row &row(int row) const;
    QString cell(int row, int column) const;
    void cell(int row, int column, const QString &text);
    // The row with this key, 0 when there is none.
    int find(const QString &key) const;
    // The row to which typing this text in the list leads; 0 when none begins so.
    int search(const QString &typed) const;

    // The first selected row, 0 when there is none.
    int selected() const;
    std::vector<int> selectedRows() const;
    // Selects this row alone and scrolls to it; 0 selects none.
    void select(int row);
    void select(const std::vector<int> &rows);
    void selectAll();
    void multiple(bool several);
    // What is too long for its column loses its middle, for texts that differ only in their ends.
    void keepEnds();

    // Every row begins with a tick.
    void ticks(bool shown);
    void tick(int row, bool on);

    // Sorts the rows by a column; the selected ones stay selected. As numbers: cells that are
    // numbers come by their value and before the others.
    enum class Order { Text, Numbers };
    void sort(int column, bool descending, Order order = Order::Text);
    // "+" or "-" behind the title of this column alone; 0 marks none.
    void mark(int column, bool descending);
    // What is typed leads to a row that begins so in this column. Until it is told, that is the
    // column sorted by last, or else the first one.
    void searched(int column);

    std::function<void()> onSelect;
    // Double click or Enter on a row.
    std::function<void()> onOpen;
    std::function<void()> onDelete;
    // No row begins with what was typed. The one that its first letters led to stays selected.
    std::function<void()> onMiss;
    std::function<void(int column)> onColumnClick;
    std::function<void(int row)> onTick;
    // The right mouse button or the menu key.
    std::function<void()> onContextMenu;
    // Meanwhile opens a menu there, as MenuEntry does.
    MenuEntry *popUp(MenuEntry &menu) const;

private:
    ListView &view() const;
    TableModel &model() const;
    Column &columnAt(int position);
    Row &rowAt(int position);

    bool filling_ = false;
    QPoint asked_; // where the menu was asked for
};

// A tree of texts. Nodes are known by their keys.
class Tree : public Control {
public:
    explicit Tree(const Place &place);

    void clear();
    // Below the node with the key parent, or at the top.
    void add(const QString &key, const QString &text, const QString &parent = {},
             const QString &icon = {});
    void text(const QString &key, const QString &text);
    void expand(const QString &key, bool open = true);

    // The key of the selected node; empty when there is none.
    QString selected() const;
    void select(const QString &key);

    std::function<void()> onSelect;
    std::function<void()> onOpen;

private:
    QTreeWidget &view() const;
    QTreeWidgetItem &node(const QString &key) const;
};

} // namespace windows
