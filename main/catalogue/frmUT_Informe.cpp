#include "main/catalogue/frmUT_Informe.h"

#include "platform/core/steps.h"
#include "platform/core/textfile.h"
#include "platform/windows/controls.h"
#include "platform/windows/panel.h"
#include "platform/windows/pointer.h"
#include "platform/windows/printer.h"
#include "platform/windows/textbox.h"

namespace catalogue {

using core::inLanguage;

void frmUT_Informe::CargarFichero(const QString &strFichero)
{
    core::Steps::silent().run([&] { colMensajes.append(core::readLines(strFichero)); });
}

void frmUT_Informe::load()
{
    caption(strTitulo);
    size(90, 26);
    auto &texto = area().add<windows::TextArea>("txtMensajes", 0, {.grow = true});
    texto.fixedPitch();
    texto.locked(true);
    texto.text(colMensajes.join("\r\n"));

    windows::Panel &botones = area().row();
    auto &etiqueta = botones.add<windows::Label>("lblImpresoras");
    etiqueta.caption(inLanguage("Im&presora", "In&primagailua"));
    auto &impresoras = botones.add<windows::ComboBox>("cboImpresoras", 0, {.grow = true});
    impresoras.items(windows::printers().names());
    impresoras.value(windows::printers().preset());
    etiqueta.names(impresoras);
    auto &imprimir = botones.add<windows::Button>("cmd", 0);
    imprimir.caption(inLanguage("&Imprimir", "&Inprimatu"));
    imprimir.icon("printer");
    imprimir.onClick = [this] { Imprimir(); };
    auto &cerrar = botones.add<windows::Button>("cmd", 1);
    cerrar.caption(inLanguage("&Cerrar", "I&txi"));
    cerrar.answersEscape();
    cerrar.onClick = [this] { close(windows::espCancelado); };
}

void frmUT_Informe::Imprimir()
{
    if (colMensajes.isEmpty())
        return;
    const auto impresora = windows::printers().open(
        {.title = caption(), .printer = control<windows::ComboBox>("cboImpresoras").value()});
    if (!impresora)
        return;
    const windows::WaitPointer espera;
    for (const QString &linea : std::as_const(colMensajes))
        impresora->line(linea, {.points = 8.25});
    if (!impresora->endDocument())
        throw core::Error(core::Error::FileFailure,
                          inLanguage("No se ha podido imprimir el informe. Compruebe la impresora.",
                                     "Ezin izan da txostena inprimatu. Egiaztatu inprimagailua."));
}

} // namespace catalogue
