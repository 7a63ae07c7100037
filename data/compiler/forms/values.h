#pragma once

#include "data/compiler/sheets.h"

#include <set>

namespace data {

constexpr int amountCharacters = 16; // 1.234.567.890,12: a longer one begins before its frame

// An item that is printed, with the number under which its value arrives.
struct FormValue {
    const Item *item = nullptr;
    QString name; // RECORD.ITEM
    int counter = 0;
    char type = 'T'; // as a print-definition file names it
    char alignment = 'I';
    int characters = 0;
    QChar sign = {}; // "-" is taken off the sum of its page, "=" is one
};

// What can be printed: the boxes, and what counter lines name besides them.
class FormValues {
public:
    FormValues(const Sheets &sheets, Faults &faults) : sheets_(sheets), faults_(faults) {}

    void addCounter(const Line &line);
    void addSigns(const Line &line);
    FormValue find(const Line &line, const QString &name);
    // What stands over the column of a value in its window.
    Texts heading(const QString &name) const;

private:
    const Sheets &sheets_;
    Faults &faults_;
    std::map<QString, int, core::TextLess> counters_;
    std::set<int> numbers_;
    std::map<QString, QChar, core::TextLess> signs_;
    std::map<QString, Item, core::TextLess> own_; // those that no sheet has
};

} // namespace data
