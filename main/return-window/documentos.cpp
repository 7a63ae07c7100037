#include "main/return-window/documentos.h"

#include "main/program/Mainbas.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/process.h"
#include "platform/core/steps.h"

#include <QDir>

namespace returnwindow {

using core::inLanguage;
using core::notices;

void AbrirDocumentoPDF(program::Mainbas &programa, const QString &strTitulo,
                       const QString &strDocumento)
{
    core::Steps("Abrir Documento PDF").run([&] {
        const QString strFichero =
            core::nativePath(QDir::isAbsolutePath(strDocumento)
                                 ? strDocumento
                                 : core::joinPath(core::programFolder(), strDocumento));
        const QString strTipo = core::upper(core::extension(strFichero));
        switch (core::openDocument(strFichero)) {
        case core::Opened::Yes:
            break;
        case core::Opened::Failed: // so do some desktops answer that have no program for it
            notices().inform(strTitulo, inLanguage("No se ha podido abrir el fichero '%1'.",
                                                   "Ezin izan da '%1' fitxategia ireki.")
                                            .arg(strFichero));
            break;
        case core::Opened::Missing:
            notices().inform(strTitulo, inLanguage("No se encuentra el archivo '%1'.",
                                                   "Ez da aurkitu '%1' fitxategia.")
                                            .arg(strFichero));
            break;
        case core::Opened::NoProgram: {
            // The page that explains how to install a reader, if the installation names one.
            const QString strLector =
                strTipo == u"PDF"
                    ? programa.strInstalacion("PDF", programa.objServApp().strIdioma())
                    : QString();
            if (strLector.isEmpty())
                notices().inform({}, inLanguage("No se encontró un programa asociado a los "
                                                "archivos tipo '%1'",
                                                "Ez da aurkitu '%1' motako fitxategiei lotutako "
                                                "programarik")
                                         .arg(strTipo));
            else if (notices().show({strTitulo, programa.strMensaje("DECLARACION", "7"),
                                     core::Icon::Question, core::Buttons::YesNo,
                                     core::Answer::Yes}) == core::Answer::Yes)
                core::openDocument(strLector);
            break;
        }
        }
    });
}

} // namespace returnwindow
