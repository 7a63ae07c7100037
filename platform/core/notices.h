#pragma once

#include "platform/core/servicescope.h"

#include <QString>

namespace core {

enum class Icon { None, Information, Question, Warning, Critical };
enum class Buttons {
    Ok,
    OkCancel,
    YesNo,
    YesNoCancel,
    YesNoYesToAll,
    RetryCancel,
    AbortRetryIgnore
};
enum class Answer { Closed, Ok, Cancel, Yes, No, YesToAll, Retry, Abort, Ignore };

struct Notice {
    QString title; // empty: the program's
    QString text;  // plain text, never markup
    Icon icon = Icon::None;
    Buttons buttons = Buttons::Ok;
    Answer preset = Answer::Ok; // the answer of Enter
    // A blank answers too. Not where the question may come while somebody types a name.
    bool byBlank = true;
};

// Where all message boxes go. A program with windows shows them, a test records and answers them.
class Notices {
public:
    virtual ~Notices() = default;
    virtual Answer show(const Notice &notice) = 0;

    // The two kinds of box without a question: with the information icon and a title of its own,
    // and plain under the program's title.
    void inform(const QString &title, const QString &text)
    {
        show({title, text, Icon::Information});
    }
    void plain(const QString &text) { show({{}, text}); }
};

// The service in use. Unless another was set it writes to the error stream and answers the preset.
Notices &notices();

using NoticesScope = ServiceScope<Notices>;

// While it lives nobody is told anything, and every question gets its preset answer.
class Silence : Notices {
    Answer show(const Notice &notice) override { return notice.preset; }
    NoticesScope scope_{*this};
};

} // namespace core
