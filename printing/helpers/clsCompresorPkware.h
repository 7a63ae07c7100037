#pragma once

#include <QString>

namespace helpers {

// Compresses and expands whole files. Both answer whether the target is complete; a failure is told
// in a box and leaves no target.
class clsCompresorPkware {
public:
    bool bPKWExtract(const QString &sSource, const QString &sDestiny) const;
    bool bPKWCompress(const QString &sSource, const QString &sDestiny) const;
};

} // namespace helpers
