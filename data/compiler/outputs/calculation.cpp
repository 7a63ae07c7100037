#include "data/compiler/outputs/outputs.h"

namespace data {

void makeCalculation(const Sheets &sheets, Databases &made)
{
    int order = 0;
    for (const Calculation &step : sheets.calculations)
        made.install(sheets, "CALCULO",
                     {{"ORDEN", ++order},
                      {"MODELO", step.form},
                      {"DEFCALCULO", step.page},
                      {"TIPO", step.company}});
}

} // namespace data
