#pragma once

#include "platform/core/property.h"
#include "printing/print/clsPagina.h"

namespace print {

// Prints the official forms from a print-definition file:
//
//   ClsProcesadorImpresion impresion;
//   impresion.strRutaArchivo(carpeta + "/_WMF");
//   if (!impresion.booCargar(fichero) || !impresion.booInicializarImpresora())
//       return false;
//   bool ok = impresion.ImprimirPagina(datos, "20004", "Modelo 200");
//   ok = impresion.FinalizarDocumento() && ok;
//
// Every operation prints one sheet after the other of the same document. It answers False when a
// page, a value, a picture or the output failed; the user has been told by then, and what could be
// printed is on the paper.
class ClsProcesadorImpresion {
public:
    // The cells of an annex bear their kind, or they are always text.
    enum class Anexos { ConTipo, SiempreTexto };
    explicit ClsProcesadorImpresion(Anexos anexos = Anexos::ConTipo) : anexos_(anexos) {}

    core::Property<QString> strSeparadorFicheroCarga{"@"};
    core::Property<int> lngOrientacion{1}; // 1 upright, 2 lying: used when it is established
    core::Property<QString> Copias{"1"};   // kept for the caller: each sheet is printed once

    // A picture laid over every sheet of a draft.
    const QString &strBorradorWMF() const { return documento_.strBorradorWMF; }
    void strBorradorWMF(const QString &fichero) { documento_.strBorradorWMF = fichero; }
    // Empty, or an unknown one: the printer in use.
    const QString &strImpresora() const { return strImpresora_; }
    void strImpresora(const QString &nombre);
    QString strTipoLetra() const { return documento_.strTipoLetra; }
    void TipoLetra(const QString &nombre);
    double dblTamañoLetra() const { return documento_.dblTamañoLetra; }
    void TamañoLetra(const QString &puntos);
    // The folder of the forms' pictures.
    const QString &strRutaArchivo() const { return strRutaArchivo_; }
    void strRutaArchivo(const QString &carpeta);

    // Replaces what was loaded. After a fault the pages before it stay.
    bool booCargar(const QString &fichero);
    int lngNumPaginas() const { return paginas_.count(); }
    int lngNumCampos(const QString &codigo) const;
    QString strCodigoPagina(int pagina) const; // pages and fields are counted from 1
    QString strPaginaGrid(int pagina) const;
    QString strCamposGrid(const QString &pagina, int campo) const;

    // False only when there is no printer at all.
    bool booInicializarImpresora();
    void EstablecerOrientacion();

    // One sheet from values by counter ("K_612"). A page without a value in a vital field is left
    // out unless it is always printed. Without a new sheet the values go onto a printed form.
    bool MAC_ImprimirPagina(const files::Values &datos, const QString &pagina,
                            bool imprimirSiempre = false, bool nuevaHoja = true);
    bool ImprimirPagina(const files::Values &datos, const QString &pagina, const QString &titulo,
                        bool imprimirSiempre = false, bool nuevaHoja = true);
    // As many sheets as the rows need; the list is empty afterwards.
    bool MAC_ImprimirListado(const files::Values &datos, files::Values &lista,
                             const QString &pagina, int maximo, const QString &titulo);
    bool COL_ImprimirAnexo(std::vector<CeldaAnexo> &celdas, const QString &pagina,
                           const QString &titulo = {});
    // A document of its own that shows where the fields stand.
    bool ImprimirDePrueba(const QString &pagina);

    bool FinalizarDocumento() { return documento_.finalizar(); }

private:
    const clsPagina *buscar(const QString &codigo, const QString &operacion) const;

    Anexos anexos_;
    Documento documento_;
    core::Collection<clsPagina> paginas_;
    QString strImpresora_;
    QString strRutaArchivo_;
};

} // namespace print
