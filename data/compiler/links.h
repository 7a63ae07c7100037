#pragma once

#include "data/compiler/sheets.h"

namespace data {

extern const char *const rootRecord;

// Joins what different sheets say: hangs the records into the tree of the return, gives rows their
// key and controls the texts and labels of their items.
void link(Sheets &sheets, Faults &faults);

} // namespace data
