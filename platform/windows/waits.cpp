#include "platform/windows/waits.h"

#include "platform/windows/inside.h"

#include <QApplication>
#include <QDialog>

namespace windows {

namespace {

// The waiting pointers, put aside while the user works in a form.
class PointersAside {
public:
    PointersAside()
    {
        for (; QGuiApplication::overrideCursor(); ++count_)
            QGuiApplication::restoreOverrideCursor();
    }
    ~PointersAside()
    {
        while (count_-- > 0)
            QGuiApplication::setOverrideCursor(Qt::WaitCursor);
    }

private:
    int count_ = 0;
};

// Menus and the desktop's own dialogs, such as the one that asks for a file, are no forms. They
// would keep their handler waiting, or work on what is closed by then.
void closeOthers()
{
    QWidget *menu = QApplication::activePopupWidget();
    for (; menu && menu->isVisible(); menu = QApplication::activePopupWidget())
        menu->hide(); // during a long work no window hears that it is to close
    for (QWidget *window : QApplication::topLevelWidgets())
        if (auto *dialog = qobject_cast<QDialog *>(window); dialog && dialog->isVisible())
            dialog->reject();
}

} // namespace

Waits &Waits::all()
{
    static Waits waits;
    return waits;
}

void Waits::wait(Form &form, EstadoPantalla whileIn)
{
    QEventLoop loop;
    const PointersAside pointers;
    waits_.push_back({&form, &loop, handlers_, ending_ && Inside::message(form)});
    while (form.Estado() == whileIn)
        if (loop.exec() < 0) { // the program was told to end, and no loop runs any more
            form.close(Inside::stateAtEnd(form));
            break;
        }
    waits_.pop_back();
    goOnLater();
}

void Waits::stateChanged(const Form &form)
{
    for (const Wait &wait : waits_) {
        if (wait.form == &form)
            wait.loop->quit();
    }
}

void Waits::end(bool attended, std::function<void()> then)
{
    ending_ = true;
    attended_ = attended;
    then_ = std::move(then);
    goOnLater();
}

void Waits::goOnLater()
{
    if (ending_)
        QMetaObject::invokeMethod(
            qApp, [this] { goOn(); }, Qt::QueuedConnection);
}

// Called by the event loop. One that runs inside of a handler, to repaint a progress, changes
// nothing: the end of that handler comes back here.
void Waits::goOn()
{
    if (!ending_)
        return;
    closeOthers();
    if (handlers_ != (waits_.empty() ? 0 : waits_.back().handlers))
        return;
    if (!waits_.empty()) {
        Form &form = *waits_.back().form;
        if (!waits_.back().asked || !attended_)
            form.close(Inside::stateAtEnd(form));
        return;
    }
    ending_ = false;
    const auto then = std::exchange(then_, nullptr);
    if (then)
        Inside::guarded({}, then);
}

bool Waits::mayEnd() const
{
    // A form that asks the user is waited for, too: iterators do not outlive that.
    for (std::size_t left = waits_.size(); left > 0; --left)
        if (!Inside::mayEnd(*waits_[left - 1].form))
            return false;
    return true;
}

bool waitsMayEnd()
{
    return Waits::all().mayEnd();
}

void endWaits(std::function<void()> then)
{
    Waits::all().end(true, std::move(then));
}

} // namespace windows
