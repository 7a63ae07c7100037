#include "main/return-window/frmDeclaracion.h"

#include "general/KVG_COMUN.h"
#include "interface/edText.h"
#include "main/program/Mainbas.h"
#include "main/program/boundaryMain.h"
#include "main/program/frmMain.h"
#include "main/program/menus.h"
#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/return-window/clsGestorErrores.h"
#include "main/return-window/documentos.h"
#include "main/return-window/frmActividad.h"
#include "main/return-window/frmObservaciones.h"
#include "main/return-window/frmUT_ListaErrores.h"
#include "platform/core/clock.h"
#include "platform/core/steps.h"
#include "platform/windows/menu.h"
#include "platform/windows/pointer.h"

#include <QScopeGuard>

namespace returnwindow {

using windows::Button;
using windows::Cell;
using windows::CheckBox;
using windows::Label;
using windows::MenuEntry;
using windows::Panel;

namespace {

// What the button of each section opens. A final "_" is followed by the form.
const struct {
    int boton;
    const char *pantalla;
    int tipo;
} APARTADOS[] = {
    {0, "DAT_IDEN_EMP_G", pages::accPagina},
    {1, "REG_FIS", pages::accPagina},
    {2, "DAT_IDEN_DEC_G", pages::accPagina},
    {3, "REL_ADM_G", accLista},
    {4, "REL_PAR_DEC_G", accLista},
    {5, "REL_PAR_OTR_G", accLista},
    {6, "OP_PARA_FISC", accLista},
    {7, "TEN_VAL_PARA_FISC", accLista},
    {8, "REL_EST_G", accLista},
    {9, "SOCIOS", accLista},
    {10, "PORCENTAJE_TRIBUTACION", pages::accPagina},
    {11, "PYG_", pages::accPagina},
    {12, "BAL_", pages::accPagina},
    {13, "DIS_", pages::accPagina},
    {14, "COR_G", pages::accPagina},
    {15, "LIQ_CUO_EFE_G", pages::accPagina},
    {18, "LIQ_RDO_G", pages::accPagina},
};
constexpr int OTRAS_DEDUCCIONES = 16;
constexpr int OBSERVACIONES = 17;
constexpr int CAMPOS = 16;

// The label of a section's button.
int etiqueta(int boton)
{
    return boton == 17 ? 23 : boton == 18 ? 27 : boton;
}

} // namespace

frmDeclaracion::frmDeclaracion(program::Mainbas &programa)
    : Form("frmDeclaracion"), programa_(programa)
{
}

void frmDeclaracion::load()
{
    const windows::WaitPointer espera;
    core::Steps pasos("Form Load: DECLARACION");
    pasos.run([&] {
        crearMenus();
        Panel &titulo = header().row();
        titulo.add<Label>("lblTitulo", 0, {.grow = true}).look(Label::Look::Title);
        auto &sinGuardar = titulo.add<Label>("lblSinGuardar");
        sinGuardar.look(Label::Look::Bold);
        sinGuardar.width(40);
        sinGuardar.align(windows::Align::Right);
        titulo.add<Label>("imgOk", 0).picture("error", 1.4);
        titulo.add<Label>("imgOk", 1).picture("ok", 1.4);
        Panel &datos = header().row();
        for (int i = 0; i <= 4; ++i)
            datos.add<Label>("pnlDato", i, {.grow = i == 1});
        auto &modelo = control<Label>("pnlDato", 4);
        modelo.width(32);
        modelo.align(windows::Align::Right);
        Panel &partes = area().add<Panel>("fraArea", 0, {.grow = true}, Panel::Layout::Row);
        crearApartados(partes.column({.grow = true}));
        crearResumen(partes.column({.grow = true}));
        crearBotones();
    });
    pasos.run([&] {
        programa_.objAgenteInterface().ItfConfigurarPantalla(
            *this, *programa_.objServApp().objGetDefPantalla("DECLARACION"));
        control("imgOk", 0).toolTip(strMensajeDeclaracion(3));
        control("imgOk", 1).toolTip(strMensajeDeclaracion(4));
    });
    Calcular();
    Mem_Pan();
}

void frmDeclaracion::crearMenus()
{
    const QString menu = "DECLARACION";
    int titulo = 0;
    for (const char *grupo : {"mnuDec", "mnuImp", "mnuOpciones", "mnuAyuda"})
        program::AgregarEntradas(programa_, addMenu("mnuOp", ++titulo), menu, grupo);
    control<MenuEntry>("mnuImp", 0).onClick = [this] { programa_.bouMain().MostrarPGC(); };
    for (const int i : {0, 1, 2})
        control<MenuEntry>("mnuAyuda", i).onClick = [this, i] { mnuAyuda_Click(i); };

    // Opens below its button; in the menu bar it is not seen. The action of an entry is the page of
    // its list.
    MenuEntry &deducciones = addMenu("mnu_PopUp_OTRAS_DEDUCCIONES");
    deducciones.visible(false);
    const QString listas = "mnuPU_OTRAS_DEDUCCIONES";
    program::AgregarEntradas(programa_, deducciones, menu, listas);
    program::ConfigurarMenu(programa_, *this, menu, "1");
    const auto definicion = programa_.objServApp().objGetDefMenu(menu);
    for (const auto &lista : (*definicion)[listas])
        control<MenuEntry>(lista.strControl, lista.intIndex).onClick =
            [this, pantalla = lista.strAccion] { AbrirApartado(OTRAS_DEDUCCIONES, pantalla); };
}

void frmDeclaracion::crearApartados(Panel &panel)
{
    const auto grupo = [&](Panel &lugar, std::initializer_list<int> botones) {
        lugar.card();
        lugar.stretch(0, 1);
        int fila = 0;
        for (const int boton : botones) {
            auto &texto = lugar.add<Label>("lbl", etiqueta(boton), {.row = fila});
            auto &abrir = lugar.add<Button>("cmdApartado", boton, {.row = fila++, .column = 1});
            abrir.caption("...");
            abrir.narrow();
            texto.names(abrir);
            texto.presses(abrir);
            texto.leads(true);
            abrir.onClick = [this, boton] {
                if (boton == OTRAS_DEDUCCIONES)
                    control<MenuEntry>("mnu_PopUp_OTRAS_DEDUCCIONES")
                        .popUp(control("cmdApartado", boton));
                else
                    AbrirApartado(boton);
            };
        }
    };
    const auto titulado = [&](int index) -> Panel & {
        return panel.add<Panel>("lbl", index, {}, Panel::Layout::Grid);
    };
    grupo(panel.grid(), {0, 1, 2, 3, 4, 5, 6, 7, 8});
    grupo(titulado(17), {9, 10});
    grupo(panel.grid(), {11, 12, 13, 14});
    grupo(titulado(28), {15, 18});
    grupo(panel.grid(), {OTRAS_DEDUCCIONES, OBSERVACIONES});
}

void frmDeclaracion::crearResumen(Panel &panel)
{
    const auto campo = [](Panel &lugar, int i, Label::Weight peso) {
        lugar.stretch(0, 1);
        auto &texto = lugar.add<Label>("lblRdo", i, {.row = i});
        texto.leads(true);
        texto.weight(peso);
        auto &importe = lugar.add<interface::edText>("edText", i, {.row = i, .column = 1});
        importe.width(17);
        importe.align(windows::Align::Right);
        importe.booDeSalida(true);
        importe.weight(peso);
    };
    Panel &campos = panel.grid();
    campos.card();
    for (int i = 0; i < CAMPOS - 1; ++i)
        campo(campos, i, Label::Weight::Plain);
    // What is to be paid or refunded stands apart.
    Panel &resultado = panel.column();
    resultado.card();
    campo(resultado.grid(), CAMPOS - 1, Label::Weight::Result);
    Panel &tipo = resultado.row();
    tipo.add<Label>("lbl", 24, {.grow = true});
    tipo.add<Label>("lblTipoResultado").weight(Label::Weight::Total);
    auto &renuncia = resultado.add<CheckBox>("chkRenuncia");
    renuncia.onClick = [this, &renuncia](windows::By quien) {
        if (quien != windows::By::User)
            return;
        core::Steps("chkRenuncia_Click").run([&] {
            programa_.objControlMain().Decla()->regDeclaracion()->booValor("RENUNCIA_DEVOLUCION",
                                                                           renuncia.ticked());
        });
        Calcular();
        programa_.bouMain().bouMainDeclaracion().GuardarAceptado();
        Mem_Pan();
    };
}

void frmDeclaracion::crearBotones()
{
    Panel &pie = footer().column({.grow = true});
    pie.add<Label>("lblDato", 26).look(Label::Look::Small);
    Panel &botones = pie.row();
    for (int i = 0; i <= 5; ++i) {
        auto &boton = botones.add<Button>("cmd", i);
        boton.onClick = [this, i] { Cmd_Click(i); };
    }
    botones.space();
}

QString frmDeclaracion::strModelo() const
{
    return programa_.objControlMain().Decla()->strModelo();
}

QString frmDeclaracion::strMensajeDeclaracion(int intMensaje) const
{
    return programa_.strMensaje("DECLARACION", QString::number(intMensaje));
}

void frmDeclaracion::Calcular()
{
    core::Steps pasos("Calcular");
    objInformeDeclaracion_ = {};
    frmActividad actividad;
    pasos.run(
        [&] { programa_.objControlMain().booCalcular(&objInformeDeclaracion_, &actividad, "6"); });
    programa_.objGestorErrores().MarcarApartadosErroneos(objInformeDeclaracion_, *this);
    const bool booConNotas = objInformeDeclaracion_.intCount() > 0;
    control("imgOk", 0).visible(booConNotas);
    control("imgOk", 1).visible(!booConNotas);
}

void frmDeclaracion::Mem_Pan()
{
    core::Steps pasos("MEM_PAN:frmDeclaracion");
    models::entityDeclaracion &declaracion = *programa_.objControlMain().Decla();
    services::clsRegistro &raiz = *declaracion.regDeclaracion();
    pasos.run([&] {
        if (strModelo().isEmpty())
            raiz.strValor("MODELO", "201");
        resumen_.mostrar(declaracion, *this);
    });
    pasos.run(
        [&] { control<CheckBox>("chkRenuncia").ticked(raiz.booValor("RENUNCIA_DEVOLUCION")); });
    pasos.run([&] {
        // An amount of zero is shown as none.
        const QString liquido = control("edText", CAMPOS - 1).value();
        control("lblTipoResultado")
            .caption(strMensajeDeclaracion(liquido.isEmpty()         ? 9
                                           : liquido.startsWith('-') ? 10
                                                                     : 8));
    });
    pasos.run([&] {
        const QString modelo = strModelo();
        control("pnlDato", 4)
            .caption(modelo == u"200A"   ? "200 " + strMensajeDeclaracion(15)
                     : modelo == u"200B" ? "200 " + strMensajeDeclaracion(16)
                                         : modelo);
    });
    pasos.run([&] {
        const auto empresa = declaracion.objRegistro("DAT_IDEN_EMP_G");
        programa_.bouMain().ventana().caption(
            programa_.bouMain().strCaptionMDI() + " - " + strMensajeDeclaracion(17) + ": " +
            empresa->strValor("CIF") + ' ' + strMensajeDeclaracion(18) + ": " +
            empresa->strValor("APEL_NOM"));
    });
    pasos.run([&] {
        control("lblSinGuardar").visible(programa_.bouMain().bouMainDeclaracion().booSinGuardar());
    });
    // The file is another one after its own was lost.
    pasos.run([&] {
        control("lblDato", 26).caption(programa_.objControlMain().objWBD()->strOrigenDatos());
    });
    pasos.run([&] { HabilitarControles(); });
}

// The one place that tells what can be used: it depends on the form, the tax regime and nothing
// else. While a page is open the whole area is disabled.
void frmDeclaracion::HabilitarControles()
{
    const QString modelo = strModelo();
    programa_.objGestorErrores().HabilitarApartados(modelo, *this);
    const bool booTransparente = programa_.objControlMain().Decla()->booTransparente();
    control("lbl", 17).enabled(booTransparente);
    const bool booConPGC = modelo == u"200" || modelo == u"201";
    control("mnuImp", 0).enabled(booConPGC);
    control("cmd", 3).enabled(booConPGC);
}

void frmDeclaracion::AbrirApartado(int intApartado, const QString &strLista)
{
    windows::Control &fraArea = control("fraArea");
    fraArea.enabled(false);
    footer().enabled(false);
    const auto abierta = qScopeGuard([&] {
        fraArea.enabled(true);
        footer().enabled(true);
    });
    core::Steps("cmdApartado_Click").run([&] {
        if (intApartado == OBSERVACIONES) {
            frmObservaciones observaciones(programa_);
            observaciones.show();
            if (observaciones.wait() == windows::espAceptado)
                programa_.bouMain().bouMainDeclaracion().GuardarAceptado();
        } else if (intApartado == OTRAS_DEDUCCIONES) {
            programa_.Ejecutar({strLista, accLista});
        } else {
            const auto &apartado =
                *std::find_if(std::begin(APARTADOS), std::end(APARTADOS),
                              [&](const auto &uno) { return uno.boton == intApartado; });
            QString strPantalla = apartado.pantalla;
            if (strPantalla.endsWith('_'))
                strPantalla += strModelo();
            else if (strPantalla == u"LIQ_CUO_EFE_G" &&
                     programa_.objControlMain().Decla()->booPatrimonial())
                strPantalla = "LIQ_CUO_EFE_PATR";
            programa_.Ejecutar({strPantalla, apartado.tipo});
        }
        Calcular();
        Mem_Pan();
    });
}

void frmDeclaracion::Cmd_Click(int intBoton)
{
    core::Steps("CMD_CLICK").run([&] {
        switch (intBoton) {
        case 0:
            programa_.Ejecutar({"GUARDAR", accGuardar});
            break;
        case 1:
            programa_.bouMain().ImprimirDeclaracion("P");
            break;
        case 2:
            programa_.bouMain().ImprimirDeclaracion("I");
            break;
        case 3:
            programa_.bouMain().ObtenerRM();
            break;
        case 4: {
            frmUT_ListaErrores errores(programa_, objInformeDeclaracion_);
            errores.strEstablecerModoLista();
            errores.show();
            errores.wait();
            break;
        }
        case 5:
            programa_.bouMain().ImprimirDeclaracion("H");
            break;
        }
        if (!programa_.objControlMain().booAbierta())
            return;
        Mem_Pan();
        // Saving is over before anybody sees its progress.
        if (intBoton == 0 && !programa_.bouMain().bouMainDeclaracion().booSinGuardar())
            control("lblDato", 26)
                .caption(core::inLanguage("Guardada a las %1 en %2", "Gordeta (%1): %2")
                             .arg(core::clock().now().toString("HH:mm:ss"),
                                  programa_.objControlMain().objWBD()->strOrigenDatos()));
    });
}

void frmDeclaracion::mnuAyuda_Click(int intOpcion)
{
    const bool booCastellano = programa_.objServApp().strIdioma() == u"CAS";
    switch (intOpcion) {
    case 0:
        AbrirDocumentoPDF(programa_, caption(),
                          booCastellano ? "_HTML/PT03C.HTM" : "_HTML/PT03E.HTM");
        break;
    case 1:
        programa_.Ejecutar({"AYUDAPGC", accAyuda});
        break;
    case 2:
        AbrirDocumentoPDF(
            programa_, caption(),
            QStringLiteral("_PDF/Instruc_%1_03_%2_INDEX.pdf")
                .arg(strModelo() == u"201" ? "201" : "200", booCastellano ? "CAS" : "EUS"));
        break;
    }
}

void frmDeclaracion::closeAsked()
{
    programa_.bouMain().Ejecutar("CERRAR-DECLARACION");
}

void frmDeclaracion::closed()
{
    BorrarFicheros(colFicherosTemporales);
}

void BorrarFicheros(QStringList &colFicheros)
{
    for (const QString &strFichero : std::as_const(colFicheros))
        general::booBorrarFichero(strFichero);
    colFicheros.clear();
}

} // namespace returnwindow
