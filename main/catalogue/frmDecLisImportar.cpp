#include "main/catalogue/frmDecLisImportar.h"

#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/catalogue/exportar.h"
#include "main/program/Mainbas.h"
#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/windows/files.h"
#include "platform/windows/pointer.h"
#include "platform/windows/progress.h"

namespace catalogue {

namespace {

const QString IMPORTAR = QStringLiteral("IMPORTAR");

} // namespace

QString frmDecLisImportar::strTexto(const char *strCodigo) const
{
    return programa_.strMensaje(IMPORTAR, strCodigo);
}

void frmDecLisImportar::load()
{
    caption(strTexto("1"));
    size(110, 26);
    strCarpeta_ = strCarpetaUsada(programa_, IMPORTAR);

    windows::Panel &linea = area().row();
    auto &carpeta = linea.add<windows::TextBox>("Carpeta", 0, {.grow = true});
    carpeta.locked(true);
    auto &elegir = linea.add<windows::Button>("cmdCarpeta");
    elegir.caption(strTexto("13"));
    elegir.onClick = [this] { ElegirCarpeta(); };

    auto &tabla = area().add<windows::Table>("lv", 0, {.grow = true});
    tabla.ticks(true);
    lista_.strNombre("LV_IMPORTAR");
    lista_.Conectar(tabla, true, false);
    const struct {
        const char *titulo;
        double ancho;
    } columnas[] = {{"5", 19}, {"6", 0}, {"7", 14}, {"8", 20}};
    for (const auto &[titulo, ancho] : columnas)
        lista_.booAgregarColumna(strTexto(titulo), ancho);
    lista_.booPermitirOrdenar(true);
    lista_.CargarConfiguracion(programa_.ficheroINI().path());

    auto &todas = footer().add<windows::Button>("cmdSel");
    todas.caption(strTexto("2"));
    footer().space();
    auto &importar = footer().add<windows::Button>("cmd", 0);
    importar.caption(strTexto("3"));
    importar.answersEnter();
    importar.onClick = [this] { Importar(); };
    todas.onClick = [&] {
        for (int fila = 1; fila <= tabla.count(); ++fila)
            tabla.tick(fila, true);
        importar.focus();
    };
    auto &salir = footer().add<windows::Button>("cmd", 1);
    salir.caption(strTexto("4"));
    salir.answersEscape();
    salir.onClick = [this] { close(windows::espCancelado); };
    Listar();
}

void frmDecLisImportar::closed()
{
    lista_.GuardarConfiguracion(programa_.ficheroINI().path());
}

void frmDecLisImportar::ElegirCarpeta()
{
    const auto carpeta = windows::fileDialogs().folder({.title = caption(), .folder = strCarpeta_});
    if (!carpeta)
        return;
    strCarpeta_ = *carpeta;
    programa_.ficheroINI().write(IMPORTAR, "CARPETA", strCarpeta_);
    Listar();
}

// What cannot be read as a return is left out.
void frmDecLisImportar::Listar()
{
    const windows::WaitPointer espera;
    control("Carpeta").value(strCarpeta_);
    lista_.Clear();
    const QStringList ficheros = core::listFiles(strCarpeta_, "*.S03");
    const auto definicion = programa_.objServApp().objGetDefRegistro("CABECERA_DECLARACION");
    windows::Progress avance;
    avance.title(caption());
    for (qsizetype n = 0; n < ficheros.size(); ++n) {
        avance.message(ficheros[n]);
        avance.value(static_cast<int>(100 * n / ficheros.size()));
        const auto declaracion = definicion->objCrearRegistro();
        if (programa_.objGestorDeclaraciones().booRecuperarValores(
                *declaracion, core::joinPath(strCarpeta_, ficheros[n])))
            lista_.booAgregarFila({declaracion->strValor("NIF"), declaracion->strValor("NOMBRE"),
                                   declaracion->strValor("FECHA"), ficheros[n]},
                                  ficheros[n]);
    }
    if (control<windows::Table>("lv").count() > 0)
        control("lv").focus();
}

void frmDecLisImportar::Importar()
{
    const auto &tabla = control<windows::Table>("lv");
    QStringList ficheros;
    for (int fila = 1; fila <= tabla.count(); ++fila)
        if (tabla.row(fila).ticked)
            ficheros += tabla.row(fila).key;
    if (ficheros.isEmpty()) {
        core::notices().inform(caption(), strTexto("9"));
        control("lv").focus();
        return;
    }
    if (core::notices().show({caption(), strTexto("10").arg(ficheros.size()), core::Icon::Question,
                              core::Buttons::YesNo, core::Answer::Yes}) != core::Answer::Yes)
        return;
    CopiarDeclaraciones(programa_, caption(), ficheros, strCarpeta_, programa_.strCarpetaDatos(),
                        strTexto("12"));
    close(windows::espAceptado);
}

} // namespace catalogue
