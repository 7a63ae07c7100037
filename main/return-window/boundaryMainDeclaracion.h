#pragma once

#include "DocAdjuntos/Escrito.h"
#include "main/pages/boundaryDeclaracion.h"
#include "platform/core/filelock.h"

namespace backup {
class clsGestorCS;
}

namespace program {
class Mainbas;
}

namespace returnwindow {

// Further commands on the open return, beside those that open its pages.
enum TipoAccion {
    accLista = 2,   // a list page
    accGuardar = 4, // with the action "GUARDAR"
    accAyuda = 8
};

// The open return: its commands, its file, and what surrounds it.
class boundaryMainDeclaracion {
public:
    explicit boundaryMainDeclaracion(program::Mainbas &programa);

    // A page is opened and waited for; afterwards the whole return is computed and saved, whether
    // the page was accepted or not: pages inside it may have been.
    void Ejecutar(const pages::Accion &accion);
    // Writes the open return into its file. False, after the user was told why, when the file does
    // not hold all of it.
    bool booGuardar();

    // What the user has just accepted lies in the file, whatever ends the program. It is written
    // without a word unless that fails. False when the file does not hold it.
    bool GuardarAceptado();
    // The open return could not be written the last time.
    bool booSinGuardar() const
    {
        return ultima_ == models::Guardada::No || ultima_ == models::Guardada::Cambiada;
    }

    // Opens a return of the folder DATOS; the one that is open is closed first. One of an older
    // layout is brought up to date before.
    bool booAbrirDeclaracion(const QString &strFichero);
    // Reads another return, by its full path, and leaves the open one alone. Without its lists it
    // is read faster.
    std::shared_ptr<models::entityDeclaracion>
    objAbrirDeclaracionTemporal(const QString &strFichero, bool booCargarListas);
    // Saves and closes the open return; succeeds when there is none. False when it stays open,
    // because it could not be saved and the user does not want to lose it.
    bool booCerrarDeclaracion();
    // The file of the return that is open, or was the last one to be; empty before the first.
    const QString &strFichero() const { return strFichero_; }

    void CambiarIdioma(const QString &strIdioma);
    void BackUp();
    void RestaurarCopia();
    void MostrarAtencionConsultas();
    // "AYUDAPGC" is the help on the chart of accounts.
    void MostrarAyuda(const QString &strTipo);
    // A letter, empty or with the data of the open return.
    void MostrarEscrito(DocAdjuntos::Escrito::Tipo tipo, bool booConDatos);

private:
    void CalcularDeclaracion();
    models::Guardada guardar();
    models::Guardada escribir(models::iActividad *actividad = nullptr);
    void AvisarSuperada() const;
    // False when the file is gone or damaged, and the user does not want to go on in a new one.
    bool booFicheroUtil(const QString &strConsejo = {});
    // Why nothing can be saved in the file of the open return.
    enum class Motivo { Cambiada, Falta, Danada };
    // Saves it as a new one, if the user wants that.
    bool booSeguirEnNueva(Motivo causa, const QString &strConsejo = {});
    bool booReservar(const QString &strFichero);
    bool booAbrirFichero(const QString &strFichero);
    void copia(const QString &strTitulo, const std::function<void(backup::clsGestorCS &)> &hacer);
    void AsignarDatosDocumentosAdjuntos(DocAdjuntos::Escrito &escrito);

    program::Mainbas &programa_;
    pages::boundaryDeclaracion bouDeclaracion_;
    core::FileLock edicion_; // of the open return
    QString strFichero_;
    models::Guardada ultima_ = models::Guardada::Si; // what became of the last saving
};

} // namespace returnwindow
