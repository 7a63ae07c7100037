#include "data/compiler/outputs/outputs.h"

#include <algorithm>

namespace data {

void makeFormRules(const Sheets &sheets, Databases &made)
{
    for (const Record &record : sheets.records)
        if (record.inReturn && !record.isRow) {
            const FormGroup &group =
                *std::ranges::find(formGroups, record.forms, &FormGroup::forms);
            made.install(
                sheets, "DEFREGISTROS",
                {{"REGISTRO", record.name}, {"MODELO", group.number}, {"TIPO", group.letter}});
        }
}

} // namespace data
