#include "platform/windows/messagebox.h"

#include "platform/core/error.h"

#include <QApplication>
#include <QWidget>

namespace windows {

namespace {

using core::Answer;
using core::Buttons;

std::vector<Answer> answersOf(Buttons buttons)
{
    switch (buttons) {
    case Buttons::OkCancel:
        return {Answer::Ok, Answer::Cancel};
    case Buttons::YesNo:
        return {Answer::Yes, Answer::No};
    case Buttons::YesNoCancel:
        return {Answer::Yes, Answer::No, Answer::Cancel};
    case Buttons::YesNoYesToAll:
        return {Answer::Yes, Answer::No, Answer::YesToAll};
    case Buttons::RetryCancel:
        return {Answer::Retry, Answer::Cancel};
    case Buttons::AbortRetryIgnore:
        return {Answer::Abort, Answer::Retry, Answer::Ignore};
    case Buttons::Ok:
        break;
    }
    return {Answer::Ok};
}

QString captionOf(Answer answer)
{
    using core::inLanguage;
    switch (answer) {
    case Answer::Cancel:
        return inLanguage("&Cancelar", "&Utzi");
    case Answer::Yes:
        return inLanguage("&Sí", "&Bai");
    case Answer::No:
        return inLanguage("&No", "&Ez");
    case Answer::YesToAll:
        return inLanguage("Sí a &Todo", "Bai &guztiei");
    case Answer::Retry:
        return inLanguage("&Reintentar", "&Saiatu berriro");
    case Answer::Abort:
        return inLanguage("&Anular", "&Bertan behera utzi");
    case Answer::Ignore:
        return inLanguage("&Omitir", "&Ez ikusi egin");
    case Answer::Ok:
    case Answer::Closed:
        break;
    }
    return inLanguage("&Aceptar", "&Onartu");
}

QString pictureOf(core::Icon icon)
{
    switch (icon) {
    case core::Icon::Information:
        return "information";
    case core::Icon::Question:
        return "question";
    case core::Icon::Warning:
        return "warning";
    case core::Icon::Critical:
        return "error";
    case core::Icon::None:
        break;
    }
    return {};
}

} // namespace

MessageBox::MessageBox(const core::Notice &notice)
    : Form("MessageBox", Kind::Message), notice_(notice)
{
    caption(notice.title);
}

void MessageBox::load()
{
    // The progress of the work that asks stands above all windows, the question too.
    for (QWidget *window : QApplication::topLevelWidgets())
        if (window->isVisible() && window->windowFlags() & Qt::WindowStaysOnTopHint) {
            covering_.emplace_back(window);
            window->hide();
        }
    area().card();
    area().margin(12);
    Panel &row = area().row({.grow = true});
    if (const QString picture = pictureOf(notice_.icon); !picture.isEmpty())
        row.add<Label>("icon").picture(picture);
    auto &message = row.add<Label>("message", 0, {.grow = true});
    message.caption(notice_.text);
    // Short lines stay as they are, long ones wrap; the window grows with them and with its title.
    int longest = std::max(30, static_cast<int>(notice_.title.size()) + 10);
    for (const QString &line : notice_.text.split('\n'))
        longest = std::max(longest, static_cast<int>(line.size()));
    message.width(std::min(longest, notice_.text.size() > 600 ? 100 : 75) + 5);

    Panel &buttons = footer();
    buttons.space();
    const std::vector<Answer> answers = answersOf(notice_.buttons);
    for (const Answer answer : answers) {
        auto &button = buttons.add<Button>("button", static_cast<int>(answer));
        button.caption(captionOf(answer));
        button.onClick = [this, answer] {
            answer_ = answer;
            close(espAceptado);
        };
        if (!notice_.byBlank)
            button.ignoreBlank();
        if (answer == notice_.preset || answers.size() == 1) {
            button.answersEnter();
            button.focus();
        }
    }
}

void MessageBox::closed()
{
    for (const QPointer<QWidget> &window : covering_)
        if (window)
            window->show();
}

core::Answer MessageBoxes::show(const core::Notice &notice)
{
    core::Notice titled = notice;
    if (titled.title.isEmpty())
        titled.title = core::inLanguage(title_, basque_);
    MessageBox box(titled);
    box.show();
    box.wait();
    return box.answer();
}

} // namespace windows
