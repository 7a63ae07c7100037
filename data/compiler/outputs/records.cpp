#include "data/compiler/outputs/outputs.h"

namespace data {

void makeRecords(const Sheets &sheets, Databases &made)
{
    Table &table = made.definitions.add(
        "DefRegistros", "drNombre drPosicion# drCampo drObligatorio drTipo drContador# drSigno "
                        "drDefinicion drDescripcionCAS drDescripcionEUS");
    for (const Record &record : sheets.records) {
        int position = 0;
        table.rows.push_back({record.name, position, "", "", "", 0, "", "",
                              record.description.spanish, record.description.basque});
        for (const Item &item : record.items) {
            const Record *held = sheets.records.find(item.record);
            const Texts &texts = held ? item.captions.otherwise(held->description) : item.captions;
            table.rows.push_back({record.name, ++position, item.name, item.obligatory ? "S" : "",
                                  sheets.kind(item), item.number, item.sign, item.record,
                                  texts.spanish, texts.basque});
        }
    }
}

} // namespace data
