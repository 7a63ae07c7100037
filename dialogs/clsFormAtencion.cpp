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
    area().line();
    text("lblIMP", strImpuesto(), Label::Look::Bold);
    text("lblIMPHorario", strIMPHorario());
    text("lblIMPTelefono", strIMPTelefono());
    link("lblIMPEmail", impEmail_, "mailto:");
    area().line();
    text("lblFUN", strFuncionamiento(), Label::Look::Bold);
    text("lblFUNHorario", strFUNHorario());
    text("lblFUNTelefono", strFUNTelefono());
    link("lblFUNEmail", funEmail_, "mailto:");
    area().line();
    link("lblWeb", web_, "http://");
    text("lblCosto", strCosto(), Label::Look::Italic);
    acceptButton(*this, strIdioma());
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
