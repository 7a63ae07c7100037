#include "models/controlMainDeclaracion.h"
#include "services/clsConexionBD.h"
#include "services/clsServApp.h"

#include <QFile>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// What the user waits for after every page: the whole return is computed and checked twice. And
// what he waits for when he opens and saves it.

using namespace models;

namespace {

constexpr int Rows = 100;

// A return of the ordinary form with every amount filled and well over a thousand rows in its
// lists.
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
        fillDeductions();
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
    // Every line that the catalogue knows, more than a thousand; only a patrimonial company keeps
    // its negative bases in groups.
    void fillDeductions()
    {
        for (const auto &kind : *control.controlDeducciones().lregDeducciones()) {
            if (kind->strValor("DEDUCCION").startsWith(u"CBP_"))
                continue;
            control.Decla()
                ->objRegistro(kind->strValor("OBJ_MAESTRO"))
                ->strValor("APLICACION", "A");
            const auto lines = control.Decla()->objLista(kind->strValor("OBJ_LISTA"));
            for (const auto &entry : *kind->objSubLista("CONCEPTOS"))
                for (const auto &year : *entry->objSubLista("DETALLES")) {
                    const auto line = lines->objAddRegistro();
                    line->strValor("CONCEPTO", year->strValor("CONCEPTO"));
                    for (const char *item : {"EJERCICIO", "PRIMER_EJERCICIO"})
                        line->lngValor(item, year->lngValor(item));
                    line->strValor("NORMATIVA", entry->strValor("NORMATIVA"));
                    line->impValor("GENERADO", 100);
                }
        }
    }
    void fill(services::clsRegistro &record)
    {
        for (const auto &item : *record.objDefinicion())
            if (item.kind() == services::kind::Record)
                fill(*record.objSubRegistro(item.intIndice));
            else if (item.kind() == services::kind::Amount)
                record.impValor(item.intIndice, 1000);
    }
    // Ships, and deductions from other companies.
    void fillLists()
    {
        control.Decla()->objRegistro("REG_FIS")->booValor("REG_TRIB_EMP_TR_MAR", true);
        for (const char *list : {"BUQUES_LST", "DESAFECTACION_INV_LST", "DED_BAS_IMP_NEG_ANT_LST",
                                 "REG_ESP_TRAN_FIS_LST", "REG_ESP_SOC_ABS_ESC_LST"})
            for (int n = 0; n < Rows; ++n) {
                const auto row = control.Decla()->objLista(list)->objAddRegistro();
                for (const auto &item : *row->objDefinicion())
                    if (item.kind() == services::kind::Text)
                        row->strValor(item.intIndice, "12345678Z");
                    else if (item.kind() & services::kind::Number)
                        row->lngValor(item.intIndice, 300);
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

// Its file is looked through each time.
bool sound(controlMainDeclaracion &control)
{
    return control.objWBD()->estado() == core::Database::State::Sound;
}

void save(benchmark::State &state)
{
    auto &control = installation().control;
    for (auto _ : state)
        if (!sound(control) || !control.booSave())
            return state.SkipWithError("not saved");
}

void open(benchmark::State &state)
{
    auto &control = installation().control;
    for (auto _ : state)
        if (!sound(control) || !control.Load())
            return state.SkipWithError("not opened");
}

BENCHMARK(calculateTwice)->Unit(benchmark::kMillisecond);
BENCHMARK(save)->Unit(benchmark::kMillisecond);
BENCHMARK(open)->Unit(benchmark::kMillisecond);

} // namespace
