#include "dialogs/clsFormSaveAs.h"

#include "platform/core/files.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

namespace dialogs {

void clsFormSaveAs::AddTipo(const QString &p_strExt, const QString &p_strDescripcion)
{
    kinds_.push_back({p_strDescripcion, p_strExt});
}

void clsFormSaveAs::Show()
{
    if (core::blank(strArchivoOrigen())) {
        saved_ = false;
        return;
    }
    core::Steps steps = core::Steps::silent();
    steps.run([&] {
        const auto path = windows::fileDialogs().save(
            {strTitulo(), strDirInicial(), strArchivoDestino(), kinds_});
        if (!path)
            return;
        strArchivoDestino(*path);
        core::copyFile(strArchivoOrigen(), *path);
        saved_ = true;
    });
    saved_ = saved_ && steps.ok();
}

} // namespace dialogs
