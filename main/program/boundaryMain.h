#pragma once

#include "main/program/clsGestorUltimasDec.h"

#include <QString>

#include <memory>

namespace catalogue {
class frmDeclaracionLista;
}

namespace returnwindow {
class boundaryMainDeclaracion;
class frmDeclaracion;
} // namespace returnwindow

namespace program {

class frmMain;
class Mainbas;

// The commands of the main window, and the windows that it opens.
class boundaryMain {
public:
    explicit boundaryMain(Mainbas &programa);
    ~boundaryMain();

    void IniciarAplicacion();

    // The commands are those of the menus ("ABRIR", "IDIOMAEUS"...) and, for other windows:
    //   ABRIR-DECLARACION                  shows the return that was opened just before
    //   CERRAR-DECLARACION                 saves and closes it with its window
    //   ACTUALIZAR-ULTIMAS-DECLARACIONES   the recent returns in the menu
    //   VENTANA_INFORMATIVA                about the direct debit of returns that are filed online
    //   SALIR                              the same as the close box
    // Unknown ones, also in other letter case, do nothing.
    void Ejecutar(const QString &strAccion, const QString &strParametros = {});

    // Opens a return of the folder DATOS and shows its window. One of an older layout is brought up
    // to date before. With a new one comes what every user should know.
    bool booAbrir(const QString &strFichero, bool booNueva = false);
    // The return that was opened last, in this run or before.
    QString strUltima() const;
    // Saves and closes the open return, if there is one, with its window. False when it stays open.
    bool booCerrarDeclaracion();
    // Prints the open return: on official forms ("P"), as a file for online filing ("I") or as
    // loose sheets ("H").
    void ImprimirDeclaracion(const QString &strDestino);
    // Makes its annual accounts for the mercantile registry.
    void ObtenerRM();
    // Fills it from the balances of the bookkeeping.
    void MostrarPGC();

    QString strCaptionMDI() const;
    frmMain &ventana() { return *frmMain_; }
    clsGestorUltimasDec &objGesUltimasDec() { return objGesUltimasDec_; }
    // The commands on the open return.
    returnwindow::boundaryMainDeclaracion &bouMainDeclaracion() { return *bouMainDeclaracion_; }

private:
    void ConfigurarMain();
    void MostrarLista();
    // On the direct debit; perhaps with a tick that keeps it away.
    void MostrarInformacion(bool booMostrarCheck = false);
    void MostrarDeclaracion();
    void AbrirUltima(int intEntrada);
    void Cerrar(bool booSalir);

    Mainbas &programa_;
    clsGestorUltimasDec objGesUltimasDec_;
    std::unique_ptr<frmMain> frmMain_;
    std::unique_ptr<catalogue::frmDeclaracionLista> frmDeclaracionLista_;
    std::unique_ptr<returnwindow::boundaryMainDeclaracion> bouMainDeclaracion_;
    std::unique_ptr<returnwindow::frmDeclaracion> frmDeclaracion_;
    bool booDesdeLista_ = false; // the open return was chosen or made there
};

} // namespace program
