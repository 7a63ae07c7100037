#pragma once

#include "platform/windows/form.h"

#include <QApplication>
#include <QHash>
#include <QMenuBar>
#include <QPointer>
#include <QScrollArea>

// What only this library sees of a form and its controls.
namespace windows {

class Frame;

// Raises the events of the focus in the order that Control promises, however the focus moves.
class Focus : public QObject {
public:
    explicit Focus(Form &form) : form_(form) {}

    void watch(QWidget *widget, Control &control);
    void ask(Control &control);
    // Takes the focus away as if another control got it.
    void release();

    Control *current() const { return current_; }
    // While another form covers this one, or an area is disabled, its focus counts as unmoved.
    void still(bool still) { still_ = still; }

protected:
    bool eventFilter(QObject *object, QEvent *event) override;

private:
    bool idle() const;
    void validate(Control &control);
    void leave();
    void enter(Control &control);

    Form &form_;
    QHash<QObject *, Control *> controls_;
    Control *current_ = nullptr;   // has the focus, as far as its handlers know
    Control *validated_ = nullptr; // the current one, when it is about to lose it
    Control *asked_ = nullptr;
    bool validating_ = false;
    bool still_ = false;
};

struct Form::Window {
    Window(Form &form, Kind kind);
    ~Window();

    Focus focus;
    QPointer<Frame> frame;
    QMenuBar *bar;
    QWidget *body; // below the header
    QScrollArea *scroll;
    Button *enter = nullptr;
    Button *escape = nullptr;
    QSize characters;
    QString caption;
    bool tall = false;     // something in it takes all the height
    bool poppedUp = false; // a menu is open whose commands run after it has closed
    bool awaited = false;  // the desktop had its time to show it
};

struct Inside {
    static QWidget *widget(const Control &control) { return control.widget_; }
    static Form::Window &window(const Form &form) { return *form.window_; }
    static EstadoPantalla stateAtEnd(const Form &form) { return form.stateAtEnd(); }
    static void closeAsked(Form &form) { form.closeAsked(); }
    static void escaped(Form &form) { form.escaped(); }
    static bool mayEnd(Form &form) { return form.mayEnd(); }
    // A message box: it is answered also while everything ends.
    static bool message(const Form &form) { return form.kind_ == Form::Kind::Message; }
    // Runs a handler and shows the error that leaves it.
    static void guarded(const QString &title, const std::function<void()> &step);
};

// The outermost widget of a form.
class Frame : public QWidget {
public:
    explicit Frame(Form &form) : form_(form) {}

    Form &form() const { return form_; }
    QSize sizeHint() const override;

protected:
    void closeEvent(QCloseEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;

private:
    Form &form_;
};

// While it lives, input reaches one window alone, or none. What the user does elsewhere is dropped,
// so that it does not strike a page that comes up later. A question that comes up meanwhile, as
// when the desktop logs off, is answered.
class OnlyInput : public QObject {
public:
    explicit OnlyInput(QWidget *window = nullptr) : window_(window)
    {
        qApp->installEventFilter(this);
    }

protected:
    bool eventFilter(QObject *object, QEvent *event) override;

private:
    QWidget *window_;
    QWidget *modal_ = QApplication::activeModalWidget();
};

QIcon iconNamed(const QString &name);

// A text for a tool tip, which would take one with tags for HTML and load the files that it names.
QString plainTip(const QString &text);

// What frames are for: a white card with room around it, and a band across the top of a window.
inline constexpr QFrame::Shape cardShape = QFrame::StyledPanel;
inline constexpr QFrame::Shape bandShape = QFrame::Panel;

} // namespace windows
