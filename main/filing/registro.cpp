#include "main/filing/registro.h"

#include "main/filing/clsImpresion.h"
#include "main/filing/ejecucion.h"
#include "main/filing/frmRegMer.h"
#include "main/program/Mainbas.h"
#include "main/program/boundaryMain.h"
#include "main/return-window/boundaryMainDeclaracion.h"
#include "main/return-window/clsGestorErrores.h"
#include "main/return-window/documentos.h"
#include "main/return-window/frmDeclaracion.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/windows/pointer.h"

namespace filing {

using core::joinPath;

namespace {

// Where the file for the registry goes; empty when the user keeps the older one.
QString strFicheroRegistro(program::Mainbas &programa, const returnwindow::frmDeclaracion &ventana)
{
    const QString strCarpeta = joinPath(programa.strCarpetaSalidas(), "R_MERCAN");
    core::createFolder(strCarpeta);
    const auto empresa = programa.objControlMain().Decla()->objRegistro("DAT_IDEN_EMP_G");
    const QString strFichero = joinPath(strCarpeta, empresa->strValor("CIF") + ".ASC");
    if (!core::fileExists(strFichero))
        return strFichero;
    const QString strPregunta = ventana.strMensajeDeclaracion(11) + " :\r\n\r\n" + strFichero +
                                "\r\n\r\n" + ventana.strMensajeDeclaracion(12);
    const core::Answer respuesta =
        core::notices().show({ventana.strMensajeDeclaracion(14), strPregunta, core::Icon::Question,
                              core::Buttons::YesNo, core::Answer::No});
    return respuesta == core::Answer::Yes ? strFichero : QString();
}

void Obtener(program::Mainbas &programa, returnwindow::frmDeclaracion &ventana,
             QStringList &colTemporales)
{
    returnwindow::boundaryMainDeclaracion &declaraciones = programa.bouMain().bouMainDeclaracion();
    if (!programa.objGestorErrores().booAccesoPermitido("PROGRAMA") || !declaraciones.booGuardar())
        return;
    frmRegMer opciones(programa);
    opciones.show();
    if (opciones.wait() != windows::espAceptado)
        return;
    const QString strSalida =
        opciones.booFichero() ? strFicheroRegistro(programa, ventana) : QString();
    if (opciones.booFichero() && strSalida.isEmpty())
        return;

    const clsImpresion &impresion = programa.objGesImpresion();
    const QString strErrores = strFicheroDeSalida(ventana, colTemporales);
    Fin fin = Fin::Fallido;
    {
        const windows::WaitPointer espera;
        const QString strDatos = strCrearFicheroTemporal(colTemporales);
        if (!impresion.booGenerarFicheroImpresion(
                strDatos, *programa.objControlMain().Decla()->regDeclaracion()))
            return;
        QString strAnterior;
        if (!opciones.strFicAnterior().isEmpty()) {
            // Last year's lists have another layout; the accounts need none of them.
            const auto anterior =
                declaraciones.objAbrirDeclaracionTemporal(opciones.strFicAnterior(), false);
            strAnterior = strCrearFicheroTemporal(colTemporales);
            if (!anterior ||
                !impresion.booGenerarFicheroImpresion(strAnterior, *anterior->regDeclaracion()))
                return;
        }
        const QString strParametros = strCrearFicheroTemporal(colTemporales);
        EscribirParametros(strParametros,
                           {{"FICHERODATOS", strDatos},
                            {"FICHERODATOS2", strAnterior},
                            {"FICHEROERRORES", strErrores},
                            {"FICHEROINTERNET", {}},
                            {"COPIASINTERESADO", QString::number(opciones.intCopInt())},
                            {"COPIASADMINISTRACION", QString::number(opciones.intCopAdm())},
                            {"FICHEROSALIDA", strSalida},
                            {"OPCIONES", opciones.strModelo()},
                            {"IMPRESORA", opciones.strImpresora()},
                            {"KVA", "S"},
                            {"IDIOMAMENSAJESEJECUCION", programa.objServApp().strIdioma()}});
        // An older file must not pass for the new one.
        if (!strSalida.isEmpty())
            core::deleteFile(strSalida);
        fin = impresion.LanzarModuloImpresion(joinPath(core::programFolder(), "REGMER/QKMREG03"),
                                              strParametros, strErrores);
    }
    if (fin != Fin::Correcto || strSalida.isEmpty())
        return;
    if (!core::fileExists(strSalida))
        throw core::Error(core::Error::FileNotFound, {}, strSalida);
    core::notices().inform(ventana.strMensajeDeclaracion(14),
                           ventana.strMensajeDeclaracion(13) + " :\r\n\r\n" + strSalida);
    returnwindow::AbrirDocumentoPDF(
        programa, ventana.strMensajeDeclaracion(14),
        programa.objServApp().strIdioma() == u"CAS" ? "_HTML/RM03C.HTM" : "_HTML/RM03E.HTM");
}

} // namespace

void ObtenerRM(program::Mainbas &programa, returnwindow::frmDeclaracion &ventana)
{
    EjecutarOrden(ventana, "ObtenerRM",
                  [&](QStringList &colTemporales) { Obtener(programa, ventana, colTemporales); });
}

} // namespace filing
