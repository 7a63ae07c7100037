#pragma once

#include "general/iObservable.h"
#include "platform/core/property.h"
#include "platform/windows/progress.h"

#include <optional>

namespace dialogs {

// A progress window that can observe the work itself.
class clsFormProgreso : public general::iObserver {
public:
    core::Property<QString> strMensaje;
    core::Property<QString> strTitulo;
    core::Property<int> intProgreso; // 0 to 100

    void Show();
    void Refrescar();

    // A number is the new progress; without a value nothing changes.
    void obsUpdate(const core::Value &p_varDatos = {}) override;

private:
    std::optional<windows::Progress> progress_;
};

} // namespace dialogs
