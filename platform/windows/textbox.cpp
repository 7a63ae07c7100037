#include "platform/windows/textbox.h"

#include "platform/windows/inside.h"
#include "platform/windows/look.h"

#include <QApplication>
#include <QClipboard>
#include <QFontDatabase>
#include <QLineEdit>
#include <QMimeData>
#include <QPlainTextEdit>
#include <QScrollBar>
#include <QTimer>
#include <QToolButton>

namespace windows {

namespace {

Key keyOf(const QKeyEvent &event)
{
    switch (event.key()) {
    case Qt::Key_Backspace:
        return Key::Backspace;
    case Qt::Key_Delete:
        return Key::Delete;
    case Qt::Key_Return:
    case Qt::Key_Enter:
        return Key::Enter;
    case Qt::Key_Escape:
        return Key::Escape;
    case Qt::Key_Up:
        return Key::Up;
    case Qt::Key_Down:
        return Key::Down;
    case Qt::Key_Left:
        return Key::Left;
    case Qt::Key_Right:
        return Key::Right;
    case Qt::Key_Home:
        return Key::Home;
    case Qt::Key_End:
        return Key::End;
    default:
        return Key::Other;
    }
}

// Alt and a letter call for an access key. Where there is none they write nothing; AltGr, which
// comes as Ctrl+Alt or without either, does.
bool forAccessKey(const QKeyEvent &event)
{
    const QString text = event.text();
    return event.modifiers() & Qt::AltModifier && !(event.modifiers() & Qt::ControlModifier) &&
           !text.isEmpty() && text[0].isPrint();
}

bool opensList(const QKeyEvent &event)
{
    return (event.key() == Qt::Key_F4 && event.modifiers() == Qt::NoModifier) ||
           (event.key() == Qt::Key_Down && event.modifiers() & Qt::AltModifier);
}

// A text of several lines, which Alt and a letter leave alone too.
class TextEdit : public QPlainTextEdit {
public:
    void fixedPitch(const QFont &font, int characters)
    {
        pitch_ = font;
        characters_ = characters;
        setFont(font);
        updateGeometry();
    }

    QSize sizeHint() const override
    {
        QSize size = QPlainTextEdit::sizeHint();
        if (characters_ > 0)
            size.setWidth(widthIn(pitch_));
        return size;
    }

protected:
    void keyPressEvent(QKeyEvent *event) override
    {
        forAccessKey(*event) ? event->ignore() : QPlainTextEdit::keyPressEvent(event);
    }
    // An empty clipboard would end the program there.
    void insertFromMimeData(const QMimeData *source) override
    {
        if (source->hasText())
            QPlainTextEdit::insertFromMimeData(source);
    }
    // A narrow window shows whole lines too, in smaller letters.
    void resizeEvent(QResizeEvent *event) override
    {
        QPlainTextEdit::resizeEvent(event);
        if (characters_ < 1)
            return;
        constexpr double smallest = 6;
        QFont font = pitch_;
        while (widthIn(font) > width() && font.pointSizeF() > smallest)
            font.setPointSizeF(font.pointSizeF() - 0.5);
        setFont(font);
    }

private:
    int widthIn(const QFont &font) const
    {
        return QFontMetrics(font).horizontalAdvance(QString(characters_ + 1, '0')) +
               2 * static_cast<int>(document()->documentMargin()) +
               verticalScrollBar()->sizeHint().width() + 2 * frameWidth();
    }

    QFont pitch_;
    int characters_ = 0; // a line; 0 for any number
};

} // namespace

// Hands every way of entering text to the TextBox: keys, compositions of keys (´ and a), the
// clipboard and the selection of the middle button.
class LineEdit : public QLineEdit {
public:
    explicit LineEdit(TextBox &box) : box_(box), button_(new QToolButton(this))
    {
        button_->setFocusPolicy(Qt::NoFocus);
        button_->setCursor(Qt::ArrowCursor);
        button_->setAutoRaise(true);
        button_->hide();
        QSizePolicy policy(QSizePolicy::Maximum, QSizePolicy::Fixed);
        policy.setRetainSizeWhenHidden(true); // or the lines below it would jump
        setSizePolicy(policy);
        setAcceptDrops(false);
    }

    QToolButton &button() { return *button_; }
    void next() { focusNextChild(); }
    int characters = 20;
    int maximum = 0;

    QSize sizeHint() const override
    {
        return {TextBox::widthOf(characters), QLineEdit::sizeHint().height()};
    }
    // A long text may be shown in part, an amount never.
    QSize minimumSizeHint() const override
    {
        return {TextBox::widthOf(std::min(characters, 17)), QLineEdit::minimumSizeHint().height()};
    }

    void placeButton()
    {
        const int side = height() - 4;
        button_->setGeometry(width() - side - 2, 2, side, side);
        setTextMargins(0, 0, button_->isHidden() ? 0 : side, 0);
    }

