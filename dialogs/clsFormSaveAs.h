#pragma once

#include "platform/core/property.h"
#include "platform/windows/files.h"

namespace dialogs {

// Asks for a place and copies a file there.
class clsFormSaveAs {
public:
    bool booGuardado() const { return saved_; }
    core::Property<QString> strTitulo;
    core::Property<QString> strArchivoOrigen;
    core::Property<QString> strArchivoDestino; // the name that is proposed, then the one chosen
    core::Property<QString> strDirInicial;

    // The first type is the one preselected.
    void AddTipo(const QString &p_strExt, const QString &p_strDescripcion);

    // An existing file is replaced only if the user agrees. booGuardado tells how it ended.
    void Show();

private:
    std::vector<windows::FileKind> kinds_;
    bool saved_ = false;
};

} // namespace dialogs
