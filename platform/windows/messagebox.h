#pragma once

#include "platform/core/notices.h"
#include "platform/windows/form.h"

#include <QPointer>

namespace windows {

// The one message window of the suite. Closed without a button it answers Closed.
class MessageBox : public Form {
public:
    explicit MessageBox(const core::Notice &notice);

    core::Answer answer() const { return answer_; }

protected:
    void load() override;
    void closed() override;

private:
    core::Notice notice_;
    std::vector<QPointer<QWidget>> covering_; // hidden meanwhile
    core::Answer answer_ = core::Answer::Closed;
};

// Shows notices in message boxes. An empty title is the program's, which may have one in Basque.
class MessageBoxes : public core::Notices {
public:
    explicit MessageBoxes(const QString &title, const QString &basque = {})
        : title_(title), basque_(basque.isEmpty() ? title : basque)
    {
    }
    core::Answer show(const core::Notice &notice) override;

private:
    QString title_;
    QString basque_;
};

} // namespace windows
