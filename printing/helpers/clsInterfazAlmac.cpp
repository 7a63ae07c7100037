#include "printing/helpers/clsInterfazAlmac.h"

#include "general/descomponerRegistro.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"

namespace helpers {

bool clsInterfazAlmac::booRecuperarDatos(const QStringList &campos, const QStringList &,
                                         const QStringList &, std::vector<QStringList> &filas)
{
    if (campos.isEmpty())
        return false;
    return core::Steps("Recuperar Datos").run([&] {
        const QString &fichero = campos.size() == 1 ? strFicheroObjetos() : strFicheroPropiedades();
        for (const QString &linea : core::readLines(fichero))
            filas.push_back(
                general::descomponerRegistro(linea, "|", static_cast<int>(campos.size())));
    });
}

} // namespace helpers
