#include "platform/windows/table.h"

#include "platform/core/collation.h"
#include "platform/core/numbers.h"
#include "platform/core/text.h"
#include "platform/windows/inside.h"
#include "platform/windows/look.h"
#include "platform/windows/menu.h"

#include <QAbstractTableModel>
#include <QApplication>
#include <QElapsedTimer>
#include <QHeaderView>
#include <QKeyEvent>
#include <QStyledItemDelegate>
#include <QTreeView>
#include <QTreeWidget>

#include <algorithm>
#include <numeric>

namespace windows {

namespace {

Qt::Alignment alignment(Align align)
{
    return Qt::AlignVCenter | (align == Align::Right    ? Qt::AlignRight
                               : align == Align::Center ? Qt::AlignHCenter
                                                        : Qt::AlignLeft);
}

// As people type who look for something: "Polígono" is "poligono".
QString plain(const QString &text)
{
    QString letters = text.normalized(QString::NormalizationForm_D);
    letters.removeIf([](QChar character) { return character.isMark(); });
    return letters.toCaseFolded();
}

} // namespace

class TableModel : public QAbstractTableModel {
public:
    std::vector<Column> columns;
    std::vector<Row> rows;
    bool ticks = false;
    std::function<void(int)> ticked;

    int rowCount(const QModelIndex &parent = {}) const override
    {
        return parent.isValid() ? 0 : static_cast<int>(rows.size());
    }
    int columnCount(const QModelIndex &parent = {}) const override
    {
        return parent.isValid() ? 0 : static_cast<int>(columns.size());
    }
    Qt::ItemFlags flags(const QModelIndex &index) const override
    {
        const Qt::ItemFlags flags = Qt::ItemIsEnabled | Qt::ItemIsSelectable;
        return ticks && index.column() == 0 ? flags | Qt::ItemIsUserCheckable : flags;
    }
    QVariant data(const QModelIndex &index, int role) const override
    {
        if (!index.isValid()) // Ctrl+C where no row is
            return {};
        const Row &row = rows[static_cast<std::size_t>(index.row())];
        if (role == Qt::DisplayRole)
            return row.cells.value(index.column());
        if (role == Qt::ToolTipRole)
            return plainTip(row.cells.value(index.column()));
        if (role == Qt::TextAlignmentRole)
            return QVariant(alignment(columns[static_cast<std::size_t>(index.column())].align));
        if (role == Qt::FontRole && row.bold) {
            QFont font;
            font.setBold(true);
            return font;
        }
        if (index.column() == 0 && role == Qt::DecorationRole && !row.icon.isEmpty())
            return iconNamed(row.icon);
        if (index.column() == 0 && role == Qt::CheckStateRole && ticks)
            return row.ticked ? Qt::Checked : Qt::Unchecked;
        return {};
    }
    bool setData(const QModelIndex &index, const QVariant &value, int role) override
    {
        if (role != Qt::CheckStateRole || !ticks)
            return false;
        rows[static_cast<std::size_t>(index.row())].ticked = value.toInt() == Qt::Checked;
        Q_EMIT dataChanged(index, index);
        ticked(index.row() + 1);
        return true;
    }
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override
    {
        if (orientation != Qt::Horizontal || section >= columnCount())
            return {};
        const Column &column = columns[static_cast<std::size_t>(section)];
        if (role == Qt::TextAlignmentRole)
            return QVariant(alignment(column.align));
        if (role != Qt::DisplayRole)
            return {};
        return section + 1 == marked ? column.title + (descending ? " -" : " +") : column.title;
    }

    // The next row, from this one on, that begins with what is typed; -1 for none. It is looked for
    // in one column, and then in the others: who knows the name finds its code. They are in no
    // order: "kale" is "Kalea", and not "Kaletxoa". Going on from row to row passes over none.
    int search(const QString &typed, int section, int from, bool goingOn = false) const
    {
        const QString beginning = plain(typed);
        const auto inColumn = [&](int column, bool shortest) {
            int found = -1;
            qsizetype size = 0;
            for (int n = 0; n < rowCount(); ++n) {
                const int row = (from + n) % rowCount();
                const QString text = plain(index(row, column).data().toString());
                if (!text.startsWith(beginning))
                    continue;
                if (!goingOn && text.size() == beginning.size())
                    return row;
                if (found < 0 || (shortest && text.size() < size)) {
                    found = row;
                    size = text.size();
                }
            }
            return found;
        };
        int found = inColumn(section, false);
        for (int column = 0; found < 0 && column < columnCount(); ++column)
            if (columns[static_cast<std::size_t>(column)].visible)
                found = inColumn(column, !goingOn);
        return found;
    }

