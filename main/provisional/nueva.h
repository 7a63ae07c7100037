#pragma once

#include <QString>

namespace startup {
class Mainbas;
}

namespace provisional {

// Makes an empty return file and answers its name. Only until the catalogue of returns does it.
QString strNuevaDeclaracion(const startup::Mainbas &programa);

} // namespace provisional
