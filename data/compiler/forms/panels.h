#pragma once

#include "data/compiler/forms/values.h"

namespace data {

// A line of a table has either headings, or a caption and values; both by column.
struct TableLine {
    Texts caption;
    std::map<int, FormValue> values;
    std::map<int, Texts> heads = {};
    int columns = 1;
    int level = 0; // how far it is set in
    // Where it stands on the screen; no column when it goes on with the line before.
    int line = 0;
    int column = 0;
};

struct FormTable {
    Texts title;
    bool beside = false;
    int columns = 1;
    std::vector<TableLine> lines;
};

// What a window shows of these forms, panel by panel, as far as it belongs on paper.
std::vector<FormTable> panelTables(const Line &line, const Screen &screen, Forms forms,
                                   const Sheets &sheets, FormValues &values);

} // namespace data
