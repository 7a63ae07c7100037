#pragma once

#include "data/compiler/sheets.h"

#include <set>

namespace data {

constexpr int amountCharacters = 18; // -12.345.678.901,23

// An item that is printed, with the number under which its value arrives.
struct FormValue {
    const Item *item = nullptr;
    QString name; // RECORD.ITEM
    int counter = 0;
    char type = 'T'; // as a print-definition file names it
    char alignment = 'I';
    int characters = 0;
};

// What can be printed: the boxes, and what counter lines name besides them.
class FormValues {
public:
    FormValues(const Sheets &sheets, Faults &faults) : sheets_(sheets), faults_(faults) {}

    void addCounter(const Line &line);
    FormValue find(const Line &line, const QString &name);

private:
    const Sheets &sheets_;
    Faults &faults_;
    std::map<QString, int, core::TextLess> counters_;
    std::set<int> numbers_;
    std::map<QString, Item, core::TextLess> own_; // those that no sheet has
};

} // namespace data
