#include "main/filing/ejecucion.h"

#include "general/KVG_COMUN.h"
#include "main/filing/funciones.h"
#include "main/program/Mainbas.h"
#include "main/return-window/frmDeclaracion.h"
#include "platform/core/files.h"
#include "platform/core/inifile.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/windows/clsManejadorControles.h"

namespace filing {

using core::inLanguage;

void EjecutarOrden(returnwindow::frmDeclaracion &ventana, const QString &strTitulo,
                   const std::function<void(QStringList &)> &orden)
{
    windows::Control *foco = ventana.focused();
    windows::clsManejadorControles controles;
    controles.GuardarEstadoControles(ventana);
    controles.DeshabilitarControles(ventana);
    QStringList colTemporales;
    core::Steps(strTitulo).run([&] { orden(colTemporales); });
    returnwindow::BorrarFicheros(colTemporales);
    controles.RecuperarEstadoControles(ventana);
    if (foco)
        foco->focus();
}

bool booHacer(const QString &strTitulo, const QString &strFichero,
              const std::function<Fin()> &trabajo)
{
    Fin fin = Fin::NoIniciado;
    core::Steps(strTitulo).run([&] { fin = trabajo(); });
    if (!strFichero.isEmpty() && (fin == Fin::Cancelado || fin == Fin::NoIniciado))
        core::notices().inform({}, strSinFichero(strFichero));
    return fin == Fin::Correcto;
}

void AvisarAnterior(const QString &strFichero)
{
    if (!strFichero.isEmpty() && core::fileExists(strFichero))
        core::notices().inform({}, strSinFichero(strFichero));
}

QString strCrearFicheroTemporal(QStringList &colFicheros)
{
    const QString strFichero = core::createTemporaryFile("KV");
    colFicheros.append(strFichero);
    return strFichero;
}

QString strFicheroDeSalida(returnwindow::frmDeclaracion &ventana, QStringList &colFicheros)
{
    const QString strFichero =
        general::strCambiarExtension(strCrearFicheroTemporal(colFicheros), "TXT");
    ventana.colFicherosTemporales.append(strFichero);
    return strFichero;
}

QDateTime datFichero(const QString &strFichero)
{
    return core::fileMissing(strFichero) ? QDateTime() : core::fileTime(strFichero);
}

std::optional<core::FileLock> objTurno(const program::Mainbas &programa, const QString &strFichero,
                                       QDateTime datVisto)
{
    core::FileLock turno;
    if (strFichero.isEmpty())
        return turno;
    // Not beside the file, where the user would see what a program leaves that ends suddenly. Here
    // a later start clears it away.
    const QString bloqueo =
        core::joinPath(programa.strCarpetaDatos(), core::fileName(strFichero) + ".TMP-lock");
    while (true) {
        if (!turno.take(bloqueo, core::FileLock::Kind::Exclusive, 10'000))
            throw core::Error(core::Error::FileFailure,
                              inLanguage("Otro usuario está generando ahora el fichero '%1'",
                                         "Beste erabiltzaile bat '%1' fitxategia sortzen ari da")
                                  .arg(strFichero));
        const QDateTime actual = datFichero(strFichero);
        if (actual.isNull() || actual == datVisto)
            return turno;
        turno.release(); // not to be held while a question stands
        datVisto = actual;
        const QString pregunta =
            inLanguage("Mientras tanto, otro usuario ha generado este fichero:\r\n\r\n%1\r\n\r\n"
                       "¿Desea reemplazarlo?",
                       "Bitartean, beste erabiltzaile batek fitxategi hau sortu du:\r\n\r\n%1"
                       "\r\n\r\nOrdeztu nahi duzu?")
                .arg(strFichero);
        if (core::notices().show(
                {{}, pregunta, core::Icon::Question, core::Buttons::YesNo, core::Answer::No}) !=
            core::Answer::Yes)
            return {};
    }
}

void EscribirParametros(const QString &strFichero,
                        const std::vector<std::pair<const char *, QString>> &parametros)
{
    core::IniFile(strFichero).mustChange([&](core::IniContent &contenido) {
        for (const auto &[clave, valor] : parametros)
            contenido.set("Parametros", clave, valor);
    });
}

} // namespace filing
