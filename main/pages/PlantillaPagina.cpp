#include "main/pages/PlantillaPagina.h"

#include "main/pages/frmCAR_NIF.h"
#include "main/pages/layout.h"
#include "main/pages/table.h"
#include "models/pagemodels.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/windows/pointer.h"
#include "services/clsDefRegistro.h"

namespace pages {

using core::inLanguage;
using services::clsDefPantaItem;
using services::clsRegistro;
using windows::By;

PlantillaPagina::PlantillaPagina(Program &program, const QString &strPantalla, Kind kind)
    : Form(strPantalla, kind), program_(program), modelo_(models::modelo(strPantalla))
{
    const MakeHook hook = pageRow(strPantalla).hook;
    hook_ = hook ? hook() : std::make_unique<Hook>();
}

PlantillaPagina::~PlantillaPagina() = default;

void PlantillaPagina::AgregarRegistro(const std::shared_ptr<clsRegistro> &registro,
                                      const QString &strClave)
{
    const QString name = strClave.isEmpty() ? registro->objDefinicion()->strNombre() : strClave;
    core::Steps("Agregar Registro: " + name).run([&] { colRegistros_.add(registro, name); });
}

clsRegistro &PlantillaPagina::registro(const QString &nombre) const
{
    const auto *own = colRegistros_.find(nombre);
    return own ? **own : *program_.objControlMain().Decla()->objRegistro(nombre);
}

const clsDefPantaItem &PlantillaPagina::item(const QString &strOrigenDato,
                                             const QString &strAsociado) const
{
    const clsDefPantaItem *item = defPantalla_->objDefItemByOrigenDato(strOrigenDato, strAsociado);
    if (!item)
        throw core::Error::keyNotFound(strOrigenDato);
    return *item;
}

interface::edText &PlantillaPagina::campo(const QString &strOrigenDato,
                                          const QString &strAsociado) const
{
    return control<interface::edText>(item(strOrigenDato, strAsociado));
}

windows::Control &PlantillaPagina::controlDe(const QString &strOrigenDato,
                                             const QString &strAsociado) const
{
    return control(item(strOrigenDato, strAsociado));
}

windows::Control &PlantillaPagina::etiqueta(const QString &strOrigenDato,
                                            const QString &strAsociado) const
{
    const clsDefPantaItem &found = item(strOrigenDato, strAsociado);
    return control(found.strControlEtiqueta, found.intIndexEtiqueta);
}

// A page that fails to load can still be cancelled.
void PlantillaPagina::load()
{
    const windows::WaitPointer waiting;
    core::Steps steps("Form Load: " + strPantalla());
    steps.run([&] {
        defPantalla_ = program_.objServApp().objGetDefPantalla(strPantalla());
        if (kind() == Kind::Inner) {
            auto &title = header().add<windows::Label>("lblTitulo");
            title.look(windows::Label::Look::Title);
            title.caption(defPantalla_->strTitulo);
        }
        layOut(area(), *defPantalla_,
               modelo_ ? modelo_->referencias(strPantalla()).totals : Totals());
    });
    steps.run([&] {
        auto &description = footer().add<windows::Label>("ssDescripcion", 0, {.grow = true});
        description.look(windows::Label::Look::Italic);
        description.width(70); // the least room that a small window leaves it
        addCommands();
    });
    program_.objAgenteInterface().ItfConfigurarPantalla(*this, *defPantalla_);
    steps.run([&] { markObligatory(); });
    steps.run([&] { connectControls(); });
    core::Steps("INICIALIZAR_PANTALLAS").run([&] { hook_->configured(*this); });
    Calcular();
    Mem_Pan();
}

void PlantillaPagina::addCommands()
{
    addButton("cmd", 0, inLanguage("&Aceptar", "&Onartu"), [this] { accept(); });
    addButton("cmd", 1, inLanguage("&Cancelar", "&Utzi"), [this] {
        close(windows::espCancelado);
    }).answersEscape();
}

windows::Button &PlantillaPagina::addButton(const QString &nombre, int index, const QString &texto,
                                            std::function<void()> hacer)
{
    auto &button = footer().add<windows::Button>(nombre, index);
    button.caption(texto);
    button.onClick = std::move(hacer);
    return button;
}

void PlantillaPagina::markObligatory()
{
    for (const clsDefPantaItem &item : *defPantalla_) {
        if (!item.booEsTextBox() || item.booDeSalida || item.strControlEtiqueta.isEmpty() ||
            item.strAsociado.isEmpty())
            continue;
        const auto registro = program_.objServApp().objGetDefRegistro(item.strAsociado);
        const auto *dato = registro ? registro->objDefItem(item.strOrigenDato) : nullptr;
        if (dato && dato->booObligatorio)
            control<windows::Label>(item.strControlEtiqueta, item.intIndexEtiqueta)
                .obligatory(true);
    }
}

void PlantillaPagina::connectControls()
{
    for (const clsDefPantaItem &item : *defPantalla_) {
        const auto chosen = [this, &item](By by) {
            if (by == By::User)
                choose(item);
        };
        if (item.booEsTextBox()) {
            auto &campo = control<interface::edText>(item);
            campo.onValidate = [this, &item] { leave(item); };
            campo.onClickButton = [this, &item] { pick(item); };
        } else if (item.booEsCheckBox()) {
            control<windows::CheckBox>(item).onClick = chosen;
        } else if (item.booEsOptionButton()) {
            control<windows::OptionButton>(item).onClick = chosen;
        } else if (item.booEsComboBox()) {
            control<windows::ComboBox>(item).onChange = chosen;
        } else if (item.booEsBoton()) {
            control<windows::Button>(item).onClick = [this, &item] { press(item); };
        }
    }
}

void PlantillaPagina::Calcular()
{
    if (!modelo_)
        return;
    core::Steps("Calcular").run([&] {
        auto context = contexto();
        modelo_->booCalcular(context);
        intMensaje_ = context.intMensaje;
    });
}

void PlantillaPagina::Mem_Pan()
{
    core::Steps steps("MEM_PAN:" + strPantalla());
    steps.run([&] {
        program_.objAgenteInterface().ItfDatosDeMemoriaAPantalla(
            *this, *defPantalla_, {}, false,
            program_.objControlMain().Decla()->regDeclaracion().get(), &colRegistros_);
    });
    steps.run([&] { hook_->shown(*this); });
}

bool PlantillaPagina::Pan_Mem()
{
    const bool stored = Guardar();
    Mem_Pan();
    return stored;
}

bool PlantillaPagina::Guardar()
{
    if (!defPantalla_) // never shown
        return true;
    core::Steps steps("PAN_MEM");
    const bool stored = steps.met([&] {
        return program_.objAgenteInterface().ItfDatosDePantallaAMemoria(*this, *defPantalla_, {},
                                                                        &colRegistros_);
    });
    steps.run([&] { hook_->stored(*this); });
    Calcular();
    return stored && steps.ok();
}

void PlantillaPagina::leave(const clsDefPantaItem &item)
{
    if (control<interface::edText>(item).booChanged()) {
        Pan_Mem();
        ImportarDatosPorNif(item);
    }
    hook_->left(*this, item);
}

// Offers what the return knows already of the person or company whose number was typed.
void PlantillaPagina::ImportarDatosPorNif(const clsDefPantaItem &item)
{
    core::Steps("").run([&] {
        const auto declaracion = program_.objControlMain().Decla();
        const auto &tabla = declaracion->lrgTablaImportacion();
        if (!tabla)
            return;
        const auto suya = [&](const auto &fila) {
            return core::sameText(fila->strValor("NOMBRECURSOR"), item.strAsociado);
        };
        const auto destino = std::find_if(tabla->begin(), tabla->end(), suya);
        // A record with several persons only gives them.
        if (std::count_if(tabla->begin(), tabla->end(), suya) != 1 ||
            !core::sameText((*destino)->strValor("NIF"), item.strOrigenDato))
            return;
        const QString nif = registro(item.strAsociado).strValor(item.strOrigenDato);
        const int fila =
            core::blank(nif) ? 0 : declaracion->lrgDatosImportacion()->intBuscar("NIF", nif);
        if (fila == 0)
            return;
        const QString pregunta = program_.objServApp().strMensaje("IMPORTAR", "11");
        if (core::notices().show({caption(), pregunta + ' ' + nif + " ?", core::Icon::Question,
                                  core::Buttons::YesNo, core::Answer::Yes}) != core::Answer::Yes)
            return;
        program_.objControlMain().VolcadoDatosImportacion(colRegistros_, item.strAsociado, fila);
        Mem_Pan();
    });
}

// What was chosen counts at once.
void PlantillaPagina::pick(const clsDefPantaItem &item)
{
    const auto &campo = control<interface::edText>(item);
    const QString antes = campo.text();
    program_.objAgenteInterface().ItfListarValores(*this, *defPantalla_, item.strControl,
                                                   item.intIndex, program_.objServApp(),
                                                   !hook_->picksCode(item));
    if (campo.text() != antes)
        leave(item);
}

void PlantillaPagina::choose(const clsDefPantaItem &item)
{
    core::Steps(caption()).run([&] { hook_->changed(*this, item); });
    Pan_Mem();
}

void PlantillaPagina::press(const clsDefPantaItem &item)
{
    core::Steps steps("Pantalla Click");
    const bool ayuda = item.strPantalla == u"CAR_NIF";
    if (ayuda || item.strPantalla.isEmpty()) {
        steps.run([&] { ayuda ? MostrarCaracterControl(item) : hook_->pressed(*this, item); });
        Pan_Mem();
        return;
    }
    // What is on the screen goes into the records first: the page that opens may change them.
    Pan_Mem();
    steps.run([&] { open(item); });
    Calcular();
    Mem_Pan();
}

// The argument of a button is one of the page's records, for the other page to work on, or a kind
// of deduction, for its window to work on all of them.
void PlantillaPagina::open(const clsDefPantaItem &item)
{
    Accion accion{item.strPantalla};
    models::Registros handedOver;
    if (const auto *own = colRegistros_.find(item.strArgumento)) {
        handedOver.add(*own, item.strArgumento);
        accion.colRegistros = &handedOver;
    } else if (!item.strArgumento.isEmpty()) {
        const QStringList clase = item.strArgumento.split(u' ');
        accion.TipoAccion = accDeducciones;
        accion.strDeduccion = clase.front();
        accion.booDiferimiento = clase.size() > 1;
        accion.colRegistros = &colRegistros_;
    }
    program_.Ejecutar(accion);
}

// The user goes on in the field beside the button.
void PlantillaPagina::MostrarCaracterControl(const clsDefPantaItem &item)
{
    frmCAR_NIF dialogo(program_);
    dialogo.show();
    dialogo.wait();
    for (const clsDefPantaItem &otro : *defPantalla_)
        if (otro.booEsTextBox() && otro.intLinea == item.intLinea &&
            otro.intColumna == item.intColumna)
            return control(otro).focus();
}

void PlantillaPagina::accept()
{
    core::Steps steps("CMD_CLICK");
    if (!steps.met([&] { return Pan_Mem() && Validar() && hook_->accepted(*this); }))
        return;
    steps.run([&] { informar(); });
    close(windows::espAceptado);
}

void PlantillaPagina::informar() const
{
    if (intMensaje_ != 0)
        core::notices().inform(caption(), program_.objServApp().strMensaje(
                                              strPantalla(), QString::number(intMensaje_)));
}

bool PlantillaPagina::Validar()
{
    core::Steps steps("Validar");
    steps.run([&] {
        models::clsValidacionInforme informe;
        auto context = contexto(&informe);
        if (!modelo_ || modelo_->booValidar(context))
            return;
        steps.fail();
        MostrarMensajeValidacion(program_, *this, *defPantalla_, informe);
    });
    return steps.ok();
}

models::PageContext PlantillaPagina::contexto(models::clsValidacionInforme *informe) const
{
    return {*program_.objControlMain().Decla(), strPantalla(), colRegistros_, informe};
}

void MostrarMensajeValidacion(Program &program, windows::Form &form,
                              const services::clsDefPantalla &defPantalla,
                              const models::clsValidacionInforme &informe, QString strTitulo)
{
    core::Steps steps("Mostrar Mensaje Validación");
    steps.run([&] {
        if (informe.intCount() == 0)
            return;
        const models::clsValidacionNota &nota = informe.Item(1);
        const QString text = program.objServApp().strMensaje(nota.strBloque, nota.strCodigo, {},
                                                             "MENSAJES_VALIDACION");
        core::notices().inform(strTitulo.isEmpty() ? form.caption() : strTitulo,
                               text + ' ' + core::trimmed(nota.strTag));
        if (!nota.strCampo.isEmpty())
            program.objAgenteInterface().ItfSetFocusOrigenDato(form, defPantalla, nota.strCampo,
                                                               nota.strEntidad);
    });
}

} // namespace pages
