#pragma once

#include "models/frame/condition.h"

namespace models {

// A correction of the accounting result that only companies of some regimes may make: for all
// others it becomes 0.
struct RegimeCorrection {
    QString item;
    std::vector<QString> records; // AUMENTOS_G, DISMINUCIONES_G or both
    Condition regime;
    bool simplified = false; // is there on the simplified return too
};

extern const std::vector<RegimeCorrection> REGIME_CORRECTIONS;

} // namespace models
