#pragma once

#include "models/frame/context.h"

namespace models {

// The date on which a company asked for a special regime: needed while the mark of the regime is
// set, and then no earlier than 1996 nor later than the given day, if there is one. Adds a note on
// the page for the first thing that is wrong, and answers whether all is well.
bool applicationDate(const PageContext &c, const Item &mark, const Item &date, QDate last);

// The notes that it may add.
inline constexpr int DATE_NOTES[] = {1, 15, 227};

} // namespace models
