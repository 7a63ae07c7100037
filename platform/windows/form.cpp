#include "platform/windows/form.h"

#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/host.h"
#include "platform/windows/inside.h"
#include "platform/windows/look.h"
#include "platform/windows/waits.h"

#include <QApplication>
#include <QCloseEvent>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPushButton>
#include <QScreen>
#include <QScrollBar>
#include <QTimer>
#include <QVBoxLayout>
#include <QWindow>

#include <algorithm>

namespace windows {

namespace {

QString keyOf(const QString &name, int index)
{
    return core::upper(name) + '(' + QString::number(index) + ')';
}

// Lets the window be as large as what it holds, as far as the screen allows; what does not fit
// scrolls.
class Scroll : public QScrollArea {
public:
    QSize sizeHint() const override
    {
        if (!widget())
            return QScrollArea::sizeHint();
        QSize size = widget()->sizeHint();
        if (widget()->hasHeightForWidth())
            size.setHeight(std::max(size.height(), widget()->heightForWidth(size.width())));
        return size + QSize(2, 2);
    }

protected:
    bool eventFilter(QObject *object, QEvent *event) override
    {
        if (object == widget() && event->type() == QEvent::LayoutRequest)
            updateGeometry();
        return QScrollArea::eventFilter(object, event);
    }
};

// Keeps to the middle of a wide window: nobody reads from one end of a large screen to the other.
class Middle : public QVBoxLayout {
public:
    explicit Middle(QWidget *parent) : QVBoxLayout(parent)
    {
        setContentsMargins(0, 0, 0, 0);
        setSpacing(0);
    }

    void setGeometry(const QRect &room) override { QVBoxLayout::setGeometry(middle(room)); }

protected:
    static QRect middle(const QRect &room)
    {
        const int width = std::min(room.width(), look::units(366));
        return {room.x() + (room.width() - width) / 2, room.y(), width, room.height()};
    }
};

// The contents of a window and their buttons. They begin at the same place in every page and take
// no more room than they need, so that the buttons are near; lists and texts take the whole page,
// and so does everything in a window of its own.
class Page : public Middle {
public:
    Page(QWidget *body, Form &form) : Middle(body), form_(form) {}

    void setGeometry(const QRect &room) override
    {
        const auto &window = Inside::window(form_);
        QRect page = middle(room);
        if (window.tall || window.frame->isWindow()) {
            QVBoxLayout::setGeometry(page);
            return;
        }
        // The description of a field, which stands beside the buttons, must not widen the page.
        int width = window.scroll->sizeHint().width();
        if (count() > 1)
            width = std::max(width, buttonsIn(*itemAt(1)->widget()));
        page.setWidth(std::clamp(width, page.width() / 2, page.width()));
        int needed = heightAt(page.width(), *window.scroll->widget());
        if (count() > 1)
            needed += heightAt(page.width(), *itemAt(1)->widget());
        page.setHeight(std::min(needed, room.height()));
        QVBoxLayout::setGeometry(page);
        // A scroll bar stands beside the page and not on it.
        if (needed > room.height()) {
            const int bar = window.scroll->verticalScrollBar()->sizeHint().width();
            window.scroll->resize(std::min(page.width() + bar, room.width() - page.x()),
                                  window.scroll->height());
        }
    }

private:
    // The width that they take in one line.
    static int buttonsIn(const QWidget &footer)
    {
        const QMargins margins = footer.layout()->contentsMargins();
        int width = margins.left() + margins.right();
        for (const auto *button : footer.findChildren<QPushButton *>())
            if (!button->isHidden())
                width += look::units(2) + button->minimumSizeHint().width();
        return width;
    }
    static int heightAt(int width, const QWidget &part)
    {
        return part.hasHeightForWidth() ? part.heightForWidth(width) : part.sizeHint().height();
    }

    Form &form_;
};

} // namespace

bool OnlyInput::eventFilter(QObject *object, QEvent *event)
{
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonRelease:
    case QEvent::MouseButtonDblClick:
    case QEvent::KeyPress:
    case QEvent::KeyRelease:
    case QEvent::Shortcut:
    case QEvent::ShortcutOverride:
    case QEvent::Wheel:
    case QEvent::ContextMenu:
    case QEvent::TouchBegin:
    case QEvent::TouchUpdate:
    case QEvent::TouchEnd:
    case QEvent::Close:
        break;
    default:
        return false;
    }
    if (QApplication::activeModalWidget() != modal_)
        return false;
    if (!window_)
        return true;
    if (object == window_->windowHandle())
        return false;
    const auto *widget = qobject_cast<QWidget *>(object);
    return !widget || widget->window() != window_;
}

