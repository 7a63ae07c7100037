#pragma once

#include "platform/core/property.h"
#include "printing/objects/almacenamiento.h"

namespace helpers {

// The definitions of objects and properties from the two files that are installed with the print
// module, one a line with "|" between the values.
class clsInterfazAlmac : public objects::Almacenamiento {
public:
    core::Property<QString> strFicheroObjetos;
    core::Property<QString> strFicheroPropiedades;

    // The files hold the rows in their order: one column asks for the objects, more for the
    // properties.
    bool booRecuperarDatos(const QStringList &campos, const QStringList &tablas,
                           const QStringList &orden, std::vector<QStringList> &filas) override;
};

} // namespace helpers
