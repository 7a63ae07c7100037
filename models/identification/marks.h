#pragma once

#include <QString>

#include <set>

namespace services {
class clsDefRegistro;
}

namespace models {

// Which regimes stand together. A regime is a yes/no item of REG_FIS.
struct RegimeMarks {
    std::set<QString> ticked;  // what stays
    std::set<QString> allowed; // what may be ticked beside it, or is
};

// For a return on this form of a company whose number begins with this letter. Two marks that
// exclude each other both fall; credit institutions and insurers keep theirs.
RegimeMarks regimeMarks(const services::clsDefRegistro &regFis, std::set<QString> ticked,
                        const QString &strModelo, const QString &letter);

} // namespace models
