#include "services/clstablaValores.h"

#include "platform/core/text.h"
#include "services/clsServApp.h"

namespace services {

std::optional<QString> clstablaValores::strDescripcion(const QString &strCodigo,
                                                       clsConexionBD *objBD) const
{
    if (core::blank(strCodigo))
        return std::nullopt;
    const auto access = servApp_.objGetDefAccesoBD(strNombre_);
    const auto definition = servApp_.objGetDefRegistro(strNombre_);
    if (!access || !definition)
        throw core::Error(core::Error::NoObject, {}, strNombre_);

    clsAccesoBD query = access->objCrearAccesoBD();
    query.intClaveActiva(1);
    query.strValorClave("CODIGO", strCodigo);
    const auto record = definition->objCrearRegistro();
    clsConexionBD &database = objBD ? *objBD : servApp_.objAppBD();
    if (database.intLoadRegistro(*record, query).value_or(0) == 0)
        return std::nullopt;
    return record->strValor("DESCRIPCION");
}

} // namespace services
