#pragma once

#include "platform/core/inifile.h"
#include "platform/core/property.h"
#include "platform/windows/form.h"

namespace windows {

// Looks after the controls of a window: some keep their values in an INI file between runs, and all
// are disabled together while a long piece of work lasts.
class clsManejadorControles {
public:
    // Empty: the settings file of the running program.
    core::Property<QString> strFicheroConfiguracion;

    void AsignarControlConMemoria(const Control &control, const QString &p_strSeccion,
                                  const QString &p_strVariable, const QString &p_strVDefecto);
    // A control that the window lacks is told, and ends the call.
    void CargarControlesConMemoria(Form &form) const;
    void GuardarControlesConMemoria(Form &form) const;

    void GuardarEstadoControles(Form &form) { states_.emplace(form); }
    void DeshabilitarControles(Form &form) { EnabledStates(form).disableAll(); }
    void RecuperarEstadoControles(Form &)
    {
        if (states_)
            states_->restore();
    }

private:
    struct Remembered {
        QString name;
        int index;
        QString section;
        QString key;
        QString otherwise;
    };

    core::IniFile file() const;

    std::vector<Remembered> remembered_;
    std::optional<EnabledStates> states_;
};

} // namespace windows
