#include "main/program/boundaryMain.h"

#include "general/menucommands.h"
#include "main/catalogue/frmDeclaracionLista.h"
#include "main/filing/frmPGC.h"
#include "main/filing/imprimir.h"
#include "main/filing/registro.h"
#include "main/program/Mainbas.h"
#include "main/program/frmMain.h"
#include "main/program/frmMsgInformativo.h"
#include "main/program/menus.h"
#include "main/program/version.h"
#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/return-window/frmDeclaracion.h"
#include "platform/core/steps.h"
#include "platform/windows/menu.h"

#include <algorithm>

namespace program {

boundaryMain::boundaryMain(Mainbas &programa)
    : programa_(programa), objGesUltimasDec_(programa.ficheroINI(), programa.strCarpetaDatos()),
      frmMain_(std::make_unique<frmMain>(programa)),
      bouMainDeclaracion_(std::make_unique<returnwindow::boundaryMainDeclaracion>(programa))
{
}

boundaryMain::~boundaryMain() = default;

void boundaryMain::IniciarAplicacion()
{
    frmMain_->show();
}

void boundaryMain::Ejecutar(const QString &strAccion, const QString &strParametros)
{
    static constexpr struct {
        std::string_view nombre;
        void (*hacer)(boundaryMain &, bool booConDatos);
    } acciones[] = {
        {"ABRIR", [](boundaryMain &b, bool) { b.MostrarLista(); }},
        {"ABRIR_MENU_01", [](boundaryMain &b, bool) { b.AbrirUltima(1); }},
        {"ABRIR_MENU_02", [](boundaryMain &b, bool) { b.AbrirUltima(2); }},
        {"ABRIR_MENU_03", [](boundaryMain &b, bool) { b.AbrirUltima(3); }},
        {"ABRIR_MENU_04", [](boundaryMain &b, bool) { b.AbrirUltima(4); }},
        {"ABRIR_MENU_05", [](boundaryMain &b, bool) { b.AbrirUltima(5); }},
        {"ABRIR_MENU_06", [](boundaryMain &b, bool) { b.AbrirUltima(6); }},
        {"ABRIR-DECLARACION", [](boundaryMain &b, bool) { b.MostrarDeclaracion(); }},
        {"CERRAR-DECLARACION", [](boundaryMain &b, bool) { b.Cerrar(false); }},
        {"SALIR", [](boundaryMain &b, bool) { b.Cerrar(true); }},
        {"ACTUALIZAR-ULTIMAS-DECLARACIONES",
         [](boundaryMain &b, bool) { b.objGesUltimasDec_.CargarMenu(*b.frmMain_); }},
        {"CONFIGURARMAIN", [](boundaryMain &b, bool) { b.ConfigurarMain(); }},
        {"IDIOMACAS", [](boundaryMain &b, bool) { b.bouMainDeclaracion_->CambiarIdioma("CAS"); }},
        {"IDIOMAEUS", [](boundaryMain &b, bool) { b.bouMainDeclaracion_->CambiarIdioma("EUS"); }},
        {"GUARDARCOPIA", [](boundaryMain &b, bool) { b.bouMainDeclaracion_->BackUp(); }},
        {"RESTAURARCOPIA", [](boundaryMain &b, bool) { b.bouMainDeclaracion_->RestaurarCopia(); }},
        {"RECTIFICACION",
         [](boundaryMain &b, bool booConDatos) {
             b.bouMainDeclaracion_->MostrarEscrito(DocAdjuntos::Escrito::Rectificacion,
                                                   booConDatos);
         }},
        {"REQUERIMIENTO",
         [](boundaryMain &b, bool booConDatos) {
             b.bouMainDeclaracion_->MostrarEscrito(DocAdjuntos::Escrito::Requerimiento,
                                                   booConDatos);
         }},
        {"RECURSO",
         [](boundaryMain &b, bool booConDatos) {
             b.bouMainDeclaracion_->MostrarEscrito(DocAdjuntos::Escrito::Recurso, booConDatos);
         }},
        {"ATCONSULTAS",
         [](boundaryMain &b, bool) { b.bouMainDeclaracion_->MostrarAtencionConsultas(); }},
        {"VENTANA_INFORMATIVA", [](boundaryMain &b, bool) { b.MostrarInformacion(); }},
    };
    static_assert(std::ranges::all_of(general::MENU_COMMANDS, [](std::string_view nombre) {
        return std::ranges::any_of(acciones,
                                   [=](const auto &accion) { return accion.nombre == nombre; });
    }));
    core::Steps("Ejecutar").run([&] {
        for (const auto &[nombre, hacer] : acciones)
            if (strAccion == QLatin1String(nombre))
                return hacer(*this, strParametros.toInt() > 0);
    });
}

void boundaryMain::ConfigurarMain()
{
    ConfigurarMenu(programa_, *frmMain_, "MAIN");
    frmMain_->caption(strCaptionMDI());
    objGesUltimasDec_.CargarMenu(*frmMain_);
    const bool booCastellano = programa_.objServApp().strIdioma() == u"CAS";
    frmMain_->control<windows::MenuEntry>("mnuIdioma", 0).checked(booCastellano);
    frmMain_->control<windows::MenuEntry>("mnuIdioma", 1).checked(!booCastellano);
}

QString boundaryMain::strCaptionMDI() const
{
    return programa_.strMensaje("MDI", "2") + ' ' + version().strMensajeVersion();
}

QString boundaryMain::strUltima() const
{
    const QString &strFichero = bouMainDeclaracion_->strFichero();
    return strFichero.isEmpty() ? objGesUltimasDec_.ObtenerDatos(1).strFichero : strFichero;
}

void boundaryMain::MostrarLista()
{
    frmDeclaracionLista_ = std::make_unique<catalogue::frmDeclaracionLista>(programa_);
    frmDeclaracionLista_->show();
}

void boundaryMain::MostrarInformacion(bool booMostrarCheck)
{
    frmMsgInformativo(programa_.objServApp().strIdioma() == u"EUS" ? "E" : "C")
        .Mostrar(booMostrarCheck);
}

void boundaryMain::AbrirUltima(int intEntrada)
{
    const QString strFichero = objGesUltimasDec_.strObtenerDeclaracion(intEntrada);
    if (!strFichero.isEmpty())
        booAbrir(strFichero);
}

bool boundaryMain::booAbrir(const QString &strFichero, bool booNueva)
{
    booDesdeLista_ = frmDeclaracionLista_ && frmDeclaracionLista_->Estado() == windows::espActivo;
    if (!bouMainDeclaracion_->booAbrirDeclaracion(strFichero))
        return false;
    // Who makes many returns need not read it each time.
    if (booNueva)
        MostrarInformacion(true);
    MostrarDeclaracion();
    return true;
}

void boundaryMain::MostrarDeclaracion()
{
    frmDeclaracion_ = std::make_unique<returnwindow::frmDeclaracion>(programa_);
    frmDeclaracion_->show();
}

bool boundaryMain::booCerrarDeclaracion()
{
    if (!bouMainDeclaracion_->booCerrarDeclaracion()) {
        if (frmDeclaracion_)
            frmDeclaracion_->Mem_Pan(); // it shows that the return is not saved
        return false;
    }
    if (frmDeclaracion_)
        frmDeclaracion_->close(windows::espCancelado);
    objGesUltimasDec_.CargarMenu(*frmMain_);
    frmMain_->caption(strCaptionMDI());
    return true;
}

void boundaryMain::ImprimirDeclaracion(const QString &strDestino)
{
    filing::ImprimirDeclaracion(programa_, *frmDeclaracion_, strDestino);
}

void boundaryMain::ObtenerRM()
{
    filing::ObtenerRM(programa_, *frmDeclaracion_);
}

void boundaryMain::MostrarPGC()
{
    filing::MostrarPGC(programa_, *frmDeclaracion_);
}

void boundaryMain::Cerrar(bool booSalir)
{
    if (!windows::waitsMayEnd())
        return;
    // Pages that are still open end first, the inner ones before the others.
    windows::endWaits([this, booSalir] {
        if (!booCerrarDeclaracion())
            return;
        if (booSalir)
            frmMain_->Descargar();
        else if (booDesdeLista_)
            MostrarLista(); // for the next client
    });
}

} // namespace program
