#include "data/compiler/compiler.h"
#include "services/clsServApp.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

namespace services {
namespace {

constexpr int pages = 130;
constexpr int boxes = 30;
constexpr int rows = 1000;
constexpr int savedBoxes = 2000;

// A suite of many pages, compiled once.
class Suite {
public:
    Suite()
    {
        QString sheets = R"(
page   | REL_ADM_G | Administradores | Administratzaileak
forms  | all
section | ADMINISTRADORES
list   | REL_ADM_LST | lsv 0
column | NOMBRE | 100
window | DAT_ADM_G | Administrador | Administratzailea
record | REL_ADM_LST
table  | ADMINISTRADORES | return
box | NIF    | | NIF      | | edText 0 | NIF    | IFZ
box | NOMBRE | | TEXTO 60 | | edText 1 | Nombre | Izena
box | CUOTA  | | IMPORTE  | | edText 2 | Cuota  | Kuota
box | FECHA  | | FECHA    | | edText 3 | Fecha  | Data
box | MARCA  | | MARCA    | | chk 0    | Marca  | Marka
)";
        for (int page = 0; page < pages; ++page) {
            sheets += QString("page | PAG_%1 | Página %1 | %1 orria\nforms | all\n").arg(page);
            for (int box = 0; box < boxes; ++box)
                sheets += QString("box | C_%1 | %2 | IMPORTE | + | edText %1 | Casilla %1 | "
                                  "%1 laukia\n")
                              .arg(box)
                              .arg(10000 + page * boxes + box);
        }
        data::Compiler compiler;
        compiler.readBase(SOURCE_FOLDER "/data");
        compiler.readText("bench", sheets);
        if (!compiler.write(folder_.path()))
            qFatal("%s", qUtf8Printable(compiler.faults().join('\n')));
        open(app.objAppBD(), "JV200R03.MDB");
        app.Abrir("DECLARACION");
    }

    bool open(clsConexionBD &database, const char *file) const
    {
        database.strOrigenDatos(folder_.filePath(file));
        return database.booAbrir();
    }
    // Its table, with the key that every row has.
    clsAccesoBD access(const char *name, const char *key)
    {
        clsAccesoBD made = app.objGetDefAccesoBD(name)->objCrearAccesoBD();
        made.intClaveActiva(1);
        made.SQLOperador(key, SQLWhereDistinto);
        return made;
    }

    clsServApp app;

private:
    QTemporaryDir folder_;
};

Suite &suite()
{
    static Suite made;
    return made;
}

// An open return with rows and boxes, and the way to its file.
struct Return {
    Return()
    {
        suite().open(database, "_NEW/NEW.MDB");
        for (int i = 1; i <= rows; ++i) {
            const auto row = list->objAddRegistro();
            row->strValor("CLAVE_INSERCION", "K_" + QString::number(i));
            row->strValor("NIF", "12345678Z");
            row->strValor("NOMBRE", "Núñez, Begoña");
            row->curValor("CUOTA", core::Currency::scaled(12345600 + i));
            row->datValor("FECHA", QDate(2003, 12, 31));
            row->booValor("MARCA", true);
        }
        for (int i = 1; i <= savedBoxes; ++i) {
            const auto box = values->objAddRegistro();
            box->lngValor("CONTADOR", i);
            box->strValor("VALOR", "1234.56");
        }
    }

    clsConexionBD database;
    std::shared_ptr<clsListaRegistros> list =
        suite().app.objGetDefRegistro("REL_ADM_LST")->objCrearListaRegistros();
    std::shared_ptr<clsListaRegistros> values =
        suite().app.objGetDefRegistro("PARTIDAVALOR")->objCrearListaRegistros();
    clsAccesoBD listAccess = suite().access("REL_ADM_LST", "CLAVE_INSERCION");
    clsAccesoBD valuesAccess = suite().access("PARTIDAVALOR", "CONTADOR");

    bool save()
    {
        return database.booBeginTrans() &&
               database.intSaveListaRegistros(*list, listAccess, accbdDeleteInsert) &&
               database.intSaveListaRegistros(*values, valuesAccess, accbdDeleteInsert) &&
               database.booCommitTrans();
    }
    bool load()
    {
        return database.intLoadListaRegistros(*list, listAccess) == rows &&
               database.intLoadListaRegistros(*values, valuesAccess) == savedBoxes;
    }
};

void saveReturn(benchmark::State &state)
{
    Return open;
    for (auto _ : state)
        if (!open.save())
            return state.SkipWithError("the return is not saved");
}
BENCHMARK(saveReturn)->Unit(benchmark::kMillisecond);

void loadReturn(benchmark::State &state)
{
    Return open;
    open.save();
    for (auto _ : state)
        if (!open.load())
            return state.SkipWithError("the return does not load");
}
BENCHMARK(loadReturn)->Unit(benchmark::kMillisecond);

// What a calculation of the whole return does most: a thousand amounts by name.
void readItems(benchmark::State &state)
{
    const auto root = suite().app.objGetDefRegistro("DECLARACION", true)->objCrearRegistro();
    for (auto _ : state) {
        core::Currency sum;
        for (int i = 0; i < 100; ++i) {
            const auto page = root->objRutaRegistro("PAG_17");
            for (const char *name :
                 {"C_1", "C_3", "C_5", "C_7", "C_9", "C_11", "C_13", "C_15", "C_17", "C_19"})
                sum += page->curValor(name);
        }
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(readItems)->Unit(benchmark::kMicrosecond);

// Types, root record with its whole tree, routes.
void loadDefinitions(benchmark::State &state)
{
    suite();
    for (auto _ : state) {
        clsServApp app;
        suite().open(app.objAppBD(), "JV200R03.MDB");
        if (!app.Abrir("DECLARACION") || !app.objGetDefRegistro("DECLARACION", true))
            return state.SkipWithError("the definitions do not load");
    }
}
BENCHMARK(loadDefinitions)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace services
