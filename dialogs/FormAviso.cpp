/*
 * Builds a message dialog from a list of control descriptions and tells whether the user accepted
 * it. The constructor makes the controls with their own captions, lets the given messages replace
 * them, and then hides those left without text. Showing the dialog waits for one of its buttons to
 * close it.
 */
#include "dialogs/FormAviso.h"

#include "dialogs/KVG_FORMS.h"

namespace dialogs {

using windows::Label;
using windows::Panel;

FormAviso::FormAviso(const QString &name, const QString &title, std::vector<Control> controls,
                     const core::Collection<QString> &messages)
    : Form(name, Form::Kind::Dialog)
{
    caption(title);
    area().card();
    area().margin(12);
    Panel &rows = area().column({.grow = true});
    Panel &items = area().grid();
    Panel &buttons = footer();
    buttons.space();
    for (const Control &control : controls)
        make(control, control.kind == Item ? items : rows, buttons);
    // Needs the tags that make() has set. The hiding below must follow it, since a message can
    // change whether a caption is empty.
    KVG_FORMS::CargarMensajes(*this, messages);
    if (const QString *text = messages.find("K_1"))
        caption(*text);
    for (windows::Control *control : this->controls())
        control->visible(!control->caption().isEmpty());
}

void FormAviso::make(const Control &control, Panel &items, Panel &buttons)
{
    windows::Control *made = nullptr;
    // The index gives the cell of an item: 3 stands in row 3 of column 0, and 12 in row 2 of
    // column 1.
    if (control.kind == Text || control.kind == Bold || control.kind == Item) {
        // Items stand in two columns, the first nine at the left.
        const windows::Cell cell = {.row = control.index % 10, .column = control.index / 10};
        auto &label =
            items.add<Label>(control.kind == Item ? "lblItem" : "Lbl", control.index, cell);
        label.width(control.kind == Item ? 40 : 70);
        if (control.kind == Bold)
            label.look(Label::Look::Bold);
        made = &label;
    } else if (control.kind == Tick) {
        made = &items.add<windows::CheckBox>("Chck", control.index);
    } else if (control.kind == Option) {
        made = &items.add<windows::OptionButton>("Opt", control.index);
    } else {
        auto &button = buttons.add<windows::Button>("Cmd", control.index);
        if (control.kind == Accept) {
            button.answersEnter();
            // An unset accepting lets the dialog close at once; one that returns false keeps it
            // open.
            button.onClick = [this] {
                if (!accepting || accepting())
                    close(windows::espAceptado);
            };
        } else {
            button.answersEscape();
            button.onClick = [this] { close(windows::espCancelado); };
        }
        made = &button;
    }
    made->caption(QString::fromUtf8(control.caption));
    made->tag("MSG" + QString::number(control.message));
}

bool FormAviso::show()
{
    // The class name is needed, as a plain show() would call this method again without end.
    Form::show();
    return wait() == windows::espAceptado;
}

} // namespace dialogs
