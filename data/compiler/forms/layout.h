#pragma once

#include "data/compiler/forms/drawing.h"

namespace data {

// Lays the lines of a sheet out on one page, from top to bottom.
class FormLayout {
public:
    FormLayout(const Sheets &sheets, FormValues &values, FormPage &page, Faults &faults);

    // What stands at the top of all pages is no reason to print one of them.
    void common(const Line &line);
    void place(const Line &line);
    // Whether values lie on each other, or outside the paper.
    void check() const;

private:
    struct Area {
        int left = 0;
        int width = 0;
        int y = 0;
    };

    void stack(const Line &line);
    void heading(const Line &line);
    void boxes(const Line &line);
    void cells(const Line &line);
    void rows(const Line &line);
    void picture(const Line &line);
    void entities(const Line &line);

    void band(const Line &line, const Texts &texts);
    void box(const Line &line, const FormValue &value);
    void number(const Line &line, const Item &item, QPoint at);

    void fault(const Line &line, const QString &text) { faults_.add(line.place, text); }
    char use(const FormValue &value) const;
    int half() const;
    void right();
    // What no longer fits below the left stack goes on at the right.
    void turn(int height);

    const Sheets &sheets_;
    FormValues &values_;
    FormPage &page_;
    Faults &faults_;
    FormDrawing drawing_;
    Area at_;
    int top_;    // of the stacks side by side
    int bottom_; // of all that stands on the page
    bool common_ = false;
};

} // namespace data
