#include "data/compiler/outputs/outputs.h"
#include "general/taxreturn.h"

#include <ranges>

namespace data {

namespace {

using general::TAX_YEAR;

// Every year in which the concepts arose, oldest first and then as the sheet has them: this is the
// order in which they are applied.
void makeYears(const Sheets &sheets, const Deduction &kind, const QString &access, Databases &made)
{
    int first = TAX_YEAR;
    for (const auto &item : kind.concepts)
        first = std::min(first, item.first);
    int order = 0;
    for (int year = first; year <= TAX_YEAR; ++year)
        for (const auto &item : kind.concepts)
            if (year >= item.first && year <= item.last)
                for (const int start : kind.firstYears(year))
                    made.install(sheets, access,
                                 {{"DEDUCCION", kind.kind},
                                  {"CONCEPTO", item.code},
                                  {"EJERCICIO", year},
                                  {"PRIMER_EJERCICIO", start},
                                  {"ORDEN", ++order}});
}

} // namespace

void makeDeductions(const Sheets &sheets, Databases &made)
{
    for (const Deduction &kind : sheets.deductions) {
        const QString access = kind.deferral ? "DIFER" : "DEDUCCION";
        made.install(sheets, access,
                     {{"DEDUCCION", kind.kind},
                      {"DIFERIMIENTO", int(kind.deferral)},
                      {"OBJ_MAESTRO", kind.record},
                      {"OBJ_DATOS", kind.totals},
                      {"OBJ_LISTA", kind.lines},
                      {"DES_CAS", kind.texts.spanish},
                      {"DES_EUS", kind.texts.basque},
                      {"AUTOMATICO", "S"}});
        for (const auto &item : kind.concepts)
            made.install(sheets, access + "_CONCEPTO",
                         {{"DEDUCCION", kind.kind},
                          {"GRUPO", item.group},
                          {"COD_CONCEPTO", item.code},
                          {"DES_CAS", item.texts.spanish},
                          {"DES_EUS", item.texts.basque},
                          {"LIMITE", item.limit},
                          {"TIPO", item.type},
                          {"NORMATIVA", item.rule}});
        makeYears(sheets, kind, access + "_CONCEPTO_EJERCICIO", made);
    }
}

} // namespace data