    void paste(QClipboard::Mode mode)
    {
        const QString text = QApplication::clipboard()->text(mode);
        if (!isReadOnly() && !text.isEmpty())
            box_.guarded([&] { box_.pasted(text); });
    }

    // As the Delete key takes it away, or refuses to.
    void remove()
    {
        bool done = isReadOnly();
        box_.guarded([&] { done = done || box_.keyDown(Key::Delete); });
        if (!done)
            del();
    }

    void undoLast()
    {
        bool done = isReadOnly();
        box_.guarded([&] { done = done || box_.keyDown(Key::Undo); });
        if (!done)
            undo();
    }

    void cut()
    {
        const QString text = selectedText();
        if (text.isEmpty() || echoMode() != Normal)
            return;
        remove();
        if (!hasSelectedText())
            QApplication::clipboard()->setText(text);
    }

    void flash()
    {
        QApplication::beep();
        if (flashing_)
            return;
        flashing_ = true;
        const QPalette before = palette();
        QPalette red = before;
        red.setColor(QPalette::Base, QColor(look::Refused));
        setPalette(red);
        QTimer::singleShot(150, this, [this, before, red] {
            if (palette() == red) // or the field has got other colours by now
                setPalette(before);
            flashing_ = false;
        });
    }

protected:
    void keyPressEvent(QKeyEvent *event) override
    {
        if (event->matches(QKeySequence::Paste)) {
            paste(QClipboard::Clipboard);
            return;
        }
        if (event->matches(QKeySequence::Cut)) {
            cut();
            return;
        }
        if (removeMore(*event))
            return;
        if (forAccessKey(*event)) {
            event->ignore();
            return;
        }
        if (opensList(*event) && !button_->isHidden()) {
            button_->click();
            return;
        }
        const bool shortcut = event->modifiers() & (Qt::ControlModifier | Qt::AltModifier) &&
                              event->modifiers() != (Qt::ControlModifier | Qt::AltModifier) &&
                              event->key() != Qt::Key_Backspace;
        const QString text = event->text();
        if (shortcut && event->matches(QKeySequence::Undo)) {
            undoLast();
        } else if (shortcut || isReadOnly()) {
            QLineEdit::keyPressEvent(event);
        } else if (!text.isEmpty() && text[0].isPrint()) {
            type(text);
        } else {
            bool done = false;
            box_.guarded([&] { done = box_.keyDown(keyOf(*event)); });
            if (!done)
                QLineEdit::keyPressEvent(event);
        }
    }
    void inputMethodEvent(QInputMethodEvent *event) override
    {
        const QString text = event->commitString();
        if (text.isEmpty() || isReadOnly()) {
            QLineEdit::inputMethodEvent(event);
            return;
        }
        QInputMethodEvent preedit(event->preeditString(), event->attributes());
        QLineEdit::inputMethodEvent(&preedit);
        type(text);
    }
    void mouseReleaseEvent(QMouseEvent *event) override
    {
        if (event->button() == Qt::MiddleButton) {
            paste(QClipboard::Selection);
            return;
        }
        QLineEdit::mouseReleaseEvent(event);
        box_.guarded([&] { box_.pointed(); });
    }
    void contextMenuEvent(QContextMenuEvent *event) override
    {
        QMenu *menu = createStandardContextMenu();
        const auto answer = [&](const char *name, auto &&function) {
            if (QAction *action = menu->findChild<QAction *>(name)) {
                action->disconnect();
                connect(action, &QAction::triggered, this, function);
            }
        };
        answer("edit-paste", [this] { paste(QClipboard::Clipboard); });
        answer("edit-undo", [this] { undoLast(); });
        answer("edit-cut", [this] { cut(); });
        answer("edit-delete", [this] { remove(); });
        menu->setAttribute(Qt::WA_DeleteOnClose);
        menu->popup(event->globalPos());
    }
    void focusOutEvent(QFocusEvent *event) override
    {
        QLineEdit::focusOutEvent(event);
        if (event->reason() != Qt::ActiveWindowFocusReason &&
            event->reason() != Qt::PopupFocusReason)
            home(false);
    }
    void resizeEvent(QResizeEvent *event) override
    {
        QLineEdit::resizeEvent(event);
        placeButton();
    }

private:
    // The keys that delete up to the next word or to the end. What is refused leaves the cursor
    // where it was.
    bool removeMore(const QKeyEvent &event)
    {
        using Select = void (QLineEdit::*)(bool);
        constexpr std::pair<QKeySequence::StandardKey, Select> keys[] = {
            {QKeySequence::DeleteStartOfWord, &QLineEdit::cursorWordBackward},
            {QKeySequence::DeleteEndOfWord, &QLineEdit::cursorWordForward},
            {QKeySequence::DeleteEndOfLine, &QLineEdit::end}};
        for (const auto &[key, select] : keys) {
            if (!event.matches(key))
                continue;
            const int cursor = cursorPosition();
            const bool chosen = hasSelectedText();
            if (!chosen)
                (this->*select)(true);
            if (hasSelectedText())
                remove();
            if (!chosen && hasSelectedText())
                setCursorPosition(cursor);
            return true;
        }
        return false;
    }

