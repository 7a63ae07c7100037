#pragma once

#include "data/compiler/sheets.h"

#include <map>

namespace data {

constexpr int amountCharacters = 16; // 1.234.567.890,12: a longer one has narrower letters

// A value that is printed, with the number under which it arrives.
struct FormValue {
    const Item *item = nullptr;
    QString name; // RECORD.ITEM, or OBJECT.PROPERTY of the print module
    int counter = 0;
    char type = 'T'; // as a print-definition file names it
    char alignment = 'I';
    int characters = 0;
    char use = 'P';  // as PrintedValue has it
    QChar sign = {}; // "-" is taken off the sum of its page, "=" is one
};

// What can be printed: the boxes, and the properties of the print module's objects.
class FormValues {
public:
    // Outside the return values need no number: they get one here.
    FormValues(const Sheets &sheets, bool ofReturn, Faults &faults)
        : sheets_(sheets), faults_(faults), ofReturn_(ofReturn)
    {
    }

    void addSigns(const Line &line);
    QChar sign(const QString &name) const; // as a "signs" line gives it
    FormValue find(const Line &line, const QString &name);
    int nextNumber() { return ++last_; }
    // What stands over the column of a value, or of the box of a property, in its window.
    Texts heading(const QString &name) const;

private:
    int number(const QString &name);

    const Sheets &sheets_;
    Faults &faults_;
    bool ofReturn_ = true;
    int last_ = 2000; // the numbers before it are written
    std::map<QString, int, core::TextLess> numbers_;
    std::map<QString, QChar, core::TextLess> signs_;
};

} // namespace data
