#pragma once

#include "platform/windows/form.h"

#include <QEventLoop>

namespace windows {

// All forms that somebody waits for, the innermost last, and how deep handlers run in one another.
class Waits {
public:
    static Waits &all();

    void wait(Form &form, EstadoPantalla whileIn);
    void stateChanged(const Form &form);
    // When nobody may be there, messages that come up meanwhile end too, unanswered.
    void end(bool attended, std::function<void()> then);
    bool mayEnd() const;
    bool ending() const { return ending_; }

    // Marks that a handler of ours runs: nothing ends beneath it.
    class Handler {
    public:
        Handler() { ++all().handlers_; }
        ~Handler()
        {
            --all().handlers_;
            all().goOnLater();
        }
    };

private:
    struct Wait {
        Form *form;
        QEventLoop *loop;
        int handlers;
        bool asked; // a message that came up while everything ends: the user answers it
    };

    void goOnLater();
    void goOn();

    std::vector<Wait> waits_;
    std::function<void()> then_;
    int handlers_ = 0;
    bool ending_ = false;
    bool attended_ = true;
};

} // namespace windows
