#include "main/program/frmMsgInformativo.h"

#include "platform/core/error.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/paths.h"
#include "platform/windows/controls.h"
#include "platform/windows/panel.h"
#include "platform/windows/printer.h"

namespace program {
namespace {

const QString SECCION = QStringLiteral("Ventanas Informativas");
const QString CLAVE = QStringLiteral("InfoDomiciliacion");

core::IniFile ajustes()
{
    return core::settingsIni("JV200_2003.INI", "JV200_2003");
}

} // namespace

frmMsgInformativo::frmMsgInformativo(const QString &strIdioma)
    : Form("frmMsgInformativo", Kind::Dialog), booEuskera_(strIdioma == u"E")
{
}

void frmMsgInformativo::Mostrar(bool booMostrarCheck)
{
    booMostrarCheck_ = booMostrarCheck;
    if (booMostrarCheck && ajustes().value(SECCION, CLAVE) == u"N")
        return;
    show();
    wait();
}

void frmMsgInformativo::load()
{
    const auto texto = [this](const char *castellano, const char *euskera) {
        return QString::fromUtf8(booEuskera_ ? euskera : castellano);
    };
    caption(
        texto("Domiciliación de los envíos telemáticos", "Bidalketa telematikoen helbideratzea"));
    size(90, 32);

    auto &documento = area().add<windows::HtmlView>("rtb", 0, {.grow = true});
    documento.open(core::joinPath(core::programFolder(), texto("_HTML/Info-Domiciliacion_C.HTML",
                                                               "_HTML/Info-Domiciliacion_E.HTML")));
    auto &noMostrar = area().add<windows::CheckBox>("chk");
    noMostrar.caption(texto("No volver a mostrar este mensaje", "Ez erakutsi gehiago mezu hau"));
    noMostrar.visible(booMostrarCheck_);
    windows::Panel &botones = area().row();
    auto &imprimir = botones.add<windows::Button>("cmdImprimir");
    imprimir.caption(texto("&Imprimir", "&Inprimatu"));
    imprimir.icon("printer");
    imprimir.onClick = [this, &documento] {
        const QString seleccion = documento.selectedHtml();
        if (const auto impresora = windows::printers().open({.title = caption()})) {
            impresora->html(seleccion.isEmpty() ? documento.html() : seleccion);
            if (!impresora->endDocument())
                throw core::Error(
                    core::Error::FileFailure,
                    core::inLanguage(
                        "No se ha podido imprimir el documento. Compruebe la impresora.",
                        "Ezin izan da dokumentua inprimatu. Egiaztatu inprimagailua."));
        }
    };
    botones.space();
    auto &aceptar = botones.add<windows::Button>("cmd");
    aceptar.caption(texto("&Aceptar", "&Onartu"));
    aceptar.answersEnter();
    aceptar.answersEscape();
    aceptar.onClick = [this, &noMostrar] {
        if (noMostrar.ticked())
            ajustes().write(SECCION, CLAVE, "N");
        close(windows::espAceptado);
    };
}

} // namespace program
