#include "dialogs/clsFormPreImpresion.h"

#include "dialogs/FormAviso.h"
#include "dialogs/FormOpciones.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"

namespace dialogs {

namespace {

using Controls = std::vector<FormAviso::Control>;

const Controls avisoEuro = {
    {FormAviso::Bold, 0, 2,
     "Todos los importes consignados en esta declaración deberán indicarse única y exclusivamente "
     "en EUROS."},
    {FormAviso::Text, 1, 3,
     "En base al resultado a devolver/ingresar calculado es posible que se hayan indicado importes "
     "en pesetas.\n\n¿Quiere continuar con el proceso?"},
    {FormAviso::Accept, 0, 4, "&Continuar"},
    {FormAviso::Cancel, 1, 5, "Ca&ncelar"},
};

const Controls identificativos = {
    {FormAviso::Bold, 0, 2,
     "MARQUE LOS CAMBIOS REALIZADOS EN LOS DATOS IDENTIFICATIVOS RESPECTO A LA RENTA DEL EJERCICIO "
     "ANTERIOR.\n\n(Estos datos figuran en la hoja de identificación remitida por la "
     "administración tributaria)"},
    {FormAviso::Text, 1, 3, "Declarante:"},
    {FormAviso::Text, 3, 12, ""},
    {FormAviso::Tick, 1, 8, "No hay ningún cambio"},
    {FormAviso::Tick, 2, 4, "Cambio de domicilio"},
    {FormAviso::Tick, 3, 5, "Cambio de la cuenta de domiciliación"},
    {FormAviso::Tick, 4, 6, "Cambio del NIF o nombre del declarante"},
    {FormAviso::Tick, 5, 7, "Cambio del NIF o nombre del cónyuge"},
    {FormAviso::Text, 2, 9,
     "Le rogamos que conteste adecuadamente a estas cuestiones, ya que ello redundará en su propio "
     "beneficio."},
    {FormAviso::Accept, 0, 10, "&Aceptar"},
    {FormAviso::Cancel, 1, 11, "&Cancelar"},
};

const Controls tributacion = {
    {FormAviso::Option, 0, 2, "Tributación individual"},
    {FormAviso::Option, 1, 3, "Tributación conjunta"},
    {FormAviso::Accept, 1, 4, "&Aceptar"},
    {FormAviso::Cancel, 0, 5, "&Cancelar"},
};

Controls justificantes()
{
    Controls controls = {
        {FormAviso::Bold, 0, 2,
         "RECUERDE que debe FIRMAR la declaración y aportar los justificantes correspondientes a "
         "los siguientes apartados:"}};
    for (int item = 0; item < 17; ++item)
        controls.push_back({FormAviso::Item, item < 9 ? item : item + 1, item + 3, ""});
    controls.push_back({FormAviso::Accept, 0, 20, "&Aceptar"});
    return controls;
}

} // namespace

bool clsFormPreImpresion::booInicializar(const QString &p_strFormulario)
{
    const QString wanted = core::trimmed(p_strFormulario);
    const auto is = [&](const QString &name) { return core::sameText(wanted, name); };
    if (is("FormOpciones")) {
        const int taxation = results_.taxation;
        results_ = {};
        results_.taxation = taxation;
    } else if (is("FormTributacion")) {
        results_.taxation = 0;
    } else if (!is("FormAvisoEuro") && !is("FormIdentificativos") && !is("FormJustificantes")) {
        core::notices().inform({}, "Nombre de formulario erróneo " + p_strFormulario);
        return false;
    }
    results_.accepted = false;
    return true;
}

void clsFormPreImpresion::MostrarFormJustificantes()
{
    core::Steps("Mostrar Justificantes").run([&] {
        FormAviso("FormJustificantes", "Recordatorio de justificantes", justificantes(),
                  colMensajes())
            .show();
        results_.accepted = true;
    });
}

void clsFormPreImpresion::MostrarFormAvisoEuro()
{
    core::Steps("Mostrar Aviso Euro").run([&] {
        results_.accepted = FormAviso("FormAvisoEuro", "Aviso", avisoEuro, colMensajes()).show();
    });
}

void clsFormPreImpresion::MostrarFormTributacion()
{
    core::Steps("Mostrar Tributación").run([&] {
        FormAviso form("FormTributacion", "Opción elegida en el Impuesto sobre la Renta",
                       tributacion, colMensajes());
        form.option(0).chosen(true);
        results_.accepted = form.show();
        results_.taxation = form.option(0).chosen() ? 1 : 2;
    });
}

void clsFormPreImpresion::MostrarFormIdentificativos()
{
    core::Steps("Mostrar Identificativos").run([&] {
        FormAviso form("FormIdentificativos", "Cambios de Datos Identificativos", identificativos,
                       colMensajes());
        const int last = 5;
        // "No change" and the changes exclude each other.
        for (int index = 1; index <= last; ++index) {
            form.tick(index).onClick = [&form, index](windows::By) {
                if (!form.tick(index).ticked())
                    return;
                for (int other = index == 1 ? 2 : 1; other <= (index == 1 ? last : 1); ++other)
                    form.tick(other).ticked(false);
            };
            form.tick(index).ticked(strValoresSeleccionados().mid(index - 1, 1) == "S");
        }
        form.tick(last).enabled(booHabilitarConyuge());

        QString selected;
        form.accepting = [&] {
            selected.clear();
            for (int index = 1; index <= last; ++index)
                selected += form.tick(index).ticked() ? 'S' : 'N';
            if (selected.contains('S'))
                return true;
            core::notices().inform({}, strMensajeValidacion());
            form.tick(1).focus();
            return false;
        };
        results_.accepted = form.show();
        strValoresSeleccionados(results_.accepted ? selected : QString());
    });
}

void clsFormPreImpresion::MostrarFormOpciones()
{
    core::Steps("Mostrar Opciones").run([&] {
        FormOpciones form;
        form.colMensajes(colMensajes());
        form.booInternet(booInternet());
        form.booPresEnPlazo(booPresEnPlazo());
        form.strIdiomaPorDefecto(strIdiomaPorDefecto());
        form.booIntervaloPaginas(booIntervaloPaginas());
        form.strLocalidad(strLocalidad());
        form.strMensajeSinImpresora(strMensajeSinImpresora());
        form.show();
        form.wait();
        strLocalidad(form.strLocalidad());
        results_ = {.printing = form.booImprimir(),
                    .filing = form.booFichero(),
                    .language = form.strIdiomaImpresion(),
                    .printer = form.strImpresora(),
                    .inTime = form.strPresEnPlazo(),
                    .pages = form.strIntervaloPaginas(),
                    .date = form.strFechaFirma(),
                    .taxation = results_.taxation};
    });
}

} // namespace dialogs
