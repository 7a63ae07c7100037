#pragma once

#include <QString>

namespace support {

// Changes one bit in an index of a database file, so that it leads to one of its rows no longer.
void spoilIndex(const QString &file, const QString &index);

} // namespace support
