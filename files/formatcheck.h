#pragma once

#include <QStringList>

namespace files {

class clsProcesadorFicheros;

// How the records of a format file are told apart: by what they hold, or only by a name that the
// caller gives.
enum class Recognition { ByContent, ByName };

// Loads a format file and answers everything in it that would only fail in front of a user, one
// text a fault: "format: field: what is wrong".
QStringList formatFaults(clsProcesadorFicheros &procesador, const QString &fichero,
                         Recognition recognition);

} // namespace files
