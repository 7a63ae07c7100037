#include "general/clsFicheroTemporal.h"

#include "general/General.h"
#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"

#include <utility>

namespace general {

QString clsFicheroTemporal::strCrear(const QString &strPath, const QString &strPrefijo,
                                     int intIndice)
{
    if (booStrVacio(strPath_))
        strPath_ = booStrVacio(strPath) ? strGetTempPath() : strPath;
    strNF_Temporal_ = core::Steps::silent().value([&] {
        if (intIndice != 0)
            return core::joinPath(strPath_, strPrefijo + QString::number(intIndice, 16) + ".tmp");
        return core::createTemporaryFile(strPrefijo, strPath_);
    });
    return strNF_Temporal_;
}

bool clsFicheroTemporal::booReCrear()
{
    return booCreado() && core::Steps::silent().run([this] {
        core::ByteFile(strNF_Temporal_, core::ByteFile::Mode::Change).cut(0);
    });
}

void clsFicheroTemporal::Borrar()
{
    core::Steps::silent().run([this] { core::deleteFile(strNF_Temporal_); });
    strNF_Temporal_.clear();
}

} // namespace general
