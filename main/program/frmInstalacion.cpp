#include "main/program/frmInstalacion.h"

#include "main/program/ClsConfInstalacion.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/files.h"
#include "platform/windows/pointer.h"

#include <QDir>

namespace program {

using core::inLanguage;

void frmInstalacion::load()
{
    caption(inLanguage("Instalación", "Instalazioa"));
    area().card();
    area().add<windows::Label>("lbl", 0).caption(
        inLanguage("Seleccione el tipo de Instalación", "Hautatu instalazio mota"));
    auto &local = area().add<windows::OptionButton>("optRed", 0);
    local.caption(inLanguage("Instalación &NO de Red", "Sarekoa &EZ den instalazioa"));
    auto &red = area().add<windows::OptionButton>("optRed", 1);
    red.caption(inLanguage("Instalación en &Red", "Sa&reko instalazioa"));

    auto &texto = area().add<windows::Label>("lbl", 1);
    texto.caption(inLanguage("Indique la &Carpeta de Red donde el programa ubicará los datos "
                             "compartidos",
                             "Adierazi programak datu partekatuak jarriko dituen sareko &karpeta"));
    windows::Panel &linea = area().row();
    auto &carpeta = linea.add<windows::TextBox>("Txt", 0, {.grow = true});
    carpeta.width(50);
    texto.names(carpeta);
    auto &examinar = linea.add<windows::Button>("Cmd", 0);
    examinar.caption(inLanguage("E&xaminar", "&Arakatu"));
    examinar.onClick = [this] { Examinar(); };
    local.onClick = red.onClick = [&](windows::By) {
        carpeta.enabled(red.chosen());
        examinar.enabled(red.chosen());
    };
    local.chosen(true);

    footer().space();
    auto &continuar = footer().add<windows::Button>("Cmd", 1);
    continuar.caption(inLanguage("C&ontinuar", "&Jarraitu"));
    continuar.answersEnter();
    continuar.onClick = [this] { Continuar(); };
    continuar.focus();
}

void frmInstalacion::Examinar()
{
    auto &carpeta = control<windows::TextBox>("Txt");
    const auto elegida = windows::fileDialogs().folder(
        {.title = inLanguage("Seleccionar directorio", "Hautatu karpeta"),
         .folder = carpeta.text().isEmpty() ? QDir::homePath() : carpeta.text()});
    if (elegida)
        carpeta.text(*elegida);
}

void frmInstalacion::Continuar()
{
    if (!control<windows::OptionButton>("optRed", 1).chosen())
        return close(windows::espAceptado);
    QString carpeta = core::trimmed(control<windows::TextBox>("Txt").text());
    while (carpeta.size() > 1 && carpeta.endsWith('/'))
        carpeta.chop(1);
    if (carpeta.isEmpty()) {
        core::notices().inform(
            caption(), inLanguage("Debe especificar la ruta.", "Bide-izena zehaztu behar duzu."));
    } else if (booPrepararRed(carpeta)) {
        strCarpetaRed_ = carpeta;
        return close(windows::espAceptado);
    }
    control("Txt").focus();
}

bool frmInstalacion::booPrepararRed(const QString &strCarpeta)
{
    const windows::WaitPointer espera;
    core::Steps pasos = core::Steps::silent();
    if (pasos.run([&] { booPrimerPuesto_ = InstalarCarpetaRed(strCarpeta); }))
        return true;
    core::notices().inform(caption(), inLanguage("La ruta indicada: %1 no es válida.",
                                                 "Adierazitako bide-izena ez da baliozkoa: %1.")
                                              .arg(strCarpeta) +
                                          "\r\n\r\n" + pasos.error()->description());
    return false;
}

} // namespace program
