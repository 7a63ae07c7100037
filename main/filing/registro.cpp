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

const QString TITULO = QStringLiteral("ObtenerRM");

QString strFicheroRegistro(program::Mainbas &programa)
{
    const auto empresa = programa.objControlMain().Decla()->objRegistro("DAT_IDEN_EMP_G");
    return joinPath(joinPath(programa.strCarpetaSalidas(), "R_MERCAN"),
                    empresa->strValor("CIF") + ".ASC");
}

// Whether the user gives up the older one.
bool booReemplazar(const returnwindow::frmDeclaracion &ventana, const QString &strFichero)
{
    const QString strPregunta = ventana.strMensajeDeclaracion(11) + " :\r\n\r\n" + strFichero +
                                "\r\n\r\n" + ventana.strMensajeDeclaracion(12);
    return core::notices().show({ventana.strMensajeDeclaracion(14), strPregunta,
                                 core::Icon::Question, core::Buttons::YesNo, core::Answer::No}) ==
           core::Answer::Yes;
}

// An older file stays until the new one is complete.
Fin Ejecutar(program::Mainbas &programa, returnwindow::frmDeclaracion &ventana,
             const frmRegMer &opciones, const QString &strSalida, const QDateTime &datAnterior,
             QStringList &colTemporales)
{
    // A share that has gone shows itself here, before anything is made in its place.
    if (!programa.bouMain().bouMainDeclaracion().booGuardar())
        return Fin::NoIniciado;
    const windows::WaitPointer espera;
    if (!strSalida.isEmpty())
        core::createFolder(core::folderName(strSalida), core::Above::Required);
    const clsImpresion &impresion = programa.objGesImpresion();
    const QString strErrores = strFicheroDeSalida(ventana, colTemporales);
    const QString strDatos = strCrearFicheroTemporal(colTemporales);
    if (!impresion.booGenerarFicheroImpresion(strDatos,
                                              *programa.objControlMain().Decla()->regDeclaracion()))
        return Fin::NoIniciado;
    QString strAnterior;
    if (!opciones.strFicAnterior().isEmpty()) {
        // Last year's lists have another layout; the accounts need none of them.
        const auto anterior = programa.bouMain().bouMainDeclaracion().objAbrirDeclaracionTemporal(
            opciones.strFicAnterior(), false);
        strAnterior = strCrearFicheroTemporal(colTemporales);
        if (!anterior ||
            !impresion.booGenerarFicheroImpresion(strAnterior, *anterior->regDeclaracion()))
            return Fin::NoIniciado;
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
                        {"IMPRESORAELEGIDA", "S"},
                        {"KVA", "S"},
                        {"IDIOMAMENSAJESEJECUCION", programa.objServApp().strIdioma()}});
    auto turno = objTurno(programa, strSalida, datAnterior);
    if (!turno)
        return Fin::Cancelado;
    return impresion.LanzarModuloImpresion(
        {.strPrograma = joinPath(core::programFolder(), "REGMER/QKMREG03"),
         .strParametros = strParametros,
         .strErrores = strErrores,
         .strTexto = strFicheroDeSalida(ventana, colTemporales),
         .strFichero = strSalida},
        std::move(*turno));
}

void Obtener(program::Mainbas &programa, returnwindow::frmDeclaracion &ventana,
             QStringList &colTemporales)
{
    const QString strFichero = strFicheroRegistro(programa);
    if (!programa.objGestorErrores().booAccesoPermitido("PROGRAMA"))
        return AvisarAnterior(strFichero);
    frmRegMer opciones(programa);
    opciones.show();
    const bool booAceptado = opciones.wait() == windows::espAceptado;
    const QString strSalida = opciones.booFichero() ? strFichero : QString();
    if (!booAceptado)
        return AvisarAnterior(strSalida);
    const QDateTime datAnterior = datFichero(strSalida);
    if (!datAnterior.isNull() && !booReemplazar(ventana, strSalida))
        return;
    const bool hecha = booHacer(TITULO, strSalida, [&] {
        return Ejecutar(programa, ventana, opciones, strSalida, datAnterior, colTemporales);
    });
    if (!hecha || strSalida.isEmpty())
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
    EjecutarOrden(ventana, TITULO,
                  [&](QStringList &colTemporales) { Obtener(programa, ventana, colTemporales); });
}

} // namespace filing
