#include "data/compiler/outputs/outputs.h"

namespace data {

// Which section of the return window shows the faults of which block.
void makeSections(const Sheets &sheets, Databases &made)
{
    for (const Block &block : sheets.blocks)
        made.install(sheets, "GE_REGISTRO",
                     {{"APARTADO", block.sections.front().text}, {"NOMBRE", block.name}});
}

} // namespace data
