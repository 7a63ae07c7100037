#pragma once

#include "platform/windows/form.h"

namespace dialogs {

// "EUS" is Basque, anything else Spanish.
inline bool isBasque(const QString &idioma)
{
    return idioma == "EUS";
}

// "Aceptar" at the end of a window, in the language of that window. It closes it.
inline windows::Button &acceptButton(windows::Form &form, const QString &idioma)
{
    form.footer().space();
    auto &button = form.footer().add<windows::Button>("cmdAceptar");
    button.caption(isBasque(idioma) ? "&Onartu" : "&Aceptar");
    button.answersEnter();
    button.answersEscape();
    button.onClick = [&form] { form.close(windows::espAceptado); };
    return button;
}

} // namespace dialogs
