#include "dialogs/clsFormAtencion.h"

#include "dialogs/captions.h"
#include "platform/core/text.h"
#include "platform/windows/files.h"

namespace dialogs {

using windows::Label;

clsFormAtencion::clsFormAtencion() : Form("FormAtencion", Kind::Dialog) {}

void clsFormAtencion::Show()
{
    show();
    wait();
}

void clsFormAtencion::load()
{
    caption(strCaptionForm());
    area().card();
    area().margin(10);
    text("lblConsulta", strConsulta());
    if (!core::blank(strVigencia()))
        text("lblVigencia", strVigencia());
    service("lblIMP", strImpuesto(), strIMPHorario(), strIMPTelefono(), impEmail_);
    service("lblFUN", strFuncionamiento(), strFUNHorario(), strFUNTelefono(), funEmail_);
    const bool calls = !core::blank(strIMPTelefono() + strFUNTelefono());
    if (calls || !core::blank(web_[1]))
        area().line();
    link("lblWeb", web_, "http://");
    if (calls)
        text("lblCosto", strCosto(), Label::Look::Italic);
    acceptButton(*this, strIdioma());
}

// One that nobody can reach is none.
void clsFormAtencion::service(const QString &name, const QString &heading, const QString &hours,
                              const QString &telephone, const Link &email)
{
    if (core::blank(telephone + email[1]))
        return;
    area().line();
    text(name, heading, Label::Look::Bold);
    text(name + "Horario", hours);
    if (!core::blank(telephone))
        text(name + "Telefono", telephone);
    link(name + "Email", email, "mailto:");
}

void clsFormAtencion::text(const QString &name, const QString &text, Label::Look look)
{
    auto &label = area().add<Label>(name);
    label.caption(text);
    label.look(look);
    label.width(80);
}

void clsFormAtencion::link(const QString &name, const Link &texts, const QString &scheme)
{
    windows::Panel &row = area().row();
    for (int index = 0; index < 3; ++index) {
        const QString &text = texts[static_cast<std::size_t>(index)];
        if (text.isEmpty())
            continue;
        auto &label = row.add<Label>(name, index);
        label.caption(text);
        if (index == 1)
            label.onClick([=] { windows::openAssociated(scheme + text); });
    }
}

} // namespace dialogs
