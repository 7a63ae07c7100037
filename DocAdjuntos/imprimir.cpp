#include "DocAdjuntos/imprimir.h"

#include "dialogs/F_IMPRESORA.h"
#include "platform/core/folders.h"
#include "platform/core/numbers.h"
#include "platform/core/paths.h"
#include "platform/windows/pointer.h"
#include "printing/helpers/runprinters.h"
#include "printing/print/ClsProcesadorImpresion.h"
#include "services/clsDefPantalla.h"
#include "services/clsServApp.h"

namespace DocAdjuntos {

using core::inLanguage;
using services::clsRegistro;
using services::Registros;

namespace {

constexpr int LINEAS_ADICIONALES = 65;
constexpr int ANCHO_ADICIONALES = 100;
constexpr int EUSKERA = 10; // what the Basque drawing adds to the code of a page

// A long text: its item, how much of it stands on a form, its further sheets, and the item that
// tells how many they are.
struct Texto {
    const char *strCampo;
    int Hoja::*intLineas;
    int intHojaAdicional;
    const char *strHojas;
};
constexpr Texto TEXTOS[] = {{"ALEGACION", &Hoja::intAlegacion, 20005, "HOJAS_ALEG"},
                            {"DOCUMENTACION", &Hoja::intDocumentacion, 20006, "HOJAS_DOCU"}};

QString strFichero(const char *nombre)
{
    return core::joinPath(core::programFolder(), nombre);
}

QString strFecha(QDate fecha)
{
    return fecha.toString(inLanguage("dd/MM/yyyy", "yyyy/MM/dd"));
}

// A printed page, ready for any number of copies.
struct Pagina {
    QString strCodigo{};
    files::Values datos{};
    files::Values filas{};
};

// Makes the pages of a letter from its records. The print definition tells for each value of a page
// which item it is.
class Composicion {
public:
    Composicion(const clsEscrito &escrito, const Registros &registros, const QString &strLocalidad,
                QDate datFecha);
    std::vector<Pagina> paginas();

private:
    clsRegistro &pie() const { return *registros_["PIE"]; }
    QString strValor(const QString &strRegistro, const QString &strCampo) const;
    // With the lines of each long text.
    Pagina pagina(int intCodigo, const QStringList (&lineas)[2]) const;

