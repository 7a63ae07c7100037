#pragma once

#include "platform/core/error.h"
#include "services/clsCacheObjetos.h"
#include "services/clsConexionBD.h"
#include "services/clsDefGridItem.h"
#include "services/clsDefMenuItem.h"
#include "services/clsDefRegistro.h"
#include "services/clsListaValores.h"
#include "services/clsTiposLista.h"

#include <QString>

#include <map>
#include <memory>

namespace services {

class clsDefPantalla;
struct clsDefPantaItem;
class clstablaValores;

// The definitions and message texts of the suite, read from the definitions database in the current
// language. One object serves the whole program.
//
// Before Abrir the caller points objAppBD at the database and opens it. Definitions are kept and
// shared: a change to one is seen by everybody until the language changes. Types ask this object
// for their value lists, so it must outlive them.
class clsServApp {
public:
    clsServApp() = default;
    clsServApp(const clsServApp &) = delete;
    clsServApp &operator=(const clsServApp &) = delete;

    clsConexionBD &objAppBD() { return objAppBD_; }

    // How many definitions are kept; 0 stands for 100.
    int lngMaxNumObjetosCache() const { return cache_.lngMaxNumObjetosCache(); }
    void lngMaxNumObjetosCache(int maximo) { cache_.lngMaxNumObjetosCache(maximo); }

    // Reads types, languages and currencies, and finds the routes of the return from its root
    // record. The first language and currency are the current ones.
    bool Abrir(const QString &strRegistroInicial = {});
    void Cerrar();

    // Key of the current language, "CAS" or "EUS". One that does not exist changes nothing.
    const QString &strIdioma() const { return strIdioma_; }
    void strIdioma(const QString &strIdioma);
    // Rows of their tables, by key, and that of the current language.
    using Filas = core::Collection<core::Rows::Row>;
    const Filas &colIdiomas() const { return colIdiomas_; }
    const core::Rows::Row &objIdioma() const { return colIdiomas_[strIdioma_]; }
    const Filas &colMonedas() const { return colMonedas_; }
    const QString &strMoneda() const { return strMoneda_; }
    void strMoneda(const QString &strMoneda);

    // None when the name is unknown. "Recursive" brings the definitions of all sub-records and
    // lists along, and records are then made with these.
    std::shared_ptr<clsDefRegistro>
    objGetDefRegistro(const QString &strNombre, bool booCargaRecursiva = false,
                      const QString &strTabla = QStringLiteral("DefRegistros"));
    // Empty when the name is unknown, none after an error.
    std::shared_ptr<clsDefAccesoBD>
    objGetDefAccesoBD(const QString &strNombre,
                      const QString &strTabla = QStringLiteral("DefAccesoBD"));
    // Empty when the name is unknown; never none.
    std::shared_ptr<clsDefPantalla> objGetDefPantalla(
        const QString &strNombre, const QString &strTabla = QStringLiteral("DefPantallas"),
        const QString &strRegistrosTabla = QStringLiteral("DefPantallas_DefRegistros"));
    // Empty when the name is unknown, none after an error.
    std::shared_ptr<DefGrid> objGetDefGrid(const QString &strNombre,
                                           const QString &strTabla = QStringLiteral("DefGrids"));
    std::shared_ptr<DefGrid> objGetDefEGrid(const QString &strNombre,
                                            const QString &strTabla = QStringLiteral("DefEGrids"));
    std::shared_ptr<DefGrid>
    objGetDefListView(const QString &strNombre,
                      const QString &strTabla = QStringLiteral("DefListas"));
    // None when the name is unknown.
    std::shared_ptr<DefMenu> objGetDefMenu(const QString &strNombre,
                                           const QString &strTabla = QStringLiteral("DefMenus"));
    std::shared_ptr<clsListaValores>
    objGetListaValores(const QString &strNombre,
                       const QString &strTabla = QStringLiteral("ListasValores"),
                       bool booCache = true);
    // The names of the records that a screen uses.
    QStringList objGetColRegistros(const QString &strNombre, const QString &strTabla);
    std::shared_ptr<clstablaValores> objTablaValores(const QString &strNombre);
    std::shared_ptr<const clsTipoPublico> objGetTipo(const QString &strTipo) const;

    // A text in the current language or the given one; empty when there is none.
    QString strMensaje(const QString &strBloque, const QString &strCodigo,
                       const QString &strIdioma = {},
                       const QString &strTabla = QStringLiteral("Mensajes"));
    // All texts of a block by code, in the order of the codes; none for an unknown block.
    const core::Collection<QString> *colMensajes(const QString &strBloque);

    // The routes of the return; made by Abrir, unless somebody has others.
    bool CrearEstructuraRuta(const QString &strRegistroInicial);
    const std::shared_ptr<const Rutas> &colRutasDeclaracion() const { return colRutas_; }
    void colRutasDeclaracion(std::shared_ptr<const Rutas> rutas) { colRutas_ = std::move(rutas); }
    const QString &strRegistroInicial() const { return strRegistroInicial_; }

    // The last error that was shown, until ResetErr.
    int lngErrNum() const { return error_.number(); }
    QString strErrDes() const { return lngErrNum() ? error_.description() : QString(); }
    const QString &strErrOrigen() const { return error_.source(); }
    void ResetErr() { error_ = core::Error(0); }

private:
    struct Origen;
    using Mensajes = core::Collection<core::Collection<QString>>; // by block and code

    template<class Step>
    bool guarded(const QString &rutina, Step &&step);
    template<class Type, class Reader>
    std::shared_ptr<Type> definicion(const Origen &origen, const QString &rutina,
                                     const QString &strNombre, const QString &strTabla,
                                     Reader &&leer, bool booCache = true);
    QStringList registros(const QString &strNombre, const QString &strTabla);
    std::shared_ptr<DefGrid> columnas(const Origen &origen, const QString &rutina,
                                      const QString &strNombre, const QString &strTabla,
                                      bool porOrigenDato = false);
    clsDefPantaItem control(const core::Rows::Row &fila, int intTabIndex) const;
    void anotarColumnas(clsDefPantalla &pantalla, const clsDefPantaItem &item);
    std::shared_ptr<const clsTipoPublico> tipo(const QString &strTipo) const;
    void completar(clsDefRegistro &definicion, const QString &strTabla, QStringList &abiertas);
    const Mensajes &mensajes(const QString &strTabla, const QString &strIdioma);
    QString textInLanguage(const core::Rows::Row &fila, const char *columna) const;

    clsConexionBD objAppBD_;
    clsCacheObjetos cache_;
    clsTiposLista tipos_;
    Filas colIdiomas_;
    QString strIdioma_;
    Filas colMonedas_;
    QString strMoneda_;
    QString strRegistroInicial_;
    std::shared_ptr<const Rutas> colRutas_;
    std::map<QString, Mensajes> mensajes_; // by table and language
    core::Error error_{0};
};

} // namespace services
