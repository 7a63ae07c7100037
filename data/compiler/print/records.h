#pragma once

#include "data/compiler/forms/forms.h"

// What bar code and filing file carry of a return, by the properties of the print module.
namespace data {

// The format file of the bar code.
QStringList codeLines(const Sheets &sheets, Faults &faults);

// A list on paper must come through the data file of a return and go on into its bar code.
void checkLists(const Sheets &sheets, const QStringList &formats,
                const std::vector<FormPage> &pages, Faults &faults);

// The layout of the filing file.
QStringList filingLines(const Sheets &sheets, Faults &faults);

} // namespace data
