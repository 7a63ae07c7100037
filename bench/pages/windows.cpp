#include "data/compiler/compiler.h"
#include "main/pages/PlantillaPagina.h"
#include "main/pages/plainprogram.h"
#include "models/pagemodels.h"
#include "platform/core/notices.h"
#include "platform/windows/application.h"
#include "platform/windows/inside.h"
#include "platform/windows/mainwindow.h"

#include <QScrollBar>
#include <QTemporaryDir>

#include <benchmark/benchmark.h>

// What the user waits for: a page from the request until it is painted, and the new totals when a
// field is left. Besides the pages of the suite there is a made-up one of 64 boxes.
//
// With a folder it writes pictures of all pages into it instead, as they look on a desktop of 1280
// by 900, and names those that have no room there: bench_pages --pictures FOLDER [basque]

namespace {

constexpr int boxes = 64;

QString largePage()
{
    QString sheet = "page | GRANDE | Página | Orria\nforms | all\nsection | PYG\n";
    for (int box = 0; box < boxes; ++box)
        sheet += QString("box | C%1 | %2 | IMPORTE | | edText %1 | Casilla número %1 | %1. laukia\n"
                         "button | cmdPantalla %1 | BAL_200\n")
                     .arg(box)
                     .arg(10000 + box);
    return sheet;
}

// A page with a fault would wait for its box to be closed.
class Faults : public core::Notices {
public:
    core::Answer show(const core::Notice &notice) override
    {
        qFatal("%s", qUtf8Printable(notice.text));
    }
};

class Installation {
public:
    Installation()
    {
        data::Compiler compiler;
        compiler.readFolder(SHEETS_FOLDER);
        compiler.readText("large", largePage());
        if (!compiler.write(folder_.path()))
            qFatal("%s", qUtf8Printable(compiler.faults().join(u'\n')));
        sapp_.lngMaxNumObjetosCache(500); // as the program has it
        sapp_.objAppBD().strOrigenDatos(folder_.filePath("JV200R03.MDB"));
        sapp_.objAppBD().booSoloLectura(true);
        if (!sapp_.objAppBD().booAbrir() || !sapp_.Abrir("DECLARACION") ||
            !control_.controlDeducciones().booInicializar())
            qFatal("the definitions cannot be opened");
    }

    std::unique_ptr<pages::PlantillaPagina> open(const QString &key)
    {
        auto page = std::make_unique<pages::PlantillaPagina>(program_, key);
        const auto screen = sapp_.objGetDefPantalla(key);
        for (const QString &record : screen->colRegistros)
            page->AgregarRegistro(control_.Decla()->objRegistro(record)->objCopia());
        page->show();
        windows::Inside::window(*page).frame->grab();
        return page;
    }

    bool isPage(const QString &key) { return sapp_.objGetDefPantalla(key)->booPagina; }
    void inBasque()
    {
        core::setLanguage(core::Language::Basque);
        sapp_.strIdioma("EUS");
    }

private:
    QTemporaryDir folder_;
    services::clsServApp sapp_;
    models::controlMainDeclaracion control_{sapp_};
    pages::PlainProgram program_{sapp_, control_};
};

} // namespace

int main(int argc, char **argv)
{
    windows::Application application(argc, argv, "Benchmark");
    Faults faults;
    const core::NoticesScope scope(faults);
    Installation installation;
    std::vector<QString> keys = {"GRANDE"};
    for (const auto &[key, model] : models::modelos())
        if (installation.isPage(key))
            keys.push_back(key);
    if (argc > 2 && QByteArray(argv[1]) == "--pictures") {
        if (argc > 3)
            installation.inBasque();
        windows::MainWindow main("MAIN");
        main.show();
        QWidget *window = windows::Inside::window(main).frame->window();
        window->resize(1280, 868);
        for (const QString &key : keys) {
            const auto page = installation.open(key);
            window->grab().save(QString::fromLocal8Bit(argv[2]) + '/' + key + ".png");
            const auto &area = *windows::Inside::window(*page).scroll;
            if (area.verticalScrollBar()->maximum() > 0 ||
                area.horizontalScrollBar()->maximum() > 0)
                qInfo("%s scrolls", qUtf8Printable(key));
        }
        return 0;
    }
    for (const QString &key : keys) {
        const std::string name = key.toStdString();
        benchmark::RegisterBenchmark(("open/" + name).c_str(), [&](benchmark::State &state) {
            for (auto _ : state)
                installation.open(key);
        })->Unit(benchmark::kMillisecond);
        benchmark::RegisterBenchmark(("compute/" + name).c_str(), [&](benchmark::State &state) {
            const auto page = installation.open(key);
            for (auto _ : state)
                page->Pan_Mem();
        })->Unit(benchmark::kMillisecond);
    }
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
