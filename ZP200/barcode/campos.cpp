#include "ZP200/barcode/campos.h"

#include "general/FuncConversionYColecciones.h"
#include "platform/core/error.h"
#include "platform/core/text.h"

namespace ZP200 {

QString strConSigno(const QString &numero, int digitos)
{
    QString cifras = core::trimmed(general::strQuitarDecimalesYMiles(numero));
    const bool negativo = cifras.startsWith(u'-');
    if (negativo || cifras.startsWith(u'+'))
        cifras.remove(0, 1);
    if (cifras.size() > digitos)
        throw core::Error(core::Error::Overflow, {}, numero);
    return (negativo ? u'-' : u'+') + cifras.rightJustified(digitos, u'0');
}

} // namespace ZP200
