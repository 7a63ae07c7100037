#include "dialogs/clsFormProgreso.h"

namespace dialogs {

void clsFormProgreso::Show()
{
    if (!progress_)
        progress_.emplace();
    Refrescar();
}

void clsFormProgreso::Refrescar()
{
    if (!progress_)
        return;
    progress_->title(strTitulo());
    progress_->message(strMensaje());
    progress_->value(intProgreso());
}

void clsFormProgreso::obsUpdate(const core::Value &p_varDatos)
{
    if (p_varDatos.isEmpty())
        return;
    const int value = p_varDatos.toInt();
    if (value < 0 || value > 100)
        throw core::Error(core::Error::InvalidCall);
    intProgreso(value);
    Refrescar();
}

} // namespace dialogs
