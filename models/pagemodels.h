#pragma once

#include "models/frame/model.h"

#include <map>

namespace models {

using Modelos = std::map<QString, std::shared_ptr<const iModeloPagina>>;

// All page models by page key.
const Modelos &modelos();

} // namespace models
