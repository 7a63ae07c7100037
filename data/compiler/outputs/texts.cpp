#include "data/compiler/outputs/outputs.h"

namespace data {

static void addTexts(Databases &made, const QString &name, const core::Collection<Block> *blocks)
{
    Table &table = made.definitions.add(name, "meBloque meCodigo meTextoCAS meTextoEUS");
    if (!blocks)
        return;
    for (const Block &block : *blocks)
        for (const auto &[place, code, texts] : block.notes)
            table.rows.push_back({block.name, code, texts.spanish, texts.basque});
}

void makeTexts(const Sheets &sheets, Databases &made)
{
    for (const char *name : {"Mensajes", "MENSAJESLARGOS"}) {
        const auto blocks = sheets.messages.find(name);
        addTexts(made, name, blocks == sheets.messages.end() ? nullptr : &blocks->second);
    }
    addTexts(made, "MENSAJES_VALIDACION", &sheets.blocks);
}

} // namespace data
