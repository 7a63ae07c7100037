#include "ZP200/run/contexto.h"

#include "platform/core/folders.h"
#include "platform/core/paths.h"

namespace ZP200 {

QString Contexto::fichero(const QString &nombre)
{
    return core::joinPath(core::joinPath(core::programFolder(), "MODIMP"), nombre);
}

} // namespace ZP200
