#include "main/pages/PlantillaPagina.h"

#include "main/pages/frmCAR_NIF.h"
#include "main/pages/places.h"
#include "main/pages/table.h"
#include "models/pagemodels.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"

namespace pages {

using services::clsDefPantaItem;
using services::clsDefPantalla;
using services::clsRegistro;

namespace {

// Where a fault is mended. What is typed nowhere leads to the page that shows it.
class Busqueda {
public:
    Busqueda(Program &program, const models::clsValidacionNota &nota, bool calculado)
        : program_(program), nota_(nota), calculado_(calculado)
    {
    }

    // A field of the window, or the button that leads there, maybe through further pages; or none.
    const clsDefPantaItem *lugar(const clsDefPantalla &pantalla)
    {
        if (const auto *campo = this->campo(pantalla))
            return campo;
        vistas_.append(pantalla.strNombre);
        for (const clsDefPantaItem &item : pantalla)
            if (item.booEsBoton() && llevaAlli(item))
                return &item;
        return nullptr;
    }

private:
    const clsDefPantaItem *campo(const clsDefPantalla &pantalla) const
    {
        for (const clsDefPantaItem &item : pantalla)
            if (item.booDeSalida == calculado_ &&
                core::sameText(item.strAsociado, nota_.strEntidad) &&
                (nota_.strCampo.isEmpty() || core::sameText(item.strOrigenDato, nota_.strCampo)))
                return &item;
        return nullptr;
    }

    bool llevaAlli(const clsDefPantaItem &boton)
    {
        if (boton.strPantalla == u"DEDUCCIONES")
            return esDeLaClase(boton.strArgumento.split(u' '));
        return !boton.strPantalla.isEmpty() && !vistas_.contains(boton.strPantalla) &&
               lugar(*program_.objServApp().objGetDefPantalla(boton.strPantalla));
    }

    // One window is for all kinds of deductions.
    bool esDeLaClase(const QStringList &clase) const
    {
        const auto &catalogo = program_.objControlMain().Decla()->controlDeducciones();
        const bool diferimiento = clase.size() > 1;
        return core::sameText(nota_.strEntidad,
                              catalogo.strDeduccion_ObjMAESTRO(clase.front(), diferimiento)) ||
               core::sameText(nota_.strEntidad,
                              catalogo.strDeduccion_ObjDATOS(clase.front(), diferimiento));
    }

    Program &program_;
    const models::clsValidacionNota &nota_;
    bool calculado_;
    QStringList vistas_{"NUEVO", "MODIFICAR", "BORRAR", "CAR_NIF"};
};

// Of two panels that have the same button, only one is shown.
void enfocarBoton(windows::Form &form, const clsDefPantalla &pantalla, const clsDefPantaItem &boton)
{
    for (const clsDefPantaItem &item : pantalla) {
        const auto *panel = form.findControl("fraPanel", item.intPanel);
        if (item.booEsBoton() && item.strPantalla == boton.strPantalla &&
            item.strArgumento == boton.strArgumento && (!panel || panel->visible()))
            return form.control(item.strControl, item.intIndex).focus();
    }
}

} // namespace

PlantillaPagina::PlantillaPagina(Program &program, const QString &strPantalla, Kind kind)
    : RecordForm(program.objServApp(), program.objAgenteInterface(), strPantalla, kind),
      program_(program), modelo_(models::modelo(strPantalla))
{
    const MakeHook make = pageRow(strPantalla).hook;
    hook_ = make ? make() : std::make_unique<Hook>();
}

PlantillaPagina::~PlantillaPagina() = default;

clsRegistro &PlantillaPagina::registro(const QString &nombre) const
{
    const auto *own = colRegistros().find(nombre);
    return own ? **own : *program_.objControlMain().Decla()->objRegistro(nombre);
}

interface::Totals PlantillaPagina::totals() const
{
    return modelo_ ? modelo_->referencias(strPantalla()).totals : interface::Totals();
}

std::shared_ptr<clsRegistro> PlantillaPagina::regDeclaracion() const
{
    return program_.objControlMain().Decla()->regDeclaracion();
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

void PlantillaPagina::configured()
{
    for (const clsDefPantaItem &item : defPantalla())
        if (item.booEsListView() && !item.strPantalla.isEmpty())
            listas_.push_back(std::make_unique<ListaFilas>(*this, item));
        else if (item.booEsDeLista())
            listas_.back()->boton(item.strPantalla, control<windows::Button>(item));
    hook_->configured(*this);
}

void PlantillaPagina::shown()
{
    for (const auto &lista : listas_)
        lista->mostrar();
    hook_->shown(*this);
}

bool PlantillaPagina::picksCode(const clsDefPantaItem &item) const
{
    return !booEsLugar(control<interface::edText>(item).objTipo().get());
}

void PlantillaPagina::left(const clsDefPantaItem &item, bool changed)
{
    if (changed)
        ImportarDatosPorNif(item);
    hook_->left(*this, item, changed);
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
                                  core::Buttons::YesNo, core::Answer::Yes, false}) !=
            core::Answer::Yes)
            return;
        program_.objControlMain().VolcadoDatosImportacion(colRegistros(), item.strAsociado, fila);
        Calcular();
        Mem_Pan();
    });
}

