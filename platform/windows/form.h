#pragma once

#include "platform/core/error.h"
#include "platform/windows/control.h"
#include "platform/windows/controls.h"
#include "platform/windows/menu.h"
#include "platform/windows/panel.h"
#include "platform/windows/table.h"
#include "platform/windows/textbox.h"

#include <map>
#include <memory>
#include <vector>

namespace windows {

enum EstadoPantalla {
    espSinCargar = 0,
    espCargando = 1,
    espDescargando = 2,
    espDescargado = 3,
    espActivo = 4, // shown and in use
    espAceptado = 5,
    espCancelado = 6,
    espAnterior = 7,
    espSiguiente = 8
};

// A window. It is made, filled by its opener, loaded when it is first shown, closed, and can be
// read until it is released, which must not happen in one of its own handlers.
//
//   PlantillaPagina page("ACRE_CORTO_200");
//   page.AgregarRegistro(...);
//   page.show();
//   if (page.wait() == espAceptado) ...
class Form {
public:
    enum class Kind {
        Inner,   // fills the main window, on top of the inner ones before; without a main window it
                 // is a window of its own
        Dialog,  // its own window; the others take no input meanwhile
        Message, // the same, and answered also while everything ends
        Tool     // its own window above the others
    };

    explicit Form(const QString &name, Kind kind = Kind::Inner);
    virtual ~Form();
    Form(const Form &) = delete;
    Form &operator=(const Form &) = delete;

    const QString &name() const { return name_; }
    Kind kind() const { return kind_; }
    QString caption() const;
    void caption(const QString &text);

    // Where its controls are made.
    Panel &area() { return *area_; }
    // A band above it and always in view, for what tells the user where he is.
    Panel &header();
    // Below it and always in view, for the buttons of a form whose area may scroll.
    Panel &footer();

    // A new entry of its menu bar. While it is the top window of the main window, its bar takes the
    // place of the ones beneath, also an empty one.
    MenuEntry &addMenu(const QString &name, int index = 0, const QString &caption = {});
    // Removes an entry with everything below it.
    void removeMenu(MenuEntry &entry);

    // Loads it the first time. An error that leaves load() closes the form again and goes to the
    // caller.
    void show();
    EstadoPantalla Estado() const { return state_; }
    // Ends it in this state, whatever it holds. Closing it twice changes nothing.
    void close(EstadoPantalla state);
    // Shows what changed while the caller goes on working. Meanwhile nothing takes input but the
    // controls of a dialog or tool that repaints itself.
    void repaint();
    // Waits while it is shown and answers its state then. The windows beneath take no input
    // meanwhile; afterwards the one that had the focus has it back, in every case.
    EstadoPantalla wait(EstadoPantalla whileIn = espActivo);

    // Controls by name and index in any letter case. A missing one, or one of another kind, is an
    // error that names it.
    Control &control(const QString &name, int index = 0) const;
    Control *findControl(const QString &name, int index = 0) const;
    template<class Type>
    Type &control(const QString &name, int index = 0) const
    {
        if (auto *found = dynamic_cast<Type *>(&control(name, index)))
            return *found;
        throw core::Error(core::Error::TypeMismatch, {}, name);
    }
    // All that have a name, in the order of their making, menu entries included.
    const std::vector<Control *> &controls() const { return named_; }
    // The control that has the focus, or had it when the form was last in use.
    Control *focused() const;

    // Above the windows of all programs from now on.
    void stayOnTop();

    // The size at which it opens, in characters of its font; 0 leaves a side to its contents.
    void size(int width, int height);
    // A dialog takes the size of what it shows now.
    void fit();

protected:
    // Makes and fills the controls. The state is espCargando meanwhile and espActivo afterwards.
    virtual void load() {}
    // The user wants to close it without one of its buttons. Do nothing to refuse.
    virtual void closeAsked() { close(stateAtEnd()); }
    // Escape, where no button answers it. A window of its own does what its close box does.
    virtual void escaped();
    // Whether it may end although the user has not finished there; it may ask him.
    virtual bool mayEnd() { return true; }
    // How it ends when all forms are ended, and by default when the user closes it.
    virtual EstadoPantalla stateAtEnd() const { return espCancelado; }
    // It is closed, its state is final and its waiting opener has not gone on yet.
    virtual void closed() {}

private:
    friend class Frame;
    friend class Host;
    friend class MenuEntry;
    friend class Panel;
    friend class Stack;
    friend class ToolBar;
    friend struct Inside;

    struct Window;

    void keep(std::unique_ptr<Control> control);
    void orderTabs();
    void focusFirst();
    void finish(EstadoPantalla state);

    QString name_;
    Kind kind_;
    EstadoPantalla state_ = espSinCargar;
    std::unique_ptr<Window> window_;
    std::vector<std::unique_ptr<Control>> owned_;
    std::vector<Control *> named_;
    std::map<QString, Control *> byName_;
    Panel *area_ = nullptr;
    Panel *header_ = nullptr;
    Panel *footer_ = nullptr;
    Control *first_ = nullptr; // in the order of Tab
};

// Ends all forms that somebody waits for, from the inside out and without asking, and runs what is
// to follow after the last wait has returned. A form that is opened meanwhile ends at once.
void endWaits(std::function<void()> then);
// Asks these forms first, the inner ones before the others. False as soon as one is to stay.
bool waitsMayEnd();

// The enabled states of all controls of a form at one moment.
class EnabledStates {
public:
    explicit EnabledStates(Form &form);

    void disableAll();
    void restore();

private:
    std::vector<std::pair<Control *, bool>> states_;
};

} // namespace windows
