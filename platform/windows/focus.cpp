#include "platform/windows/controls.h"
#include "platform/windows/inside.h"
#include "platform/windows/waits.h"

#include <QFocusEvent>
#include <QPushButton>
#include <QScrollBar>

#include <algorithm>

namespace windows {

namespace {

// The page stays as far at its left end, where the captions are, as the whole widget allows.
void scrollTo(QScrollArea &scroll, QWidget &widget)
{
    if (!scroll.widget()->isAncestorOf(&widget))
        return;
    const int left = widget.mapTo(scroll.widget(), QPoint()).x();
    const int beyond = left + widget.width() - scroll.viewport()->width();
    scroll.horizontalScrollBar()->setValue(
        std::min(left, beyond + scroll.widget()->fontMetrics().height()));
    scroll.ensureWidgetVisible(&widget, 0);
}

// The user turned to another window or to a menu and will be back.
bool passing(Qt::FocusReason reason)
{
    return reason == Qt::ActiveWindowFocusReason || reason == Qt::PopupFocusReason ||
           reason == Qt::MenuBarFocusReason;
}

} // namespace

void Focus::watch(QWidget *widget, Control &control)
{
    controls_.insert(widget, &control);
    widget->installEventFilter(this);
}

void Focus::ask(Control &control)
{
    if (validating_)
        asked_ = &control;
    else
        control.widget_->setFocus(Qt::OtherFocusReason);
}

void Focus::release()
{
    if (current_)
        current_->widget_->clearFocus();
    leave();
}

bool Focus::idle() const
{
    return still_ || form_.Estado() != espActivo;
}

void Focus::validate(Control &control)
{
    if (validating_ || validated_ == &control)
        return;
    validating_ = true;
    control.guarded([&] { control.leaving(); });
    control.raise(control.onValidate);
    validating_ = false;
    validated_ = &control;
}

void Focus::leave()
{
    if (!current_)
        return;
    Control &control = *current_;
    validate(control);
    current_ = validated_ = nullptr;
    control.guarded([&] { control.left(); });
    control.raise(control.onLostFocus);
}

void Focus::enter(Control &control)
{
    current_ = &control;
    // Only what Enter presses now looks so.
    if (Button *enter = Inside::window(form_).enter)
        static_cast<QPushButton *>(enter->widget_)
            ->setDefault(enter == &control || !control.takesEnter());
    control.guarded([&] { control.entered(); });
    control.raise(control.onGotFocus);
}

bool Focus::eventFilter(QObject *object, QEvent *event)
{
    const bool about = event->type() == QEvent::FocusAboutToChange;
    if ((!about && event->type() != QEvent::FocusIn && event->type() != QEvent::FocusOut) || idle())
        return false;
    Control *control = controls_.value(object);
    // Qt gives no reason before another window takes over, only that it was not asked for.
    const bool leaves =
        !passing(static_cast<QFocusEvent *>(event)->reason()) && !(about && event->spontaneous());
    if (about) {
        if (leaves && control == current_)
            validate(*control);
    } else if (event->type() == QEvent::FocusOut) {
        if (leaves && control == current_)
            leave();
    } else if (control != current_ || validated_) {
        // The widget itself comes first: it may select its text, and the control decides on that.
        object->event(event);
        leave();
        // What the mouse pressed must not move away beneath it.
        if (static_cast<QFocusEvent *>(event)->reason() != Qt::MouseFocusReason)
            scrollTo(*Inside::window(form_).scroll, *control->widget_);
        enter(*control);
        if (Control *asked = std::exchange(asked_, nullptr))
            asked->focus();
        return true;
    }
    return false;
}

} // namespace windows
