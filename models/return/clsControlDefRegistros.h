#pragma once

#include "platform/core/text.h"
#include "services/clsRegistro.h"

#include <memory>
#include <unordered_map>

namespace services {
class clsConexionBD;
class clsServApp;
} // namespace services

namespace models {

// Which records belong to which form of the return. Read once.
class clsControlDefRegistros {
public:
    explicit clsControlDefRegistros(services::clsServApp &objSApp) : objSApp_(&objSApp) {}

    bool booCargar(services::clsConexionBD &bd);

    // The rule of a record; none, after a message, when it has none.
    std::shared_ptr<services::clsRegistro> objDefRegistro(const QString &strNombre) const;
    bool booPerteneceAlModelo(const QString &strDefregistro, const QString &strModelo) const;

private:
    services::clsServApp *objSApp_;
    std::unordered_map<QString, std::shared_ptr<services::clsRegistro>, core::TextHash,
                       core::TextEqual>
        reglas_;
};

} // namespace models
