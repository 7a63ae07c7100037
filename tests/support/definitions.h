#pragma once

#include <QString>

namespace support {

// Compiles a few lines of text, together with the sheets that every database needs, into a folder:
// JV200R03.MDB, _NEW/JV200W03.MDB and _NEW/NEW.MDB. Faults in the lines fail the test.
void compileSheets(const QString &text, const QString &folder);

} // namespace support
