#pragma once

#include <QString>

namespace registry {

// A run of the program: the parameter file, or nothing for a user who is asked for it.
void Main(const QString &parametros);

} // namespace registry
