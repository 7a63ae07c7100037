#include "models/return/tables.h"

#include "platform/core/steps.h"
#include "services/clsConexionBD.h"
#include "services/clsServApp.h"

#include <algorithm>

namespace models {

std::shared_ptr<services::clsListaRegistros> newList(services::clsServApp &sapp,
                                                     const QString &name)
{
    const auto definition = sapp.objGetDefRegistro(name);
    if (!definition)
        throw core::Error::keyNotFound(name);
    return definition->objCrearListaRegistros();
}

services::clsAccesoBD accessTo(services::clsServApp &sapp, const QString &name)
{
    const auto definition = sapp.objGetDefAccesoBD(name);
    if (!definition || definition->intCount() == 0)
        throw core::Error::keyNotFound(name);
    return definition->objCrearAccesoBD();
}

std::shared_ptr<services::clsListaRegistros> installedRows(services::clsServApp &sapp,
                                                           const services::clsAccesoBD &query)
{
    auto rows = newList(sapp, query.objDefinicion()->strNombre());
    if (!sapp.objAppBD().intLoadListaRegistros(*rows, query))
        throw core::Error(core::Error::Database);
    return rows;
}

bool booLegibles(services::clsServApp &sapp, const QStringList &names)
{
    return core::Steps("booLegibles").met([&] {
        return std::ranges::all_of(names, [&](const QString &name) {
            return sapp.objAppBD()
                .rstSQLRecordSet(accessTo(sapp, name).sqlSelect(nullptr).strSQL + " LIMIT 1")
                .has_value();
        });
    });
}

} // namespace models
