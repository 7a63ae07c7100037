#pragma once

#include "data/compiler/sheets.h"

namespace data {

// Reads sheets line by line. What a line belongs to is decided by the lines above it in its file.
class Reader {
public:
    Reader(Sheets &sheets, Faults &faults) : sheets_(sheets), faults_(faults) {}

    void read(const QString &file, const QStringList &lines);

private:
    struct Grammar;
    static const Grammar grammar[];

    // What the current file has said so far.
    struct Context {
        Forms forms = 0;
        Name section;
        Screen *screen = nullptr;
        Record *record = nullptr;
        QString block;
        Columns *columns = nullptr;
        ValueList *values = nullptr;
        Storage *storage = nullptr;
        Menu *menu = nullptr;
        PrintObject *object = nullptr;
        int line = 0; // of the screen
        int panel = 0;
        int panels = 0;
        int heads = 0;
    };

    void page(const Line &line);
    void window(const Line &line);
    void forms(const Line &line);
    void section(const Line &line);
    void record(const Line &line);
    void box(const Line &line);
    void show(const Line &line);
    void uses(const Line &line);
    void holds(const Line &line);
    void list(const Line &line);
    void column(const Line &line);
    void panel(const Line &line);
    void heads(const Line &line);
    void button(const Line &line);
    void belowList(const Line &line);
    void text(const Line &line);
    void note(const Line &line);
    void block(const Line &line);
    void message(const Line &line);
    void type(const Line &line);
    void values(const Line &line);
    void value(const Line &line);
    void table(const Line &line);
    void key(const Line &line);
    void row(const Line &line);
    void grid(const Line &line);
    void menu(const Line &line);
    void entry(const Line &line);
    void calculate(const Line &line);
    void deduction(const Line &line);
    void deductionConcept(const Line &line);
    void formula(const Line &line);
    void signedAccounts(const Line &line);
    void object(const Line &line);
    void property(const Line &line);
    void reports(const Line &line);
    void report(const Line &line);
    void form(const Line &line) { sheets_.forms.push_back(line); }
    void format(const Line &line) { sheets_.formats.push_back(line); }
    void code(const Line &line) { sheets_.codes.push_back(line); }
    void filing(const Line &line) { sheets_.filings.push_back(line); }

    void fault(const Line &line, const QString &text) { faults_.add(line.place, text); }
    bool checkCells(const Line &line, const Grammar &rule);
    void checkText(const Line &line, const QString &text);
    void checkName(const Line &line, const QString &name);
    Texts texts(const Line &line, int at);
    int number(const Line &line, const QString &text, int least = 0);

    // Adds a thing under its name, or tells where another of that name stands.
    template<class Thing>
    Thing *add(const Line &line, core::Collection<Thing> &things, Thing thing, const QString &name,
               const QString &what);
    Item *addItem(const Line &line, Item item);

    void screen(const Line &line, bool page);
    Record *makeRecord(const Line &line, const QString &name);
    // The record that a line belongs to: the one above, or the one of the page.
    Record *currentRecord(const Line &line);
    Control control(const Line &line, const QString &text);
    void place(const Line &line, Control control);

    Sheets &sheets_;
    Faults &faults_;
    Context at_;
};

} // namespace data
