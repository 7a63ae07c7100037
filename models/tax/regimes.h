#pragma once

#include "models/frame/context.h"

namespace models {

// What the return holds although its regimes, as this page has them, do not admit it: it is deleted
// with them. Each item is one that a user enters or the total of such.
std::vector<Item> notAdmitted(const PageContext &regimes);

} // namespace models
