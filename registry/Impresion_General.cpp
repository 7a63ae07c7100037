#include "registry/Impresion_General.h"

#include "general/FuncConversionYColecciones.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "printing/print/ClsProcesadorImpresion.h"

#include <map>

namespace registry {

using helpers::PrintRun;

namespace {

// Counters of the definition: the year, and the label of a copy.
constexpr int EJERCICIO = 1;
constexpr int ETIQUETA = 4;

QString fichero(const QString &nombre)
{
    return core::joinPath(core::joinPath(core::programFolder(), "REGMER"), nombre);
}

class Impresion {
public:
    Impresion(clsControl &control, ClsRegistroMercantil &cuentas)
        : control_(control), cuentas_(cuentas)
    {
        for (const print::DefinitionLine &linea :
             print::readDefinition(fichero("_TAB/DEF_IMP.TXT")))
            if (linea.kind == print::DefinitionLine::Field)
                contadores_[linea.field(2).toInt()].push_back(general::lngPAN_MEM(linea.field(6)));
        const QString impresora = control.strParametroINI("IMPRESORA");
        titulo_ = control.run.strMensaje("016");
        control.run.progreso.strProcesoEnCurso(control.run.strMensaje("015") + u' ' + titulo_);
        impresora_.strRutaArchivo(fichero("_WMF"));
        impresora_.strImpresora(impresora);
        if (VERSION_REVISION > 0)
            impresora_.strBorradorWMF(fichero("_WMF/QKREGBOR.bmp"));
        if (!control.run.impresoras.prepare(
                {.title = titulo_,
                 .owner = cuentas.strValorImpreso(EJERCICIO) + u' ' + cuentas.strNif(),
                 .printer = impresora}))
            control.run.cancel();
    }

    bool imprimir()
    {
        return impresora_.booCargar(fichero("_TAB/DEF_IMP.TXT")) &&
               impresora_.booInicializarImpresora() &&
               copias("004", control_.intCopias("COPIASADMINISTRACION")) &&
               copias("005", control_.intCopias("COPIASINTERESADO"));
    }

private:
    bool copias(const char *ejemplar, int cuantas)
    {
        const bool normal = cuentas_.strTipo() == u"N";
        const int todas =
            control_.intCopias("COPIASADMINISTRACION") + control_.intCopias("COPIASINTERESADO");
        const QString palabra = control_.run.strIdioma() == u"E" ? "Kopia: " : "Copia: ";
        for (int copia = 1; copia <= cuantas; ++copia) {
            control_.run.progreso.strProcesoGeneral(
                QString("%1 ( %2%3/%4 )")
                    .arg(control_.run.strMensaje(ejemplar), palabra)
                    .arg(copia)
                    .arg(cuantas));
            control_.run.progreso.curProgreso(100 * copiasHechas_++ / todas);
            for (int pagina = normal ? 11 : 1; pagina <= (normal ? 20 : 5); ++pagina) {
                if (control_.run.booCancelado())
                    return true;
                if (!impresora_.ImprimirPagina(valores(pagina, ejemplar), QString::number(pagina),
                                               titulo_))
                    return false;
            }
            // A printer of both sides must not begin a copy behind the last page of the one before.
            if (!impresora_.FinalizarDocumento())
                return false;
        }
        return true;
    }

    files::Values valores(int pagina, const char *ejemplar)
    {
        const QString etiqueta = control_.run.strEnAmbosIdiomas(ejemplar);
        files::Values result;
        for (const int contador : contadores_[pagina]) {
            const QString clave = QString("K_%1").arg(contador);
            if (!result.contains(clave))
                result.add(contador == ETIQUETA ? etiqueta : cuentas_.strValorImpreso(contador),
                           clave);
        }
        return result;
    }

    clsControl &control_;
    ClsRegistroMercantil &cuentas_;
    QString titulo_;
    int copiasHechas_ = 0;
    std::map<int, std::vector<int>> contadores_; // by page
    print::ClsProcesadorImpresion impresora_;
};

} // namespace

PrintRun::End Imprimir_Declaracion(clsControl &control, ClsRegistroMercantil &cuentas)
{
    core::Steps steps("Imprimir_Declaracion");
    const bool ok = steps.met([&] { return Impresion(control, cuentas).imprimir(); });
    if (!ok && !control.run.booCancelado())
        control.run.failPrinting();
    return control.run.booCancelado() ? PrintRun::End::Cancelled
           : ok                       ? PrintRun::End::Good
                                      : PrintRun::End::Failed;
}

} // namespace registry
