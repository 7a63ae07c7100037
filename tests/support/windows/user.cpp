#include "tests/support/windows/user.h"

#include "platform/windows/host.h"
#include "platform/windows/inside.h"

#include <QApplication>
#include <QHeaderView>
#include <QLabel>
#include <QMenu>
#include <QPushButton>
#include <QRegularExpression>
#include <QScrollArea>
#include <QScrollBar>
#include <QToolButton>
#include <QTreeView>
#include <QtTest/QTest>

#include <gtest/gtest.h>

namespace support {

using windows::Frame;
using windows::Inside;

namespace {

// What a user cannot read in a window.
QStringList cutOff(const QWidget &frame)
{
    QStringList faults;
    for (const QWidget *widget : frame.findChildren<QWidget *>()) {
        if (!widget->isVisibleTo(&frame))
            continue;
        const QFontMetrics font = widget->fontMetrics();
        const auto room = [&](const QString &text, int width, int height) {
            int word = 0;
            for (const QString &part : text.split(QRegularExpression("[- \n]")))
                word = std::max(word, font.size(Qt::TextShowMnemonic, part).width());
            if (word > width || height > widget->height() + 1)
                faults += text;
        };
        if (const auto *label = qobject_cast<const QLabel *>(widget)) {
            room(label->text(), label->width(), label->heightForWidth(label->width()));
        } else if (const auto *button = qobject_cast<const QPushButton *>(widget)) {
            const int text = font.size(Qt::TextShowMnemonic, button->text()).width();
            if (text + 4 > button->width())
                faults += button->text();
        } else if (const auto *choice = qobject_cast<const QAbstractButton *>(widget);
                   choice && choice->hasHeightForWidth()) {
            room(choice->text(), choice->width() - choice->iconSize().width(),
                 choice->heightForWidth(choice->width()));
        } else if (const auto *header = qobject_cast<const QHeaderView *>(widget)) {
            for (int column = 0; column < header->count(); ++column) {
                const QString text = header->model()->headerData(column, Qt::Horizontal).toString();
                if (!header->isSectionHidden(column) &&
                    font.horizontalAdvance(text) + 4 > header->sectionSize(column))
                    faults += text;
            }
        } else if (const auto *area = qobject_cast<const QScrollArea *>(widget)) {
            if (area->horizontalScrollBar()->maximum() > 0)
                faults +=
                    QString("%1 pixels at the side").arg(area->horizontalScrollBar()->maximum());
            if (area->verticalScrollBar()->maximum() > 0)
                faults += QString("%1 pixels below").arg(area->verticalScrollBar()->maximum());
        }
    }
    return faults;
}

} // namespace

User::User()
{
    qApp->installEventFilter(this);
}

User::~User()
{
    for (const auto &[name, action] : actions_)
        ADD_FAILURE() << name.toStdString() << " never appeared";
}

void User::settle() const
{
    for (int turn = 0; turn < 4; ++turn)
        QCoreApplication::processEvents();
    // No window manager gives the main window its focus back when a menu or window has closed.
    windows::Host *host = windows::Host::current();
    if (host && !QApplication::focusWindow() && !QApplication::activeModalWidget()) {
        host->activateWindow();
        QCoreApplication::processEvents();
    }
}

windows::Form &User::form() const
{
    settle();
    QWidget *window = QApplication::activeModalWidget();
    if (!window)
        window = QApplication::activeWindow();
    if (auto *frame = dynamic_cast<Frame *>(window))
        return frame->form();
    if (auto *host = dynamic_cast<windows::Host *>(window))
        return *host->top();
    throw core::Error(core::Error::NoObject, "no form is open");
}

windows::Control &User::control(const QString &name) const
{
    const auto at = name.indexOf('(');
    const int index = at < 0 ? 0 : name.mid(at + 1).chopped(1).toInt();
    return form().control(name.left(at), index);
}

void User::mouse(QWidget *widget, QPoint place, bool twice)
{
    // What is out of sight is scrolled to first.
    for (QWidget *above = widget->parentWidget(); above; above = above->parentWidget())
        if (auto *scroll = qobject_cast<QScrollArea *>(above))
            scroll->ensureWidgetVisible(widget);
    QWidget *window = widget->window();
    for (QWidget *outer = widget->parentWidget(); outer; outer = outer->parentWidget())
        if (auto *scroll = qobject_cast<QScrollArea *>(outer))
            scroll->ensureWidgetVisible(widget);
    place = widget->mapTo(window, place);
    if (twice)
        QTest::mouseDClick(window->windowHandle(), Qt::LeftButton, {}, place);
    else
        QTest::mouseClick(window->windowHandle(), Qt::LeftButton, {}, place);
    settle();
}

void User::click(const QString &name)
{
    // Ticks and options are as wide as their place, but pressed at their beginning.
    QWidget *widget = Inside::widget(control(name));
    mouse(widget, QPoint(std::min(8, widget->width() / 2), widget->height() / 2));
}

void User::doubleClick(const QString &name)
{
    QWidget *widget = Inside::widget(control(name));
    mouse(widget, widget->rect().center(), true);
}

void User::clickButton(const QString &field)
{
    QWidget *button = Inside::widget(control(field))->findChild<QToolButton *>();
    mouse(button, button->rect().center());
}

QTreeView *User::view(const QString &table) const
{
    auto *view = qobject_cast<QTreeView *>(Inside::widget(control(table)));
    if (!view)
        throw core::Error(core::Error::TypeMismatch, "no table: " + table);
    return view;
}

void User::clickRow(const QString &table, int row)
{
    QTreeView *list = view(table);
    mouse(list->viewport(), list->visualRect(list->model()->index(row - 1, 0)).center());
}

void User::openRow(const QString &table, int row)
{
    QTreeView *list = view(table);
    mouse(list->viewport(), list->visualRect(list->model()->index(row - 1, 0)).center(), true);
}

void User::clickColumn(const QString &table, int column)
{
    QHeaderView *header = view(table)->header();
    mouse(header->viewport(),
          QPoint(header->sectionViewportPosition(column - 1) + 10, header->height() / 2));
}

void User::type(const QString &control, const QString &text)
{
    click(control);
    press("Ctrl+A, Backspace");
    keys(text);
}

void User::press(const QString &keys)
{
    settle();
    for (const QString &name : keys.split(", ")) {
        const QKeyCombination key = QKeySequence(name)[0];
        QTest::keyClick(QApplication::focusWindow(), key.key(), key.keyboardModifiers());
        settle();
    }
}

void User::keys(const QString &text)
{
    settle();
    for (const QChar character : text) {
        QTest::sendKeyEvent(QTest::Click, QApplication::focusWindow(), Qt::Key_unknown,
                            QString(character), Qt::NoModifier);
    }
}

void User::closeWindow()
{
    Inside::window(form()).frame->window()->close();
    settle();
}

QString User::read(const QString &name) const
{
    return control(name).value();
}

QString User::focused() const
{
    const windows::Control *focused = form().focused();
    return focused ? QString("%1(%2)").arg(focused->name()).arg(focused->index()) : QString();
}

bool User::canUse(const windows::Control &control) const
{
    const QWidget *widget = Inside::widget(control);
    return widget->isVisible() && widget->isEnabled();
}

void User::resizeWindow(int width, int height)
{
    Inside::window(form()).frame->window()->resize(width, height);
    settle();
}

QStringList User::cutOff() const
{
    return ::support::cutOff(*Inside::window(form()).frame);
}

std::vector<QRect> User::places() const
{
    std::vector<QRect> places;
    for (const QWidget *widget : Inside::window(form()).frame->findChildren<QWidget *>())
        places.push_back(widget->geometry());
    return places;
}

void User::photograph(const windows::Form &form) const
{
    const bool basque = core::language() == core::Language::Basque;
    const QString name = form.name() + (basque ? "_EUS" : "_CAS");
    Inside::window(form).frame->window()->grab().save(pictures_ + '/' + name + ".png");
    for (const QString &text : ::support::cutOff(*Inside::window(form).frame))
        qInfo("%s: %s", qUtf8Printable(name), qUtf8Printable(text));
}

void User::when(const QString &name, std::function<void()> action)
{
    actions_.emplace(name, std::move(action));
}

void User::choose(const QString &caption)
{
    auto *menu = qobject_cast<QMenu *>(QApplication::activePopupWidget());
    for (QAction *action : menu ? menu->actions() : QList<QAction *>()) {
        if (action->text() == caption && action->isEnabled()) {
            QTest::mouseClick(menu, Qt::LeftButton, {}, menu->actionGeometry(action).center());
            return;
        }
    }
    ADD_FAILURE() << "no entry " << caption.toStdString();
    if (menu)
        menu->close();
}

bool User::eventFilter(QObject *object, QEvent *event)
{
    if (event->type() != QEvent::Show)
        return false;
    if (auto *frame = pictures_.isEmpty() ? nullptr : dynamic_cast<Frame *>(object))
        QMetaObject::invokeMethod(
            frame, [this, frame] { photograph(frame->form()); }, Qt::QueuedConnection);
    const auto found = actions_.find(object->objectName());
    if (found == actions_.end())
        return false;
    const auto action = std::move(found->second);
    actions_.erase(found);
    QMetaObject::invokeMethod(this, action, Qt::QueuedConnection);
    return false;
}

} // namespace support
