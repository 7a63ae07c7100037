#pragma once

#include "platform/core/collection.h"
#include "platform/windows/form.h"

#include <vector>

namespace dialogs {

// The small windows before printing differ in their controls only: each is a list of them.
class FormAviso : public windows::Form {
public:
    enum Kind { Text, Bold, Item, Tick, Option, Accept, Cancel };
    struct Control {
        Kind kind;
        int index;
        int message; // the number of its caption among the caller's texts; 1 is the title
        const char *caption;
    };

    FormAviso(const QString &name, const QString &title, std::vector<Control> controls,
              const core::Collection<QString> &messages);

    // Shows it and waits. True when the user accepted.
    bool show();

    // What a tick or option is called by the list.
    windows::CheckBox &tick(int index) { return control<windows::CheckBox>("Chck", index); }
    windows::OptionButton &option(int index)
    {
        return control<windows::OptionButton>("Opt", index);
    }

    // May keep the window open.
    std::function<bool()> accepting;

private:
    void make(const Control &control, windows::Panel &items, windows::Panel &buttons);
};

} // namespace dialogs
