#include "main/provisional/nueva.h"

#include "main/startup/Mainbas.h"
#include "platform/core/clock.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"

namespace provisional {

QString strNuevaDeclaracion(const startup::Mainbas &programa)
{
    QString fichero;
    do {
        fichero = "2003";
        for (int i = 0; i < 4; ++i)
            fichero += QChar('A' + static_cast<int>(core::clock().random() % 26));
        fichero += ".S03";
    } while (core::fileExists(core::joinPath(programa.strCarpetaDatos(), fichero)));
    core::copyFile(core::joinPath(core::programFolder(), "_NEW/NEW.MDB"),
                   core::joinPath(programa.strCarpetaDatos(), fichero));
    return fichero;
}

} // namespace provisional
