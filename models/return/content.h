#pragma once

#include "services/clsListaRegistros.h"
#include "services/clsRegistro.h"

namespace models {

// Whether a record holds a value: a text, a number other than 0, a date, a tick, a row of a list.
// "Recursive" goes on into the records below it, where one of the local records takes the place of
// the one with its name; "clearing" empties whatever it visits. Throws what goes wrong.
bool content(const std::shared_ptr<services::clsRegistro> &registro, bool recursivo,
             const services::Registros &locales = {}, bool vaciar = false);

// Moves the rows whose item has one of these values to the end of another list of the same kind;
// without an item all of them. Answers how many.
int moveRows(services::clsListaRegistros &from, services::clsListaRegistros &to,
             const QString &item = {}, const QStringList &values = {});

} // namespace models
