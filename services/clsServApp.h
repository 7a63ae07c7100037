#pragma once

#include "platform/core/error.h"
#include "services/clsDefGridItem.h"
#include "services/clsDefMenuItem.h"
#include "services/clsDefRegistro.h"

#include <QString>
#include <QStringList>

#include <memory>

namespace services {

class clsConexionBD;
class clsDefAccesoBD;
class clsDefPantalla;
class clsListaValores;
class clstablaValores;
class clsTipoPublico;

// The definitions and message texts of the suite, read from the definitions database in the current
// language. One object serves the whole program.
//
// Before Abrir the caller points objAppBD at the database and opens it. Definitions are kept and
// shared: a change to one is seen by everybody until the language changes.
class clsServApp {
public:
    clsServApp();
    ~clsServApp();
    clsServApp(const clsServApp &) = delete;
    clsServApp &operator=(const clsServApp &) = delete;

    clsConexionBD &objAppBD();

    // How many definitions are kept; 0 stands for 100.
    int lngMaxNumObjetosCache() const;
    void lngMaxNumObjetosCache(int maximo);

    // Reads types, languages and currencies, and finds the routes of the return from its root
    // record. The first language and currency are the current ones.
    bool Abrir(const QString &strRegistroInicial = {});
    void Cerrar();

    // Key of the current language, "CAS" or "EUS". One that does not exist changes nothing.
    QString strIdioma() const;
    void strIdioma(const QString &strIdioma);
    QStringList colIdiomas() const;
    QString strMoneda() const;
    void strMoneda(const QString &strMoneda);
    QStringList colMonedas() const;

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
    std::shared_ptr<clstablaValores> objTablaValores(const QString &strNombre);
    std::shared_ptr<const clsTipoPublico> objGetTipo(const QString &strTipo) const;

    // A text in the current language or the given one; empty when there is none.
    QString strMensaje(const QString &strBloque, const QString &strCodigo,
                       const QString &strIdioma = {},
                       const QString &strTabla = QStringLiteral("Mensajes"));
    // All texts of a block by code, in the order of the codes; none for an unknown block.
    std::shared_ptr<core::Collection<QString>> colMensajes(const QString &strBloque);

    // The routes of the return; made by Abrir.
    void CrearEstructuraRuta(const QString &strRegistroInicial);
    std::shared_ptr<const Rutas> colRutasDeclaracion() const;
    QString strRegistroInicial() const;

    // The last error that was shown, until ResetErr.
    int lngErrNum() const;
    QString strErrDes() const;
    QString strErrOrigen() const;
    void ResetErr();

private:
    struct Datos;
    std::unique_ptr<Datos> d;
};

} // namespace services
