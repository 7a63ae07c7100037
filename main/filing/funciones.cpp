#include "main/filing/funciones.h"

#include "general/KVG_COMUN.h"
#include "platform/core/error.h"
#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/core/process.h"
#include "platform/core/text.h"
#include "platform/windows/caller.h"

namespace filing {

NumeroDescompuesto DescomponerNumero(const QString &strValor, int intEnteros, int intDecimales)
{
    NumeroDescompuesto numero;
    general::voidTrocearNumero(strValor, numero.strSigno, numero.strEnteros, numero.strDecimales);
    if (numero.strSigno.isEmpty())
        numero.strSigno = "+";
    if (intEnteros > 0)
        numero.strEnteros = core::fit(numero.strEnteros, intEnteros, core::Side::Right, '0');
    if (intDecimales > 0)
        numero.strDecimales = core::fit(numero.strDecimales, intDecimales, core::Side::Left, '0');
    return numero;
}

QString strSinFichero(const QString &strFichero)
{
    if (!core::fileExists(strFichero))
        return core::inLanguage("No se ha generado el fichero '%1'.",
                                "Ez da '%1' fitxategia sortu.")
            .arg(strFichero);
    const QString strFecha =
        core::fileTime(strFichero)
            .toString(core::inLanguage("dd/MM/yyyy HH:mm", "yyyy/MM/dd HH:mm"));
    return core::inLanguage("No se ha generado un fichero nuevo. El anterior, con los importes "
                            "del %1, sigue en: %2",
                            "Ez da fitxategi berririk sortu. Aurrekoa, orduko zenbatekoekin (%1), "
                            "hemen dago: %2")
        .arg(strFecha, strFichero);
}

bool booLanzarProceso(const QString &strPrograma, const QStringList &colArgumentos, bool booEsperar)
{
    windows::Caller::announce();
    const bool iniciado = booEsperar ? core::runProgram(strPrograma, colArgumentos).how !=
                                           core::ProcessEnd::NotStarted
                                     : core::startProgram(strPrograma, colArgumentos);
    if (!iniciado)
        core::notices().inform("booLanzarProceso",
                               core::inLanguage("No se ha podido iniciar el programa '%1'.",
                                                "Ezin izan da '%1' programa abiarazi.")
                                   .arg(strPrograma));
    return iniciado;
}

} // namespace filing
