#pragma once

#include "data/compiler/sheets.h"

// What bar code and filing file carry of a return, by the properties of the print module.
namespace data {

// The format file of the bar code.
QStringList codeLines(const Sheets &sheets, Faults &faults);

// The layout of the filing file.
QStringList filingLines(const Sheets &sheets, Faults &faults);

} // namespace data
