#pragma once

#include "general/clsValFecha.h"
#include "platform/core/text.h"
#include "platform/windows/entrybox.h"

#include <QRegularExpression>

// The fields of the windows that ask how to print.
namespace dialogs {

using Box = windows::EntryBox;

class CapitalsBox : public Box {
public:
    using Box::Box;

protected:
    void pasted(const QString &text) override { Box::pasted(core::upper(text)); }
};

class DigitsBox : public Box {
public:
    using Box::Box;

protected:
    void pasted(const QString &text) override
    {
        if (core::allDigits(text))
            Box::pasted(text);
        else
            refuse();
    }
};

// The separators come by themselves behind full parts, and go with the digit before them.
class DateBox : public Box {
public:
    explicit DateBox(const windows::Place &place,
                     general::tipFormatoFecha format = general::tipffDDMMAAAA)
        : Box(place), full_(format == general::tipffaaaammdd ? "^\\d{4}(/\\d\\d)?$"
                                                             : "^\\d\\d$|^\\d{1,2}/\\d\\d$")
    {
    }

protected:
    void typed(QChar character) override
    {
        // Whatever people write between the parts: "1-11-04", "1 11 04".
        if (character.isDigit())
            selText(character);
        else if (character.isLetter() || selLength() > 0 || text().isEmpty())
            refuse();
        else if (!text().endsWith('/'))
            selText(QChar('/'));
    }
    bool keyDown(windows::Key key) override
    {
        if (key != windows::Key::Backspace || selLength() > 0 || !text().endsWith('/'))
            return Box::keyDown(key);
        text(text().chopped(2));
        return true;
    }
    void changed() override
    {
        if (full_.match(text()).hasMatch())
            text(text() + '/');
        Box::changed();
    }

private:
    QRegularExpression full_;
};

} // namespace dialogs