void PlantillaPagina::pressed(const clsDefPantaItem &item)
{
    core::Steps steps("Pantalla Click");
    const bool ayuda = item.booEsDeNif();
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
    if (const auto *own = colRegistros().find(item.strArgumento)) {
        handedOver.add(*own, item.strArgumento);
        accion.colRegistros = &handedOver;
    } else if (!item.strArgumento.isEmpty()) {
        const QStringList clase = item.strArgumento.split(u' ');
        accion.TipoAccion = accDeducciones;
        accion.strDeduccion = clase.front();
        accion.booDiferimiento = clase.size() > 1;
        accion.colRegistros = &colRegistros();
    }
    program_.Ejecutar(accion);
}

// The user goes on in the field beside the button.
void PlantillaPagina::MostrarCaracterControl(const clsDefPantaItem &item)
{
    frmCAR_NIF dialogo(program_);
    dialogo.show();
    dialogo.wait();
    for (const clsDefPantaItem &otro : defPantalla())
        if (otro.booEsTextBox() && otro.intLinea == item.intLinea &&
            otro.intColumna == item.intColumna)
            return control(otro).focus();
}

bool PlantillaPagina::accepted()
{
    const bool valida = pageRow(strPantalla()).sinValidar || Validar();
    if (!valida || !hook_->accepted(*this))
        return false;
    core::Steps("CMD_CLICK").run([&] { informar(); });
    return true;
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
        // Without a field, the fault is mostly one of the rows.
        if (!listas_.empty())
            listas_.front()->focus();
        MostrarMensajeValidacion(program_, *this, defPantalla(), informe);
    });
    return steps.ok();
}

models::PageContext PlantillaPagina::contexto(models::clsValidacionInforme *informe) const
{
    return {*program_.objControlMain().Decla(), strPantalla(), colRegistros(), informe};
}

const clsDefPantaItem *dondeSeCorrige(Program &program, const clsDefPantalla &pantalla,
                                      const models::clsValidacionNota &nota)
{
    const auto *lugar = Busqueda(program, nota, false).lugar(pantalla);
    return lugar ? lugar : Busqueda(program, nota, true).lugar(pantalla);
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
        const QString tag = core::trimmed(nota.strTag);
        core::notices().inform(strTitulo.isEmpty() ? form.caption() : strTitulo,
                               text + (tag.startsWith(':') ? "" : " ") + tag);
        const auto *lugar = dondeSeCorrige(program, defPantalla, nota);
        if (lugar && lugar->booEsBoton())
            enfocarBoton(form, defPantalla, *lugar);
        else if (!nota.strCampo.isEmpty())
            program.objAgenteInterface().ItfSetFocusOrigenDato(form, defPantalla, nota.strCampo,
                                                               nota.strEntidad);
    });
}

} // namespace pages
