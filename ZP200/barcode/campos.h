#pragma once

#include <QString>

// How the bar code writes values: each between marks that say how its reader treats it.
namespace ZP200 {

// A number without points and commas, with its sign and so many digits: "-1.234,56" is
// "-00000000123456". Throws when it is longer.
QString strConSigno(const QString &numero, int digitos);

inline QString strValorEmpaquetado(const QString &valor)
{
    return "*@" + valor + u'#';
}
inline QString strValorNoEmpaquetado(const QString &valor)
{
    return "*&" + valor + u'#';
}

} // namespace ZP200
