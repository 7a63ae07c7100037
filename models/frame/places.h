#pragma once

#include "models/return/entityDeclaracion.h"

// Places are typed by their name; the code follows it.
namespace models {

// The code of a place as its list has it.
QString codigoLugar(entityDeclaracion &declaracion, const QString &strNombre,
                    const QString &strLista, const QString &strDesconocido = "000");

// The same for two items of a record. While there is no name the code stays.
void codigoLugar(entityDeclaracion &declaracion, services::clsRegistro &registro,
                 const QString &itemNombre, const QString &itemCodigo, const QString &strLista,
                 const QString &strDesconocido = "000");

} // namespace models
