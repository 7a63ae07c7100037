#pragma once

#include <QString>

namespace core {

// Adds a line with the time to the program's log, <program>.log in its settings folder. Never fails
// and shows nothing.
void log(const QString &text) noexcept;

} // namespace core
