#include "platform/core/textfile.h"
#include "services/clsConexionBD.h"
#include "services/clsServApp.h"
#include "tests/support/definitions.h"
#include "tests/support/environment.h"

namespace services {
namespace {

using core::Currency;

const QString sheets = R"(
record | APUNTE | -
table  | APUNTES | return | NOMBRE=TÍTULO
key    | 1 | LISTA CODIGO | unique
key    | 2 | LISTA
box | LISTA   | | TEXTO 20 | | | Lista | Zerrenda
box | CODIGO  | | ENTERO   | | | Código | Kodea
box | NOMBRE  | | TEXTO 40 | | | Nombre | Izena
box | IMPORTE | | IMPORTE  | | | Importe | Zenbatekoa
box | FECHA   | | FECHA    | | | Fecha | Data
box | MARCA   | | MARCA    | | | Marca | Marka

record | PAREJA | -
table  | PAREJAS | return
key    | 1 | UNO OTRO | unique
box | UNO  | | ENTERO | | | Uno | Bat
box | OTRO | | ENTERO | | | Otro | Bestea
)";

// A new return with a table of its own, open for writing.
class Storage : public support::Test {
protected:
    Storage()
    {
        support::compileSheets(sheets, machine.path(""));
        open(services.objAppBD(), "JV200R03.MDB", true);
        services.Abrir();
        open(data, "_NEW/NEW.MDB");
        access = services.objGetDefAccesoBD("APUNTE");
        definition = services.objGetDefRegistro("APUNTE");
    }

    void open(clsConexionBD &connection, const char *file, bool readOnly = false)
    {
        connection.strOrigenDatos(machine.path(file));
        connection.booSoloLectura(readOnly);
        EXPECT_TRUE(connection.booAbrir());
    }

    // The rows of one list.
    clsAccesoBD query(const char *list = "A") const
    {
        clsAccesoBD made = access->objCrearAccesoBD();
        made.intClaveActiva(2);
        made.strValorClave("LISTA", list);
        return made;
    }
    clsAccesoBD row(int code, const char *list = "A") const
    {
        clsAccesoBD made = access->objCrearAccesoBD();
        made.intClaveActiva(1);
        made.strValorClave("LISTA", list);
        made.lngValorClave("CODIGO", code);
        return made;
    }
    std::shared_ptr<clsRegistro> record(int code, const QString &name = {}) const
    {
        auto made = definition->objCrearRegistro();
        made->strValor("LISTA", "A");
        made->lngValor("CODIGO", code);
        made->strValor("NOMBRE", name);
        return made;
    }
    std::shared_ptr<clsListaRegistros> list(std::vector<int> codes) const
    {
        auto made = definition->objCrearListaRegistros();
        for (const int code : codes)
            made->intAddRegistro(0, record(code));
        return made;
    }
    std::vector<int> stored(const clsAccesoBD &acceso)
    {
        auto found = definition->objCrearListaRegistros();
        const auto count = data.intLoadListaRegistros(*found, acceso);
        EXPECT_EQ(count, found->intCount());
        std::vector<int> codes;
        for (const auto &one : *found)
            codes.push_back(one->lngValor("CODIGO"));
        return codes;
    }
    using Codes = std::vector<int>;

    clsServApp services;
    clsConexionBD data;
    std::shared_ptr<clsDefAccesoBD> access;
    std::shared_ptr<clsDefRegistro> definition;
};

} // namespace

