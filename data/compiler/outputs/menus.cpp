#include "data/compiler/outputs/outputs.h"

namespace data {

void makeMenus(const Sheets &sheets, Databases &made)
{
    Table &table = made.definitions.add(
        "DefMenus",
        "dmNombre dmNivel# dmMenu dmIndex# dmAccion dmBoton dmVista dmCheck dmTextoCAS dmTextoEUS");
    for (const Menu &menu : sheets.menus)
        for (const MenuEntry &entry : menu.entries)
            table.rows.push_back({menu.name, entry.level, entry.control, entry.index, entry.action,
                                  entry.button, entry.view, entry.check ? "S" : "",
                                  entry.captions.spanish, entry.captions.basque});
}

} // namespace data
