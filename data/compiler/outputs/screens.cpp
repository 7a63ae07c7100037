#include "data/compiler/outputs/outputs.h"

#include <set>

namespace data {

static QString yes(bool is)
{
    return is ? "S" : "";
}

static void addControl(const Sheets &sheets, const Screen &screen, const Control &control,
                       int &position, Table &table)
{
    const Item *item = sheets.item(control.record, control.item);
    const QString type = !item ? QString() : item->kind == Item::List ? item->name : item->type;
    for (int index = control.index; index <= control.last; ++index) {
        const bool labelled = index == control.index && !control.label.isEmpty();
        table.rows.push_back({screen.name,
                              ++position,
                              control.name,
                              index,
                              control.kind,
                              type,
                              item ? item->length : 0,
                              control.record,
                              item ? item->name : QString(),
                              yes(control.output),
                              labelled ? control.label : QString(),
                              labelled ? control.labelIndex : 0,
                              control.captions.spanish,
                              control.captions.basque,
                              "",
                              control.panel,
                              control.line,
                              control.column,
                              control.opens,
                              control.argument,
                              yes(control.beside),
                              control.points,
                              yes(control.lying)});
    }
}

void makeScreens(const Sheets &sheets, Databases &made)
{
    Table &table = made.definitions.add(
        "DefPantallas",
        "dpNombre dpPosicion# dpControl dpIndex# dpTipoControl dpTipoDato dpMaxLong# dpAsociado "
        "dpOrigenDato dpDeSalida dpControlEtiqueta dpIndexEtiqueta# dpTextoCAS dpTextoEUS dpPagina "
        "dpPanel# dpLinea# dpColumna# dpPantalla dpArgumento dpAlLado dpPuntos# "
        "dpApaisado dpCarRellenoEtiq");
    Table &records = made.definitions.add("DefPantallas_DefRegistros", "Pantalla Registro");
    for (const Screen &screen : sheets.screens) {
        int position = 0;
        table.rows.push_back({screen.name, position, screen.name, 0, "", "", 0, "", "", "", "", 0,
                              screen.titles.spanish, screen.titles.basque, yes(screen.page)});
        std::set<QString, core::TextLess> edited;
        for (const Control &control : screen.controls) {
            addControl(sheets, screen, control, position, table);
            if (control.edits)
                edited.insert(control.record);
        }
        for (const Name &name : screen.uses)
            edited.insert(name.text);
        if (edited.empty() && screen.controls.empty())
            for (const Name &name : screen.records)
                edited.insert(name.text);
        for (const QString &name : edited)
            records.rows.push_back({screen.name, name});
    }
}

} // namespace data