TEST_F(Storage, ValuesComeBackAsTheyWere)
{
    const auto saved = definition->objCrearListaRegistros();
    for (const char *name : {"O'Neil", "año", "~V^CODIGO~V^ ?", ""}) {
        const auto one = saved->objAddRegistro();
        one->strValor("LISTA", "A");
        one->lngValor("CODIGO", 9 - saved->intCount());
        one->strValor("NOMBRE", name);
        one->curValor("IMPORTE", Currency(-0.5));
        one->datValor("FECHA", QDate(2003, 12, 31));
        one->booValor("MARCA", saved->intCount() == 2);
    }
    saved->objRegistro(4)->datValor("FECHA", {});
    EXPECT_EQ(data.intSaveListaRegistros(*saved, query(), accbdDeleteInsert), 4);
    data.booCerrar();

    open(data, "_NEW/NEW.MDB", true);
    const auto loaded = definition->objCrearListaRegistros();
    EXPECT_EQ(data.intLoadListaRegistros(*loaded, query()), 4);
    for (int i = 1; i <= saved->intCount(); ++i)
        for (const auto &item : *definition)
            EXPECT_EQ(loaded->strXValor(i, item.strNombre), saved->strXValor(i, item.strNombre));
    EXPECT_EQ(loaded->strValor(2, "NOMBRE"), "año");
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Storage, ARefusedRowLeavesTheOldOnes)
{
    ASSERT_EQ(data.intSaveListaRegistros(*list({1, 2, 3}), query(), accbdDeleteInsert), 3);
    EXPECT_EQ(data.intSaveListaRegistros(*list({7, 8, 7}), query(), accbdDeleteInsert),
              std::nullopt);
    EXPECT_EQ(machine.notices.count(), 1);
    EXPECT_EQ(machine.notices.last().title, "[ConexionBD]intSaveListaRegistros");
    EXPECT_EQ(data.intSaveListaRegistros(*list({1, 9}), query(), accbdUpdate), std::nullopt);
    EXPECT_EQ(stored(query()), (Codes{1, 2, 3}));

    // Without a value in the query, each record is found by its own.
    EXPECT_EQ(data.intSaveListaRegistros(*list({3, 4}), row(0), accbdInsertSinoUpdate), 2);
    EXPECT_EQ(data.intSaveListaRegistros(*list({}), query("B"), accbdDeleteInsert), 0);
    EXPECT_EQ(stored(query()), (Codes{1, 2, 3, 4}));
}

TEST_F(Storage, SaveModes)
{
    const struct {
        accbdModoSave mode;
        int code;
        std::optional<int> answer;
    } cases[] = {
        {accbdInsert, 1, 1},           {accbdInsert, 1, std::nullopt},
        {accbdUpdate, 1, 1},           {accbdUpdate, 2, std::nullopt},
        {accbdInsertSinoUpdate, 1, 1}, {accbdInsertSinoUpdate, 2, 1},
        {accbdDeleteInsert, 2, 1},     {accbdDeleteInsert, 3, 1},
    };
    for (const auto &[mode, code, answer] : cases) {
        const QString name = QString::number(mode);
        EXPECT_EQ(data.intSaveRegistro(*record(code, name), row(code), mode), answer) << mode;
        const auto loaded = record(0);
        EXPECT_EQ(data.intLoadRegistro(*loaded, row(code)), answer || code == 1 ? 1 : 0);
        EXPECT_EQ(loaded->strValor("NOMBRE"), answer ? name : QString(code == 1 ? "1" : ""));
    }
    EXPECT_EQ(machine.notices.count(), 0);
    EXPECT_EQ(data.intDeleteRegistros(row(3)), 1);
    EXPECT_EQ(data.intDeleteRegistros(row(3)), 0);
    EXPECT_EQ(stored(query()), (Codes{1, 2}));

    // Without key values a record is found by its own.
    clsAccesoBD own = access->objCrearAccesoBD();
    own.intClaveActiva(1);
    const auto found = record(2);
    EXPECT_EQ(data.intLoadRegistro(*found, own), 1);
    EXPECT_EQ(found->strValor("NOMBRE"), "4");
    EXPECT_EQ(data.intDeleteRegistros(own), 0);

    // Without a key in use nothing is deleted, and nothing added to what should have gone.
    EXPECT_EQ(data.intDeleteRegistros(access->objCrearAccesoBD()), std::nullopt);
    EXPECT_EQ(data.intSaveRegistro(*record(5), access->objCrearAccesoBD(), accbdDeleteInsert),
              std::nullopt);
    EXPECT_EQ(stored(access->objCrearAccesoBD()), (Codes{1, 2}));
}

TEST_F(Storage, ARowThatIsAllKeyIsSavedTwice)
{
    const auto pareja = services.objGetDefRegistro("PAREJA")->objCrearRegistro();
    pareja->lngValor("UNO", 1);
    pareja->lngValor("OTRO", 2);
    clsAccesoBD acceso = services.objGetDefAccesoBD("PAREJA")->objCrearAccesoBD();
    acceso.intClaveActiva(1);
    for (int vez = 0; vez < 2; ++vez)
        EXPECT_EQ(data.intSaveRegistro(*pareja, acceso, accbdInsertSinoUpdate), 1);
    EXPECT_EQ(machine.notices.count(), 0);
}

