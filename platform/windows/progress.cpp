#include "platform/windows/progress.h"

#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/windows/inside.h"

#include <QElapsedTimer>
#include <QLayout>
#include <QScreen>

namespace windows {

struct Progress::Window : Form {
    Window()
        : Form("Progress", Kind::Tool), message(area().add<Label>("message")),
          bar(area().add<ProgressBar>("bar")), overall(area().add<Label>("overall"))
    {
        message.align(Align::Center);
        message.width(60);
        overall.visible(false);
    }

    void closeAsked() override { pressed = !question.isEmpty(); }

    // What is said later may need more room than there was at first.
    void grow()
    {
        const auto &own = Inside::window(*this);
        QWidget &frame = *own.frame;
        own.scroll->widget()->layout()->activate();
        own.scroll->updateGeometry();
        own.body->updateGeometry();
        const int height = frame.sizeHint().height();
        if (height <= frame.height())
            return;
        frame.resize(frame.width(), height);
        const int below =
            frame.frameGeometry().bottom() - frame.screen()->availableGeometry().bottom();
        if (below > 0)
            frame.move(frame.x(), frame.y() - below);
    }

    Label &message;
    ProgressBar &bar;
    Label &overall;
    QString question;
    bool pressed = false;
    bool cancelled = false;
    std::chrono::milliseconds patience{};
    QElapsedTimer begun;
    QElapsedTimer painted;
};

Progress::Progress(std::chrono::milliseconds patience) : window_(std::make_unique<Window>())
{
    window_->patience = patience;
    window_->begun.start();
    // A window that was closed just before would stay on the screen while the work is silent.
    window_->repaint();
}

Progress::~Progress() = default;

void Progress::title(const QString &text)
{
    window_->caption(text);
    refresh();
}

void Progress::message(const QString &text)
{
    window_->message.caption(text);
    refresh();
}

void Progress::overall(const QString &text)
{
    window_->overall.caption(text);
    window_->overall.visible(!text.isEmpty());
    refresh();
}

int Progress::value() const
{
    return window_->bar.progress();
}

void Progress::value(int percent)
{
    window_->bar.progress(percent);
    refresh();
}

void Progress::cancellable(const QString &question)
{
    window_->question = question;
    if (window_->findControl("cancel"))
        return;
    Panel &buttons = window_->area().row();
    buttons.space();
    auto &cancel = buttons.add<Button>("cancel");
    cancel.caption(core::inLanguage("&Cancelar", "&Utzi"));
    cancel.answersEscape();
    cancel.onClick = [this] { window_->pressed = true; };
}

void Progress::cancelCaption(const QString &text)
{
    window_->control("cancel").caption(text);
}

void Progress::icon(const QString &file)
{
    const QPixmap picture(core::nativePath(file));
    if (!picture.isNull())
        Inside::window(*window_).frame->setWindowIcon(picture);
}

bool Progress::cancelled() const
{
    return window_->cancelled;
}

void Progress::refresh()
{
    Window &window = *window_;
    if (window.begun.elapsed() < window.patience.count())
        return;
    if (window.Estado() == espSinCargar)
        window.show();
    window.grow(); // now: the bar paints itself at once, and a new text with it
    if (window.painted.isValid() && !window.painted.hasExpired(40))
        return;
    window.repaint();
    window.painted.start();
    if (std::exchange(window.pressed, false) && !window.cancelled)
        window.cancelled =
            core::notices().show({window.caption(), window.question, core::Icon::Question,
                                  core::Buttons::YesNo, core::Answer::No}) == core::Answer::Yes;
}

} // namespace windows
