#include "dialogs/KVG_FORMS.h"

namespace dialogs {

void KVG_FORMS::CargarMensajes(windows::Form &p_frm, const core::Collection<QString> &colMensajes)
{
    for (windows::Control *control : p_frm.controls()) {
        const auto at = control->tag().indexOf("MSG", 0, Qt::CaseInsensitive);
        if (at < 0)
            continue;
        bool number = false;
        const int code = core::trimmed(control->tag().mid(at + 3)).toInt(&number);
        const QString *text = colMensajes.find("K_" + QString::number(code));
        if (number && text)
            control->caption(*text);
    }
}

} // namespace dialogs