    void type(const QString &text)
    {
        box_.guarded([&] {
            for (const QChar character : text)
                box_.typed(character);
        });
    }

    TextBox &box_;
    QToolButton *button_;
    bool flashing_ = false;
};

TextBox::TextBox(const Place &place) : Control(place, new LineEdit(*this))
{
    QObject::connect(&line(), &QLineEdit::textChanged, [this] { guarded([this] { changed(); }); });
    QObject::connect(&line().button(), &QToolButton::clicked, [this] {
        focus();
        raise(onClickButton);
    });
}

LineEdit &TextBox::line() const
{
    return *static_cast<LineEdit *>(widget_);
}

QString TextBox::text() const
{
    return line().text();
}

void TextBox::text(const QString &text)
{
    line().setText(text);
    if (!line().hasFocus())
        line().home(false);
}

Align TextBox::align() const
{
    return line().alignment() & Qt::AlignRight     ? Align::Right
           : line().alignment() & Qt::AlignHCenter ? Align::Center
                                                   : Align::Left;
}

void TextBox::align(Align align)
{
    line().setAlignment(Qt::AlignVCenter | (align == Align::Right    ? Qt::AlignRight
                                            : align == Align::Center ? Qt::AlignHCenter
                                                                     : Qt::AlignLeft));
}

int TextBox::maxLength() const
{
    return line().maximum;
}

void TextBox::maxLength(int characters)
{
    line().maximum = std::max(0, characters);
}

void TextBox::width(int characters)
{
    line().characters = characters;
    line().updateGeometry();
}

int TextBox::widthOf(int characters)
{
    const QFontMetrics font(QApplication::font());
    return characters * font.horizontalAdvance('0') + look::units(6);
}

bool TextBox::locked() const
{
    return line().isReadOnly();
}

void TextBox::locked(bool locked)
{
    line().setReadOnly(locked);
}

void TextBox::password(bool hidden)
{
    line().setEchoMode(hidden ? QLineEdit::Password : QLineEdit::Normal);
}

int TextBox::selStart() const
{
    return line().hasSelectedText() ? line().selectionStart() : line().cursorPosition();
}

void TextBox::selStart(int position)
{
    line().setCursorPosition(position);
}

int TextBox::selLength() const
{
    return line().selectionLength();
}

void TextBox::selLength(int length)
{
    line().setSelection(selStart(), length);
}

QString TextBox::selText() const
{
    return line().selectedText();
}

void TextBox::selText(const QString &text)
{
    line().insert(text);
}

void TextBox::selectAll()
{
    line().selectAll();
    if (align() == Align::Right)
        return;
    // The cursor stands before the text: of a long one the beginning is seen.
    const int length = static_cast<int>(line().text().size());
    line().setSelection(length, -length);
}

bool TextBox::buttonVisible() const
{
    return !line().button().isHidden();
}

void TextBox::buttonVisible(bool visible)
{
    line().button().setVisible(visible);
    line().placeButton();
}

void TextBox::buttonEnabled(bool enabled)
{
    line().button().setEnabled(enabled);
}

void TextBox::buttonIcon(const QString &name, const QString &toolTip)
{
    line().button().setIcon(iconNamed(name));
    line().button().setToolTip(toolTip);
}

void TextBox::pasted(const QString &text)
{
    if (maxLength() > 0 && this->text().size() - selLength() + text.size() > maxLength())
        refuse();
    else
        selText(text);
}

void TextBox::focusNext()
{
    line().next();
}

void TextBox::refuse()
{
    line().flash();
}

TextArea::TextArea(const Place &place) : Control(place, new TextEdit)
{
    area().setTabChangesFocus(true);
    QObject::connect(&area(), &QPlainTextEdit::textChanged, [this] { raise(onChange); });
}

QPlainTextEdit &TextArea::area() const
{
    return *static_cast<QPlainTextEdit *>(widget_);
}

QString TextArea::text() const
{
    return area().toPlainText().replace("\n", "\r\n");
}

void TextArea::text(const QString &text)
{
    area().setPlainText(text);
}

void TextArea::append(const QString &line)
{
    area().appendPlainText(line);
}

void TextArea::locked(bool locked)
{
    area().setReadOnly(locked);
}

void TextArea::fixedPitch(int characters)
{
    QFont font = QFontDatabase::systemFont(QFontDatabase::FixedFont);
    font.setPointSizeF(area().font().pointSizeF());
    static_cast<TextEdit &>(area()).fixedPitch(font, characters);
}

} // namespace windows
