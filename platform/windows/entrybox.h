#pragma once

#include "platform/windows/textbox.h"

namespace windows {

// A field of a dialog: Enter moves on, and who comes finds everything selected.
class EntryBox : public TextBox {
public:
    using TextBox::TextBox;

protected:
    bool keyDown(Key key) override
    {
        if (key != Key::Enter)
            return false;
        focusNext();
        return true;
    }
    void entered() override { selectAll(); }
    bool takesEnter() const override { return true; }
};

} // namespace windows
