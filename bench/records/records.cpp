#include "data/compiler/compiler.h"
#include "platform/core/files.h"
#include "services/clsServApp.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// What the user waits for: the definitions when the program starts, a whole return when it is
// opened and saved.

using namespace services;

namespace {

constexpr int pages = 130;
constexpr int boxesOfAPage = 30;
constexpr int boxesOfAReturn = 2000;
constexpr int rowsOfAReturn = 1000;

QString page(int number)
{
    QString sheet =
        QString("page | P%1 | Página %1 | %1. orria\nforms | all\nsection | PYG\n").arg(number);
    for (int box = 0; box < boxesOfAPage; ++box)
        sheet += QString("box | C%1 | %2 | IMPORTE | + | edText %1 | Casilla %1 | %1. laukia\n")
                     .arg(box)
                     .arg(10000 + number * boxesOfAPage + box);
    return sheet + "note | 50 | Signo incorrecto: | Zeinu okerra:\n";
}

const char *const list = R"(
page   | LISTA | Lista | Zerrenda
forms  | all
list   | FILAS | lsv 0
column | NOMBRE | 100
window | FILA | Fila | Lerroa
record | FILAS
table  | FILAS | return
box | NIF     | | NIF      | | edText 0 | NIF     | IFZ
box | NOMBRE  | | TEXTO 60 | | edText 1 | Nombre  | Izena
box | IMPORTE | | IMPORTE  | | edText 2 | Importe | Zenbatekoa
box | FECHA   | | FECHA    | | edText 3 | Fecha   | Data
box | MARCA   | | MARCA    | | chk 0    | Marca   | Marka
)";

// The definitions of a full suite and an empty return, made once.
class Installation {
public:
    Installation()
    {
        data::Compiler compiler;
        compiler.readBase(SHEETS_FOLDER);
        for (int number = 0; number < pages; ++number)
            compiler.readText(QString("page %1").arg(number), page(number));
        compiler.readText("list", list);
        if (!compiler.write(folder_.path()))
            qFatal("%s", qUtf8Printable(compiler.faults().join(u'\n')));
    }

    QString path(const QString &name) const { return folder_.filePath(name); }

    void open(clsServApp &app) const
    {
        app.objAppBD().strOrigenDatos(path("JV200R03.MDB"));
        app.objAppBD().booSoloLectura(true);
        if (!app.objAppBD().booAbrir() || !app.Abrir("DECLARACION"))
            qFatal("no definitions");
    }

private:
    QTemporaryDir folder_;
};

const Installation &installation()
{
    static const Installation installed;
    return installed;
}

// A return file, and its boxes and rows in memory.
class Return {
public:
    Return() : installed_(installation())
    {
        installed_.open(app_);
        boxes_ = list("PARTIDAVALOR");
        for (int number = 1; number <= boxesOfAReturn; ++number) {
            const auto box = boxes_->objAddRegistro();
            box->lngValor("CONTADOR", number);
            box->strValor("VALOR", QString::number(number) + ".25");
        }
        rows_ = list("FILAS");
        for (int number = 1; number <= rowsOfAReturn; ++number) {
            const auto row = rows_->objAddRegistro();
            row->strValor("CLAVE_INSERCION", QString::number(number));
            row->strValor("NIF", "45127836L");
            row->strValor("NOMBRE", QString("SOCIO NÚMERO %1").arg(number));
            row->curValor("IMPORTE", number);
            row->datValor("FECHA", QDate(2003, 12, 31));
            row->booValor("MARCA", number % 2);
        }
        core::copyFile(installed_.path("_NEW/NEW.MDB"), installed_.path("return.mdb"));
        file_.strOrigenDatos(installed_.path("return.mdb"));
        if (!file_.booAbrir())
            qFatal("no return");
    }

    void save()
    {
        if (!file_.booBeginTrans() || !replace(*boxes_, "CONTADOR") ||
            !replace(*rows_, "CLAVE_INSERCION") || !file_.booCommitTrans())
            qFatal("not saved");
    }

    void load()
    {
        const auto boxes = file_.intLoadListaRegistros(*boxes_, access("PARTIDAVALOR"));
        const auto rows = file_.intLoadListaRegistros(*rows_, access("FILAS"));
        if (boxes != boxesOfAReturn || rows != rowsOfAReturn)
            qFatal("not loaded");
    }

private:
    std::shared_ptr<clsListaRegistros> list(const QString &name)
    {
        return app_.objGetDefRegistro(name)->objCrearListaRegistros();
    }
    clsAccesoBD access(const QString &name) { return clsAccesoBD(app_.objGetDefAccesoBD(name)); }
    bool replace(const clsListaRegistros &records, const QString &key)
    {
        clsAccesoBD all = access(records.objDefinicion()->strNombre());
        all.intClaveActiva(1);
        all.SQLOperador(key, SQLWhereDistinto);
        return file_.intDeleteRegistros(all) &&
               file_.intSaveListaRegistros(records, access(records.objDefinicion()->strNombre()),
                                           accbdInsert);
    }

    const Installation &installed_;
    clsServApp app_;
    clsConexionBD file_;
    std::shared_ptr<clsListaRegistros> boxes_;
    std::shared_ptr<clsListaRegistros> rows_;
};

void definitionsLoad(benchmark::State &state)
{
    installation();
    for (auto _ : state) {
        clsServApp app;
        installation().open(app);
        if (!app.objGetDefRegistro("DECLARACION", true)->objCrearRegistro())
            qFatal("no root record");
    }
}
BENCHMARK(definitionsLoad)->Unit(benchmark::kMillisecond);

void returnSaves(benchmark::State &state)
{
    Return open;
    for (auto _ : state)
        open.save();
}
BENCHMARK(returnSaves)->Unit(benchmark::kMillisecond);

void returnLoads(benchmark::State &state)
{
    Return open;
    open.save();
    for (auto _ : state)
        open.load();
}
BENCHMARK(returnLoads)->Unit(benchmark::kMillisecond);

} // namespace
