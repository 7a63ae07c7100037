#include "ZP200/sheets/procesarImpresion.h"

#include "platform/core/text.h"
#include "printing/print/ClsProcesadorImpresion.h"

#include <algorithm>
#include <deque>

namespace ZP200 {
namespace {

// "4", or "A1" to "A4" for the annexes.
int intHoja(const QString &opcion, const clsDeclaracionSociedades &objDec)
{
    return opcion.startsWith(u'A') ? opcion.mid(1).toInt() + (objDec.booSimplificada() ? 12 : 35)
                                   : opcion.toInt();
}

bool booHojaAnexo(const QString &anexo, const clsDeclaracionSociedades &objDec)
{
    return anexo == u"1"   ? objDec.booImprimirAnexo1()
           : anexo == u"2" ? objDec.booImprimirAnexo2()
           : anexo == u"3" ? objDec.booImprimirAnexo3()
           : anexo == u"4" ? objDec.booImprimirAnexo4()
                           : true;
}

// What a condition makes of a sheet.
enum class Efecto { Excluida, SegunValores, Siempre };

Efecto efecto(const QString &condicion, const clsDeclaracionSociedades &objDec,
              const ImpresionEjemplar &impresion)
{
    const auto siempre = [](bool si) { return si ? Efecto::Siempre : Efecto::SegunValores; };
    const auto excluida = [](bool si) { return si ? Efecto::Excluida : Efecto::SegunValores; };
    if (condicion == u"SIEMPRE")
        return Efecto::Siempre;
    if (condicion == u"DESAFECTACION")
        return siempre(objDec.booSimplificada() ? objDec.booImp201Pag12()
                                                : objDec.booImp200Pag23());
    if (condicion == u"PDF")
        return excluida(impresion.ejemplar == Ejemplar::Interesado || !impresion.booPDFGenerado);
    if (condicion == u"SOCIOS")
        return siempre(objDec.booImp200Pag5());
    if (condicion == u"TRANSPARENCIA")
        return objDec.booImp200Pag25() ? Efecto::Siempre : Efecto::Excluida;

    const bool negada = condicion.startsWith(u"NO ");
    const QString clase = negada ? condicion.sliced(3) : condicion;
    const bool es = clase == u"NORMAL"        ? objDec.booOrdinariaNormal()
                    : clase == u"BANCO"       ? objDec.booBanco()
                    : clase == u"ASEGURADORA" ? objDec.booAseguradora()
                                              : false;
    return negada ? excluida(!es) : siempre(es);
}

// A copy as it will be printed.
class Ejemplares {
public:
    Ejemplares(Contexto &contexto, const clsDeclaracionSociedades &objDec,
               const ImpresionEjemplar &impresion)
        : contexto_(contexto), valores_{objDec, {}}, impresion_(impresion)
    {
    }

    bool componer()
    {
        if (!valores_.objDec.booObtenerMAC_IMP(valores_.colMAC_IMP))
            return false;
        for (const clsDefHoja *definicion : contexto_.hojas.hojas(valores_.objDec.strModelo())) {
            const clsHojaImpresion hoja(*definicion, valores_);
            if (booImprimirHoja(hoja, valores_.objDec, contexto_.colOpciones, impresion_) &&
                !agregar(hoja))
                return false;
        }
        return !hojas_.empty();
    }

    bool imprimir()
    {
        print::ClsProcesadorImpresion impresora;
        impresora.strRutaArchivo(Contexto::fichero("_WMF"));
        if (contexto_.version.borrador())
            impresora.strBorradorWMF(Contexto::fichero("_WMF/A200BOR.bmp"));
        impresora.strImpresora(contexto_.parametros.strParametro("IMPRESORA"));
        if (!impresora.booCargar(Contexto::fichero("_PRN/DEF_IMP_200.TXT")) ||
            !impresora.booInicializarImpresora())
            return false;
        for (int copia = 0; copia < impresion_.copias; ++copia) {
            for (std::size_t numero = 0; numero < hojas_.size(); ++numero)
                if (cancelado() || !imprimirHoja(impresora, numero))
                    return cancelado(); // half a return must not pass for a whole one
            if (!impresora.FinalizarDocumento())
                return false;
        }
        return true;
    }

    QString titulo() const
    {
        const char *nombre = impresion_.ejemplar == Ejemplar::Interesado       ? "519"
                             : impresion_.ejemplar == Ejemplar::Administracion ? "520"
                                                                               : "530";
        return QString("%1 %2 %3-%4")
            .arg(contexto_.run.strMensaje("532"), valores_.objDec.strModelo(),
                 valores_.objDec.strEjercicio(), contexto_.run.strMensaje(nombre));
    }

