#include "main/catalogue/frmDeclaracionLista.h"

#include "general/taxreturn.h"
#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/catalogue/exportar.h"
#include "main/catalogue/frmDecLisImportar.h"
#include "main/catalogue/frmDeclaracionNueva.h"
#include "main/catalogue/importarDeducciones.h"
#include "main/program/Mainbas.h"
#include "main/program/boundaryMain.h"
#include "platform/core/filelock.h"
#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/controls.h"
#include "platform/windows/menu.h"
#include "platform/windows/panel.h"
#include "platform/windows/pointer.h"
#include "platform/windows/table.h"

namespace catalogue {

using core::inLanguage;

namespace {

const QString PANTALLA = QStringLiteral("LISTA_DECLARACIONES");

} // namespace

frmDeclaracionLista::frmDeclaracionLista(program::Mainbas &programa)
    : Form("frmDeclaracionLista"), programa_(programa)
{
}

void frmDeclaracionLista::load()
{
    const windows::WaitPointer espera;
    header().add<windows::Label>("lblTitulo").look(windows::Label::Look::Title);
    lista_.emplace(programa_, programa_.objGestorDeclaraciones(), *this, PANTALLA);
    lista_->onAbrir = [this] { Abrir(); };
    lista_->tabla().multiple(true);
    lista_->tabla().onDelete = [this] { Borrar(); };
    const auto boton = [this](int index, void (frmDeclaracionLista::*hacer)()) {
        footer().add<windows::Button>("cmd", index).onClick = [this, hacer] { (this->*hacer)(); };
    };
    boton(0, &frmDeclaracionLista::Nuevo);
    boton(1, &frmDeclaracionLista::Abrir);
    boton(2, &frmDeclaracionLista::Borrar);
    boton(4, &frmDeclaracionLista::Imprimir);
    footer().space();
    auto &salir = footer().add<windows::Button>("cmd", 3);
    salir.answersEscape();
    salir.onClick = [this] { close(windows::espCancelado); };
    // Who works through the list goes on where the last return stands.
    lista_->Cargar(programa_.bouMain().strUltima());
    if (lista_->tabla().selected() == 0 && lista_->tabla().count() > 0)
        lista_->tabla().select(1);

    const auto entrada = [this](int index, void (frmDeclaracionLista::*hacer)()) {
        control<windows::MenuEntry>("mnuPU", index).onClick = [this, hacer] { (this->*hacer)(); };
    };
    entrada(3, &frmDeclaracionLista::Borrar);
    entrada(6, &frmDeclaracionLista::Importar);
    entrada(7, &frmDeclaracionLista::Exportar);
}

void frmDeclaracionLista::Nuevo()
{
    frmDeclaracionNueva asistente(programa_);
    asistente.show();
    if (asistente.wait() != windows::espAceptado) {
        lista_->tabla().focus(); // what is typed next looks for a return
        return;
    }
    const windows::WaitPointer espera;
    const bool booCopia = asistente.nueva().lngModo != NuevaDeclaracion::Vacia;
    if (booCopia)
        VaciarDeduccionesNoImportadas();
    QString fichero;
    if (!programa_.objGestorDeclaraciones().booNuevaDeclaracion(asistente.nueva(), fichero))
        return;
    // With a row of its own its first print can be noted.
    programa_.objGestorDeclaraciones().lngActualizarDirectorio();
    if (programa_.bouMain().booAbrir(fichero, true))
        close(windows::espCancelado);
    else
        lista_->Actualizar(fichero);
    if (booCopia)
        OfrecerDeduccionesNoImportadas();
}

void frmDeclaracionLista::Abrir()
{
    const auto declaracion = lista_->objSeleccionada("8");
    if (declaracion && programa_.bouMain().booAbrir(declaracion->strValor("FICHERO")))
        close(windows::espCancelado);
}

void frmDeclaracionLista::Borrar()
{
    const QStringList ficheros = lista_->colFicherosSeleccionados();
    if (ficheros.isEmpty()) {
        core::notices().inform(caption(), programa_.strMensaje("DECLARACIONES", "5"));
        lista_->tabla().focus();
        return;
    }
    const core::Answer respuesta = core::notices().show(
        {caption(), programa_.strMensaje("DECLARACIONES", "6") + strDescripcion(ficheros),
         core::Icon::Question, core::Buttons::YesNoCancel, core::Answer::No});
    if (respuesta != core::Answer::Yes)
        return;
    // One that could not be deleted stays chosen: who tries again must not delete the next one.
    const QString vecino = lista_->strFicheroVecino();
    QString elegida;
    core::Steps(control("lblTitulo").caption()).run([&] {
        for (const QString &fichero : ficheros) {
            elegida = fichero;
            const QString ruta = core::joinPath(programa_.strCarpetaDatos(), fichero);
            core::Database::remove(ruta);
            // Its lock goes with it, if one was left behind.
            if (core::FileLock().take(ruta + "-edit"))
                core::deleteFile(ruta + "-edit");
        }
        elegida = vecino;
    });
    lista_->Actualizar(elegida);
    programa_.bouMain().Ejecutar("ACTUALIZAR-ULTIMAS-DECLARACIONES");
    lista_->tabla().focus();
}

// Number, name and file of each; of many only the first ones.
QString frmDeclaracionLista::strDescripcion(const QStringList &ficheros) const
{
    constexpr qsizetype MAXIMO = 10;
    QString texto = "\r\n";
    for (const QString &fichero : ficheros.first(std::min(ficheros.size(), MAXIMO)))
        if (const auto declaracion = programa_.objGestorDeclaraciones().objDeclaracion(fichero))
            texto += "\r\n" + core::trimmed(declaracion->strValor("NIF") + "  " +
                                            declaracion->strValor("NOMBRE") + "  " + fichero);
    if (const qsizetype otras = ficheros.size() - MAXIMO; otras > 0)
        texto += "\r\n" + (otras == 1 ? inLanguage("y otra más", "eta beste bat")
                                      : inLanguage("y otras %1", "eta beste %1").arg(otras));
    return texto;
}

void frmDeclaracionLista::Imprimir()
{
    programa_.objAgenteInterface().ItfImprimirListView(
        control("lblTitulo").caption(), {}, lista_->tabla(),
        *programa_.objServApp().objGetDefListView(PANTALLA), false, 7, {},
        QString::number(general::TAX_YEAR));
    lista_->tabla().focus();
}

void frmDeclaracionLista::Importar()
{
    const QString fichero = lista_->colFicherosSeleccionados().value(0);
    frmDecLisImportar importar(programa_);
    importar.show();
    if (importar.wait() != windows::espAceptado)
        return;
    lista_->Actualizar(fichero);
    programa_.bouMain().Ejecutar("ACTUALIZAR-ULTIMAS-DECLARACIONES");
}

void frmDeclaracionLista::Exportar()
{
    ExportarDeclaraciones(programa_, lista_->colFicherosSeleccionados());
}

} // namespace catalogue
