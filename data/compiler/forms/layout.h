#pragma once

#include "data/compiler/forms/accounts.h"
#include "data/compiler/forms/drawing.h"
#include "data/compiler/forms/panels.h"

namespace data {

// Lays the lines of a sheet out on one page, from top to bottom.
class FormLayout {
public:
    FormLayout(const Sheets &sheets, FormValues &values, const Accounts &accounts, FormPage &page,
               Faults &faults);

    // What stands on all pages is no reason to print one of them.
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

    void prints(const Line &line);
    void stack(const Line &line);
    void emblem(const Line &line);
    void number(const Line &line);
    void text(const Line &line);
    void foot(const Line &line);
    void heading(const Line &line) { band(line, texts(line, 0)); }
    void boxes(const Line &line);
    void panels(const Line &line);
    void result(const Line &line);
    void marks(const Line &line);
    void cells(const Line &line);
    void rows(const Line &line);
    void totals(const Line &line);
    void years(const Line &line);
    void account(const Line &line);
    void concepts(const Line &line);
    void picture(const Line &line);
    void entities(const Line &line);
    void space(const Line &line);

    void band(const Line &line, const Texts &texts);
    void paragraph(const Line &line, const Texts &texts, const Letters &letters);
    QRect accountFrame(int year, int height) const;
    Texts caption(const FormValue &value) const;
    void heads(const Line &line, const TableLine &heads);
    void row(const Line &line, const TableLine &row);

    void addList(const Line &line, const FormValue &first, int rows);

    void fault(const Line &line, const QString &text) { faults_.add(line.place, text); }
    char use(const FormValue &value) const;
    // On a page in both languages the Basque text stands first.
    Texts shown(const Texts &texts) const;
    // From that cell on, with what stands for the form, the page and its title.
    Texts texts(const Line &line, int cell) const;
    QString filled(QString text, const QString &title) const;

    int full() const { return page_.width - leftMargin - rightMargin; }
    int end() const { return page_.height - footMargin - boxStep - gap; }
    // Begins below everything so far, or at the right of the last left stack.
    void below(int width);
    void right();
    // What no longer fits below the left stack goes on at the right.
    void turn(int height);

    const Sheets &sheets_;
    FormValues &values_;
    const Accounts &accounts_;
    FormPage &page_;
    Faults &faults_;
    FormDrawing drawing_;
    Area at_;
    int stack_ = 0;              // the width of the left stack
    int top_ = topMargin;        // of the stacks side by side
    int bottom_ = 0;             // of all that stands on the page
    QStringList captions_;       // of the cells above
    Texts band_;                 // right above
    std::vector<QRect> columns_; // of the last list
    std::vector<int> levels_;    // of the accounts that are still to come
    bool common_ = false;
};

} // namespace data
