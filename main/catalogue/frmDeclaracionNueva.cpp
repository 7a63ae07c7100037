#include "main/catalogue/frmDeclaracionNueva.h"

#include "main/catalogue/frmDeclaracion_Escoger.h"
#include "main/program/Mainbas.h"
#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/windows/controls.h"
#include "platform/windows/panel.h"

namespace catalogue {

using windows::OptionButton;

namespace {

// The steps, and the options in the first two.
enum { Modo, Modelo, Base };
const QString OPCIONES[] = {QStringLiteral("opbModo"), QStringLiteral("opbModelo")};
constexpr int CUANTAS[] = {3, 4};

} // namespace

void frmDeclaracionNueva::load()
{
    size(84, 15);
    for (const int paso : {Modo, Modelo, Base}) {
        windows::Panel &panel = AgregarPaso();
        panel.add<windows::Label>("lbl", paso).look(windows::Label::Look::Bold);
        if (paso == Base) {
            auto &escoger = panel.row().add<windows::Button>("cmdEscoger");
            escoger.onClick = [this] { EscogerDeclaracion(); };
            panel.add<windows::Label>("lblDeclaracion");
        } else {
            for (int opcion = 0; opcion < CUANTAS[paso]; ++opcion)
                panel.add<OptionButton>(OPCIONES[paso], opcion);
        }
        panel.space();
    }
    CrearBotones();
    programa_.objAgenteInterface().ItfConfigurarPantalla(
        *this, *programa_.objServApp().objGetDefPantalla("DECLARACION_NUEVA"));
    MostrarPaso(Modo);
}

QString frmDeclaracionNueva::strMensaje(const char *strCodigo) const
{
    return programa_.strMensaje("DECLARACION_NUEVA", strCodigo);
}

QString frmDeclaracionNueva::strSiguiente(bool booFin) const
{
    return strMensaje(booFin ? "5" : "4");
}

int frmDeclaracionNueva::lngSiguiente() const
{
    if (lngPaso() != Modo)
        return FIN;
    return nueva_.lngModo == NuevaDeclaracion::Vacia ? Modelo : Base;
}

// Every step begins without an answer.
void frmDeclaracionNueva::PasoMostrado()
{
    if (lngPaso() == Base) {
        nueva_.objDeclaracionBase = nullptr;
        nueva_.strFichero.clear();
        control("lblDeclaracion").caption({});
        core::notices().inform(caption(), strMensaje("6"));
        EscogerDeclaracion();
        return;
    }
    for (int opcion = 0; opcion < CUANTAS[lngPaso()]; ++opcion)
        control<OptionButton>(OPCIONES[lngPaso()], opcion).chosen(false);
    EnfocarRespuesta();
}

void frmDeclaracionNueva::EnfocarRespuesta() const
{
    control(lngPaso() == Base ? "cmdEscoger" : OPCIONES[lngPaso()]).focus();
}

int frmDeclaracionNueva::lngElegida(const QString &strOpcion) const
{
    int opcion = 0;
    while (auto *boton = dynamic_cast<OptionButton *>(findControl(strOpcion, opcion))) {
        if (boton->chosen())
            return opcion;
        ++opcion;
    }
    return -1;
}

bool frmDeclaracionNueva::booRechazar(const char *strCodigo) const
{
    core::notices().inform(caption(), strMensaje(strCodigo));
    EnfocarRespuesta();
    return false;
}

bool frmDeclaracionNueva::booValidarEstado()
{
    if (lngPaso() == Modo) {
        nueva_.lngModo = lngElegida(OPCIONES[Modo]);
        return nueva_.lngModo >= 0 || booRechazar("1");
    }
    if (lngPaso() == Modelo) {
        nueva_.lngModelo = lngElegida(OPCIONES[Modelo]);
        return nueva_.lngModelo >= 0 || booRechazar("1");
    }
    if (nueva_.strFichero.isEmpty())
        return booRechazar("2");
    return core::fileExists(nueva_.strFichero) || booRechazar("3");
}

clsGestorDeclaraciones &frmDeclaracionNueva::gestor() const
{
    return nueva_.lngModo == NuevaDeclaracion::EjercicioAnterior
               ? programa_.objGestorDeclaracionesAnterior()
               : programa_.objGestorDeclaraciones();
}

void frmDeclaracionNueva::EscogerDeclaracion()
{
    frmDeclaracion_Escoger escoger(programa_, gestor());
    escoger.show();
    if (escoger.wait() != windows::espAceptado)
        return;
    nueva_.objDeclaracionBase = escoger.objDeclaracion();
    nueva_.strFichero = core::joinPath(gestor().strRutaDeclaraciones(),
                                       nueva_.objDeclaracionBase->strValor("FICHERO"));
    control("lblDeclaracion")
        .caption(nueva_.objDeclaracionBase->strValor("NIF") + " - " +
                 nueva_.objDeclaracionBase->strValor("NOMBRE") + '\n' + nueva_.strFichero);
    control("cmd", 1).focus();
}

} // namespace catalogue
