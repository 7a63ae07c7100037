#pragma once

#include "platform/windows/control.h"

class QAction;
class QMenu;

namespace windows {

// An entry of a menu bar or menu. With entries of its own it is a menu; the caption "-" makes it a
// separator.
class MenuEntry : public Control {
public:
    MenuEntry(const Place &place, QMenu *parent);
    ~MenuEntry() override;

    QString caption() const override;
    void caption(const QString &text) override;
    bool checked() const;
    void checked(bool checked);
    void icon(const QString &name);

    MenuEntry &add(const QString &name, int index = 0, const QString &caption = {});

    // Opens its entries below a control, or at the pointer, waits, and runs the command of the one
    // that was chosen after the menu has closed. None when the user chose nothing.
    MenuEntry *popUp(Control &below);
    MenuEntry *popUp();

    // The field that has the focus is validated before.
    std::function<void()> onClick;

protected:
    void enabledChanged() override;
    void visibleChanged() override;

private:
    QAction *action_;
    QMenu *menu_ = nullptr;
};

} // namespace windows
