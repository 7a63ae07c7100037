#include "platform/core/files.h"
#include "platform/core/textfile.h"
#include "platform/windows/application.h"
#include "printing/helpers/clsPDF.h"
#include "printing/print/ClsProcesadorImpresion.h"

#include <benchmark/benchmark.h>
#include <random>

namespace {

constexpr int sheets = 39; // of a full return
const QString forms = PROGRAM_FOLDER "/MODIMP/";

// As much data as eight blocks of the bar code hold.
QString dataFile()
{
    const QString path = core::createTemporaryFile("KVA");
    std::minstd_rand random(2003);
    QStringList lines;
    for (int line = 0; line < 100; ++line) {
        QString text = QString("S03 %1 ").arg(line, 4, 10, QChar(u'0'));
        for (int box = 0; box < 6; ++box)
            text += QString("*@+%1#*@+%2#")
                        .arg(random() % 4000, 4, 10, QChar(u'0'))
                        .arg(random() % 10000000, 14, 10, QChar(u'0'));
        lines += text;
    }
    core::writeLines(path, lines);
    return path;
}

files::Values everyValue(const std::vector<print::DefinitionLine> &lines)
{
    files::Values values;
    for (const print::DefinitionLine &line : lines)
        if (const QString key = "K_" + line.field(6);
            line.kind == print::DefinitionLine::Field && !values.contains(key))
            values.add(line.field(9) == u"I" ? "12.345.678.901,23" : "Texto de prueba", key);
    return values;
}

// The places of the blocks of the bar code.
QStringList pictures(const std::vector<print::DefinitionLine> &lines)
{
    QStringList keys;
    for (const print::DefinitionLine &line : lines)
        if (line.kind == print::DefinitionLine::Field && line.field(9) == u"B")
            keys += "K_" + line.field(6);
    keys.removeDuplicates();
    return keys;
}

} // namespace

// Everything from the bar code to the PDF file.
static void PrintAFullReturn(benchmark::State &state)
{
    const QString data = dataFile();
    const auto definition = print::readDefinition(forms + "_PRN/DEF_IMP_200.TXT");
    const files::Values values = everyValue(definition);
    const QStringList blocks = pictures(definition);
    const QString target = core::createTemporaryFile("KVA");
    windows::PdfPrinters printers(target);
    const windows::PrintersScope scope(printers);
    for (auto _ : state) {
        helpers::clsPDF code;
        code.strNF_Origen(data);
        code.intFormato(68);
        code.intNum_Maximo_Bloques(8);
        print::ClsProcesadorImpresion printer;
        printer.strRutaArchivo(forms + "_WMF");
        bool ok = code.booGenerar() && printer.booCargar(forms + "_PRN/DEF_IMP_200.TXT") &&
                  printer.booInicializarImpresora();
        files::Values all = values;
        for (int block = 0; block < blocks.size(); ++block) // blank where there is none
            all[blocks[block]] = code.strNF_Bloque(block + 1);
        for (int sheet = 0, page = 1; ok && sheet < sheets;
             page = page % printer.lngNumPaginas() + 1) {
            const QString name = printer.strCodigoPagina(page);
            if (!printer.lngNumCampos(name)) // the Basque drawings have none of their own
                continue;
            ok = printer.ImprimirPagina(all, name, "Modelo 200", true);
            ++sheet;
        }
        if (!printer.FinalizarDocumento() || !ok)
            state.SkipWithError("the return could not be printed");
        state.counters["blocks"] = code.intNum_Bloques();
        state.counters["KB"] = static_cast<double>(core::fileSize(target)) / 1024;
    }
}
BENCHMARK(PrintAFullReturn)->Unit(benchmark::kMillisecond);

int main(int argc, char **argv)
{
    const windows::Application application(argc, argv, "bench");
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
