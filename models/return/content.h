#pragma once

#include "models/frame/context.h"

namespace models {

// Whether a record holds a value: a text, a number other than 0, a date, a tick, a row of a list.
// "Recursive" goes on into the records below it, where one of the local records takes the place of
// the one with its name; "clearing" empties whatever it visits. Throws what goes wrong.
bool content(const std::shared_ptr<services::clsRegistro> &registro, bool recursivo,
             const Registros &locales = {}, bool vaciar = false);

} // namespace models
