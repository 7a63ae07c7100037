#include "ZP200/clsMain.h"

#include "ZP200/clsZP200.h"
#include "general/General.h"
#include "platform/core/clock.h"
#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

namespace ZP200 {

using core::inLanguage;
using helpers::PrintRun;

void clsMain::RealizarDeclaracion(const QString &parametros)
{
    if (!booInicializarObjetos(parametros) || !booComprobarFicheroDatos())
        return;
    contexto_.run.copy(contexto_.parametros.strParametro("F_DATOS"), "KVADAT.TXT");
    const bool ok = booProcesarDatos();
    contexto_.run.end(contexto_.run.booCancelado() ? PrintRun::End::Cancelled
                      : ok                         ? PrintRun::End::Good
                                                   : PrintRun::End::Failed,
                      {contexto_.intNumeroDeclaracion, strReferenciaErrores_});
}

bool clsMain::booInicializarObjetos(const QString &parametros)
{
    if (!booCargarParametros(parametros) || !booCargarDefiniciones())
        return false;
    helpers::clsGestorProgreso &progreso = contexto_.run.progreso;
    progreso.strTituloProceso("Ardeniako Kontseilua 200/201 (2003) V." + contexto_.version.texto());
    progreso.strIconoAplicacion(Contexto::fichero("KVA.ico"));
    progreso.strMensajeCancelacion(contexto_.run.strMensaje("400"));
    progreso.strProcesoEnCurso(contexto_.run.strMensaje("401"));
    progreso.strProcesoGeneral(contexto_.run.strMensaje("403"));
    progreso.curProgreso(0);
    return true;
}

bool clsMain::booCargarParametros(const QString &parametros)
{
    PrintRun &run = contexto_.run;
    // First, so that no earlier run can pass for this one.
    if (!parametros.isEmpty() && !run.open(parametros))
        return false;
    bool booAceptado = false;
    const bool ok = contexto_.parametros.booCargar_FicConfiguracion(
                        Contexto::fichero("_TAB/PAR_ENTRADA_200.TXT")) &&
                    contexto_.parametros.booCargar_FicParametros(parametros, booAceptado);
    if (!booAceptado && ok) {
        run.giveUp();
        return false;
    }
    if (ok && parametros.isEmpty() && !run.open(contexto_.parametros.strFicheroParametros()))
        return false;
    QString strMensaje;
    if (ok && !contexto_.parametros.booValidarParametros(strMensaje))
        core::notices().inform("Fichero INI", strMensaje);
    if (!ok || !strMensaje.isEmpty())
        return false;

    run.strIdioma(contexto_.parametros.strParametro("IDIOMA"));
    for (const QString &opcion : contexto_.parametros.strParametro("OPCIONES").split(u','))
        if (!core::blank(opcion))
            contexto_.colOpciones += core::upper(core::trimmed(opcion));
    return true;
}

bool clsMain::booCargarDefiniciones()
{
    const auto cargar = [&](const char *nombre, const auto &carga) {
        const std::size_t avisos = contexto_.run.colErrores().size();
        if (carga(Contexto::fichero(nombre)))
            return true;
        if (contexto_.run.colErrores().size() == avisos)
            core::notices().inform(
                nombre, inLanguage("Falta un fichero de la instalación, o no es correcto: %1",
                                   "Instalazioko fitxategi bat falta da, edo ez da zuzena: %1")
                            .arg(Contexto::fichero(nombre)));
        return false;
    };
    using Fichero = const QString &;
    Contexto &c = contexto_;
    return cargar("_TAB/MENSAJES_200.TXT", [&](Fichero f) { return c.run.booCargarMensajes(f); }) &&
           cargar("", [&](Fichero carpeta) { return c.definiciones.booCargar(carpeta); }) &&
           cargar("_PRN/DEF_HOJAS.TXT",
                  [&](Fichero f) {
                      return c.hojas.booCargar(f, Contexto::fichero("_PRN/DEF_IMP_200.TXT"),
                                               c.definiciones.Objetos);
                  }) &&
           cargar("_PRN/DEDUC.PRN",
                  [&](Fichero f) { return c.conceptosDeduccion.booCargarFichero(f); }) &&
           cargar("_PRN/DIFER.PRN",
                  [&](Fichero f) { return c.conceptosDiferimiento.booCargarFichero(f); }) &&
           cargar("_PRN/JUSTIF.TXT",
                  [&](Fichero f) { return c.justificantes.booCargarJustificantes(f); });
}

bool clsMain::booComprobarFicheroDatos()
{
    const QString fichero = core::trimmed(contexto_.parametros.strParametro("F_DATOS"));
    const bool ninguno = fichero.isEmpty() || fichero == u"-";
    if (!ninguno && core::fileExists(fichero))
        return true;
    core::notices().inform("Ardeniako Kontseilua 200/201 (2003) V." + contexto_.version.texto(),
                           contexto_.run.strMensaje("534") +
                               (ninguno ? QString() : " (" + fichero + u')'));
    return false;
}

bool clsMain::booProcesarDatos()
{
    core::Steps steps("Procesar Datos");
    PrintRun &run = contexto_.run;
    const QString fichero = contexto_.parametros.strParametro("F_DATOS");
    run.progreso.Mostrar();
    run.ColeccionarError("094", "MEN", {},
                         core::clock().now().toString("dd/MM/yyyy HH:mm:ss") + u' ' + fichero, ":");
    steps.run([&] {
        const QStringList lineas = core::readLines(fichero);
        if (lineas.isEmpty()) {
            run.ColeccionarError("501", "GRV");
            return steps.fail();
        }
        const bool ascii =
            core::sameText(contexto_.parametros.strParametro("TIPO_CARACTERES"), u"ASCII");
        Declaracion declaracion(contexto_);
        for (QString linea : lineas) {
            if (run.booCancelado())
                return;
            if (ascii)
                linea = general::strOemToAnsi(linea);
            if (!booConvertir_Cadena_HOST(linea))
                return steps.fail();
            if (core::blank(linea))
                continue;
            if (linea.startsWith(u"A01") && declaracion.registros.lngNumRegistros(1) > 0) {
                if (!booTratarDeclaracion(declaracion))
                    return steps.fail();
                declaracion = Declaracion(contexto_);
            }
            if (!declaracion.registros.booAlmacenarRegistro(*declaracion.objDec,
                                                            contexto_.definiciones.Formatos, linea))
                declaracion.booCompleta = false;
        }
        if (!booTratarDeclaracion(declaracion))
            steps.fail();
    });
    return steps.ok();
}

bool clsMain::booTratarDeclaracion(Declaracion &declaracion)
{
    clsDeclaracionSociedades &objDec = *declaracion.objDec;
    ++contexto_.intNumeroDeclaracion;
    bool ok = declaracion.booCompleta;
    if (declaracion.registros.lngNumRegistros(1) == 0) {
        objDec.ColeccionarError("506");
        ok = false;
    }
    ok = ok && clsZP200(contexto_, declaracion.registros, objDec).booProcesarDeclaracion();
    strReferenciaErrores_ = objDec.strReferenciaErrores();
    for (const clsDeclaracionSociedades::Error &error : objDec.colErrores)
        contexto_.run.ColeccionarError(error.strCodigo, error.strTipo,
                                       {contexto_.intNumeroDeclaracion, strReferenciaErrores_},
                                       error.strTexto, error.strSeparador);
    return ok;
}

} // namespace ZP200
