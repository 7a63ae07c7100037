#include "models/registry.h"

namespace models {

const Pages EXPENSES = {
    {"GAS_PERS_200",
     {.sums = {{"SUEL_SAL_ASI", "+SUEL_SAL +INDEMNIZACIONES"},
               {"CAR_SOC", "+SEG_SOC +APOR_PLAN_PEN +GAS_SOC"},
               {"TOTAL", "+SUEL_SAL_ASI +CAR_SOC"}},
      .signs = {{"GAS_PERS_200"}}}},
};

} // namespace models
