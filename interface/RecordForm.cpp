#include "interface/RecordForm.h"

#include "general/clsValFecha.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/windows/pointer.h"
#include "services/clsDefRegistro.h"
#include "services/clsServApp.h"

namespace interface {

using core::inLanguage;
using services::clsDefPantaItem;
using services::clsRegistro;
using windows::By;

bool descartar(const QString &strTitulo)
{
    return core::notices().show(
               {strTitulo,
                inLanguage("No ha aceptado lo que ha escrito en esta ventana, y se "
                           "perderá.\r\n\r\n¿Desea cerrarla?",
                           "Ez duzu onartu leiho honetan idatzi duzuna, eta galdu egingo "
                           "da.\r\n\r\nItxi nahi duzu?"),
                core::Icon::Question, core::Buttons::YesNo, core::Answer::No}) == core::Answer::Yes;
}

RecordForm::RecordForm(services::clsServApp &objServApp, clsAgenteInterface &objAgenteInterface,
                       const QString &strPantalla, Kind kind)
    : Form(strPantalla, kind), objServApp_(objServApp), objAgenteInterface_(objAgenteInterface)
{
}

void RecordForm::AgregarRegistro(const std::shared_ptr<clsRegistro> &registro,
                                 const QString &strClave)
{
    const QString name = strClave.isEmpty() ? registro->objDefinicion()->strNombre() : strClave;
    core::Steps("Agregar Registro: " + name).run([&] { colRegistros_.add(registro, name); });
}

const clsDefPantaItem &RecordForm::item(const QString &strOrigenDato,
                                        const QString &strAsociado) const
{
    const clsDefPantaItem *item = defPantalla_->objDefItemByOrigenDato(strOrigenDato, strAsociado);
    if (!item)
        throw core::Error::keyNotFound(strOrigenDato);
    return *item;
}

edText &RecordForm::campo(const QString &strOrigenDato, const QString &strAsociado) const
{
    return control<edText>(item(strOrigenDato, strAsociado));
}

windows::Control &RecordForm::controlDe(const QString &strOrigenDato,
                                        const QString &strAsociado) const
{
    return control(item(strOrigenDato, strAsociado));
}

windows::Control &RecordForm::etiqueta(const QString &strOrigenDato,
                                       const QString &strAsociado) const
{
    const clsDefPantaItem &found = item(strOrigenDato, strAsociado);
    return control(found.strControlEtiqueta, found.intIndexEtiqueta);
}

// A window that fails to load can still be cancelled.
void RecordForm::load()
{
    const windows::WaitPointer waiting;
    core::Steps steps("Form Load: " + strPantalla());
    steps.run([&] {
        defPantalla_ = objServApp_.objGetDefPantalla(strPantalla());
        if (kind() == Kind::Inner) {
            auto &title = header().add<windows::Label>("lblTitulo");
            title.look(windows::Label::Look::Title);
            title.caption(defPantalla_->strTitulo);
        }
        layOut(area(), *defPantalla_, totals());
    });
    steps.run([&] {
        auto &description = footer().add<windows::Label>("ssDescripcion", 0, {.grow = true});
        description.look(windows::Label::Look::Italic);
        description.width(70); // the least room that a small window leaves it
        addCommands();
    });
    objAgenteInterface_.ItfConfigurarPantalla(*this, *defPantalla_);
    steps.run([&] { markObligatory(); });
    steps.run([&] { connectControls(); });
    core::Steps("INICIALIZAR_PANTALLAS").run([&] { configured(); });
    Calcular();
    Mem_Pan();
}

void RecordForm::addCommands()
{
    addButton("cmd", 0, inLanguage("&Aceptar", "&Onartu"), [this] { accept(); });
    addButton("cmd", 1, inLanguage("&Cancelar", "&Utzi"), [this] { close(windows::espCancelado); });
}

void RecordForm::closeAsked()
{
    if (mayEnd())
        close(stateAtEnd());
}

// A window that accepts what it holds loses nothing. The field in which the user is counts as soon
// as he has typed there.
bool RecordForm::mayEnd()
{
    const auto *campo = dynamic_cast<const edText *>(focused());
    const bool booEscrito = booCambiada_ || (campo && campo->booChanged());
    return !booEscrito || stateAtEnd() == windows::espAceptado || descartar(caption());
}

windows::Button &RecordForm::addButton(const QString &nombre, int index, const QString &texto,
                                       std::function<void()> hacer)
{
    auto &button = footer().add<windows::Button>(nombre, index);
    button.caption(texto);
    button.onClick = std::move(hacer);
    return button;
}

void RecordForm::markObligatory()
{
    for (const clsDefPantaItem &item : *defPantalla_) {
        if (!item.booEsTextBox() || item.booDeSalida || item.strControlEtiqueta.isEmpty() ||
            item.strAsociado.isEmpty())
            continue;
        const auto registro = objServApp_.objGetDefRegistro(item.strAsociado);
        const auto *dato = registro ? registro->objDefItem(item.strOrigenDato) : nullptr;
        if (dato && dato->booObligatorio)
            control<windows::Label>(item.strControlEtiqueta, item.intIndexEtiqueta)
                .obligatory(true);
    }
}

void RecordForm::connectControls()
{
    for (const clsDefPantaItem &item : *defPantalla_) {
        const auto chosen = [this, &item](By by) {
            if (by == By::User)
                choose(item);
        };
        if (item.booEsTextBox()) {
            auto &campo = control<edText>(item);
            campo.onValidate = [this, &item] { leave(item); };
            campo.onClickButton = [this, &item] { pick(item); };
        } else if (item.booEsCheckBox()) {
            control<windows::CheckBox>(item).onClick = chosen;
        } else if (item.booEsOptionButton()) {
            control<windows::OptionButton>(item).onClick = chosen;
        } else if (item.booEsComboBox()) {
            control<windows::ComboBox>(item).onChange = chosen;
        } else if (item.booEsBoton()) {
            control<windows::Button>(item).onClick = [this, &item] {
                if (item.strPantalla.isEmpty()) // else it opens a page of its own
                    booCambiada_ = true;
                pressed(item);
            };
        }
    }
}

void RecordForm::Mem_Pan()
{
    core::Steps steps("MEM_PAN:" + strPantalla());
    steps.run([&] {
        objAgenteInterface_.ItfDatosDeMemoriaAPantalla(*this, *defPantalla_, {}, false,
                                                       regDeclaracion().get(), &colRegistros_);
    });
    steps.run([&] { shown(); });
}

bool RecordForm::Pan_Mem()
{
    const bool stored = Guardar();
    Mem_Pan();
    return stored;
}

bool RecordForm::Guardar()
{
    if (!defPantalla_) // never shown
        return true;
    core::Steps steps("PAN_MEM");
    const bool met = steps.met([&] {
        return objAgenteInterface_.ItfDatosDePantallaAMemoria(*this, *defPantalla_, {},
                                                              &colRegistros_);
    });
    steps.run([&] { stored(); });
    Calcular();
    return met && steps.ok();
}

void RecordForm::leave(const clsDefPantaItem &item)
{
    const bool changed = control<edText>(item).booChanged();
    if (changed) {
        booCambiada_ = true;
        Pan_Mem();
    }
    left(item, changed);
}

// What was chosen counts at once, and gives way to what the user types then.
void RecordForm::pick(const clsDefPantaItem &item)
{
    auto &campo = control<edText>(item);
    const QString antes = campo.text();
    objAgenteInterface_.ItfListarValores(*this, *defPantalla_, item.strControl, item.intIndex,
                                         objServApp_, !picksCode(item));
    if (campo.text() == antes)
        return;
    leave(item);
    campo.selectAll();
}

void RecordForm::choose(const clsDefPantaItem &item)
{
    booCambiada_ = true;
    core::Steps(caption()).run([&] { changed(item); });
    Pan_Mem();
}

void RecordForm::accept()
{
    core::Steps steps("CMD_CLICK");
    if (steps.met([&] { return Pan_Mem() && completa() && accepted(); }))
        close(windows::espAceptado);
}

// A number that lost its last digits looks like any other. Who was told and accepts again wants it
// so. A name may be cut: it shows.
bool RecordForm::completa()
{
    for (const clsDefPantaItem &item : *defPantalla_) {
        if (!item.booEsTextBox() || !item.objTipoDato || item.objTipoDato->strClave() == u"TEXTO")
            continue;
        auto &campo = control<edText>(item);
        const auto *panel = findControl("fraPanel", item.intPanel);
        if (!campo.booIncompleto() || !campo.enabled() || (panel && !panel->visible()))
            continue;
        campo.booIncompleto(false);
        const QString ayuda =
            item.objTipoDato->booFecha()
                ? general::strComoSeEscribe(general::tipffDDMMAAAA,
                                            core::language() == core::Language::Basque)
                : inLanguage("Compruebe cómo ha quedado.", "Egiaztatu nola geratu den.");
        core::notices().inform(
            caption(), inLanguage("No se ha podido tomar todo lo que ha escrito en este dato: %1",
                                  "Ezin izan da hartu datu honetan idatzi duzun guztia: %1")
                               .arg(campo.strDescripcion()) +
                           "\r\n\r\n" + ayuda);
        campo.focus();
        return false;
    }
    return true;
}

} // namespace interface
