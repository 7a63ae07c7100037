#pragma once

#include "data/compiler/forms/forms.h"
#include "data/compiler/tables.h"

namespace data {

// The text files that the print module reads, below the folder of the suite: objects, boxes,
// sections, sheets, deductions and messages. Boxes and sections are those of the tables.
void writePrintFiles(const Sheets &sheets, const std::vector<FormPage> &pages, Tables &definitions,
                     const QString &folder);

// The sheets that can be printed alone.
void makeLooseSheets(const Sheets &sheets, const std::vector<FormPage> &pages, Databases &made);

} // namespace data
