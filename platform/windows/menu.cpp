#include "platform/windows/menu.h"

#include "platform/windows/inside.h"

#include <QMenu>
#include <QMenuBar>
#include <QToolBar>

namespace windows {

MenuEntry::MenuEntry(const Place &place)
    : Control(place, nullptr), action_(new QAction(place.parent))
{
    place.parent->addAction(action_);
    QObject::connect(action_, &QAction::triggered, [this] {
        if (!Inside::window(form()).poppedUp)
            run();
    });
}

MenuEntry::~MenuEntry()
{
    // The whole menu goes with the windows of its form, or one entry before.
    delete action_;
    delete menu_;
}

QString MenuEntry::caption() const
{
    return action_->isSeparator() ? "-" : action_->text();
}

void MenuEntry::caption(const QString &text)
{
    const bool separator = text == "-";
    action_->setSeparator(separator);
    action_->setText(separator ? QString() : text);
}

bool MenuEntry::checked() const
{
    return action_->isChecked();
}

void MenuEntry::checked(bool checked)
{
    action_->setCheckable(checked);
    action_->setChecked(checked);
}

void MenuEntry::icon(const QString &name)
{
    action_->setIcon(iconNamed(name));
}

MenuEntry &MenuEntry::add(const QString &name, int index, const QString &caption)
{
    if (!menu_) {
        menu_ = new QMenu;
        menu_->setObjectName(this->name());
        action_->setMenu(menu_);
    }
    auto entry = std::make_unique<MenuEntry>(Place{&form(), menu_, name, index});
    MenuEntry &made = *entry;
    made.caption(caption);
    entries_.push_back(&made);
    form().keep(std::move(entry));
    return made;
}

void MenuEntry::enabledChanged()
{
    action_->setEnabled(enabled());
}

void MenuEntry::visibleChanged()
{
    action_->setVisible(visible());
}

void MenuEntry::run()
{
    Form::Window &window = Inside::window(form());
    const QPointer<QWidget> field = window.frame->focusWidget();
    window.focus.release();
    raise(onClick);
    if (field && form().Estado() == espActivo && !window.frame->focusWidget())
        field->setFocus(Qt::OtherFocusReason);
}

MenuEntry *MenuEntry::popUp(Control &below)
{
    const QWidget *widget = Inside::widget(below);
    return popUp(widget->mapToGlobal(QPoint(0, widget->height())));
}

MenuEntry *MenuEntry::popUp()
{
    return popUp(QCursor::pos());
}

MenuEntry *MenuEntry::popUp(const QPoint &position)
{
    if (!menu_)
        return nullptr;
    bool &poppedUp = Inside::window(form()).poppedUp;
    poppedUp = true;
    const QAction *chosen = menu_->exec(position);
    poppedUp = false;
    MenuEntry *entry = chosen ? entryOf(chosen) : nullptr;
    if (entry)
        entry->run();
    return entry;
}

MenuEntry *MenuEntry::entryOf(const QAction *action)
{
    if (action_ == action)
        return this;
    for (MenuEntry *entry : entries_) {
        if (MenuEntry *found = entry->entryOf(action))
            return found;
    }
    return nullptr;
}

ToolBar::ToolBar(const Place &place) : Control(place, new QToolBar) {}

MenuEntry &ToolBar::add(const QString &name, const QString &caption)
{
    auto button = std::make_unique<MenuEntry>(Place{&form(), widget_, name, 0});
    MenuEntry &made = *button;
    made.caption(caption);
    form().keep(std::move(button));
    buttons_.push_back(&made);
    return made;
}

void ToolBar::clear()
{
    for (MenuEntry *button : buttons_)
        form().removeMenu(*button);
    buttons_.clear();
}

} // namespace windows