    const clsEscrito &escrito_;
    Registros registros_;
    std::vector<print::DefinitionLine> definicion_;
};

Composicion::Composicion(const clsEscrito &escrito, const Registros &registros,
                         const QString &strLocalidad, QDate datFecha)
    : escrito_(escrito), registros_(registros),
      definicion_(print::readDefinition(strFichero("_VX/_PRN/DEF_IMP_VX.TXT")))
{
    services::clsServApp &objServApp = escrito.objServApp();
    registros_.add(objServApp.objGetDefRegistro("PIE")->objCrearRegistro(), "PIE");
    pie().strValor("ESCRITO", objServApp.objGetDefPantalla(escrito.clase().strPantalla)->strTitulo);
    pie().strValor("FECHA", strFecha(datFecha));
    pie().strValor("FIRMA", strLocalidad + ' ' + strFecha(datFecha));
    pie().strValor("PERIODO", registros["ESCRITO"]->strValor("EJERCICIO"));
}

QString Composicion::strValor(const QString &strRegistro, const QString &strCampo) const
{
    const clsRegistro &registro = *registros_[strRegistro];
    const services::Kind kind = registro.objDefinicion()->objDefItem(strCampo)->kind();
    if (registro.booVacio(strCampo))
        return {};
    if (kind & services::kind::Truth)
        return "X";
    if (kind & services::kind::Amount)
        return core::spanishText(registro.curValor(strCampo));
    if (strCampo == u"CONC_IMP")
        return escrito_.objServApp()
            .objGetListaValores("CONCEPTO_IMPOSITIVO")
            ->strValorIntToTexto(registro.strValor(strCampo));
    return registro.strValor(strCampo);
}

Pagina Composicion::pagina(int intCodigo, const QStringList (&lineas)[2]) const
{
    const bool booEuskera = core::language() == core::Language::Basque;
    Pagina pagina{.strCodigo = QString::number(intCodigo + (booEuskera ? EUSKERA : 0))};
    const qsizetype filas = std::max({qsizetype(1), lineas[0].size(), lineas[1].size()});
    for (qsizetype fila = 0; fila < filas; ++fila)
        pagina.filas.addInner();
    for (const print::DefinitionLine &linea : definicion_) {
        if (linea.kind != print::DefinitionLine::Field || linea.field(2) != pagina.strCodigo)
            continue;
        const QString strClave = "K_" + linea.field(6);
        const QString &strCampo = linea.field(13);
        if (linea.field(12) != u"LINEAS")
            pagina.datos.add(strValor(linea.field(12), strCampo), strClave);
        else
            for (int fila = 1; fila <= filas; ++fila)
                pagina.filas.inner(fila).add(lineas[strCampo == TEXTOS[1].strCampo].value(fila - 1),
                                             strClave);
    }
    return pagina;
}

std::vector<Pagina> Composicion::paginas()
{
    std::vector<Pagina> paginas;
    for (const Hoja &hoja : escrito_.clase().hojas) {
        QStringList impreso[2];
        std::vector<QStringList> adicionales[2];
        for (int i = 0; const Texto &texto : TEXTOS) {
            if (hoja.*texto.intLineas > 0) {
                QString strTexto = registros_["ESCRITO"]->strValor(texto.strCampo);
                impreso[i] =
                    TextoAColeccion(strTexto, hoja.*texto.intLineas, escrito_.clase().intAncho);
                while (!strTexto.isEmpty())
                    adicionales[i].push_back(
                        TextoAColeccion(strTexto, LINEAS_ADICIONALES, ANCHO_ADICIONALES));
            }
            if (!adicionales[i].empty())
                pie().strValor(texto.strHojas, QString::number(adicionales[i].size()));
            ++i;
        }
        paginas.push_back(pagina(hoja.intCodigo, impreso));
        for (int i = 0; const Texto &texto : TEXTOS) {
            for (std::size_t n = 0; n < adicionales[i].size(); ++n) {
                pie().strValor("PAGINA", inLanguage("Pág. %1 / %2", "Orr. %1 / %2")
                                             .arg(n + 1)
                                             .arg(adicionales[i].size()));
                QStringList lineas[2];
                lineas[i] = adicionales[i][n];
                paginas.push_back(pagina(texto.intHojaAdicional, lineas));
            }
            ++i;
        }
    }
    return paginas;
}

} // namespace

QStringList TextoAColeccion(QString &strTexto, int intMaximo, int intAncho)
{
    while (!strTexto.isEmpty() && strTexto.back().isSpace())
        strTexto.chop(1);
    QStringList lineas;
    while (lineas.size() < intMaximo && !strTexto.isEmpty()) {
        const qsizetype salto = strTexto.indexOf("\r\n");
        qsizetype fin = salto < 0 ? strTexto.size() : salto;
        qsizetype siguiente = fin + 2;
        if (fin > intAncho) {
            const qsizetype blanco = strTexto.lastIndexOf(' ', intAncho);
            fin = blanco > 0 ? blanco : intAncho;
            siguiente = blanco > 0 ? blanco + 1 : intAncho;
        }
        lineas += strTexto.first(fin);
        strTexto.remove(0, siguiente);
    }
    return lineas;
}

void ImprimirEscrito(const clsEscrito &escrito, const Registros &registros)
{
    dialogs::F_IMPRESORA opciones;
    opciones.strIdioma(inLanguage("C", "E"));
    opciones.booAdministracion(false);
    opciones.booIdiomaImpresos(false);
    opciones.FormatoFecha(core::language() == core::Language::Basque ? general::tipffaaaammdd
                                                                     : general::tipffDDMMAAAA);
    if (!opciones.booMostrar())
        return;

    const windows::WaitPointer espera;
    const std::vector<Pagina> paginas =
        Composicion(escrito, registros, opciones.strValorParametro("LOC"), opciones.datFecha())
            .paginas();
    const QString strTitulo =
        escrito.objServApp().objGetDefPantalla(escrito.clase().strPantalla)->strTitulo;

    print::ClsProcesadorImpresion impresion;
    impresion.strRutaArchivo(strFichero("_VX/_WMF"));
    impresion.strImpresora(opciones.strValorParametro("IMP"));
    if (escrito.datos().booPruebas)
        impresion.strBorradorWMF(strFichero("_VX/_WMF/BOR.BMP"));
    helpers::RunPrinters impresoras;
    if (!impresion.booCargar(strFichero("_VX/_PRN/DEF_IMP_VX.TXT")) ||
        !impresoras.prepare({.title = strTitulo,
                             .owner = registros["ESCRITO"]->strValor("EJERCICIO") + u' ' +
                                      registros["CONTRIBUYENTE"]->strValor("NIF"),
                             .printer = opciones.strValorParametro("IMP")}) ||
        !impresion.booInicializarImpresora())
        return;
    bool booImpreso = true;
    for (int copias = opciones.strValorParametro("INT").toInt(); copias > 0 && booImpreso;
         --copias) {
        for (const Pagina &pagina : paginas) {
            files::Values filas = pagina.filas;
            booImpreso = impresion.MAC_ImprimirListado(pagina.datos, filas, pagina.strCodigo,
                                                       filas.count(), strTitulo) &&
                         booImpreso;
        }
        booImpreso = impresion.FinalizarDocumento() && booImpreso;
    }
    impresoras.end();
}

} // namespace DocAdjuntos
