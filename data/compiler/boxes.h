#pragma once

#include "data/compiler/sheets.h"

namespace data {

// A value that is stored in the return under a number.
struct Box {
    const Record *record = nullptr;
    const Item *item = nullptr;
    QString route; // by which the programs reach its record

    QString name() const { return route + u'.' + item->name; }
    // Its caption behind the title of its record: many boxes are called "Provisiones".
    Texts title() const;
};

// In the order of the sheets.
std::vector<Box> boxes(const Sheets &sheets);

// The official forms count their boxes apart for "N" (ordinary and simplified), "A" and "B".
QString countingLetter(Forms forms);

// How the data file of a return writes a value: "MR" ticks, "IM" amounts, "FE" dates, "TX" texts,
// "EP" headings of activities, "NE" whole numbers, "PR" numbers with decimals and "N3" those that
// have a sign too.
QString itemKind(const Sheets &sheets, const Item &item);

} // namespace data