    int marked = 0;
    bool descending = false;

    using QAbstractTableModel::beginInsertRows;
    using QAbstractTableModel::beginRemoveRows;
    using QAbstractTableModel::beginResetModel;
    using QAbstractTableModel::endInsertRows;
    using QAbstractTableModel::endRemoveRows;
    using QAbstractTableModel::endResetModel;
};

// Rows as high as fields.
class Cells : public QStyledItemDelegate {
public:
    using QStyledItemDelegate::QStyledItemDelegate;

    QSize sizeHint(const QStyleOptionViewItem &option, const QModelIndex &index) const override
    {
        return QStyledItemDelegate::sizeHint(option, index).expandedTo({0, look::units(6)});
    }
};

// A list whose columns keep their shares of its width.
class ListView : public QTreeView {
public:
    ListView()
    {
        setModel(&data);
        setItemDelegate(new Cells(this));
        setRootIsDecorated(false);
        setUniformRowHeights(true);
        setAllColumnsShowFocus(true);
        setEditTriggers(NoEditTriggers);
        setItemsExpandable(false);
        setExpandsOnDoubleClick(false);
        QPalette quiet = header()->palette();
        quiet.setColor(QPalette::ButtonText, QColor(look::Quiet));
        header()->setPalette(quiet);
        header()->setSectionsMovable(false);
        header()->setStretchLastSection(false);
        header()->setMinimumSectionSize(8);
        header()->setSectionsClickable(true);
        connect(header(), &QHeaderView::sectionResized, [this](int section, int, int size) {
            if (!sharing_ && viewport()->width() > 0)
                data.columns[static_cast<std::size_t>(section)].width =
                    100.0 * size / viewport()->width();
        });
    }

    TableModel data;
    std::function<bool()> enter;
    std::function<void()> erase;
    std::function<void()> miss;
    int searched = 0;

    // The arrows start from a cell, and lead nowhere from a hidden one.
    int searchedSection() const
    {
        int section = std::max(0, searched - 1);
        while (section + 1 < data.columnCount() && isColumnHidden(section))
            ++section;
        return section;
    }

    // What follows soon belongs to the same word. One letter again and again leads from row to row,
    // but "44" is a code first.
    void keyboardSearch(const QString &typed) override
    {
        const bool soon = pause_.isValid() && !pause_.hasExpired(qApp->keyboardInputInterval());
        pause_.start();
        word_ = soon ? word_ + typed : typed;
        const int current = currentIndex().row(); // -1 for none
        const int section = searchedSection();
        int found = word_.size() > 1 ? data.search(word_, section, std::max(0, current)) : -1;
        if (found < 0 && word_.count(typed) == word_.size())
            found = data.search(typed, section, current + 1, true);
        if (found < 0)
            miss();
        else
            setCurrentIndex(data.index(found, section));
    }

    QSize sizeHint() const override
    {
        return {60 * fontMetrics().averageCharWidth(), 12 * fontMetrics().lineSpacing()};
    }

