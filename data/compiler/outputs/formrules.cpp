#include "data/compiler/outputs/outputs.h"

namespace data {

void makeFormRules(const Sheets &sheets, Databases &made)
{
    static const std::map<Forms, std::pair<const char *, const char *>> rules = {
        {AllForms, {"*", "*"}},
        {Ordinary | Insurer | Bank, {"200", "*"}},
        {Ordinary, {"200", "N"}},
        {Insurer, {"200", "A"}},
        {Bank, {"200", "B"}},
        {Simplified, {"201", "*"}},
        {Ordinary | Simplified, {"*", "N"}}};
    for (const Record &record : sheets.records)
        if (record.inReturn && !record.isRow) {
            const auto &[form, kind] = rules.at(record.forms);
            made.install(sheets, "DEFREGISTROS",
                         {{"REGISTRO", record.name}, {"MODELO", form}, {"TIPO", kind}});
        }
}

} // namespace data
