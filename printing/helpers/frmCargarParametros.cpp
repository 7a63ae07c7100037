#include "printing/helpers/frmCargarParametros.h"

#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/windows/files.h"
#include "platform/windows/printer.h"

namespace helpers {

using core::inLanguage;

frmCargarParametros::frmCargarParametros(
    const core::Collection<ParametroEjecucion> &colPlantillaForm)
    : Form("frmCargarParametros", Kind::Dialog), colPlantillaForm_(colPlantillaForm),
      fichero_(core::joinPath(core::settingsFolder(), "~FicPar.ini"))
{
}

void frmCargarParametros::load()
{
    caption(inLanguage("Cargar Parámetros", "Kargatu parametroak"));
    area().card();
    windows::Panel &filas = area().grid();
    filas.stretch(1, 1);
    int indice = 0;
    for (const ParametroEjecucion &parametro : colPlantillaForm_)
        CrearFila(filas, parametro, ++indice);

    windows::Panel &botones = footer();
    botones.space();
    auto &aceptar = botones.add<windows::Button>("cmdAceptar");
    aceptar.caption(inLanguage("&Aceptar", "&Onartu"));
    aceptar.answersEnter();
    aceptar.onClick = [this] { Aceptar(); };
    auto &cancelar = botones.add<windows::Button>("cmdCancelar");
    cancelar.caption(inLanguage("&Cancelar", "&Utzi"));
    cancelar.answersEscape();
    cancelar.onClick = [this] { close(windows::espCancelado); };
}

void frmCargarParametros::CrearFila(windows::Panel &filas, const ParametroEjecucion &parametro,
                                    int indice)
{
    const QString tipo = parametro.strCampo;
    if (tipo != "TXT" && tipo != "SFC" && tipo != "PRI")
        return;
    auto &etiqueta = filas.add<windows::Label>("lblEntradaTexto", indice);
    etiqueta.caption(parametro.strEntrada + u':');

    const windows::Cell lugar{.row = indice - 1, .column = 1, .grow = true};
    windows::Control *campo = nullptr;
    if (tipo == "PRI") {
        auto &lista = filas.add<windows::ComboBox>("cboLista", indice, lugar);
        lista.items(windows::printers().names());
        campo = &lista;
    } else {
        auto &texto = filas.add<windows::TextBox>("txtEntradaParametro", indice, lugar);
        texto.width(40);
        campo = &texto;
        if (tipo == "SFC") {
            texto.buttonVisible(true);
            texto.buttonIcon("folder");
            texto.onClickButton = [&texto] {
                const auto elegido = windows::fileDialogs().open(
                    {.title = inLanguage("Seleccione un Archivo", "Hautatu fitxategi bat")});
                if (elegido)
                    texto.text(*elegido);
            };
        }
    }
    etiqueta.names(*campo);
    campo->value(fichero_.value(parametro.strSeccion, parametro.strEntrada));
    filas_.push_back({&parametro, campo});
}

void frmCargarParametros::Aceptar()
{
    core::Steps(caption()).run([&] {
        fichero_.mustChange([&](core::IniContent &valores) {
            for (const Fila &fila : filas_)
                valores.set(fila.parametro->strSeccion, fila.parametro->strEntrada,
                            fila.campo->value());
            valores.set("Parametros", "IMPRESORAELEGIDA", "S");
        });
        close(windows::espAceptado);
    });
}

} // namespace helpers
