#include "files/clsProcesadorFicheros.h"
#include "files/formatcheck.h"

#include <QCommandLineParser>
#include <QCoreApplication>

#include <cstdio>

int main(int argc, char **argv)
{
    QCoreApplication application(argc, argv);
    QCommandLineParser arguments;
    arguments.setApplicationDescription("Checks format files of the record processor.");
    arguments.addHelpOption();
    arguments.addPositionalArgument("files", "Format files in Windows-1252", "FILE...");
    const QCommandLineOption byName("by-name",
                                    "Their formats are only asked for by name, never recognised.");
    const QCommandLineOption list("list", "Print the fields and lengths of all formats.");
    arguments.addOptions({byName, list});
    arguments.process(application);
    if (arguments.positionalArguments().isEmpty())
        arguments.showHelp(2);

    int result = 0;
    for (const QString &file : arguments.positionalArguments()) {
        files::clsProcesadorFicheros procesador;
        const QStringList faults = files::formatFaults(
            procesador, file,
            arguments.isSet(byName) ? files::Recognition::ByName : files::Recognition::ByContent);
        for (const QString &fault : faults) {
            std::puts(qUtf8Printable(file + ": " + fault));
            result = 1;
        }
        if (arguments.isSet(list)) {
            files::Values report;
            procesador.booObtenerInforme({}, report);
            for (const core::Value &line : report)
                std::puts(qUtf8Printable(line.toText()));
        }
    }
    return result;
}
