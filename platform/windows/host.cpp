#include "platform/windows/host.h"

#include <QCloseEvent>

#include <algorithm>

namespace windows {

namespace {

Host *theHost = nullptr;

} // namespace

Host::Host()
{
    theHost = this;
}

Host::~Host()
{
    for (Form *form : forms_)
        Inside::window(*form).frame->setParent(nullptr);
    theHost = nullptr;
}

Host *Host::current()
{
    return theHost;
}

void Host::push(Form &form)
{
    Form *lower = top();
    if (lower)
        Inside::window(*lower).focus.still(true);
    forms_.push_back(&form);
    Frame *frame = Inside::window(form).frame;
    addWidget(frame);
    setCurrentWidget(frame);
    showCaption();
    if (!lower) {
        show();
        activateWindow();
    }
}

bool Host::holds(const Form &form) const
{
    return std::find(forms_.begin(), forms_.end(), &form) != forms_.end();
}

void Host::pop(Form &form)
{
    const auto at = std::find(forms_.begin(), forms_.end(), &form);
    const bool wasTop = &form == top();
    forms_.erase(at);
    Inside::window(form).frame->setParent(nullptr);
    Form *now = top();
    if (!now) {
        hide();
        return;
    }
    if (!wasTop)
        return;
    Form::Window &window = Inside::window(*now);
    setCurrentWidget(window.frame);
    if (window.focus.current())
        window.focus.current()->focus();
    window.focus.still(false);
    showCaption();
}

void Host::showCaption()
{
    if (forms_.empty())
        return;
    const QString main = forms_.front()->caption();
    const QString inner = top()->caption();
    setWindowTitle(forms_.size() == 1 || inner.isEmpty() ? main : main + " - [" + inner + "]");
}

void Host::closeEvent(QCloseEvent *event)
{
    event->ignore();
    if (forms_.empty())
        return;
    Form &main = *forms_.front();
    Inside::guarded(main.caption(), [&] { Inside::closeAsked(main); });
}

} // namespace windows
