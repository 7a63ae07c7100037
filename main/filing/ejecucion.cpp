#include "main/filing/ejecucion.h"

#include "general/KVG_COMUN.h"
#include "main/filing/funciones.h"
#include "main/return-window/frmDeclaracion.h"
#include "platform/core/files.h"
#include "platform/core/inifile.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/windows/clsManejadorControles.h"

namespace filing {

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

void EscribirParametros(const QString &strFichero,
                        const std::vector<std::pair<const char *, QString>> &parametros)
{
    core::IniFile(strFichero).mustChange([&](core::IniContent &contenido) {
        for (const auto &[clave, valor] : parametros)
            contenido.set("Parametros", clave, valor);
    });
}

} // namespace filing
