#pragma once

#include "models/frame/model.h"

#include <map>

namespace models {

using Modelos = std::map<QString, std::shared_ptr<const iModeloPagina>>;

// All page models by page key.
const Modelos &modelos();

// The model of a page; none, without a message, when there is none.
std::shared_ptr<const iModeloPagina> modelo(const QString &strPagina);

// Pages that are tables, by page key. Each group has a file of its own and a line in registry.cpp.
using Pages = std::map<QString, Page>;
extern const Pages ACCOUNTS_200;
extern const Pages ACCOUNTS_201;
extern const Pages CORRECTIONS;
extern const Pages DISPOSALS;
extern const Pages IDENTIFICATION;
extern const Pages LISTED_DEDUCTIONS; // of the class OtherDeductions
extern const Pages OTHER_DEDUCTIONS;

} // namespace models