    void shareWidth()
    {
        sharing_ = true;
        const double width = viewport()->width();
        double given = 0;
        int open = 0;
        for (const Column &column : data.columns) {
            given += column.visible ? column.width : 0;
            open += column.visible && column.width <= 0;
        }
        std::vector<double> sizes(data.columns.size());
        double missing = 0; // to the columns that are never cut
        double others = 0;
        for (std::size_t at = 0; at < sizes.size(); ++at) {
            const Column &column = data.columns[at];
            if (!column.visible)
                continue;
            const double share =
                column.width > 0 ? column.width : std::max(100 - given, 10.0 * open) / open;
            sizes[at] = width * share / 100;
            if (!column.whole) {
                others += sizes[at];
            } else if (const int needed = sizeHintForColumn(static_cast<int>(at));
                       needed > sizes[at]) {
                missing += needed - sizes[at];
                sizes[at] = needed;
            }
        }
        for (std::size_t at = 0; at < sizes.size(); ++at) {
            const Column &column = data.columns[at];
            const int section = static_cast<int>(at);
            setColumnHidden(section, !column.visible);
            const double left = column.whole ? 1 : 1 - missing / others;
            if (column.visible)
                setColumnWidth(section, static_cast<int>(sizes[at] * left));
        }
        sharing_ = false;
    }

protected:
    QModelIndex moveCursor(CursorAction action, Qt::KeyboardModifiers modifiers) override
    {
        // From no row every key would lead to the first one.
        if (action == MoveEnd && !currentIndex().isValid() && !data.rows.empty())
            return data.index(data.rowCount() - 1, searchedSection());
        return QTreeView::moveCursor(action, modifiers);
    }
    void resizeEvent(QResizeEvent *event) override
    {
        QTreeView::resizeEvent(event);
        shareWidth();
    }
    void focusInEvent(QFocusEvent *event) override
    {
        QTreeView::focusInEvent(event);
        // It puts a frame around the first row, which then looks chosen.
        if (!selectionModel()->hasSelection())
            selectionModel()->clearCurrentIndex();
        update(); // its frame
    }
    void focusOutEvent(QFocusEvent *event) override
    {
        QTreeView::focusOutEvent(event);
        update();
    }
    void keyPressEvent(QKeyEvent *event) override
    {
        const bool enters = event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter;
        if (enters && !data.rows.empty() && enter())
            return;
        if (event->key() == Qt::Key_Delete)
            erase();
        else if (event->key() == Qt::Key_Space && data.ticks && currentIndex().isValid())
            turnTick(currentIndex().siblingAtColumn(0));
        else if (event->key() == Qt::Key_F10 && event->modifiers() == Qt::ShiftModifier)
            // Not every keyboard has a key for the menu.
            Q_EMIT customContextMenuRequested(visualRect(currentIndex()).center());
        else if (enters || event->key() == Qt::Key_Escape)
            event->ignore();
        else
            QTreeView::keyPressEvent(event);
    }

private:
    // The cursor may stand in another column.
    void turnTick(const QModelIndex &cell)
    {
        const bool ticked = data.data(cell, Qt::CheckStateRole).toInt() == Qt::Checked;
        data.setData(cell, ticked ? Qt::Unchecked : Qt::Checked, Qt::CheckStateRole);
    }

