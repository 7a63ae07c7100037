#include "ZP200/clsZP200.h"

#include "ZP200/barcode/clsRegistrosPDF.h"
#include "ZP200/checks/declaracion.h"
#include "ZP200/checks/deducciones.h"
#include "ZP200/checks/marcas.h"
#include "ZP200/filing/presentacion.h"
#include "ZP200/sheets/procesarImpresion.h"
#include "ZP200/values/totales.h"
#include "general/KVG_COMUN.h"
#include "general/taxreturn.h"
#include "platform/core/error.h"
#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/core/textfile.h"

namespace ZP200 {
namespace {

// The reference of records that break their format: the return has none yet.
const QString REFERENCIA = QStringLiteral("REF0000001");

constexpr int REPRESENTANTES = 3;
constexpr int LINEAS_OBSERVACIONES = 99;

// What the progress window says while the records of a type are read.
constexpr const char *mensajes[clsRegistrosDeclaracion::TIPOS] = {
    "420", "421", "422", "425", "424", "423", "427", "426", "426", "429", "428"};

} // namespace

bool clsZP200::booProcesarDeclaracion()
{
    if (contexto_.intNumeroDeclaracion > 1) {
        objDec_.ColeccionarError("223");
        return false;
    }
    booInternet_ = !contexto_.parametros.strParametro("F_INTERNET").isEmpty();
    if (booInternet_)
        contexto_.colOpciones.clear();
    AvanzarProgreso(5);
    if (!booComprobarFormatoRegistros() || !objDec_.booNuevo() || !booTratarRegistros())
        return false;
    AvanzarProgreso(5, "406");
    for (const auto paso : {&clsZP200::booComprobar, &clsZP200::booGenerarCodigo})
        if (!contexto_.run.booCancelado() && !(this->*paso)())
            return false;
    if (contexto_.run.booCancelado() ||
        contexto_.parametros.strParametro("GENERAR_IMPRESO") == u"N")
        return true;
    return booInternet_ ? booPresentar() : booImprimir();
}

bool clsZP200::booComprobar()
{
    const QString internet = contexto_.parametros.strParametro("F_INTERNET");
    if (booInternet_ && core::extension(internet) != objDec_.strModelo()) {
        objDec_.ColeccionarError("505", u'[' + objDec_.strModelo() + u']');
        return false;
    }
    const Salida salida = booInternet_                      ? Salida::Internet
                          : contexto_.colOpciones.isEmpty() ? Salida::Impresos
                                                            : Salida::HojasSueltas;
    return booValidarDeclaracion(objDec_, salida) &&
           contexto_.justificantes.booCalcularJustificantesNecesarios(
               objDec_, {core::joinPath(core::settingsFolder(), "KVAJUS.TXT"),
                         contexto_.parametros.strParametro("F_DATOS_JUS")});
}

// The records go into the filing file too.
bool clsZP200::booGenerarCodigo()
{
    if (!clsRegistrosPDF(objDec_, contexto_.definiciones, contexto_.version)
             .booGenerar(booInternet_))
        return false;
    if (contexto_.parametros.strParametro("GENERAR_SALIDA") == u"N")
        return true;
    // A readable copy stays, as of the other files of a run.
    core::Steps::silent().run([&] {
        core::writeLines(core::joinPath(core::settingsFolder(), "KVAPDF.TXT"),
                         objDec_.colRegistrosPDF());
    });
    return booInternet_ || booObtenerFicheroPDF();
}

bool clsZP200::booObtenerFicheroPDF()
{
    constexpr int BLOQUES = 8;
    constexpr int FORMATO = 68;
    constexpr int DEMASIADOS = 30;
    core::Steps steps("Obtener Fichero PDF");
    steps.run([&] {
        const QString fichero = core::createTemporaryFile("KVA");
        core::writeLines(fichero, objDec_.colRegistrosPDF());
        objPDF_.intNum_Maximo_Bloques(BLOQUES);
        objPDF_.intFormato(FORMATO);
        objPDF_.strNF_Origen(fichero);
        booPDFGenerado_ = objPDF_.booGenerar();
        core::deleteFile(fichero);
        if (!booPDFGenerado_ && objPDF_.intError() != DEMASIADOS)
            return steps.fail();
        // The forms are complete without it. Loose sheets never have one.
        if (!booPDFGenerado_ && contexto_.colOpciones.isEmpty())
            for (const char *codigo : {"526", "527", "528", "529"})
                objDec_.ColeccionarError(codigo, {}, {}, "MEN");
        if (contexto_.parametros.strParametro("GENERAR_PDF") != u"N")
            for (int bloque = 1; bloque <= objPDF_.intNum_Bloques(); ++bloque)
                if (!objDec_.AsignarValor("PDF",
                                          QString("PDF_BMP_%1").arg(bloque, 2, 10, QChar(u'0')),
                                          objPDF_.strNF_Bloque(bloque)))
                    steps.fail();
    });
    return steps.ok();
}

// What bears its name can be sent: the file gets it at the end. So does its information sheet,
// which lies beside it when it is printed into a PDF. The company may file on both forms: each file
// has its own.
bool clsZP200::booPresentar()
{
    AvanzarProgreso(10);
    const QString fichero = contexto_.parametros.strParametro("F_INTERNET");
    const auto hojaDe = [](const QString &nombre) { return nombre + ".pdf"; };
    const QString hoja = hojaDe(fichero);
    const auto provisional = [](const QString &nombre) { return nombre + ".part"; };
    contexto_.run.impresoras.file(provisional(hoja));
    core::Steps steps("Declaración Internet");
    const bool ok = steps.met([&] {
        return booDeclaracionInternet(objDec_, contexto_.definiciones, fichero,
                                      provisional(fichero)) &&
               booImprimirDeclaracion(Ejemplar::Interesado, 1);
    });
    AvanzarProgreso(10, "431"); // the last moment to cancel
    if (ok && !contexto_.run.booCancelado())
        steps.run([&] {
            const QDateTime anterior =
                core::fileExists(fichero) ? core::fileTime(fichero) : QDateTime();
            const bool enPapel = core::fileMissing(provisional(hoja));
            if (!enPapel)
                core::moveFile(provisional(hoja), hoja);
            core::moveFile(provisional(fichero), fichero);
            if (enPapel)
                contexto_.run.impresoras.leaves(hoja, anterior);
            // The return may have been filed on the other form before, or by an older program,
            // which gave both forms one sheet.
            const QString otro =
                general::strCambiarExtension(fichero, objDec_.booSimplificada() ? "200" : "201");
            for (const QString &nombre :
                 {otro, hojaDe(otro), general::strCambiarExtension(fichero, "pdf")})
                contexto_.run.impresoras.leaves(nombre, anterior);
        });
    steps.run([&] {
        for (const QString &nombre : {hoja, fichero})
            core::deleteFile(provisional(nombre));
    });
    return ok && steps.ok();
}

bool clsZP200::booComprobarFormatoRegistros()
{
    bool ok = true;
    for (int tipo = 1; tipo <= clsRegistrosDeclaracion::TIPOS; ++tipo)
        for (const QString &registro : registros_.Registros(tipo)) {
            files::Values errores;
            if (contexto_.definiciones.Formatos.booVerificarRegistro(core::trimmed(registro),
                                                                     errores))
                continue;
            ok = false;
            for (const core::Value &error : errores)
                contexto_.run.fail(error.toText(), {contexto_.intNumeroDeclaracion, REFERENCIA},
                                   "050");
        }
    return ok;
}

// All records are loaded, so that every fault is told.
bool clsZP200::booTratarRegistros()
{
    objDec_.booBanco(registros_.booMarcaBanco());
    objDec_.booAseguradora(registros_.booMarcaAseguradora());
    objDec_.booPatrimonial(registros_.booMarcaPatrimonial());
    clsCargador cargador(objDec_, contexto_.definiciones, contexto_.run.strMensaje("533"));
    bool booDatosCorrectos = true;
    for (int tipo = 1; tipo <= clsRegistrosDeclaracion::TIPOS; ++tipo) {
        AvanzarProgreso(5, mensajes[tipo - 1]);
        booDatosCorrectos = booTratarTipo(cargador, tipo) && booDatosCorrectos;
        if (tipo == 1)
            booDatosCorrectos = booTratarCabecera() && booDatosCorrectos;
        if (tipo == 3)
            booDatosCorrectos = booTratarResultado() && booDatosCorrectos;
    }
    if (const int lineas = objDec_.colListados.intFilas(
            contexto_.definiciones.Objetos.lngContador("OBSERVACIONES", "COMENTARIO"));
        lineas > LINEAS_OBSERVACIONES) {
        objDec_.ColeccionarError("226",
                                 core::inLanguage("Número de líneas consignadas: %1[A09]",
                                                  "Idatzitako lerroen kopurua: %1[A09]")
                                     .arg(lineas),
                                 ":");
        booDatosCorrectos = false;
    }
    calcularTotales(objDec_);
    if (!objDec_.strPartida(general::GROUP_VOLUME).isEmpty())
        objDec_.booImprimirAnexo3(true);
    return booDatosCorrectos;
}

bool clsZP200::booTratarTipo(clsCargador &cargador, int tipo)
{
    bool ok = true;
    for (const QString &registro : registros_.Registros(tipo)) {
        if (contexto_.run.booCancelado())
            return ok;
        if (tipo == 2 && objDec_.intNumRepresentante() >= REPRESENTANTES)
            continue;
        const std::size_t filas = objDec_.colFilas.size();
        ok = cargador.booCargar(registro) && ok;
        if (tipo == 10 && objDec_.colFilas.size() > filas)
            ok = booValidarDatosRegA10(contexto_, objDec_, objDec_.colFilas.back().strTipo) && ok;
    }
    return ok;
}

bool clsZP200::booTratarCabecera()
{
    const auto campo = [&](const char *nombre) {
        return core::trimmed(contexto_.definiciones.Formatos.strFTO_ExtraerCampo(
            registros_.Registros(1).first(), nombre, {}, 0));
    };
    clsCalculos(contexto_, objDec_)
        .CalculosRegistro1({campo("F1E_FIR_LOCALIDAD"), campo("F1E_FIR_DIA"), campo("F1E_FIR_MES"),
                            campo("F1E_FIR_ANO")},
                           strVersionAplicacion(contexto_.version, contexto_.parametros.BooKva(),
                                                objDec_.strEjercicio()));
    objDec_.AsignarValor("CABECERA", "REFERENCIA", objDec_.strReferenciaKVA());
    objDec_.AsignarValor("XML", "SELLOHOJA", objDec_.strReferenciaKVA());
    if (registros_.lngNumRegistros(2) > 0)
        return true;
    objDec_.ColeccionarError("507", "[A02]");
    return false;
}

bool clsZP200::booTratarResultado()
{
    const bool marcas = booComprobarMarcas(objDec_);
    if (clsCalculos(contexto_, objDec_).booCalcularPartidasRdoDeclaracion(booInternet_))
        return marcas;
    objDec_.ColeccionarError("240", objDec_.strRdoPdf());
    return false;
}

bool clsZP200::booImprimir()
{
    const auto copias = [&](const char *parametro) {
        return contexto_.parametros.lngParametro(parametro);
    };
    const bool ok = contexto_.colOpciones.isEmpty()
                        ? booImprimirDeclaracion(Ejemplar::Administracion, copias("COP_ADM")) &&
                              booImprimirDeclaracion(Ejemplar::Interesado, copias("COP_INT"))
                        : booImprimirDeclaracion(Ejemplar::Hojas, 1);
    AvanzarProgreso(10, "431");
    return ok;
}

bool clsZP200::booImprimirDeclaracion(Ejemplar ejemplar, int copias)
{
    if (contexto_.run.booCancelado())
        return true;
    AvanzarProgreso(10);
    const ValoresImpresion valores(contexto_, objDec_, ejemplar);
    return valores.ok() && booProcesarImpresion(contexto_, objDec_,
                                                {ejemplar, copias, booInternet_, booPDFGenerado_});
}

void clsZP200::AvanzarProgreso(int paso, const char *mensaje)
{
    helpers::clsGestorProgreso &progreso = contexto_.run.progreso;
    if (mensaje)
        progreso.strProcesoGeneral(contexto_.run.strMensaje(mensaje));
    progreso.curProgreso(progreso.curProgreso() + paso);
}

} // namespace ZP200
