#pragma once

#include "platform/windows/control.h"

class QPlainTextEdit;

namespace windows {

class LineEdit;

// The keys that a kind of field may treat in its own way.
enum class Key { Backspace, Delete, Enter, Escape, Up, Down, Left, Right, Home, End, Undo, Other };

// A box for text of one line, with an optional small button at its end.
//
// A kind of field derives from it and overrides what it does with the keys. Shortcuts such as copy,
// paste and undo never arrive there as characters.
class TextBox : public Control {
public:
    explicit TextBox(const Place &place);

    QString text() const;
    void text(const QString &text);
    QString value() const override { return text(); }
    void value(const QString &t) override { text(t); }

    Align align() const;
    void align(Align align);
    // How many characters the user can enter, 0: no limit. text() is never cut.
    int maxLength() const;
    void maxLength(int characters);
    // How many characters it shows at once.
    void width(int characters);
    // The width in pixels of a field for so many; a bold one is no wider.
    static int widthOf(int characters);
    bool locked() const; // can be read and copied, but not changed
    void locked(bool locked);
    void password(bool hidden);

    // The caret's position, or the beginning of the selection, counted from 0.
    int selStart() const;
    void selStart(int position);
    int selLength() const;
    void selLength(int length);
    QString selText() const;
    // Puts the text in the place of the selection; the user can undo it.
    void selText(const QString &text);
    void selectAll();

    bool buttonVisible() const;
    void buttonVisible(bool visible);
    void buttonEnabled(bool enabled);
    void buttonIcon(const QString &name, const QString &toolTip = {});

    // After every change of the text, by whomever.
    std::function<void()> onChange;
    // The focus is in the text when it comes.
    std::function<void()> onClickButton;

protected:
    // The user typed a character. It replaces the selection.
    virtual void typed(QChar character) { pasted(character); }
    // The user wants to put this text in the place of the selection.
    virtual void pasted(const QString &text);
    // True when the key has been dealt with.
    virtual bool keyDown(Key) { return false; }
    virtual void changed() { raise(onChange); }
    // The mouse was clicked in the text.
    virtual void pointed() {}

    // Moves on as Tab does.
    void focusNext();
    // Tells that a key was not taken, in colour and sound.
    void refuse();

private:
    friend class LineEdit;

    LineEdit &line() const;
};

// Text of several lines, each but the last ended by CR LF.
class TextArea : public Control {
public:
    explicit TextArea(const Place &place);

    QString text() const;
    void text(const QString &text);
    QString value() const override { return text(); }
    void value(const QString &t) override { text(t); }

    void append(const QString &line);
    void locked(bool locked);
    // A font of fixed pitch, and room for so many characters a line: they become smaller where the
    // window is too narrow.
    void fixedPitch(int characters = 0);

    std::function<void()> onChange;

private:
    QPlainTextEdit &area() const;
};

} // namespace windows
