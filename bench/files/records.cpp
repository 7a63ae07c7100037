#include "files/clsProcesadorFicheros.h"
#include "platform/core/textfile.h"

#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// The way of a return data file: ten thousand records built field by field, written, read back and
// checked.
static void buildWriteReadCheck(benchmark::State &state)
{
    files::clsProcesadorFicheros procesador;
    if (!procesador.booFormatos_Cargar(SOURCE_FOLDER "/tests/files/formats.txt"))
        return state.SkipWithError("the format file does not load");
    const QTemporaryDir folder;
    const QString file = folder.filePath("records");
    for (auto _ : state) {
        files::Values records;
        for (int i = 0; i < 10000; ++i) {
            QString registro = procesador.strGenerarRegistroValDefecto("A03IM");
            procesador.booFTO_AsignarValor(registro, QString::number(i), "PARTIDA");
            procesador.booFTO_AsignarValor(registro, QString::number(i * 100), "VALOR");
            records.add(registro);
        }
        procesador.booCOL_FTX(file, records);
        files::Values errores;
        for (const QString &registro : core::readLines(file))
            if (!procesador.booVerificarRegistro(registro, errores))
                return state.SkipWithError("a record is wrong");
    }
}
BENCHMARK(buildWriteReadCheck)->Unit(benchmark::kMillisecond);