    // A file is asked for once, for all copies.
    windows::PrintJob archivo() const
    {
        const char *clase = impresion_.ejemplar == Ejemplar::Hojas ? "530" : "532";
        return {.title = contexto_.run.strMensaje(clase) + u' ' + valores_.objDec.strModelo(),
                .owner = valores_.objDec.strEjercicio() + u' ' +
                         valores_.objDec.strValor("CABECERA", "NIF_ENT"),
                .printer = contexto_.parametros.strParametro("IMPRESORA")};
    }

private:
    struct Hoja {
        const clsDefHoja *definicion;
        std::vector<print::CeldaAnexo> celdas;
    };

    bool cancelado() const { return contexto_.run.booCancelado(); }

    // With all that continue it, in the order in which they were asked for.
    bool agregar(const clsHojaImpresion &primera)
    {
        hojas_.push_back({&primera.definicion(), primera.colDatosImpresion()});
        std::deque<clsHojaImpresion::Continuacion> otras(primera.colOtrasPaginas().begin(),
                                                         primera.colOtrasPaginas().end());
        for (; !otras.empty(); otras.pop_front()) {
            const clsDefHoja *definicion = contexto_.hojas.buscar(otras.front().strPagina);
            if (!definicion)
                return false; // its rows would be missing
            const clsHojaImpresion hoja(*definicion, valores_, otras.front().desde);
            hojas_.push_back({definicion, hoja.colDatosImpresion()});
            otras.insert(otras.end(), hoja.colOtrasPaginas().begin(), hoja.colOtrasPaginas().end());
        }
        return true;
    }

    bool imprimirHoja(print::ClsProcesadorImpresion &impresora, std::size_t numero)
    {
        const Hoja &hoja = hojas_[numero];
        contexto_.run.progreso.strProcesoGeneral(contexto_.run.strMensaje("430") + u' ' +
                                                 QString::number(hoja.definicion->intNumero()));
        std::vector<print::CeldaAnexo> celdas = hoja.celdas;
        const int contador = contexto_.definiciones.Objetos.lngContador("CABECERA", "PAGINA");
        for (const CampoHoja &campo : hoja.definicion->colCampos)
            if (campo.contador == contador)
                celdas.push_back({campo.px, campo.py, campo.alineacion,
                                  QString("%1 / %2").arg(numero + 1).arg(hojas_.size()),
                                  campo.longitud, campo.tipo});
        impresora.lngOrientacion(hoja.definicion->booApaisada ? 2 : 1);
        impresora.EstablecerOrientacion();
        return impresora.COL_ImprimirAnexo(celdas,
                                           contexto_.run.strIdioma() == u"E"
                                               ? hoja.definicion->strPaginaEuskera()
                                               : hoja.definicion->strPagina,
                                           titulo());
    }

    Contexto &contexto_;
    ValoresHoja valores_;
    const ImpresionEjemplar &impresion_;
    std::vector<Hoja> hojas_;
};

} // namespace

bool booImprimirHoja(const clsHojaImpresion &hoja, const clsDeclaracionSociedades &objDec,
                     const QStringList &colOpciones, const ImpresionEjemplar &impresion)
{
    const clsDefHoja &definicion = hoja.definicion();
    if (!colOpciones.isEmpty())
        return std::ranges::any_of(colOpciones, [&](const QString &opcion) {
            return definicion.intNumero() == intHoja(opcion, objDec);
        });
    if ((definicion.strInternet == u"S" && !impresion.booInternet) ||
        (definicion.strInternet == u"N" && impresion.booInternet) ||
        !booHojaAnexo(definicion.strAnexo, objDec))
        return false;
    const Efecto condicion = efecto(definicion.strEspecial, objDec, impresion);
    return condicion == Efecto::Siempre ||
           (condicion == Efecto::SegunValores && hoja.booImprimible());
}

bool booProcesarImpresion(Contexto &contexto, const clsDeclaracionSociedades &objDec,
                          const ImpresionEjemplar &impresion)
{
    if (impresion.copias < 1)
        return true;
    contexto.run.progreso.strProcesoGeneral(
        contexto.run.strMensaje(impresion.ejemplar == Ejemplar::Administracion ? "408" : "409"));
    Ejemplares ejemplares(contexto, objDec, impresion);
    if (!ejemplares.componer())
        return false;
    if (!contexto.run.impresoras.prepare(ejemplares.archivo())) {
        contexto.run.cancel();
        return true;
    }
    const bool ok = ejemplares.imprimir();
    if (!ok)
        contexto.run.failPrinting();
    return ok;
}

} // namespace ZP200