void Inside::guarded(const QString &title, const std::function<void()> &step)
{
    const Waits::Handler running;
    core::Steps(title).run(step);
}

Form::Window::Window(Form &form, Kind kind) : focus(form), frame(new Frame(form))
{
    auto *rows = new QVBoxLayout(frame);
    rows->setContentsMargins(0, 0, 0, 0);
    rows->setSpacing(0);
    bar = new QMenuBar;
    bar->setNativeMenuBar(false);
    bar->hide();
    rows->setMenuBar(bar);
    body = new QWidget;
    rows->addWidget(body, 1);
    scroll = new Scroll;
    scroll->setFrameShape(QFrame::NoFrame);
    scroll->setWidgetResizable(true);
    scroll->setFocusPolicy(Qt::NoFocus);
    (new Page(body, form))->addWidget(scroll, 1);

    frame->setObjectName(form.name());
    frame->setWindowTitle(qApp->property("title").toString());
    frame->setWindowFlags(kind == Kind::Tool ? Qt::Tool | Qt::WindowStaysOnTopHint : Qt::Dialog);
    if (kind == Kind::Message)
        frame->setWindowFlags(Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint |
                              Qt::WindowCloseButtonHint);
    frame->setWindowModality(kind == Kind::Tool ? Qt::NonModal : Qt::ApplicationModal);
}

Form::Window::~Window()
{
    delete frame;
}

QSize Frame::sizeHint() const
{
    const Form::Window &window = Inside::window(form_);
    const QSize room = screen()->availableSize() * 0.95;
    const QFontMetrics font = fontMetrics();
    QSize size = QWidget::sizeHint();
    const bool given = window.characters.width() > 0;
    // At least as wide as its title, beside the buttons of the frame.
    constexpr int buttons = 24;
    const int title = font.horizontalAdvance(windowTitle()) + buttons * font.averageCharWidth();
    int width = given ? window.characters.width() * font.averageCharWidth() : size.width();
    width = std::max(width, title);
    width = std::min(width, room.width());
    // Texts take more lines, or fewer, than at the width that they would choose.
    const QWidget *contents = window.scroll->widget();
    if (contents->hasHeightForWidth() && (given || width < size.width()))
        size.rheight() += contents->heightForWidth(width) - window.scroll->sizeHint().height() + 2;
    size.setWidth(width);
    if (window.characters.height() > 0)
        size.setHeight(window.characters.height() * font.lineSpacing());
    return size.boundedTo(room);
}

void Frame::closeEvent(QCloseEvent *event)
{
    event->ignore();
    if (form_.Estado() == espActivo)
        Inside::guarded(form_.caption(), [this] { Inside::closeAsked(form_); });
}

void Frame::keyPressEvent(QKeyEvent *event)
{
    // Keys end here: those of an inner form are not for the main window.
    event->accept();
    Form::Window &window = Inside::window(form_);
    Button *button = nullptr;
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) {
        button = dynamic_cast<Button *>(form_.focused());
        if (!button)
            button = window.enter;
    } else if (event->key() == Qt::Key_Escape) {
        button = window.escape;
    }
    if (button)
        button->click();
    else if (event->key() == Qt::Key_Escape && form_.Estado() == espActivo)
        Inside::guarded(form_.caption(), [this] { Inside::escaped(form_); });
    else if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        focusNextChild(); // as from a field
}

Form::Form(const QString &name, Kind kind)
    : name_(name), kind_(kind), window_(std::make_unique<Window>(*this, kind))
{
    auto area = std::make_unique<Panel>(Place{this, window_->scroll, {}, 0});
    area_ = area.get();
    window_->scroll->setWidget(area_->widget_);
    keep(std::move(area));
}

