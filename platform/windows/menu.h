#pragma once

#include "platform/windows/control.h"

#include <QPointer>

#include <vector>

class QAction;
class QMenu;

namespace windows {

// An entry of a menu bar or menu. With entries of its own it is a menu; the caption "-" makes it a
// separator.
class MenuEntry : public Control {
public:
    explicit MenuEntry(const Place &place);
    ~MenuEntry() override;

    QString caption() const override;
    void caption(const QString &text) override;
    bool checked() const;
    void checked(bool checked);
    void icon(const QString &name);

    const std::vector<MenuEntry *> &entries() const { return entries_; }
    MenuEntry &add(const QString &name, int index = 0, const QString &caption = {});

    // Opens its entries below a control, or at the pointer, and waits. After the menu has closed it
    // runs the command of the entry that was chosen, and answers it; none when the user chose
    // nothing. The menu need not be visible in the bar.
    MenuEntry *popUp(Control &below);
    MenuEntry *popUp();

    // The control that has the focus is left before the command, and has it back afterwards.
    std::function<void()> onClick;

protected:
    void enabledChanged() override;
    void visibleChanged() override;

private:
    friend class Form;
    friend class Table;

    void run();
    MenuEntry *popUp(const QPoint &position);
    MenuEntry *entryOf(const QAction *action);

    QPointer<QAction> action_;
    QPointer<QMenu> menu_;
    std::vector<MenuEntry *> entries_;
};

// A row of buttons with pictures, whose captions are their tool tips. "-" separates them.
class ToolBar : public Control {
public:
    explicit ToolBar(const Place &place);

    const std::vector<MenuEntry *> &buttons() const { return buttons_; }
    MenuEntry &add(const QString &name, const QString &caption);
    void clear();

private:
    std::vector<MenuEntry *> buttons_;
};

} // namespace windows
