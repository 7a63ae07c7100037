#pragma once

#include "platform/core/text.h"
#include "services/clsRegistro.h"

// How the catalogue of deductions finds its entries.
namespace models {

inline QString strClaveDeduccion(const QString &strDeduccion, bool booDiferimiento)
{
    return core::upper(core::trimmed(strDeduccion)) + (booDiferimiento ? "_DIF" : "_DED");
}

inline QString strEjercicio(int ejercicio)
{
    return QString("%1").arg(ejercicio, 4, 10, QChar(u'0'));
}

inline QString strClaveDetalle(const QString &strConcepto, int lngEjercicio, int lngPrimerEjercicio)
{
    return core::upper(core::trimmed(strConcepto)) + "_" + strEjercicio(lngEjercicio) + "_" +
           strEjercicio(lngPrimerEjercicio);
}

// Of a detail of the catalogue, and of a line of the return.
inline QString strClaveDetalle(const services::clsRegistro &linea)
{
    return strClaveDetalle(linea.strValor("CONCEPTO"), linea.lngValor("EJERCICIO"),
                           linea.lngValor("PRIMER_EJERCICIO"));
}

} // namespace models
