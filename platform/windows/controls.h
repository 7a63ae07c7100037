#pragma once

#include "platform/windows/control.h"

#include <QStringList>

namespace windows {

class Button;

// A text. It wraps instead of being cut.
class Label : public Control {
public:
    explicit Label(const Place &place);

    QString caption() const override;
    void caption(const QString &text) override;

    // The field that it stands for: its access key leads there, and a screen reader says it.
    void names(Control &field);
    // A click on the text presses this button.
    void presses(Button &button);
    // Dots lead the eye from the text to the right end of its place, where the field begins.
    void leads(bool dotted);
    // It stands in a line of a page: as high as a field, also where there is none.
    void line();
    // A mark behind the text tells that the field must not be left empty.
    void obligatory(bool marked);

    enum class Look { Plain, Bold, Title, Heading, Small, Italic };
    void look(Look look);
    void underlined(bool underlined);
    void align(Align align);
    // The width at which it wraps, in characters; 0: as wide as its place.
    void width(int characters);

    // Shows a picture instead: one of ours ("information", see icons/) or a file. It is as high as
    // so many lines of text.
    void picture(const QString &name, double lines = 2.25);

    // With a handler the text looks and works like a link.
    void onClick(std::function<void()> handler);

private:
    std::function<void()> click_;
};

class Button : public Control {
public:
    explicit Button(const Place &place);

    QString caption() const override;
    void caption(const QString &text) override;
    void icon(const QString &name);
    // No wider than a few letters need.
    void narrow();

    // What Enter presses in a window, and what Escape presses.
    void answersEnter();
    void answersEscape();

    // A blank leaves it alone.
    void ignoreBlank();

    // Does what a click does.
    void click();

    std::function<void()> onClick;

protected:
    bool takesEnter() const override { return true; }
};

// A tick can be on, off, or neither (grey).
class CheckBox : public Control {
public:
    enum State { Off = 0, On = 1, Grey = 2 };

    explicit CheckBox(const Place &place);

    QString caption() const override;
    void caption(const QString &text) override;
    QString value() const override;
    void value(const QString &text) override;

    State state() const;
    void state(State state);
    bool ticked() const { return state() == On; }
    void ticked(bool on) { state(on ? On : Off); }

    std::function<void(By)> onClick;
};

// Of the options of one group at most one is chosen. Those of one name are a group unless told
// otherwise.
class OptionButton : public Control {
public:
    explicit OptionButton(const Place &place);

    QString caption() const override;
    void caption(const QString &text) override;
    QString value() const override;
    void value(const QString &text) override;

    bool chosen() const;
    void chosen(bool on);
    void group(const QString &name);

    std::function<void(By)> onClick;
};

// A list that drops down. Positions count from 1, 0 is none.
class ComboBox : public Control {
public:
    explicit ComboBox(const Place &place);

    // In characters, whatever it offers.
    void width(int characters);

    void items(const QStringList &texts);
    void add(const QString &text, const QString &key = {});
    int count() const;
    QString text(int position) const;
    QString key(int position) const;

    int selected() const;
    void select(int position);
    bool selectKey(const QString &key);

    QString value() const override;
    void value(const QString &text) override;

    std::function<void(By)> onChange;
};

class ProgressBar : public Control {
public:
    explicit ProgressBar(const Place &place);

    // 0 to 100.
    int progress() const;
    void progress(int percent);
};

// A document with headings, tables and links that can be read and printed.
class HtmlView : public Control {
public:
    explicit HtmlView(const Place &place);

    void html(const QString &text);
    // False when the file cannot be read.
    bool open(const QString &file);
    QString html() const;
    QString selectedHtml() const;

    // Without a handler links open with the program that the desktop associates with them.
    std::function<void(const QString &address)> onLink;
};

} // namespace windows
