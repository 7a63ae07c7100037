#pragma once

#include "data/compiler/sheets.h"

// The objects of the print module: what it holds of a return besides the boxes.
namespace data {

// Takes type, length and texts of each property from its box, and numbers those that have no
// counter of their own.
void linkObjects(Sheets &sheets, Faults &faults);

// By its name, OBJECT.PROPERTY.
const Property *property(const Sheets &sheets, const QString &name);

// How long its value is in the data file of a return, and in the bar code.
int dataLength(const Sheets &sheets, const PrintObject &object, const Property &property);
int codeLength(const Sheets &sheets, const PrintObject &object, const Property &property);

// The lines of the files from which the object manager reads them.
QStringList objectLines(const Sheets &sheets);
QStringList propertyLines(const Sheets &sheets);

} // namespace data
