#include "data/compiler/boxes.h"
#include "data/compiler/outputs/outputs.h"

#include <set>

namespace data {

// What a new return takes over from an earlier one.
void makeCarriedItems(const Sheets &sheets, Databases &made)
{
    Table &table = made.definitions.add("PARTIDAS MAESTRO", "CONTADOR# RECUPERAR TIPO");
    std::set<int> done; // forms share some numbers
    for (const Box &box : boxes(sheets))
        if (done.insert(box.item->number).second)
            table.rows.push_back(
                {box.item->number, box.item->carried, itemKind(sheets, *box.item)});
}

} // namespace data
