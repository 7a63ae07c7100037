#include "models/return/controlMainDeclaracion.h"
#include "services/clsConexionBD.h"
#include "services/clsServApp.h"

#include <QFile>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// What the user waits for after every page: the whole return is computed and checked twice. And
// what he waits for when he opens and saves it.

using namespace models;

namespace {

constexpr int Rows = 1000;

// A return of the ordinary form with every amount filled and a thousand rows in its lists.
class Installation {
public:
    Installation()
    {
        const QString file = folder_.filePath("return.mdb");
        if (!QFile::copy(PROGRAM_FOLDER "/_NEW/NEW.MDB", file))
            qFatal("the target definitions is not built");
        QFile::setPermissions(file, QFile::ReadOwner | QFile::WriteOwner);
        sapp_.lngMaxNumObjetosCache(500); // as the main program does
        sapp_.objAppBD().strOrigenDatos(PROGRAM_FOLDER "/JV200R03.MDB");
        sapp_.objAppBD().booSoloLectura(true);
        auto connection = std::make_shared<services::clsConexionBD>();
        connection->strOrigenDatos(file);
        control.objWBD(connection);
        if (!sapp_.objAppBD().booAbrir() || !sapp_.Abrir("DECLARACION") ||
            !control.ctrDeclaracion().controlDefRegistros().booCargar(sapp_.objAppBD()) ||
            !control.ctrDeclaracion().booCagarCalculos() ||
            !control.controlDeducciones().booInicializar() || !connection->booAbrir() ||
            !control.Load())
            qFatal("the return does not open");
        services::clsRegistro &root = *control.Decla()->regDeclaracion();
        root.strValor("MODELO", "200");
        fill(root);
        control.Decla()->objRegistro("REG_FIS")->booValor("REG_TRIB_EMP_TR_MAR", true); // has ships
        fillLists();
        if (!control.booSave())
            qFatal("the return cannot be saved");
    }

private:
    QTemporaryDir folder_;
    services::clsServApp sapp_;

public:
    controlMainDeclaracion control{sapp_};

private:
    void fill(services::clsRegistro &record)
    {
        for (const auto &item : *record.objDefinicion())
            if (item.kind() == services::kind::Record)
                fill(*record.objSubRegistro(item.intIndice));
            else if (item.kind() == services::kind::Amount)
                record.impValor(item.intIndice, 1000);
    }

    // Every year of every deduction that the catalogue knows, but for the negative bases of
    // patrimonial companies; then ships and deductions from other companies.
    void fillLists()
    {
        int rows = 0;
        for (const auto &kind : *control.controlDeducciones().lregDeducciones()) {
            const QString list = kind->strValor("OBJ_LISTA");
            if (list.contains("_GR"))
                continue;
            const auto lines = control.Decla()->objLista(list);
            for (const auto &concepto : *kind->objSubLista("CONCEPTOS"))
                for (const auto &year : *concepto->objSubLista("DETALLES")) {
                    const auto line = lines->objAddRegistro();
                    line->strValor("CONCEPTO", concepto->strValor("COD_CONCEPTO"));
                    line->lngValor("EJERCICIO", year->lngValor("EJERCICIO"));
                    line->lngValor("PRIMER_EJERCICIO", year->lngValor("PRIMER_EJERCICIO"));
                    line->impValor("GENERADO", 10);
                    ++rows;
                }
        }
        while (rows < Rows)
            for (const char *list :
                 {"BUQUES_LST", "DESAFECTACION_INV_LST", "DED_BAS_IMP_NEG_ANT_LST",
                  "REG_ESP_TRAN_FIS_LST", "REG_ESP_SOC_ABS_ESC_LST"}) {
                const auto row = control.Decla()->objLista(list)->objAddRegistro();
                for (const auto &item : *row->objDefinicion())
                    if (item.kind() == services::kind::Text)
                        row->strValor(item.intIndice, "12345678Z");
                    else if (item.kind() & services::kind::Number)
                        row->lngValor(item.intIndice, 300);
                ++rows;
            }
    }
};

Installation &installation()
{
    static Installation all;
    return all;
}

void calculateTwice(benchmark::State &state)
{
    auto &control = installation().control;
    for (auto _ : state)
        for (int run = 0; run < 2; ++run) {
            clsValidacionInforme report;
            benchmark::DoNotOptimize(control.booCalcular(&report));
        }
}

void save(benchmark::State &state)
{
    auto &control = installation().control;
    for (auto _ : state)
        if (!control.booSave())
            return state.SkipWithError("not saved");
}

void open(benchmark::State &state)
{
    auto &control = installation().control;
    for (auto _ : state)
        if (!control.Load())
            return state.SkipWithError("not opened");
}

BENCHMARK(calculateTwice)->Unit(benchmark::kMillisecond);
BENCHMARK(save)->Unit(benchmark::kMillisecond);
BENCHMARK(open)->Unit(benchmark::kMillisecond);

} // namespace
