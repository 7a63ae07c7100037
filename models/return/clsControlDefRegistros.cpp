#include "models/return/clsControlDefRegistros.h"

#include "models/return/tables.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "services/clsConexionBD.h"

namespace models {

bool clsControlDefRegistros::booCargar(services::clsConexionBD &bd)
{
    core::Steps steps("booCargar");
    reglas_.clear();
    steps.run([&] {
        const auto lista = newList(*objSApp_, "DEFREGISTROS");
        if (!bd.intLoadListaRegistros(*lista, accessTo(*objSApp_, "DEFREGISTROS")))
            return steps.fail();
        for (const auto &regla : *lista)
            if (!reglas_.emplace(regla->strValor("REGISTRO"), regla).second)
                throw core::Error::keyExists(regla->strValor("REGISTRO"));
    });
    return steps.ok();
}

std::shared_ptr<services::clsRegistro>
clsControlDefRegistros::objDefRegistro(const QString &strNombre) const
{
    const auto found = reglas_.find(strNombre);
    if (found != reglas_.end())
        return found->second;
    core::notices().inform({},
                           "No se encuentra la información de DEFREGISTRO: '" + strNombre + "'");
    return nullptr;
}

bool clsControlDefRegistros::booPerteneceAlModelo(const QString &strDefregistro,
                                                  const QString &strModelo) const
{
    const auto regla = objDefRegistro(core::trimmed(strDefregistro));
    if (!regla)
        return false;
    const QString modelo = regla->strValor("MODELO");
    const QString tipo = regla->strValor("TIPO");
    const bool simplificada = strModelo == u"201";
    if (modelo == (simplificada ? u"200" : u"201"))
        return false;
    if (tipo == u"N")
        return strModelo == u"200" || simplificada;
    if (tipo == u"A" || tipo == u"B")
        return strModelo == "200" + tipo;
    return true;
}

} // namespace models