TEST_F(Storage, RowsMoveToTheListOfTheQuery)
{
    EXPECT_EQ(data.intSaveListaRegistros(*list({1, 2}), query("B"), accbdDeleteInsert), 2);
    EXPECT_EQ(stored(query("B")), (Codes{1, 2}));
    EXPECT_EQ(stored(query("A")), Codes{});
}

TEST_F(Storage, FindsRowsByKeyAndOrder)
{
    data.intSaveListaRegistros(*list({3, 1, 2}), query("Año"), accbdInsert);
    data.intSaveListaRegistros(*list({5}), query("B"), accbdInsert);
    data.intSQLEjecutar("INSERT INTO [APUNTES] ([CODIGO]) VALUES (?)", {7});

    EXPECT_EQ(stored(access->objCrearAccesoBD()), (Codes{3, 1, 2, 5, 7})); // as they were stored
    EXPECT_EQ(stored(query("AÑO")), (Codes{3, 1, 2}));
    EXPECT_EQ(stored(query("")), Codes{});
    const struct {
        sqlWhereOperador comparison;
        const char *value;
        Codes found;
    } cases[] = {
        {SQLWhereDistinto, "", {3, 1, 2, 5}}, // every list that has a name
        {SQLWhereDistinto, "B", {3, 1, 2}},   {SQLWhereMayor, "Ana", {3, 1, 2, 5}},
        {SQLWhereLike, "a*", {3, 1, 2}},      {SQLWhereDefault, "b", {5}},
    };
    for (const auto &[comparison, value, found] : cases) {
        clsAccesoBD search = query(value);
        search.SQLOperador("LISTA", comparison);
        EXPECT_EQ(stored(search), found) << comparison << value;
    }

    clsAccesoBD sorted = query("Año");
    sorted.booOrderBy("codigo", true);
    sorted.booOrderBy("NADA", true);
    EXPECT_EQ(stored(sorted), (Codes{1, 2, 3}));
    sorted.booOrderDesc("CODIGO", true);
    EXPECT_EQ(stored(sorted), (Codes{3, 2, 1}));

    clsAccesoBD all = access->objCrearAccesoBD();
    all.booOrderBy("CODIGO", true);
    const clsAccesoBD one = query("Año");
    const auto found = definition->objCrearListaRegistros();
    EXPECT_EQ(data.intLoadListaRegistros(*found, all, &one), 3);
    EXPECT_EQ(found->lngValor(1, "CODIGO"), 1);
}

TEST_F(Storage, FailuresAreNotTakenForNothing)
{
    data.intSaveListaRegistros(*list({1}), query(), accbdInsert);
    const auto loaded = record(4, "old");
    EXPECT_EQ(data.intLoadRegistro(*loaded, row(9)), 0);
    EXPECT_EQ(loaded->strValor("NOMBRE"), "old");
    EXPECT_EQ(data.intLoadListaRegistros(*list({1}), query("B")), 0);
    EXPECT_EQ(machine.notices.count(), 0);

    data.intSQLEjecutar("UPDATE [APUNTES] SET [CODIGO] = 'x'");
    const auto rows = list({1, 2});
    EXPECT_EQ(data.intLoadListaRegistros(*rows, query()), std::nullopt);
    EXPECT_EQ(rows->intCount(), 0);
    EXPECT_EQ(machine.notices.last().title, "[ConexionBD]LLenarRegistro");
    EXPECT_EQ(machine.notices.last().text, "[13]:Error cargando Campo=CODIGO Field=CODIGO");

    data.intSQLEjecutar("DROP TABLE [APUNTES]");
    EXPECT_EQ(data.intLoadListaRegistros(*rows, query()), std::nullopt);
    EXPECT_EQ(machine.notices.last().title, "[DAOBaseDatos]: rcsSQLCrearVista");
    EXPECT_EQ(data.intSaveListaRegistros(*list({1}), query(), accbdDeleteInsert), std::nullopt);
    EXPECT_EQ(machine.notices.last().title, "[DAOBaseDatos]: intSQLExecute");
    EXPECT_EQ(machine.notices.count(), 3);
    EXPECT_THROW(data.colSQLCrearVista("SELECT"), core::Error);
    EXPECT_EQ(machine.notices.count(), 4);
}