    bool sharing_ = false;
    QString word_;        // that is being searched
    QElapsedTimer pause_; // since its last letter
};

Table::Table(const Place &place) : Control(place, new ListView)
{
    ListView &list = view();
    list.setSelectionMode(QAbstractItemView::SingleSelection);
    list.setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    list.data.ticked = [this](int row) { raise(onTick, row); };
    list.erase = [this] { raise(onDelete); };
    list.miss = [this] { raise(onMiss); };
    list.enter = [this] {
        raise(onOpen);
        return static_cast<bool>(onOpen);
    };
    QObject::connect(list.selectionModel(), &QItemSelectionModel::selectionChanged, [this] {
        if (!filling_)
            raise(onSelect);
    });
    QObject::connect(&list, &QTreeView::doubleClicked, [this] { raise(onOpen); });
    QObject::connect(list.header(), &QHeaderView::sectionClicked,
                     [this](int section) { raise(onColumnClick, section + 1); });
    list.setContextMenuPolicy(Qt::CustomContextMenu);
    QObject::connect(&list, &QWidget::customContextMenuRequested, [this](const QPoint &at) {
        asked_ = view().viewport()->mapToGlobal(at);
        raise(onContextMenu);
    });
}

MenuEntry *Table::popUp(MenuEntry &menu) const
{
    return menu.popUp(asked_);
}

ListView &Table::view() const
{
    return *static_cast<ListView *>(widget_);
}

TableModel &Table::model() const
{
    return view().data;
}

const Column &Table::column(int column) const
{
    if (column < 1 || column > columnCount())
        throw core::Error::keyNotFound(QString::number(column));
    return model().columns[static_cast<std::size_t>(column - 1)];
}

Column &Table::columnAt(int position)
{
    return const_cast<Column &>(column(position));
}

const Row &Table::row(int row) const
{
    if (row < 1 || row > count())
        throw core::Error::keyNotFound(QString::number(row));
    return model().rows[static_cast<std::size_t>(row - 1)];
}

Row &Table::rowAt(int position)
{
    return const_cast<Row &>(row(position));
}

void Table::columns(std::vector<Column> columns)
{
    model().beginResetModel();
    model().rows.clear();
    model().columns = std::move(columns);
    model().marked = 0;
    searched(0);
    model().endResetModel();
    view().shareWidth();
}

int Table::columnCount() const
{
    return model().columnCount();
}

void Table::title(int position, const QString &text)
{
    columnAt(position).title = text;
    Q_EMIT model().headerDataChanged(Qt::Horizontal, position - 1, position - 1);
}

void Table::align(int position, Align align)
{
    columnAt(position).align = align;
    view().viewport()->update();
}

void Table::columnVisible(int position, bool visible)
{
    columnAt(position).visible = visible;
    view().shareWidth();
}

void Table::columnWhole(int position)
{
    columnAt(position).whole = true;
    view().shareWidth();
}

double Table::width(int position) const
{
    if (!column(position).visible)
        return 0;
    const int all = view().viewport()->width();
    return column(position).width > 0 || all == 0 ? column(position).width
                                                  : 100.0 * view().columnWidth(position - 1) / all;
}

void Table::width(int position, double percent)
{
    columnAt(position).width = percent;
    view().shareWidth();
}

void Table::rows(std::vector<Row> rows)
{
    filling_ = true;
    model().beginResetModel();
    model().rows = std::move(rows);
    model().endResetModel();
    filling_ = false;
    if (std::ranges::any_of(model().columns, &Column::whole))
        view().shareWidth();
}

void Table::add(Row row, int before)
{
    if (before)
        this->row(before);
    const int at = before ? before - 1 : count();
    model().beginInsertRows({}, at, at);
    model().rows.insert(model().rows.begin() + at, std::move(row));
    model().endInsertRows();
}

void Table::remove(int position)
{
    row(position);
    model().beginRemoveRows({}, position - 1, position - 1);
    model().rows.erase(model().rows.begin() + position - 1);
    model().endRemoveRows();
}

int Table::count() const
{
    return model().rowCount();
}

QString Table::cell(int position, int column) const
{
    return row(position).cells.value(column - 1);
}

void Table::cell(int position, int column, const QString &text)
{
    this->column(column);
    QStringList &cells = rowAt(position).cells;
    while (cells.size() < column)
        cells.append(QString());
    cells[column - 1] = text;
    const QModelIndex index = model().index(position - 1, column - 1);
    Q_EMIT model().dataChanged(index, index);
}

int Table::find(const QString &key) const
{
    for (int position = 1; position <= count(); ++position) {
        if (core::sameText(row(position).key, key))
            return position;
    }
    return 0;
}

int Table::search(const QString &typed) const
{
    return model().search(typed, view().searchedSection(), 0) + 1;
}

int Table::selected() const
{
    const std::vector<int> rows = selectedRows();
    return rows.empty() ? 0 : rows.front();
}

std::vector<int> Table::selectedRows() const
{
    std::vector<int> rows;
    for (const QModelIndex &index : view().selectionModel()->selectedRows())
        rows.push_back(index.row() + 1);
    std::sort(rows.begin(), rows.end());
    return rows;
}

void Table::select(int row)
{
    select(row > 0 ? std::vector<int>{row} : std::vector<int>());
}

void Table::select(const std::vector<int> &rows)
{
    QItemSelection selection;
    for (const int position : rows) {
        this->row(position);
        selection.select(model().index(position - 1, 0), model().index(position - 1, 0));
    }
    const QModelIndex first =
        rows.empty() ? QModelIndex() : model().index(rows.front() - 1, view().searchedSection());
    QItemSelectionModel *chosen = view().selectionModel();
    chosen->setCurrentIndex(first, QItemSelectionModel::NoUpdate);
    chosen->select(selection, QItemSelectionModel::ClearAndSelect | QItemSelectionModel::Rows);
    if (first.isValid())
        view().scrollTo(first);
}

void Table::selectAll()
{
    view().selectAll();
}

void Table::multiple(bool several)
{
    view().setSelectionMode(several ? QAbstractItemView::ExtendedSelection
                                    : QAbstractItemView::SingleSelection);
}

void Table::keepEnds()
{
    view().setTextElideMode(Qt::ElideMiddle);
}

void Table::ticks(bool shown)
{
    model().ticks = shown;
    view().viewport()->update();
}

void Table::tick(int position, bool on)
{
    rowAt(position).ticked = on;
    view().viewport()->update();
}

void Table::searched(int column)
{
    view().searched = column;
}

void Table::sort(int position, bool descending, Order order)
{
    column(position);
    searched(position);
    std::vector<Row> &rows = model().rows;
    std::vector<std::pair<std::optional<double>, QString>> keys;
    for (const Row &row : rows) {
        const QString text = row.cells.value(position - 1);
        keys.emplace_back(order == Order::Numbers ? core::strictNumber(text) : std::nullopt, text);
    }
    const auto before = [&](std::size_t a, std::size_t b) {
        const auto &[numberA, textA] = keys[a];
        const auto &[numberB, textB] = keys[b];
        if (numberA && numberB)
            return *numberA < *numberB;
        if (numberA || numberB)
            return numberA.has_value();
        return core::compareSpanish(textA, textB) < 0;
    };
    std::vector<std::size_t> places(rows.size());
    std::iota(places.begin(), places.end(), 0);
    std::stable_sort(places.begin(), places.end(), [&](std::size_t a, std::size_t b) {
        return descending ? before(b, a) : before(a, b);
    });

    const std::vector<int> selected = selectedRows();
    std::vector<Row> sorted;
    std::vector<int> selectedNow;
    for (const std::size_t place : places) {
        sorted.push_back(std::move(rows[place]));
        if (std::binary_search(selected.begin(), selected.end(), static_cast<int>(place) + 1))
            selectedNow.push_back(static_cast<int>(sorted.size()));
    }
    this->rows(std::move(sorted));
    filling_ = true;
    select(selectedNow);
    filling_ = false;
}

void Table::mark(int position, bool descending)
{
    model().marked = position;
    searched(position);
    model().descending = descending;
    Q_EMIT model().headerDataChanged(Qt::Horizontal, 0, columnCount() - 1);
}

Tree::Tree(const Place &place) : Control(place, new QTreeWidget)
{
    view().setHeaderHidden(true);
    view().setColumnCount(1);
    QObject::connect(&view(), &QTreeWidget::itemSelectionChanged, [this] { raise(onSelect); });
    QObject::connect(&view(), &QTreeWidget::itemActivated, [this] { raise(onOpen); });
}

QTreeWidget &Tree::view() const
{
    return *static_cast<QTreeWidget *>(widget_);
}

QTreeWidgetItem &Tree::node(const QString &key) const
{
    for (QTreeWidgetItemIterator at(&view()); *at; ++at) {
        if (core::sameText((*at)->data(0, Qt::UserRole).toString(), key))
            return **at;
    }
    throw core::Error::keyNotFound(key);
}

void Tree::clear()
{
    view().clear();
}

void Tree::add(const QString &key, const QString &text, const QString &parent, const QString &icon)
{
    auto *item = new QTreeWidgetItem({text});
    item->setData(0, Qt::UserRole, key);
    item->setToolTip(0, plainTip(text));
    if (!icon.isEmpty())
        item->setIcon(0, iconNamed(icon));
    if (parent.isEmpty())
        view().addTopLevelItem(item);
    else
        node(parent).addChild(item);
}

void Tree::text(const QString &key, const QString &text)
{
    node(key).setText(0, text);
}

void Tree::expand(const QString &key, bool open)
{
    node(key).setExpanded(open);
}

QString Tree::selected() const
{
    const auto items = view().selectedItems();
    return items.isEmpty() ? QString() : items.front()->data(0, Qt::UserRole).toString();
}

void Tree::select(const QString &key)
{
    view().setCurrentItem(key.isEmpty() ? nullptr : &node(key));
}

} // namespace windows
