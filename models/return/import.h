#pragma once

#include "models/return/entityDeclaracion.h"

namespace models {

// Gathers the persons and companies that were typed anywhere in the return. The table names for
// each record or list the item that makes each column.
void loadImportData(entityDeclaracion &declaracion, const services::clsListaRegistros &tabla);

// Copies one of them into the record of a page.
void copyImportData(entityDeclaracion &declaracion, services::clsRegistro &destino, int fila);

} // namespace models