TEST_F(Storage, CursorsFillOneRecord)
{
    data.intSaveListaRegistros(*list({1, 2, 3, 4, 5}), query(), accbdInsert);
    data.intSQLEjecutar("UPDATE [APUNTES] SET [TÍTULO] = 'dos' WHERE [CODIGO] = 2");
    const auto shown = record(0, "old");
    std::vector<int> codes;
    auto rows = data.objCrearRegistroSet(shown, query());
    for (; !rows.Eof(); rows.MoveNext()) {
        EXPECT_EQ(rows.lngCurrentReg(), shown->lngValor("CODIGO"));
        EXPECT_EQ(shown->strValor("NOMBRE"), rows.lngCurrentReg() == 2 ? "dos" : "");
        codes.push_back(shown->lngValor("CODIGO"));
    }
    EXPECT_EQ(codes, (Codes{1, 2, 3, 4, 5}));
    rows.MoveNext();
    EXPECT_EQ(rows.lngCurrentReg(), 5);
    EXPECT_TRUE(shown->booNulo("CODIGO"));
    rows.MovePrevious();
    EXPECT_TRUE(rows.Eof());

    auto both = data.objCrearRegistroSet(shown, query(), nullptr, bdRstBiDireccional);
    both.Move(2);
    EXPECT_EQ(shown->lngValor("CODIGO"), 3);
    both.MoveFirst();
    EXPECT_EQ(shown->lngValor("CODIGO"), 3);
    both.MoveLast();
    both.MovePrevious();
    EXPECT_EQ(shown->lngValor("CODIGO"), 4);
    both.Cerrar();
    EXPECT_THROW(both.Eof(), core::Error);

    const auto untouched = record(8, "old");
    const auto none = data.objCrearRegistroSet(untouched, query("B"));
    EXPECT_TRUE(none.Eof());
    EXPECT_EQ(none.lngCurrentReg(), 0);
    EXPECT_EQ(untouched->strValor("NOMBRE"), "old");
}

TEST_F(Storage, TransactionsAreUndoneUnlessCommitted)
{
    EXPECT_FALSE(data.booCommitTrans());
    EXPECT_TRUE(data.booBeginTrans());
    data.intSaveListaRegistros(*list({1}), query(), accbdDeleteInsert);
    EXPECT_TRUE(data.booCommitTrans());
    EXPECT_TRUE(data.booBeginTrans());
    data.intSaveListaRegistros(*list({2}), query(), accbdDeleteInsert);
    EXPECT_TRUE(data.booRollBack());
    EXPECT_EQ(stored(query()), Codes{1});
    EXPECT_TRUE(data.booBeginTrans());
    EXPECT_TRUE(data.booVaciarTablas());
    EXPECT_FALSE(data.booCopiar(machine.path("copy.mdb")));
    EXPECT_TRUE(data.booCerrar());

    EXPECT_TRUE(data.booCompactar());
    EXPECT_FALSE(data.booAbierta());
    EXPECT_TRUE(data.booAbrir());
    EXPECT_EQ(stored(query()), Codes{1});
    clsConexionBD other;
    other.strOrigenDatos(data.strOrigenDatos());
    EXPECT_FALSE(other.booCompactar());
    other.booEnExclusivo(true);
    EXPECT_FALSE(other.booAbrir());
    EXPECT_EQ(machine.notices.count(), 2);

    EXPECT_TRUE(data.booCopiar(machine.path("copy.mdb")));
    open(data, "copy.mdb");
    EXPECT_EQ(stored(query()), Codes{1});
}

TEST_F(Storage, LogsStatementsWithoutValues)
{
    data.strLogSQLFile(machine.path("sql.log"));
    data.intSaveRegistro(*record(1, "secreto"), row(1), accbdInsert);
    data.intSaveRegistro(*record(1, "secreto"), row(1), accbdInsert);
    const QStringList lines = core::readLines(machine.path("sql.log"));
    EXPECT_EQ(lines.count(), 3);
    EXPECT_EQ(lines.value(0), lines.value(1));
    EXPECT_EQ(lines.value(2), "[Error = 3022]");
    EXPECT_FALSE(lines.join(' ').contains("secreto"));
}

