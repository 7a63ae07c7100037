#include "services/clsServApp.h"

#include "platform/core/steps.h"
#include "services/clsDefPantalla.h"
#include "services/clstablaValores.h"

namespace services {

using core::Rows;

// How definitions of one kind are found and kept.
struct clsServApp::Origen {
    const char *prefijo; // of their keys in the cache
    clsCacheObjetos::Tipo tipo;
    const char *nombre; // the column with the name
    const char *orden;
    bool porTabla = false; // whether the key tells tables apart
};

namespace {

QString text(const Rows::Row &row, const char *column)
{
    return row.value(column).toText();
}

int number(const Rows::Row &row, const char *column)
{
    return row.value(column).toInt();
}

bool yes(const Rows::Row &row, const char *column)
{
    return text(row, column) == u"S";
}

// Notes how everything below a record is reached. No name may lead to two places.
void noteRoutes(const clsDefRegistro &record, const Ruta &route, Rutas &routes)
{
    for (const clsDefRegistroItem &item : record) {
        if (!(item.kind() & (kind::Record | kind::Records)))
            continue;
        Ruta inner = route;
        inner.push_back({item.strNombre, item.kind() == kind::Records});
        if (!routes.emplace(item.strNombre, inner).second)
            throw core::Error::keyExists(item.strNombre);
        if (item.objSubDefinicion)
            noteRoutes(*item.objSubDefinicion, inner, routes);
    }
}

} // namespace

// Runs a step. An error is shown under the name of the routine and kept.
template<class Step>
bool clsServApp::guarded(const QString &rutina, Step &&step)
{
    const QString title = "[ServApp]: " + rutina;
    core::Steps steps(title, core::Steps::Box::Numbered);
    if (steps.run(std::forward<Step>(step)))
        return true;
    error_ = core::Error(steps.error()->number(), steps.error()->description(), title);
    return false;
}

// A definition from the cache, or made of its rows and kept. None when the reader makes none or
// something fails.
template<class Type, class Reader>
std::shared_ptr<Type> clsServApp::definicion(const Origen &origen, const QString &rutina,
                                             const QString &strNombre, const QString &strTabla,
                                             Reader &&leer, bool booCache)
{
    const QString key = origen.prefijo + (origen.porTabla ? strTabla : QString()) + strNombre;
    if (auto kept = booCache ? cache_.Objeto<Type>(key) : nullptr)
        return kept;
    std::shared_ptr<Type> made;
    guarded(rutina, [&] {
        const QString sql = "SELECT * FROM " + core::Database::quoted(strTabla) + " WHERE " +
                            origen.nombre + " = ? ORDER BY " + origen.orden;
        std::shared_ptr<Type> read = leer(objAppBD_.colSQLCrearVista(sql, {strNombre}));
        if (read)
            cache_.Add(read, key, origen.tipo);
        made = read;
    });
    return made;
}

QString clsServApp::textInLanguage(const Rows::Row &fila, const char *columna) const
{
    return fila.value(columna + strIdioma_).toText();
}

bool clsServApp::Abrir(const QString &strRegistroInicial)
{
    const bool open = guarded("Iniciar", [&] {
        const auto table = [&](const char *name, const char *order) {
            return objAppBD_.colSQLCrearVista(QStringLiteral("SELECT * FROM [%1] ORDER BY [%2]")
                                                  .arg(QLatin1String(name), QLatin1String(order)));
        };
        tipos_ = {};
        tipos_.booCargarTiposBD(table("TiposBD", "INDICE"));
        tipos_.booCargarTiposPrivados(table("TiposPrivados", "INDICE"));
        for (const char *name : {"TiposTexto", "TiposNumericos", "TiposFecha", "TiposObjeto"})
            tipos_.booCargarTiposPublicos(table(name, "INDICE"), [this](const QString &list) {
                return objGetListaValores(list);
            });

        colIdiomas_.clear();
        for (const auto &row : table("Idiomas", "idINDICE"))
            colIdiomas_.add(row, text(row, "idClave"));
        strIdioma(colIdiomas_.key(1));

        colMonedas_.clear();
        for (const auto &row : table("Monedas", "moINDICE"))
            colMonedas_.add(row, text(row, "moClave"));
        strMoneda(colMonedas_.key(1));
    });
    return open && (core::blank(strRegistroInicial) || CrearEstructuraRuta(strRegistroInicial));
}

void clsServApp::Cerrar()
{
    cache_.Clear();
    mensajes_.clear();
    tipos_ = {};
    objAppBD_.booCerrar();
}

void clsServApp::strIdioma(const QString &strIdioma)
{
    const Rows::Row *known = colIdiomas_.find(strIdioma);
    if (!known || text(*known, "idClave") == strIdioma_)
        return;
    strIdioma_ = text(*known, "idClave");
    cache_.Clear(); // what it holds has texts of the other language
}

void clsServApp::strMoneda(const QString &strMoneda)
{
    if (const Rows::Row *row = colMonedas_.find(strMoneda)) {
        strMoneda_ = strMoneda;
        tipos_.digitosImporte({number(*row, "moEnteros"), number(*row, "moDecimales")});
    }
}

std::shared_ptr<clsDefRegistro> clsServApp::objGetDefRegistro(const QString &strNombre,
                                                              bool booCargaRecursiva,
                                                              const QString &strTabla)
{
    static const Origen origen = {"DefReg$", clsCacheObjetos::Registro, "drNombre", "drPosicion",
                                  true};
    const QString routine = "objGetDefRegistro, " + strNombre;
    auto found = definicion<clsDefRegistro>(
        origen, routine, strNombre, strTabla,
        [&](const Rows &rows) -> std::shared_ptr<clsDefRegistro> {
            if (rows.isEmpty())
                return nullptr;
            auto record = std::make_shared<clsDefRegistro>();
            record->strNombre(text(rows[1], "drNombre"));
            record->strDescripcion(textInLanguage(rows[1], "drDescripcion"));
            if (record->strNombre() == strRegistroInicial_)
                record->colRuta(colRutas_);
            for (const auto &row : rows)
                if (number(row, "drPosicion") != 0)
                    record->AddDefItem(
                        {.strNombre = text(row, "drCampo"),
                         .objTipo = tipos_.objTipoPrivado(core::trimmed(text(row, "drTipo"))),
                         .lngContador = number(row, "drContador"),
                         .strSigno = text(row, "drSigno"),
                         .booObligatorio = yes(row, "drObligatorio"),
                         .strDefinicion = text(row, "drDefinicion"),
                         .strDescripcion = textInLanguage(row, "drDescripcion")});
            return record;
        });
    if (!found || !booCargaRecursiva)
        return found;
    QStringList open;
    return guarded(routine, [&] { completar(*found, strTabla, open); }) ? found : nullptr;
}

// Brings the definitions of all sub-records and lists along. A definition that has them already is
// left alone.
void clsServApp::completar(clsDefRegistro &definicion, const QString &strTabla,
                           QStringList &abiertas)
{
    if (definicion.booCargaRecursiva())
        return;
    if (abiertas.contains(definicion.strNombre()))
        throw core::Error(core::Error::InvalidCall,
                          core::inLanguage("El registro %1 se contiene a sí mismo",
                                           "%1 erregistroak bere burua dauka")
                              .arg(definicion.strNombre()));
    abiertas.append(definicion.strNombre());
    for (clsDefRegistroItem &item : definicion) {
        if (!(item.kind() & (kind::Record | kind::Records)))
            continue;
        // "table:record" when it lies in another table.
        const QString &name = core::blank(item.strDefinicion) ? item.strNombre : item.strDefinicion;
        const QString table = name.contains(u':') ? name.section(u':', 0, 0) : strTabla;
        auto held = objGetDefRegistro(name.section(u':', -1), false, table);
        if (held)
            completar(*held, table, abiertas);
        item.objSubDefinicion = std::move(held);
    }
    abiertas.removeLast();
    definicion.booCargaRecursiva(true);
}

bool clsServApp::CrearEstructuraRuta(const QString &strRegistroInicial)
{
    strRegistroInicial_ = strRegistroInicial;
    auto routes = std::make_shared<Rutas>();
    colRutas_ = routes;
    const QString routine = "objGetDefRutaRegistro, " + strRegistroInicial;
    const auto root = objGetDefRegistro(strRegistroInicial, true);
    if (!root)
        return guarded(routine, [&] { throw core::Error::keyNotFound(strRegistroInicial); });
    root->colRuta(routes);
    return guarded(routine, [&] { noteRoutes(*root, {}, *routes); });
}

std::shared_ptr<clsDefAccesoBD> clsServApp::objGetDefAccesoBD(const QString &strNombre,
                                                              const QString &strTabla)
{
    static const Origen origen = {"DefAccBD$", clsCacheObjetos::Sencilla, "daNombre", "daPosicion",
                                  true};
    const QString routine = "objGetDefAccesoBD, " + strNombre;
    return definicion<clsDefAccesoBD>(origen, routine, strNombre, strTabla, [&](const Rows &rows) {
        auto access = std::make_shared<clsDefAccesoBD>();
        for (const auto &row : rows) {
            if (number(row, "daPosicion") == 0) {
                access->strNombre(text(row, "daNombre"));
                access->strTabla(text(row, "daField"));
                continue;
            }
            access->AddDefItem(
                {.strNombre = text(row, "daCampo"),
                 .objTipo = tipos_.objTipoPrivado(core::trimmed(text(row, "daTipo"))),
                 .strField = text(row, "daField"),
                 .strValor = text(row, "daValor"),
                 .strOperador = text(row, "daOperador"),
                 .strClaves = text(row, "daClave")});
        }
        return access;
    });
}

std::shared_ptr<DefGrid> clsServApp::columnas(const Origen &origen, const QString &rutina,
                                              const QString &strNombre, const QString &strTabla,
                                              bool porOrigenDato)
{
    return definicion<DefGrid>(origen, rutina, strNombre, strTabla, [&](const Rows &rows) {
        auto columns = std::make_shared<DefGrid>();
        for (const auto &row : rows) {
            const QString source = text(row, "dgOrigenDato");
            columns->add({.intIndex = columns->count() + 1,
                          .strOrigenDato = source,
                          .objTipoDato = tipo(text(row, "dgTipoDato")),
                          .lngAncho = number(row, "dgAncho"),
                          .booFijo = yes(row, "dgFijo"),
                          .booIndice = yes(row, "dgIndice"),
                          .strEtiqueta = textInLanguage(row, "dgTexto"),
                          .booCabecera = number(row, "dgPosicion") == 0,
                          .booDeSalida = yes(row, "dgDeSalida"),
                          .intMaxLong = qMax(0, number(row, "dgMaxLong"))},
                         porOrigenDato ? source : QString());
        }
        return columns;
    });
}

std::shared_ptr<DefGrid> clsServApp::objGetDefGrid(const QString &strNombre,
                                                   const QString &strTabla)
{
    static const Origen origen = {"DefGrd$", clsCacheObjetos::Sencilla, "dgNombre", "dgPosicion"};
    return columnas(origen, "objGetDefGrid", strNombre, strTabla);
}

std::shared_ptr<DefGrid> clsServApp::objGetDefEGrid(const QString &strNombre,
                                                    const QString &strTabla)
{
    static const Origen origen = {"DefEGrd$", clsCacheObjetos::Pantalla, "dgNombre", "dgPosicion"};
    return columnas(origen, "objGetDefEGrid", strNombre, strTabla, true);
}

std::shared_ptr<DefGrid> clsServApp::objGetDefListView(const QString &strNombre,
                                                       const QString &strTabla)
{
    static const Origen origen = {"DefLsv$", clsCacheObjetos::Pantalla, "dgNombre", "dgPosicion"};
    return columnas(origen, "objGetDefListView", strNombre, strTabla);
}

std::shared_ptr<clsDefPantalla> clsServApp::objGetDefPantalla(const QString &strNombre,
                                                              const QString &strTabla,
                                                              const QString &strRegistrosTabla)
{
    static const Origen origen = {"DefPan$", clsCacheObjetos::Pantalla, "dpNombre", "dpPosicion"};
    auto found = definicion<clsDefPantalla>(
        origen, "objGetDefPantalla", strNombre, strTabla, [&](const Rows &rows) {
            auto screen = std::make_shared<clsDefPantalla>();
            if (rows.isEmpty())
                return screen;
            screen->strNombre = text(rows[1], "dpNombre");
            screen->strControl = text(rows[1], "dpControl");
            screen->strTitulo = textInLanguage(rows[1], "dpTexto");
            screen->booPagina = yes(rows[1], "dpPagina");
            screen->colRegistros = registros(strNombre, strRegistrosTabla);
            int tab = 0;
            for (const auto &row : rows)
                if (number(row, "dpPosicion") != 0)
                    screen->booAddDefPantaItem(control(row, ++tab));
            for (const clsDefPantaItem &item : *screen)
                anotarColumnas(*screen, item);
            return screen;
        });
    return found ? found : std::make_shared<clsDefPantalla>();
}

QStringList clsServApp::registros(const QString &strNombre, const QString &strTabla)
{
    QStringList names;
    const QString sql = "SELECT [Registro] FROM " + core::Database::quoted(strTabla) +
                        " WHERE [Pantalla] = ? ORDER BY [Registro]";
    for (const auto &row : objAppBD_.colSQLCrearVista(sql, {strNombre}))
        names.append(text(row, "Registro"));
    return names;
}

QStringList clsServApp::objGetColRegistros(const QString &strNombre, const QString &strTabla)
{
    QStringList names;
    guarded("objGetColRegistros", [&] { names = registros(strNombre, strTabla); });
    return names;
}

clsDefPantaItem clsServApp::control(const Rows::Row &fila, int intTabIndex) const
{
    clsDefPantaItem item = {.strOrigenDato = text(fila, "dpOrigenDato"),
                            .strAsociado = text(fila, "dpAsociado"),
                            .strTipoDato = text(fila, "dpTipoDato"),
                            .intMaxLong = number(fila, "dpMaxLong"),
                            .strControl = text(fila, "dpControl"),
                            .intIndex = number(fila, "dpIndex"),
                            .strTipoControl = text(fila, "dpTipoControl"),
                            .booDeSalida = yes(fila, "dpDeSalida"),
                            .intTabIndex = intTabIndex,
                            .strControlEtiqueta = text(fila, "dpControlEtiqueta"),
                            .intIndexEtiqueta = number(fila, "dpIndexEtiqueta"),
                            .strEtiqueta = textInLanguage(fila, "dpTexto"),
                            .strCarRellenoEtiq = text(fila, "dpCarRellenoEtiq"),
                            .intPanel = number(fila, "dpPanel"),
                            .intLinea = number(fila, "dpLinea"),
                            .intColumna = number(fila, "dpColumna"),
                            .booAlLado = yes(fila, "dpAlLado"),
                            .strPantalla = text(fila, "dpPantalla"),
                            .strArgumento = text(fila, "dpArgumento"),
                            .intPuntos = number(fila, "dpPuntos"),
                            .booApaisado = yes(fila, "dpApaisado")};
    if (!item.booEsTipoGrid() && !item.booEsListView())
        item.objTipoDato = tipo(item.strTipoDato);
    return item;
}

// A grid or list names its columns, alone or behind their table: "table:name".
void clsServApp::anotarColumnas(clsDefPantalla &pantalla, const clsDefPantaItem &item)
{
    if (!item.booEsTipoGrid() && !item.booEsListView())
        return;
    const QStringList pieces = core::split(item.strTipoDato, ":");
    const QString name = pieces.value(pieces.size() > 1 ? 1 : 0);
    const auto table = [&](const char *usual) {
        return pieces.size() > 1 ? pieces[0] : QString(usual);
    };
    const auto columns = item.booEsGrid()       ? objGetDefGrid(name, table("DefGrids"))
                         : item.booEsEditGrid() ? objGetDefEGrid(name, table("DefEGrids"))
                                                : objGetDefListView(name, table("DefListas"));
    if (!columns)
        return;
    const QString key = item.strControl + QString::number(item.intIndex);
    if (item.booEsListView())
        pantalla.AddDefListView(columns, key);
    else
        pantalla.AddDefGrid(columns, key);
}

std::shared_ptr<DefMenu> clsServApp::objGetDefMenu(const QString &strNombre,
                                                   const QString &strTabla)
{
    static const Origen origen = {"DefMenu$", clsCacheObjetos::Sencilla, "dmNombre",
                                  "dmNivel, dmMenu, dmIndex"};
    return definicion<DefMenu>(origen, "objGetDefMenu", strNombre, strTabla,
                               [&](const Rows &rows) -> std::shared_ptr<DefMenu> {
                                   auto menu = std::make_shared<DefMenu>();
                                   QString current;
                                   for (const auto &row : rows) {
                                       const clsDefMenuItem item = {
                                           .strControl = text(row, "dmMenu"),
                                           .intIndex = number(row, "dmIndex"),
                                           .strAccion = text(row, "dmAccion"),
                                           .strBoton = text(row, "dmBoton"),
                                           .strVista = text(row, "dmVista"),
                                           .booCheck = yes(row, "dmCheck"),
                                           .strEtiqueta = textInLanguage(row, "dmTexto")};
                                       if (menu->isEmpty() || item.strControl != current)
                                           menu->add({}, item.strControl);
                                       current = item.strControl;
                                       (*menu)[menu->count()].add(item, item.strAccion);
                                   }
                                   return menu->isEmpty() ? nullptr : menu;
                               });
}

std::shared_ptr<clsListaValores>
clsServApp::objGetListaValores(const QString &strNombre, const QString &strTabla, bool booCache)
{
    static const Origen origen = {"LisVal$", clsCacheObjetos::Sencilla, "lvClave", "lvIndice"};
    return definicion<clsListaValores>(
        origen, "objGetListaValores", strNombre, strTabla,
        [&](const Rows &rows) -> std::shared_ptr<clsListaValores> {
            auto list = std::make_shared<clsListaValores>(strNombre);
            for (const auto &row : rows)
                list->Add(textInLanguage(row, "lvTexto"), text(row, "lvValorExt"),
                          text(row, "lvValorInt"));
            return rows.isEmpty() ? nullptr : list;
        },
        booCache);
}

std::shared_ptr<clstablaValores> clsServApp::objTablaValores(const QString &strNombre)
{
    return std::make_shared<clstablaValores>(strNombre, *this);
}

std::shared_ptr<const clsTipoPublico> clsServApp::objGetTipo(const QString &strTipo) const
{
    return tipos_.booExisteTipo(strTipo) ? tipos_.objTipo(strTipo) : nullptr;
}

// The type of a control or column, if it has one.
std::shared_ptr<const clsTipoPublico> clsServApp::tipo(const QString &strTipo) const
{
    return core::blank(strTipo) ? nullptr : tipos_.objTipo(strTipo);
}

QString clsServApp::strMensaje(const QString &strBloque, const QString &strCodigo,
                               const QString &strIdioma, const QString &strTabla)
{
    const auto *block =
        mensajes(strTabla, strIdioma.isEmpty() ? strIdioma_ : strIdioma).find(strBloque);
    const QString *message = block ? block->find(strCodigo) : nullptr;
    return message ? *message : QString();
}

const core::Collection<QString> *clsServApp::colMensajes(const QString &strBloque)
{
    return mensajes(QStringLiteral("Mensajes"), strIdioma_).find(strBloque);
}

// Read at the first question; nothing is kept of a table that cannot be read.
const clsServApp::Mensajes &clsServApp::mensajes(const QString &strTabla, const QString &strIdioma)
{
    static const Mensajes none;
    const QString key = strTabla + u'$' + strIdioma;
    if (const auto kept = mensajes_.find(key); kept != mensajes_.end())
        return kept->second;
    Mensajes blocks;
    const QString column = "meTexto" + strIdioma;
    const bool ok = core::Steps::silent().run([&] {
        const QString sql = "SELECT [meBloque], [meCodigo], " + core::Database::quoted(column) +
                            " FROM " + core::Database::quoted(strTabla) +
                            " ORDER BY [meBloque], [meCodigo]";
        for (const auto &row : objAppBD_.colSQLCrearVista(sql)) {
            const QString block = text(row, "meBloque");
            if (!blocks.contains(block))
                blocks.add({}, block);
            blocks[block].add(row.value(column).toText(), text(row, "meCodigo"));
        }
    });
    return ok ? mensajes_.emplace(key, std::move(blocks)).first->second : none;
}

} // namespace services
