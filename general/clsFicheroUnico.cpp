#include "general/clsFicheroUnico.h"

#include "general/General.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"

namespace general {

void clsFicheroUnico::strPath(const QString &strPath)
{
    if (!booStrVacio(strPath))
        strPath_ = strAddBS(strPath);
}

void clsFicheroUnico::strFileExt(const QString &strFileExt)
{
    if (!booStrVacio(strFileExt) && strFileExt != ".")
        strFileExt_ = strFileExt.startsWith(u'.') ? strFileExt : u'.' + strFileExt;
}

QString clsFicheroUnico::strCrear(const std::optional<QString> &path,
                                  const std::optional<QString> &prefijo,
                                  std::optional<int> longitud,
                                  const std::optional<QString> &fileExt, int intCodigoInicio)
{
    if (booAbierto())
        return {};
    strPath(path.value_or(QString()));
    strPrefijo(prefijo.value_or(strPrefijo()));
    intLongitud(longitud.value_or(intLongitud()));
    strFileExt(fileExt.value_or(QString()));

    const int digits = intLongitud() - static_cast<int>(strPrefijo().size());
    if (strPath_.isEmpty() ||
        !file_.take({strPath_, strPrefijo(), digits, strFileExt_}, intCodigoInicio))
        return {};
    strFileName_ = core::fileName(file_.path());
    return file_.path();
}

bool clsFicheroUnico::booCerrar()
{
    const bool held = booAbierto();
    file_.releaseAndKeep();
    return held;
}

bool clsFicheroUnico::booBorrar()
{
    if (strFileName_.isEmpty())
        return false;
    if (booAbierto()) {
        file_.release();
    } else {
        // Somebody else may have taken the code of a closed file meanwhile: then it is theirs.
        core::Steps::silent().run([this] {
            core::FileLock closed;
            closed.take(file_.path());
        });
    }
    strFileName_.clear();
    return true;
}

} // namespace general
