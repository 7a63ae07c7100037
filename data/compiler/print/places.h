#pragma once

#include "data/compiler/tables.h"

namespace data {

// The list in which the printer of the registry accounts finds the number of a province by its
// name.
void writeProvinces(Tables &definitions, const QString &folder);

} // namespace data
