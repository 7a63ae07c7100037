#pragma once

#include "models/frame/page.h"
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

// A check of a value against one of the lists, which have texts in each language.
using Lookup = std::function<bool(clsListasCodigos &, const QString &valor, const QString &idioma)>;
Items::Check listed(int code, Lookup lookup);

// Whether a name exists.
bool provincia(clsListasCodigos &listas, const QString &nombre, const QString &idioma);
bool pais(clsListasCodigos &listas, const QString &nombre, const QString &idioma);

} // namespace models
