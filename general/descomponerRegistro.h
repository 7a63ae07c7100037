#pragma once

#include <QStringList>

namespace general {

// The items of a line, trimmed and without tabs and line ends. An empty item behind the last
// separator does not count; then empty items follow up to the number of fields.
QStringList descomponerRegistro(const QString &line, const QString &separator, int fields = 0);

} // namespace general