Panel &Form::header()
{
    if (!header_) {
        auto *band = new QFrame;
        band->setFrameShape(bandShape);
        static_cast<QBoxLayout *>(window_->frame->layout())->insertWidget(0, band);
        auto header = std::make_unique<Panel>(Place{this, band, {}, 0});
        header_ = header.get();
        header_->margins(2, 1.5);
        (new Middle(band))->addWidget(header_->widget_);
        keep(std::move(header));
    }
    return *header_;
}

Panel &Form::footer()
{
    if (!footer_) {
        QWidget *body = window_->body;
        auto footer = std::make_unique<Panel>(Place{this, body, {}, 0}, Panel::Layout::Row);
        footer_ = footer.get();
        body->layout()->addWidget(footer_->widget_);
        keep(std::move(footer));
    }
    return *footer_;
}

Form::~Form()
{
    // The widgets go first, and nobody hears of it.
    close(espCancelado);
    state_ = espDescargado;
    window_.reset();
}

QString Form::caption() const
{
    return window_->caption;
}

void Form::caption(const QString &text)
{
    window_->caption = text;
    window_->frame->setWindowTitle(text);
    if (Host *host = Host::current())
        host->showCaption();
}

void Form::keep(std::unique_ptr<Control> control)
{
    if (!control->name().isEmpty()) {
        const QString key = keyOf(control->name(), control->index());
        if (!byName_.emplace(key, control.get()).second)
            throw core::Error::keyExists(key);
        named_.push_back(control.get());
    }
    owned_.push_back(std::move(control));
}

MenuEntry &Form::addMenu(const QString &name, int index, const QString &caption)
{
    auto entry = std::make_unique<MenuEntry>(Place{this, window_->bar, name, index});
    MenuEntry &made = *entry;
    made.caption(caption);
    keep(std::move(entry));
    window_->bar->show();
    return made;
}

void Form::removeMenu(MenuEntry &entry)
{
    while (!entry.entries_.empty())
        removeMenu(*entry.entries_.back());
    for (Control *control : named_) {
        if (auto *upper = dynamic_cast<MenuEntry *>(control))
            std::erase(upper->entries_, &entry);
    }
    std::erase(named_, &entry);
    byName_.erase(keyOf(entry.name(), entry.index()));
    std::erase_if(owned_, [&](const auto &control) { return control.get() == &entry; });
    window_->bar->setVisible(!window_->bar->actions().isEmpty());
}

Control *Form::findControl(const QString &name, int index) const
{
    const auto found = byName_.find(keyOf(name, index));
    return found == byName_.end() ? nullptr : found->second;
}

Control &Form::control(const QString &name, int index) const
{
    if (Control *found = findControl(name, index))
        return *found;
    throw core::Error::keyNotFound(keyOf(name, index));
}

Control *Form::focused() const
{
    return window_->focus.current();
}

void Form::fit()
{
    Frame &frame = *window_->frame;
    // What was shown or hidden is laid out first, one level after the other.
    QTimer::singleShot(1, &frame, [this, &frame] {
        if (state_ != espActivo || !frame.isWindow())
            return;
        window_->scroll->updateGeometry();
        frame.layout()->invalidate();
        frame.resize(frame.sizeHint());
    });
}

void Form::size(int width, int height)
{
    window_->characters = QSize(width, height);
}

void Form::stayOnTop()
{
    QWidget *window = window_->frame->window();
    window->winId(); // makes its handle: the same flag of the widget would hide it
    window->windowHandle()->setFlag(Qt::WindowStaysOnTopHint);
}

void Form::orderTabs()
{
    std::vector<std::pair<int, Control *>> order;
    int place = -1;
    for (const auto &control : owned_) {
        if (!control->widget_ || control->widget_->focusPolicy() == Qt::NoFocus)
            continue;
        const int own = control->tabIndex_.value_or(place);
        order.emplace_back(own, control.get());
        if (own != Control::Last)
            place = own;
    }
    std::ranges::stable_sort(order, {}, &std::pair<int, Control *>::first);
    for (std::size_t at = 1; at < order.size(); ++at)
        QWidget::setTabOrder(order[at - 1].second->widget_, order[at].second->widget_);
    first_ = order.empty() ? nullptr : order.front().second;
}

