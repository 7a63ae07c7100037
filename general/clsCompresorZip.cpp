#include "general/clsCompresorZip.h"

#include "platform/core/archive.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

namespace general {

bool clsCompresorZip::booComprimir(const QString &strFile)
{
    QStringList files;
    for (const QString &file : colFiles())
        if (!core::blank(file))
            files.append(core::trimmed(file));
    colFiles({});
    core::Steps steps = core::Steps::silent();
    steps.run([&] { core::packFiles(strFile, files, strPassword()); });
    strError_ = steps.ok() ? QString() : steps.error()->description();
    return steps.ok();
}

bool clsCompresorZip::booDescomprimir(const QString &strFileZip, const QString &strCarpetaDestino)
{
    colFiles({});
    strCarpetaExtraccion_.clear();
    return core::Steps::silent().run([&] {
        const core::Archive archive(strFileZip, strPassword());
        for (const QString &name : archive.names())
            if (name.isEmpty() || name == "." || name == ".." || core::fileName(name) != name)
                throw core::Error(core::Error::InvalidCall);
        for (int i = 0; i < archive.names().size(); ++i)
            archive.extract(i, core::joinPath(strCarpetaDestino, archive.names()[i]));
        colFiles(archive.names());
        strCarpetaExtraccion_ = strCarpetaDestino;
    });
}

QString clsCompresorZip::strArchivo(int lngNumArchivo) const
{
    if (strCarpetaExtraccion_.isEmpty() || lngNumArchivo < 1 || lngNumArchivo > colFiles().size())
        return {};
    return core::joinPath(strCarpetaExtraccion_, colFiles()[lngNumArchivo - 1]);
}

} // namespace general
