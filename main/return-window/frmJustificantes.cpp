#include "main/return-window/frmJustificantes.h"

#include "main/program/Mainbas.h"
#include "platform/core/files.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"
#include "platform/windows/controls.h"
#include "platform/windows/panel.h"

namespace returnwindow {

frmJustificantes::frmJustificantes(program::Mainbas &programa, QStringList colDatos)
    : Form("frmJustificantes", Kind::Dialog), programa_(programa), colDatos_(std::move(colDatos))
{
}

void frmJustificantes::load()
{
    caption(programa_.strMensaje("JUSTIFICANTES", "1"));
    area().card();
    for (int i = 0; i < colDatos_.size(); ++i) {
        auto &documento = area().add<windows::CheckBox>("chk", i);
        documento.caption(QString(colDatos_[i]).replace('&', "&&"));
        documento.ticked(true);
    }
    windows::Panel &botones = footer();
    botones.space();
    auto &salir = botones.add<windows::Button>("cmd");
    salir.caption(programa_.strMensaje("JUSTIFICANTES", "2"));
    salir.answersEnter();
    salir.answersEscape();
    salir.onClick = [this] { close(windows::espAceptado); };
}

void MostrarJustificantes(program::Mainbas &programa, const QString &strFichero)
{
    core::Steps("MostrarJustificantes").run([&] {
        if (!core::fileExists(strFichero))
            return;
        QStringList textos;
        for (const QString &linea : core::readLines(strFichero)) {
            if (!core::blank(linea))
                textos.append(core::trimmed(linea));
        }
        if (textos.isEmpty())
            return;
        frmJustificantes justificantes(programa, textos);
        justificantes.show();
        justificantes.wait();
    });
}

} // namespace returnwindow
