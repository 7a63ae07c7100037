#pragma once

#include "platform/core/collection.h"
#include "services/clsListaRegistros.h"
#include "services/clsRegistro.h"

#include <QString>

#include <map>
#include <memory>

namespace services {
class clsServApp;
}

namespace models {

class PageContext;

// An entry of a pick list: what the line stores, and what the user reads.
struct Opcion {
    QString strCodigo;
    QString strValor;
};
// In order, each code once; found by its code.
using Opciones = core::Collection<Opcion>;

// What the window of a deduction line offers.
struct LineaDeduccion {
    bool booDetalle = true;        // without it nothing is checked
    bool booUltimoEJ = false;      // it has a last year of application
    bool booPrimerEJ = false;      // it has a first one
    bool booBases = false;         // it is a negative base, which is compensated and not deducted
    bool booAplicacionAUT = false; // the amount applied is not typed
    int intReg = 0;                // the row that the notes name
};

// The catalogue of deductions, and the engine that applies them to the open return.
//
// The catalogue knows ten kinds: deductions for double taxation, with and without a limit, the
// compensation of negative bases as a whole and in four groups, and the deferrals with and without
// a limit. A kind is named by its deduction ("CON_LIMITE", "CBP_GR2") and whether it is a deferral.
// Each has a record in the return with its totals and the list of its lines.
class clsControlDeducciones {
public:
    explicit clsControlDeducciones(services::clsServApp &objSApp);

    // Whether the tables of the catalogue can be read; the user is told if not.
    bool booComprobar() const;
    // Reads the catalogue, unless it has been read. Whatever opens a return asks for it; false,
    // after the user was told why, ends that.
    bool booInicializar();
    // The kinds, each with its CONCEPTOS, and these with their DETALLES, one a year.
    const std::shared_ptr<services::clsListaRegistros> &lregDeducciones() const
    {
        return lregDeducciones_;
    }

    // The catalogue's own records. None, after a message unless that is left out, when there is no
    // such entry.
    using Registro = std::shared_ptr<services::clsRegistro>;
    Registro regDeduccion(const QString &strDeduccion, bool booDiferimiento,
                          bool booOmitirError = false) const;
    Registro regConcepto(const QString &strDeduccion, bool booDiferimiento,
                         const QString &strConcepto, bool booOmitirError = false) const;
    Registro regDetalle(const QString &strDeduccion, bool booDiferimiento,
                        const QString &strConcepto, int lngEjercicio, int lngPrimerEjercicio,
                        bool booOmitirError = false) const;

    // What the window of a line offers, from left to right. The field is "TIPO" or "NORMATIVA".
    Opciones colListaTipos(const QString &strDeduccion, bool booDiferimiento,
                           const QString &strCampo) const;
    Opciones colListaConceptos(const QString &strDeduccion, bool booDiferimiento,
                               const QString &strCampo, const QString &strValor) const;
    Opciones colListaEjercicios(const QString &strDeduccion, bool booDiferimiento,
                                const QString &strConcepto) const;
    // Only deferrals have a first year of application.
    Opciones colListaPrimerEjercicio(const QString &strDeduccion, const QString &strConcepto,
                                     int lngEjercicio) const;

    // Texts in the current language, and names of records; empty for an unknown entry.
    QString strDeduccion_Descripcion(const QString &strDeduccion, bool booDiferimiento) const;
    QString strConcepto_Descripcion(const QString &strDeduccion, bool booDiferimiento,
                                    const QString &strConcepto) const;
    QString strConcepto_Limite(const QString &strDeduccion, bool booDiferimiento,
                               const QString &strConcepto) const;
    QString strTipo_Descripcion(const QString &strTipo) const;
    QString strNormativa_Descripcion(const QString &strNormativa) const;
    QString strDeduccion_ObjMAESTRO(const QString &strDeduccion, bool booDiferimiento) const;
    QString strDeduccion_ObjDATOS(const QString &strDeduccion, bool booDiferimiento) const;
    QString strDeduccion_ObjLISTA(const QString &strDeduccion, bool booDiferimiento) const;

    // Tells each deduction record of a new return which entry of the catalogue it belongs to.
    void ConfigurarDeducciones(services::clsRegistro &regDeclaracion) const;
    // The key under which the rows of a deduction list are stored, by the name of the list; empty,
    // after a message, for an unknown list.
    QString strClaveLista(const QString &strObjLista) const;

    // Makes one line of those with the same concept and years, with the sum of their amounts: by
    // these the engine finds a line. Returns of last year hold several.
    static void UnirLineas(services::clsListaRegistros &lista);

    // Whether the lines of a kind, named by its record, are applied in their order, or each as the
    // user typed it.
    static bool booAutomatica(const services::clsRegistro &maestro);
    // Applies one kind, named by its record: works out how much may be deducted, takes it from the
    // lines in the order of the catalogue unless the user typed what to take, and writes the
    // totals. Page models call it as an inner page, `c.calcular("DED_DOB_IMP", {"LIQ_CUO_EFE_G"})`,
    // so that its failure is theirs too; the cap must be in the liquidation record by then.
    // It lies in models/deductions/application.cpp.
    bool booCalcular(const PageContext &contexto, const QString &strRegistro) const;

    // The sum of an item over the rows whose other item has this value; of one year, unless it is
    // 0.
    static core::Currency curCalcularAcumulado(const services::clsListaRegistros &LReg,
                                               const QString &strCampo,
                                               const QString &strCampoCondicion,
                                               const QString &strValorCampoCondicion,
                                               int lngEjercicio);

    // Checks the line that is the first of the page's own records. True when nothing was found.
    bool booValidar(const PageContext &contexto, const LineaDeduccion &linea) const;

private:
    // A year of a concept; for deferrals one for each first year of application.
    struct Detalle {
        Registro concepto;
        Registro detalle;
        int orden = 0; // of application within the kind, from 1
    };
    struct Entrada {
        Registro registro;
        core::Collection<Registro> conceptos; // by code
        core::Collection<Detalle> detalles; // by what a line says of them, in order of application
    };

    bool booCargarDeduccion(const QString &strTipo, bool booDiferimiento, const QString &strGrupo);
    void cargarEjercicios(Entrada &entrada, const QString &strAcceso, const QString &strTipo) const;
    const Entrada *entrada(const QString &strDeduccion, bool booDiferimiento) const;
    // By its record in the return.
    const Entrada &entrada(const services::clsRegistro &maestro) const;
    QString descripcion(const services::clsRegistro &registro) const;
    // The lines that the catalogue knows, by their place in the order of application.
    std::map<int, Registro> enOrden(const Entrada &catalogo,
                                    const services::clsListaRegistros &lista) const;
    void describir(services::clsRegistro &linea, const services::clsRegistro &concepto) const;

    services::clsServApp *objSApp_;
    bool leido_ = false;
    std::shared_ptr<services::clsListaRegistros> lregDeducciones_;
    core::Collection<Entrada> indices_;
    // How many unknown lines the user was last told of, by kind. Every field that is left computes
    // again, and would tell it again.
    struct Aviso {
        std::weak_ptr<const services::clsListaRegistros> lista;
        int intDesconocidas = 0;
    };
    mutable std::map<QString, Aviso> avisos_;
    core::Collection<QString> claves_; // under which lists are stored, by the names of the lists
};

} // namespace models
