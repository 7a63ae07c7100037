#pragma once

#include "platform/core/collection.h"
#include "platform/windows/form.h"

namespace dialogs::KVG_FORMS {

// Captions by number: a control with the tag "MSG12" gets the text with the key "K_12". Other
// controls, and those whose text is missing, keep theirs.
void CargarMensajes(windows::Form &p_frm, const core::Collection<QString> &colMensajes);

} // namespace dialogs::KVG_FORMS
