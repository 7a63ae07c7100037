#include "main/catalogue/exportar.h"

#include "main/catalogue/clsGestorDeclaraciones.h"
#include "main/catalogue/ficheros.h"
#include "main/program/Mainbas.h"
#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/files.h"
#include "platform/windows/pointer.h"
#include "platform/windows/progress.h"

#include <QDir>

namespace catalogue {

namespace {

const QString EXPORTAR = QStringLiteral("EXPORTAR");

QString strDescripcion(program::Mainbas &programa, const QString &strRuta)
{
    const auto declaracion =
        programa.objServApp().objGetDefRegistro("CABECERA_DECLARACION")->objCrearRegistro();
    programa.objGestorDeclaraciones().booRecuperarValores(*declaracion, strRuta);
    return core::trimmed(declaracion->strValor("NIF") + "  " + declaracion->strValor("NOMBRE") +
                         "  " + core::fileName(strRuta));
}

} // namespace

bool CopiarDeclaraciones(program::Mainbas &programa, const QString &strTitulo,
                         const QStringList &colFicheros, const QString &strDe, const QString &strA,
                         const QString &strFaltan)
{
    const windows::WaitPointer espera;
    QStringList faltan;
    const core::Medium soporte(strA);
    {
        windows::Progress avance;
        avance.title(strTitulo);
        Copiada copiada = Copiada::Si;
        for (qsizetype n = 0; n < colFicheros.size(); ++n) {
            const QString origen = core::joinPath(strDe, colFicheros[n]);
            if (copiada != Copiada::Terminar) {
                avance.message(colFicheros[n]);
                avance.value(static_cast<int>(100 * n / colFicheros.size()));
                const QString destino = core::joinPath(strA, colFicheros[n]);
                copiada = booCopiarDec(programa, origen, destino);
                core::Steps pasos = core::Steps::silent();
                if (copiada == Copiada::Si && !pasos.run([&] { soporte.check(); })) {
                    core::deleteFile(destino);
                    copiada = Copiada::Terminar;
                    core::notices().inform(strTitulo, pasos.error()->description());
                }
            }
            if (copiada != Copiada::Si)
                faltan += strDescripcion(programa, origen);
        }
    }
    if (!faltan.isEmpty())
        core::notices().inform(strTitulo, strFaltan + "\r\n\r\n" + faltan.join("\r\n"));
    return faltan.isEmpty();
}

QString strCarpetaUsada(const program::Mainbas &programa, const QString &strSeccion)
{
    const QString carpeta = programa.ficheroINI().value(strSeccion, "CARPETA");
    return core::folderExists(carpeta) ? carpeta : QDir::homePath();
}

void ExportarDeclaraciones(program::Mainbas &programa, const QStringList &colFicheros)
{
    const auto texto = [&](const char *codigo) { return programa.strMensaje(EXPORTAR, codigo); };
    const QString titulo = texto("1");
    const auto carpeta = windows::fileDialogs().folder(
        {.title = titulo, .folder = strCarpetaUsada(programa, EXPORTAR)});
    if (!carpeta)
        return;
    programa.ficheroINI().write(EXPORTAR, "CARPETA", *carpeta);
    if (core::notices().show({titulo, texto("5").arg(colFicheros.size()).arg(*carpeta),
                              core::Icon::Question, core::Buttons::YesNo, core::Answer::Yes}) ==
            core::Answer::Yes &&
        CopiarDeclaraciones(programa, titulo, colFicheros, programa.strCarpetaDatos(), *carpeta,
                            texto("8")))
        core::notices().inform(titulo, texto("9").arg(colFicheros.size()));
}

} // namespace catalogue
