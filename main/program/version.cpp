#include "main/program/version.h"

namespace program {

QString Version::strMensajeVersion() const
{
    const QString texto = QStringLiteral("v%1.%2").arg(mayor).arg(menor);
    return booPruebas() ? texto + QStringLiteral(".%1(Pruebas)").arg(revision) : texto;
}

const Version &version()
{
    static const Version actual{VERSION_MAYOR, VERSION_MENOR, VERSION_REVISION};
    return actual;
}

} // namespace program
