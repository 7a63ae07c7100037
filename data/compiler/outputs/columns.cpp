#include "data/compiler/outputs/outputs.h"

namespace data {

void makeColumns(const Sheets &sheets, Databases &made)
{
    static const QString columns = "dgNombre dgPosicion# dgMaxLong# dgAncho# dgFijo dgIndice "
                                   "dgDeSalida dgOrigenDato dgTipoDato dgTextoCAS dgTextoEUS";
    const std::map<Columns::Kind, Table *> tables = {
        {Columns::List, &made.definitions.add("DefListas", columns)},
        {Columns::Grid, &made.definitions.add("DefGrids", columns)},
        {Columns::EditGrid, &made.definitions.add("DefEGrids", columns)}};
    for (const Columns &shown : sheets.columns) {
        int position = 0;
        for (const Column &column : shown.columns) {
            const Item &item = *sheets.item(shown.record, column.item);
            const Texts &texts = column.captions.otherwise(item.captions);
            tables.at(shown.kind)
                ->rows.push_back({shown.name, ++position, item.length, column.width, "", "", "",
                                  item.name, item.type, texts.spanish, texts.basque});
        }
    }
}

} // namespace data
