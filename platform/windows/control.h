#pragma once

#include <QString>

#include <functional>
#include <limits>
#include <optional>

class QWidget;

namespace windows {

class Form;
class Panel;

enum class Align { Left, Right, Center };

// Who ticked a tick or chose an option.
enum class By { User, Program };

// 0xRRGGBB; none is the colour of the desktop's style.
using Color = std::optional<unsigned>;

// Where a control is made; only handed through by the constructors of kinds of controls.
struct Place {
    Form *form;
    QWidget *parent;
    QString name;
    int index;
};

// A control of a form: something with a name and an index, menu entries included. It lives as long
// as its form and can be read after the form was closed.
//
// An error that leaves a handler is shown under the form's caption.
class Control {
public:
    virtual ~Control();
    Control(const Control &) = delete;
    Control &operator=(const Control &) = delete;

    const QString &name() const { return name_; }
    int index() const { return index_; }
    Form &form() const { return *form_; }

    // Its own states: a control keeps them while the area that it lies in is disabled or hidden.
    bool enabled() const { return enabled_; }
    void enabled(bool enabled);
    bool visible() const { return visible_; }
    void visible(bool visible);
    // Hides it for good. It leaves no gap, as a field does that may come back.
    void leaveOut();

    // A free text for whoever builds the form.
    const QString &tag() const { return tag_; }
    void tag(const QString &tag) { tag_ = tag; }

    // The text on a label, panel, button, tick, option or menu entry; "&" marks its access key.
    // Other kinds have none and ignore it.
    virtual QString caption() const { return {}; }
    virtual void caption(const QString &) {}

    // What the control holds, as text: that of a field, "1" or "0" of a tick...
    virtual QString value() const { return caption(); }
    virtual void value(const QString &text) { caption(text); }

    void toolTip(const QString &text);
    void colors(Color text, Color back);

    // How much a text or figure weighs among the others: a total is bold, and what a return comes
    // to is larger too.
    enum class Weight { Plain, Total, Result };
    void weight(Weight weight);

    // The order of Tab, applied when the form is shown. A control without a position follows the
    // one that was made before it, unless that comes last of all.
    static constexpr int Last = std::numeric_limits<int>::max();
    std::optional<int> tabIndex() const { return tabIndex_; }
    void tabIndex(int position) { tabIndex_ = position; }

    // Takes the focus and scrolls into view. Asked for while another control is being left, it
    // follows as soon as that has ended.
    void focus();
    bool focused() const;

    // In this order: validate and lost focus of the control that is left, got focus of the next
    // one. Changing to another program or window raises none of them.
    std::function<void()> onValidate;
    std::function<void()> onLostFocus;
    std::function<void()> onGotFocus;

protected:
    Control(const Place &place, QWidget *widget);

    // Before onValidate; here a text takes its final form.
    virtual void leaving() {}
    virtual void left() {}
    virtual void entered() {}
    // Enter is for the control while it has the focus, and not for its window.
    virtual bool takesEnter() const { return false; }
    virtual void enabledChanged();
    virtual void visibleChanged();

    // Runs a handler, if there is one, and shows the error that leaves it.
    template<class... Parameters, class... Arguments>
    void raise(const std::function<void(Parameters...)> &handler, const Arguments &...arguments)
    {
        if (handler)
            guarded([&] { handler(arguments...); });
    }
    void guarded(const std::function<void()> &step);

    QWidget *widget_;

private:
    friend class Form;
    friend class Focus;
    friend class Panel;
    friend struct Inside;

    Form *form_;
    QString name_;
    int index_;
    QString tag_;
    bool enabled_ = true;
    bool visible_ = true;
    std::optional<int> tabIndex_;
};

} // namespace windows
