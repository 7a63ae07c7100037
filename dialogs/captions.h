#pragma once

#include "platform/windows/form.h"

namespace dialogs {

// "EUS" is Basque, anything else Spanish.
inline bool isBasque(const QString &idioma)
{
    return idioma == "EUS";
}

// "Aceptar" at the end of a window, in the language of that window. It closes it.
inline windows::Button &acceptButton(windows::Panel &panel, const QString &idioma)
{
    windows::Panel &row = panel.row();
    row.space();
    auto &button = row.add<windows::Button>("cmdAceptar");
    button.caption(isBasque(idioma) ? "&Onartu" : "&Aceptar");
    button.answersEnter();
    button.answersEscape();
    button.onClick = [&form = panel.form()] { form.close(windows::espAceptado); };
    return button;
}

} // namespace dialogs
