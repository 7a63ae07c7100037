#pragma once

#include "data/compiler/forms/forms.h"
#include "data/compiler/tables.h"

// What is made from the sheets: one function an output, each in a file of its own.
namespace data {

void makeTypes(const Sheets &sheets, Databases &made);
void makeTexts(const Sheets &sheets, Databases &made);
void makeValueLists(const Sheets &sheets, Databases &made);
void makeRecords(const Sheets &sheets, Databases &made);
void makeScreens(const Sheets &sheets, Databases &made);
void makeColumns(const Sheets &sheets, Databases &made);
void makeMenus(const Sheets &sheets, Databases &made);
void makeCarriedItems(const Sheets &sheets, Databases &made);

// The tables that the sheets describe, in all files, with their rows. Those below add rows to them.
void makeStorage(const Sheets &sheets, Databases &made, Faults &faults);

void makeFormRules(const Sheets &sheets, Databases &made);
void makeSections(const Sheets &sheets, Databases &made);
void makeDeductions(const Sheets &sheets, Databases &made);
void makeCalculation(const Sheets &sheets, Databases &made);
void makeChart(const Sheets &sheets, Databases &made);
void makePrintMasters(const Sheets &sheets, const std::vector<FormPage> &pages, Databases &made);

QStringList formatLines(const Sheets &sheets, Faults &faults);

} // namespace data
