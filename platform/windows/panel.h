#pragma once

#include "platform/windows/control.h"

#include <concepts>
#include <memory>

class QHBoxLayout;
class QLabel;
class QVBoxLayout;

namespace windows {

// Where a control goes in its panel. Only a grid looks at row and column; without a row it takes
// the next one.
struct Cell {
    int row = -1;
    int column = 0;
    int columns = 1;
    int rows = 1;
    bool grow = false; // takes the room that the others leave
    Align align = Align::Left;
};

// A part of a form that lays out the controls made in it. With a caption it is a card that bears it
// as its title.
class Panel : public Control {
public:
    enum class Layout { Column, Row, Grid };

    explicit Panel(const Place &place, Layout layout = Layout::Column);

    QString caption() const override;
    void caption(const QString &text) override;

    // Makes a control of any kind, also one that is derived outside of this library:
    //   auto &name = panel.add<TextBox>("edText", 3);
    //   auto &buttons = panel.add<Panel>("", 0, {}, Panel::Layout::Row);
    template<std::derived_from<Control> Type, class... Arguments>
    Type &add(const QString &name, int index = 0, const Cell &cell = {}, Arguments &&...arguments)
    {
        auto made =
            std::make_unique<Type>(place(name, index), std::forward<Arguments>(arguments)...);
        Type &control = *made;
        keep(std::move(made), cell);
        return control;
    }

    // Panels that need no name.
    Panel &column(const Cell &cell = {}) { return add<Panel>({}, 0, cell, Layout::Column); }
    Panel &row(const Cell &cell = {}) { return add<Panel>({}, 0, cell, Layout::Row); }
    Panel &grid(const Cell &cell = {}) { return add<Panel>({}, 0, cell, Layout::Grid); }

    // Makes it a card: a white sheet with room around what it holds.
    void card();
    // Room around its controls, in points.
    void margin(int points);
    // Room that grows: behind the last control of a row or column, below the last row of a grid.
    void space();
    // How much of the room that is left a grid's column gets, compared with the others.
    void stretch(int column, int share);
    // The least width of a grid's column, in characters of a field.
    void atLeast(int column, int characters);
    // A line between what is above and what is below.
    void line();

protected:
    void enabledChanged() override;

private:
    friend class Form;
    friend class Stack;

    void margins(double sides, double ends);
    Place place(const QString &name, int index);
    void keep(std::unique_ptr<Control> control, const Cell &cell);

    void growAcross();
    void growDown();

    Layout layout_;
    QVBoxLayout *outer_;
    QHBoxLayout *band_;
    QLabel *title_ = nullptr;
    int nextRow_ = 0;
    Control *hadFocus_ = nullptr;
};

// Panels of which one is seen at a time: the steps of a wizard, or, with tabs, pages to choose
// from.
class Stack : public Control {
public:
    explicit Stack(const Place &place, bool tabs = false);

    Panel &add(const QString &name = {}, int index = 0);
    int count() const;

    // Counted from 0.
    int current() const;
    void current(int position);
    void tabCaption(int position, const QString &text);

    std::function<void()> onChange;

private:
    bool tabs_;
};

} // namespace windows
