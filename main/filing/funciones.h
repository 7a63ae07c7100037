#pragma once

#include <QStringList>

namespace filing {

// A number in so many digits before and behind its decimal separator, filled with zeros or cut; 0
// leaves a side as it is. Without a sign it is positive.
struct NumeroDescompuesto {
    QString strSigno;
    QString strEnteros;
    QString strDecimales;
};
NumeroDescompuesto DescomponerNumero(const QString &strValor, int intEnteros, int intDecimales);

// What the user must know when this file was not made: an older one keeps the figures of its time.
QString strSinFichero(const QString &strFichero);

// Starts a program, and waits for its end unless told otherwise; windows go on being painted
// meanwhile. False, after the user was told, when it cannot be started. A blank name starts nothing
// and is a success.
bool booLanzarProceso(const QString &strPrograma, const QStringList &colArgumentos = {},
                      bool booEsperar = true);

} // namespace filing
