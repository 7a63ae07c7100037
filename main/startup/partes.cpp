#include "main/startup/partes.h"

#include "platform/core/error.h"
#include "platform/core/notices.h"

namespace startup {

void noDisponible(const QString &strCaption)
{
    core::notices().plain(
        core::inLanguage("\"%1\" todavía no está disponible en esta versión del programa.",
                         "\"%1\" oraindik ez dago erabilgarri programaren bertsio honetan.")
            .arg(QString(strCaption).remove('&')));
}

} // namespace startup
