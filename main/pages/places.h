#pragma once

#include "main/pages/PlantillaPagina.h"

namespace pages {

// The administration that takes the return; only its municipalities have a list.
inline const QString ARDENIA = QStringLiteral("ARDENIA");

// The field of a place, after it was left: its name is completed from the list, and the other name
// of ARDENIA becomes this one.
void completarLugar(PlantillaPagina &pagina, const services::clsDefPantaItem &item,
                    const QString &strLista);

// The code of a place in three digits, "000" for an unknown one.
QString codigoLugar(PlantillaPagina &pagina, const QString &strNombre, const QString &strLista);

} // namespace pages