TEST_F(Storage, LocksBetweenUsers)
{
    data.intSQLEjecutar("CREATE TABLE [Bloqueos] ([bqEntidad] TEXT, [bqClave] TEXT, "
                        "[bqProceso] TEXT, [bqIDUsuario] TEXT, [bqDesUsuario] TEXT, "
                        "UNIQUE ([bqEntidad], [bqClave]))");
    data.booCerrar();
    clsConexionBD other;
    for (clsConexionBD *connection : {&data, &other}) {
        connection->strNombre("BD");
        connection->strPathDeTrabajo(machine.path(""));
        connection->strOrigenDatos(machine.path("_NEW/NEW.MDB"));
        EXPECT_TRUE(connection->booAbrir(true));
    }
    EXPECT_EQ(data.strUsuarioBloqueo(), "0001");
    EXPECT_EQ(other.strUsuarioBloqueo(), "0002");
    EXPECT_TRUE(data.booBloquear("O'Neil", "1", "P"));
    EXPECT_TRUE(data.booBloquear("O'Neil", "1"));
    EXPECT_FALSE(other.booBloquear("O'Neil", "1", "", 0));
    EXPECT_TRUE(other.strBloqueoCodigoError().startsWith("0001 "));
    EXPECT_EQ(other.intDesBloquear("O'Neil", "1"), 0);
    EXPECT_EQ(data.intDesBloquearProceso("P"), 1);
    EXPECT_TRUE(other.booBloquear("O'Neil", "1"));

    // The locks of a user who is gone are taken over.
    other.intSQLEjecutar("UPDATE [Bloqueos] SET [bqIDUsuario] = '0007'");
    EXPECT_TRUE(data.booBloquear("O'Neil", "1", "", 0));

    // A fault is told, once, and not waited for.
    EXPECT_EQ(machine.notices.count(), 0);
    data.intSQLEjecutar("ALTER TABLE [Bloqueos] RENAME TO [Otros]");
    EXPECT_FALSE(data.booBloquear("X", "1"));
    ASSERT_EQ(machine.notices.count(), 1);
    EXPECT_EQ(machine.notices.last().title, "[BloqueadorBD]booAbrirBloqueo");

    // Without a common folder there are no locks.
    other.booCerrar();
    other.strPathDeTrabajo("");
    EXPECT_TRUE(other.booAbrir(true));
    EXPECT_FALSE(other.booBloquear("X", "1", "", 0));
}

TEST_F(Storage, QueryTemplates)
{
    const auto made = std::make_shared<clsDefAccesoBD>();
    made->strTabla("T");
    const auto text = std::make_shared<clsTipoPrivado>("TX", std::make_shared<clsTipoBD>("TX"));
    made->AddDefItem({.strNombre = "A", .objTipo = text, .strField = "CA", .strClaves = "1"});
    made->AddDefItem({.strNombre = "B", .objTipo = text, .strField = "CB", .strClaves = "12"});
    made->AddDefItem({.strNombre = "C", .objTipo = text, .strField = "CC"});
    made->AddDefItem({.strNombre = "c"});
    ASSERT_EQ(made->intCount(), 3);

    clsAccesoBD search = made->objCrearAccesoBD();
    EXPECT_EQ(search.strSQLPreSelect("~C^"), "SELECT [CA],[CB],[CC] FROM [T]");
    EXPECT_EQ(search.strSQLDelete(), "");
    search.intClaveActiva(1);
    EXPECT_EQ(search.strSQLPreWhere("~C^"), " WHERE [CA] = ~C^A~C^ AND [CB] = ~C^B~C^");
    search.SQLOperador("A", SQLWhereLike);
    search.booItemClaveActivo("B", false);
    search.booOrderBy("C", true);
    search.booOrderDesc("C", true);
    search.booOrderBy("A", true);
    EXPECT_EQ(search.strSQLPreSelect("~C^"),
              "SELECT [CA],[CB],[CC] FROM [T] WHERE [CA] LIKE ~C^A~C^ ORDER BY [CA],[CC] DESC");
    search.strValorClave("A", "O'Neil");
    EXPECT_EQ(search.strSQLDelete(), "DELETE FROM [T] WHERE [CA] LIKE 'O''Neil'");

    for (const char *outside : {"B", "C", "X"}) {
        EXPECT_THROW(search.strValorClave(outside, "x"), core::Error);
        EXPECT_THROW(search.SQLOperador(outside, SQLWhereMayor), core::Error);
    }
    search.intClaveActiva(1);
    EXPECT_EQ(search.strValorClave("A"), "O'Neil");
    search.intClaveActiva(2);
    EXPECT_EQ(search.strValorClave("A"), "");
    EXPECT_EQ(search.strSQLPreWhere("~C^"), " WHERE [CB] = ~C^B~C^");
}

} // namespace services
