#include "platform/windows/panel.h"

#include "platform/windows/inside.h"
#include "platform/windows/look.h"
#include "platform/windows/textbox.h"

#include <QLabel>
#include <QStackedWidget>
#include <QTabWidget>
#include <QVBoxLayout>

namespace windows {

namespace {

// A row that goes on in the next line where the screen is too small for it.
class WrappingRow : public QHBoxLayout {
public:
    bool hasHeightForWidth() const override { return true; }
    int heightForWidth(int width) const override
    {
        if (!fits(width))
            return wrap(QRect(0, 0, width, 0), false);
        return QHBoxLayout::hasHeightForWidth() ? QHBoxLayout::heightForWidth(width)
                                                : sizeHint().height();
    }
    QSize minimumSize() const override
    {
        QSize widest;
        for (int n = 0; n < count(); ++n)
            widest = widest.expandedTo(itemAt(n)->minimumSize());
        return widest;
    }
    void setGeometry(const QRect &room) override
    {
        QHBoxLayout::setGeometry(room);
        if (!fits(room.width()))
            wrap(room, true);
    }

private:
    bool fits(int width) const { return width >= QHBoxLayout::minimumSize().width(); }

    // The height that it takes.
    int wrap(const QRect &room, bool place) const
    {
        QPoint at = room.topLeft();
        int height = 0;
        for (int n = 0; n < count(); ++n) {
            QLayoutItem *item = itemAt(n);
            const QSize size = item->minimumSize();
            if (item->isEmpty() || size.width() == 0)
                continue;
            if (at.x() > room.x() && at.x() + size.width() > room.x() + room.width()) {
                at = QPoint(room.x(), at.y() + height + spacing());
                height = 0;
            }
            if (place)
                item->setGeometry(QRect(at, size));
            at.rx() += size.width() + spacing();
            height = std::max(height, size.height());
        }
        return at.y() + height - room.y();
    }
};

QLayout *made(Panel::Layout layout, bool wraps)
{
    QLayout *result = nullptr;
    if (layout == Panel::Layout::Grid) {
        auto *grid = new QGridLayout;
        grid->setHorizontalSpacing(look::units(1.5));
        grid->setVerticalSpacing(look::units(0.6));
        result = grid;
    } else {
        result = layout == Panel::Layout::Column ? static_cast<QLayout *>(new QVBoxLayout)
                 : wraps                         ? new WrappingRow
                                                 : new QHBoxLayout;
        result->setSpacing(look::units(2));
    }
    return result;
}

} // namespace

// From the outside in: the title, then a band with the laid out controls, and behind and below them
// the room that nobody takes.
Panel::Panel(const Place &place, Layout layout)
    : Control(place, new QFrame), layout_(layout), outer_(new QVBoxLayout(widget_)),
      band_(new QHBoxLayout)
{
    const Form::Window &window = Inside::window(form());
    const bool footer = place.parent == window.body;
    if (place.parent != window.scroll && !footer)
        outer_->setContentsMargins(0, 0, 0, 0);
    outer_->addLayout(band_);
    outer_->addStretch(1);
    const bool inFooter =
        window.body->isAncestorOf(place.parent) && !window.scroll->isAncestorOf(place.parent);
    band_->addLayout(made(layout, footer || inFooter));
    band_->addStretch(1);
    if (layout == Layout::Column)
        growAcross();
}

void Panel::growAcross()
{
    band_->setStretch(0, 1);
    band_->setStretch(1, 0);
}

void Panel::growDown()
{
    if (this == &form().area())
        Inside::window(form()).tall = true;
    outer_->setStretch(outer_->count() - 1, 0);
    outer_->setStretchFactor(band_, 1);
}

QString Panel::caption() const
{
    return title_ ? title_->text() : QString();
}

void Panel::caption(const QString &text)
{
    if (!title_) {
        if (text.isEmpty())
            return;
        title_ = new QLabel;
        title_->setWordWrap(true);
        QFont font = title_->font();
        font.setBold(true);
        title_->setFont(font);
        outer_->insertWidget(0, title_);
        card();
    }
    title_->setText(text);
    widget_->setAccessibleName(text);
}

void Panel::card()
{
    margins(2.5, 1.5);
    static_cast<QFrame *>(widget_)->setFrameShape(cardShape);
}

void Panel::margins(double sides, double ends)
{
    const int x = look::units(sides);
    const int y = look::units(ends);
    outer_->setContentsMargins(x, y, x, y);
}

Place Panel::place(const QString &name, int index)
{
    return {&form(), widget_, name, index};
}

void Panel::keep(std::unique_ptr<Control> control, const Cell &cell)
{
    QWidget *widget = control->widget_;
    // What keeps its width is put at its side of the cell, the rest fills it.
    const auto policy = widget->sizePolicy().horizontalPolicy();
    Qt::Alignment align;
    if (cell.grow)
        widget->setSizePolicy(QSizePolicy::Expanding, widget->sizePolicy().verticalPolicy());
    else if (policy == QSizePolicy::Fixed || policy == QSizePolicy::Maximum)
        align = cell.align == Align::Left    ? Qt::AlignLeft
                : cell.align == Align::Right ? Qt::AlignRight
                                             : Qt::AlignHCenter;
    const bool tall = cell.grow && widget->sizePolicy().verticalPolicy() != QSizePolicy::Fixed;

    QLayout *inner = band_->itemAt(0)->layout();
    if (layout_ == Layout::Grid) {
        // Beside a caption of two lines a row stands where a field would.
        const auto *panel = dynamic_cast<const Panel *>(control.get());
        if (panel && panel->layout_ == Layout::Row && !tall)
            align |= Qt::AlignVCenter;
        const int row = cell.row < 0 ? nextRow_ : cell.row;
        nextRow_ = std::max(nextRow_, row + cell.rows);
        auto *grid = static_cast<QGridLayout *>(inner);
        grid->addWidget(widget, row, cell.column, cell.rows, cell.columns, align);
        if (cell.grow)
            grid->setColumnStretch(cell.column, 1);
        if (tall)
            grid->setRowStretch(row, 1);
    } else {
        static_cast<QBoxLayout *>(inner)->addWidget(
            widget, layout_ == Layout::Row ? cell.grow : tall, align);
    }
    if (cell.grow)
        growAcross();
    if (tall)
        growDown();
    form().keep(std::move(control));
}

void Panel::margin(int points)
{
    const int pixels = points * widget_->logicalDpiY() / 72;
    outer_->setContentsMargins(pixels, pixels, pixels, pixels);
}

void Panel::space()
{
    QLayout *inner = band_->itemAt(0)->layout();
    if (layout_ == Layout::Grid)
        static_cast<QGridLayout *>(inner)->setRowStretch(nextRow_++, 1);
    else
        static_cast<QBoxLayout *>(inner)->addStretch(1);
    layout_ == Layout::Row ? growAcross() : growDown();
}

void Panel::stretch(int column, int share)
{
    if (layout_ != Layout::Grid)
        return;
    static_cast<QGridLayout *>(band_->itemAt(0)->layout())->setColumnStretch(column, share);
    growAcross();
}

void Panel::atLeast(int column, int characters)
{
    if (layout_ == Layout::Grid)
        static_cast<QGridLayout *>(band_->itemAt(0)->layout())
            ->setColumnMinimumWidth(column, TextBox::widthOf(characters));
}

void Panel::line()
{
    auto *line = new QFrame;
    line->setFrameShape(QFrame::HLine);
    line->setFrameShadow(QFrame::Sunken);
    QLayout *inner = band_->itemAt(0)->layout();
    if (layout_ == Layout::Grid)
        static_cast<QGridLayout *>(inner)->addWidget(line, nextRow_++, 0, 1, -1);
    else
        inner->addWidget(line);
}

// Qt takes the focus from a control in a disabled area and does not give it back.
void Panel::enabledChanged()
{
    Focus &focus = Inside::window(form()).focus;
    focus.still(true);
    if (!enabled()) {
        Control *current = focus.current();
        const bool inside = current && widget_->isAncestorOf(current->widget_);
        hadFocus_ = inside ? current : nullptr;
        if (inside)
            current->widget_->clearFocus();
    }
    Control::enabledChanged();
    if (enabled() && hadFocus_ && hadFocus_ == focus.current())
        hadFocus_->focus();
    focus.still(false);
}

Stack::Stack(const Place &place, bool tabs)
    : Control(place, tabs ? static_cast<QWidget *>(new QTabWidget) : new QStackedWidget),
      tabs_(tabs)
{
    const auto moved = [this] { raise(onChange); };
    if (tabs_)
        QObject::connect(static_cast<QTabWidget *>(widget_), &QTabWidget::currentChanged, moved);
    else
        QObject::connect(static_cast<QStackedWidget *>(widget_), &QStackedWidget::currentChanged,
                         moved);
}

Panel &Stack::add(const QString &name, int index)
{
    auto made = std::make_unique<Panel>(Place{&form(), widget_, name, index});
    Panel &panel = *made;
    if (tabs_)
        static_cast<QTabWidget *>(widget_)->addTab(panel.widget_, {});
    else
        static_cast<QStackedWidget *>(widget_)->addWidget(panel.widget_);
    form().keep(std::move(made));
    return panel;
}

int Stack::count() const
{
    return tabs_ ? static_cast<QTabWidget *>(widget_)->count()
                 : static_cast<QStackedWidget *>(widget_)->count();
}

int Stack::current() const
{
    return tabs_ ? static_cast<QTabWidget *>(widget_)->currentIndex()
                 : static_cast<QStackedWidget *>(widget_)->currentIndex();
}

void Stack::current(int position)
{
    if (tabs_)
        static_cast<QTabWidget *>(widget_)->setCurrentIndex(position);
    else
        static_cast<QStackedWidget *>(widget_)->setCurrentIndex(position);
}

void Stack::tabCaption(int position, const QString &text)
{
    if (tabs_)
        static_cast<QTabWidget *>(widget_)->setTabText(position, text);
}

} // namespace windows
