#include "models/registry.h"

namespace models {

const Pages BALANCE = {
    {"EXISTENCIAS_200",
     {.sums = {{"TOTAL", "+EXIST_COM +MAT_PRIMAS +PROD_EN_CUR +PROD_TER +SUBPRODUCTOS +ANTICIPOS "
                         "-PROVISIONES"}},
      .rules = {{"PROVISIONES", Greater,
                 "+EXIST_COM +MAT_PRIMAS +PROD_EN_CUR +PROD_TER +SUBPRODUCTOS", 42}}}},
    {"BAL_200",
     {.records = {"ACTIVO_200", "PASIVO_200"},
      .sums = {{"TOTAL", "+ACCI_NO_EXI +GAS_ESTA +INMOV_INMAT_200.TOTAL +INMOV_MAT_200.TOTAL "
                         "+INMOV_FIN_200.TOTAL +ACCI_PROP +DEU_LPZ +GAS_A_DISTRIB +ACCI_EXI "
                         "+EXISTENCIAS_200.TOTAL +DEUDORES_200.TOTAL +INV_FINAN_TEMP_200.TOTAL "
                         "+ACCI_CPZ +TESORERIA +AJUSTES_PER"},
               {"PASIVO_200.TOTAL",
                "+FONDOS_PROP_200.TOTAL +ING_A_DISTRIB_200.TOTAL +PROV_RIES_GAS_200.TOTAL "
                "+ACRE_LARGO_200.TOTAL +ACRE_CORTO_200.TOTAL +PROV_RIES_GAS_CPZ_200.TOTAL"}},
      .signs = {{"ACTIVO_200"}},
      .rules = {{"TOTAL", Differs, "PASIVO_200.TOTAL", 30, WHOLE_PAGE}}}},
};

} // namespace models
