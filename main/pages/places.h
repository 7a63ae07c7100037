#pragma once

#include "general/taxreturn.h"
#include "main/pages/PlantillaPagina.h"

namespace pages {

// Only the municipalities of this province have a list.
using general::ARDENIA;

// The field of a place, after it was left: its name is completed from the list, and the other name
// of ARDENIA becomes this one.
void completarLugar(PlantillaPagina &pagina, const services::clsDefPantaItem &item,
                    const QString &strLista);

// Places are chosen by their name, everything else by its code.
bool booEsLugar(const services::clsTipoPublico *tipo);

} // namespace pages