void Form::show()
{
    if (state_ != espSinCargar)
        return;
    if (Waits::all().ending() && kind_ != Kind::Message) {
        finish(stateAtEnd());
        return;
    }
    state_ = espCargando;
    try {
        load();
        orderTabs();
    } catch (...) {
        finish(espCancelado);
        throw;
    }
    if (state_ != espCargando)
        return;
    state_ = espActivo;

    Frame &frame = *window_->frame;
    QWidget *asked = frame.focusWidget();
    Host *host = Host::current();
    // What was laid out before the first controls came does not count.
    window_->scroll->widget()->layout()->activate();
    window_->scroll->updateGeometry();
    // Before a dialog it is a window of its own too: beneath it would take no input.
    if (kind_ == Kind::Inner && host && !QApplication::activeModalWidget()) {
        host->push(*this);
    } else {
        // Above the window that is in use and centred in it, or else in the middle of the screen.
        const QWidget *lower = QApplication::activeWindow() ? QApplication::activeWindow() : host;
        frame.layout()->invalidate();
        frame.resize(frame.sizeHint());
        if (lower) {
            frame.winId();
            frame.windowHandle()->setTransientParent(lower->windowHandle());
            frame.move(lower->geometry().center() - frame.rect().center());
        } else {
            frame.move(frame.screen()->availableGeometry().center() - frame.rect().center());
        }
        frame.show();
        frame.activateWindow();
    }
    if (asked)
        asked->setFocus(Qt::OtherFocusReason);
    else
        focusFirst();
}

// A window begins where the user can do something, so not in a field that is only read.
void Form::focusFirst()
{
    if (!first_)
        return;
    QWidget *next = first_->widget_;
    do {
        const auto *line = qobject_cast<QLineEdit *>(next);
        if (next->isEnabled() && next->isVisible() && next->focusPolicy() & Qt::TabFocus &&
            !(line && line->isReadOnly())) {
            next->setFocus(Qt::TabFocusReason);
            return;
        }
        next = next->nextInFocusChain();
    } while (next != first_->widget_);
}

void Form::close(EstadoPantalla state)
{
    if (state_ == espCargando || state_ == espActivo)
        finish(state);
}

// Hides a window and goes back to the one beneath, which not every desktop does by itself.
static void giveBack(QWidget &frame)
{
    const bool active = frame.isActiveWindow();
    frame.hide();
    QWindow *lower = frame.windowHandle() ? frame.windowHandle()->transientParent() : nullptr;
    if (active && lower)
        lower->requestActivate();
}

void Form::finish(EstadoPantalla state)
{
    const bool shown = state_ == espActivo;
    state_ = state;
    if (shown) {
        Host *host = Host::current();
        if (host && host->holds(*this))
            host->pop(*this);
        else if (window_->frame)
            giveBack(*window_->frame);
    }
    closed();
    Waits::all().stateChanged(*this);
}

// A desktop shows a new window a moment later, and what was painted before is lost.
static void awaitExposure(const QWidget &frame)
{
    const QWindow *window = frame.window()->windowHandle();
    QTimer patience;
    patience.setSingleShot(true);
    patience.start(200);
    while (window && !window->isExposed() && patience.isActive())
        QApplication::processEvents(QEventLoop::WaitForMoreEvents);
}

void Form::repaint()
{
    const OnlyInput only(kind_ == Kind::Inner ? nullptr : window_->frame.data());
    if (state_ == espActivo && !std::exchange(window_->awaited, true))
        awaitExposure(*window_->frame);
    QApplication::processEvents();
}

void Form::escaped()
{
    if (window_->frame->isWindow())
        closeAsked();
}

EstadoPantalla Form::wait(EstadoPantalla whileIn)
{
    if (state_ != whileIn)
        return state_;
    if (kind_ == Kind::Tool) {
        // Beside the others it would leave its opener within reach.
        Frame &frame = *window_->frame;
        window_->focus.still(true);
        frame.hide();
        frame.setWindowModality(Qt::ApplicationModal);
        frame.show();
        window_->focus.still(false);
    }
    Waits::all().wait(*this, whileIn);
    return state_;
}

EnabledStates::EnabledStates(Form &form)
{
    for (Control *control : form.controls())
        states_.emplace_back(control, control->enabled());
}

void EnabledStates::disableAll()
{
    for (const auto &[control, enabled] : states_)
        control->enabled(false);
}

void EnabledStates::restore()
{
    for (const auto &[control, enabled] : states_)
        control->enabled(enabled);
}

} // namespace windows
