#pragma once

#include "services/clsAccesoBD.h"
#include "services/clsListaRegistros.h"

namespace services {
class clsServApp;
}

namespace models {

// An empty list for rows of the table with this name, and the way to them. An unknown name is an
// error.
std::shared_ptr<services::clsListaRegistros> newList(services::clsServApp &sapp,
                                                     const QString &name);
services::clsAccesoBD accessTo(services::clsServApp &sapp, const QString &name);

// The rows of a table of the definitions database. Throws when they cannot be read.
std::shared_ptr<services::clsListaRegistros> installedRows(services::clsServApp &sapp,
                                                           const services::clsAccesoBD &query);

// Whether tables that are read later can be: looks at the first row of each. The user is told of
// one that cannot.
bool booLegibles(services::clsServApp &sapp, const QStringList &names);

} // namespace models
