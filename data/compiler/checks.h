#pragma once

#include "data/compiler/sheets.h"

namespace data {

// Finds what a user would stumble over, in sheets that are linked.
void check(const Sheets &sheets, Faults &faults);

} // namespace data
