#include "data/compiler/outputs/outputs.h"

namespace data {

void makeValueLists(const Sheets &sheets, Databases &made)
{
    Table &table = made.definitions.add(
        "ListasValores", "lvClave lvIndice# lvValorInt lvValorExt lvTextoCAS lvTextoEUS");
    for (const ValueList &list : sheets.valueLists) {
        int order = 0;
        for (const auto &[place, internal, external, texts] : list.entries)
            table.rows.push_back(
                {list.name, ++order, internal, external, texts.spanish, texts.basque});
    }
}

} // namespace data
