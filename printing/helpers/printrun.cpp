#include "printing/helpers/printrun.h"

#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/log.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/textfile.h"

#include <QCoreApplication>

namespace helpers {

PrintRun::~PrintRun()
{
    if (ended_)
        return;
    if (colGraves().isEmpty())
        fail(core::inLanguage("El programa de impresión se ha detenido antes de acabar.",
                              "Inprimatzeko programa amaitu baino lehen gelditu da."));
    write();
}

QString PrintRun::commandLine()
{
    return QCoreApplication::arguments().sliced(1).join(u' ');
}

bool PrintRun::open(const QString &parameterFile)
{
    core::Steps steps("Fichero INI");
    steps.run([&] {
        const core::IniContent parameters = core::IniFile(parameterFile).read();
        errores_.strFicheroErrores(
            parameters.value("Parametros", "FICHEROERRORES").value_or(QString()));
        copyFolder_ = parameters.value("Parametros", "COPIADEBUG").value_or(QString());
        impresoras.chosen(parameters.value("Parametros", "IMPRESORAELEGIDA") == u"S");
        if (!strFicheroErrores().isEmpty())
            core::deleteFile(strFicheroErrores());
    });
    steps.run([&] {
        if (!errores_.booInicializar(
                core::joinPath(core::programFolder(), "MODIMP/_TAB/F_LOG_200.TXT")))
            steps.fail();
    });
    copy(parameterFile, copies_ + "PAR.TXT");
    if (steps.ok() && !strFicheroErrores().isEmpty())
        scope_.emplace(static_cast<core::Notices &>(*this));
    return steps.ok();
}

core::Answer PrintRun::show(const core::Notice &notice)
{
    if (notice.buttons != core::Buttons::Ok)
        return boxes_.show(notice);
    fail(core::linesOf(notice.text).join(u' '));
    return notice.preset;
}

bool PrintRun::copy(const QString &source, const QString &name) const
{
    return core::Steps::silent().run([&] {
        if (copyFolder_ == u"N" || !core::fileExists(source))
            return;
        core::copyFile(
            source,
            core::joinPath(copyFolder_.isEmpty() ? core::settingsFolder() : copyFolder_, name));
    });
}

void PrintRun::strIdioma(const QString &idioma)
{
    strIdioma_ = idioma.startsWith(u'E', Qt::CaseInsensitive) ? "E" : "C";
    core::setLanguage(strIdioma_ == u"E" ? core::Language::Basque : core::Language::Spanish);
    progreso.strIdioma(strIdioma_);
}

bool PrintRun::booCargarMensajes(const QString &fichero)
{
    mensajes_.strFicheroMensajes(fichero);
    return mensajes_.booCargarTabla();
}

void PrintRun::ColeccionarError(const QString &codigo, const QString &tipo, const About &sobre,
                                const QString &texto, const QString &separador)
{
    const QString mensaje = strMensaje(codigo, tipo);
    colErrores_.push_back({sobre.intNumero, codigo, tipo,
                           texto.isEmpty() ? mensaje : mensaje + separador + u' ' + texto,
                           sobre.strReferencia});
}

void PrintRun::fail(const QString &descripcion, const About &sobre, const QString &codigo)
{
    colErrores_.push_back({sobre.intNumero, codigo, "GRAVE", descripcion, sobre.strReferencia});
}

void PrintRun::failPrinting()
{
    if (colGraves().isEmpty())
        fail(core::inLanguage("No se ha podido imprimir todo. Compruebe la impresora o, si imprime "
                              "en un fichero PDF, su carpeta y el espacio que queda en el disco.",
                              "Ezin izan da dena inprimatu. Egiaztatu inprimagailua edo, PDF "
                              "fitxategi batean inprimatzen baduzu, haren karpeta eta diskoan "
                              "geratzen den lekua."));
}

QStringList PrintRun::colGraves() const
{
    QStringList graves;
    for (const ErrorEjecucion &error : colErrores_)
        if (error.strTipo == u"GRV" || error.strTipo == u"GRAVE")
            graves += error.strDescripcion;
    return graves;
}

void PrintRun::end(End end, const About &sobre)
{
    if (end == End::Failed && colGraves().isEmpty())
        fail(core::inLanguage("La declaración no se ha podido tratar hasta el final.",
                              "Aitorpena ezin izan da amaieraraino tratatu."),
             sobre);
    if (end == End::Cancelled)
        ColeccionarError("504", "MEN", sobre);
    else
        ColeccionarError(end == End::Good ? "098" : "099", "MEN", sobre,
                         sobre.strReferencia.isEmpty() ? QString() : "Ref. " + sobre.strReferencia,
                         ":");
    ended_ = true;
    write();
    impresoras.end();
}

void PrintRun::write()
{
    scope_.reset();
    // Whoever waits for the file may have ended suddenly, and its folder with it.
    const QString folder = core::folderName(strFicheroErrores());
    const bool gone = !folder.isEmpty() && !core::folderExists(folder);
    if (strFicheroErrores().isEmpty() || gone || !errores_.booGrabarListaErrores(colErrores_))
        for (const ErrorEjecucion &error : colErrores_)
            core::log(QStringList{error.strCodigo, error.strTipo, error.strDescripcion}.join(u' '));
    copy(strFicheroErrores(), copies_ + "ERR.TXT");
}

} // namespace helpers
