#include "platform/windows/clsManejadorControles.h"

#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <QCoreApplication>

namespace windows {

core::IniFile clsManejadorControles::file() const
{
    return strFicheroConfiguracion().isEmpty()
               ? core::settingsIni(QCoreApplication::applicationName() + ".INI")
               : core::IniFile(strFicheroConfiguracion());
}

void clsManejadorControles::AsignarControlConMemoria(const Control &control,
                                                     const QString &p_strSeccion,
                                                     const QString &p_strVariable,
                                                     const QString &p_strVDefecto)
{
    remembered_.push_back({control.name(), control.index(), core::trimmed(p_strSeccion),
                           core::trimmed(p_strVariable), p_strVDefecto});
}

void clsManejadorControles::CargarControlesConMemoria(Form &form) const
{
    core::Steps("Cargar Controles con Memoria").run([&] {
        const core::IniContent content = file().read();
        for (const Remembered &control : remembered_)
            form.control(control.name, control.index)
                .value(content.value(control.section, control.key).value_or(control.otherwise));
    });
}

void clsManejadorControles::GuardarControlesConMemoria(Form &form) const
{
    core::Steps("Guardar Controles con Memoria").run([&] {
        file().mustChange([&](core::IniContent &content) {
            for (const Remembered &control : remembered_)
                content.set(control.section, control.key,
                            form.control(control.name, control.index).value());
        });
    });
}

} // namespace windows
