#include "data/compiler/compiler.h"
#include "platform/core/error.h"

#include <cstdio>

static void print(std::FILE *stream, const QStringList &lines)
{
    for (const QString &line : lines)
        std::fprintf(stream, "%s\n", qUtf8Printable(line));
}

// data-compiler SHEETS TARGET     writes the databases
// data-compiler --missing SHEETS  lists the pages that buttons open and nobody has written yet,
//                                and the boxes that stand on no printed form
int main(int argc, char **argv)
{
    const QStringList arguments(argv + 1, argv + argc);
    if (arguments.size() != 2) {
        std::fputs("data-compiler SHEETS TARGET\ndata-compiler --missing SHEETS\n", stderr);
        return 2;
    }
    try {
        data::Compiler compiler;
        if (arguments[0] == u"--missing") {
            compiler.readFolder(arguments[1]);
            print(stdout, compiler.missingPages());
            print(stdout, compiler.boxesWithoutForm());
            return 0;
        }
        compiler.readFolder(arguments[0]);
        if (compiler.write(arguments[1]))
            return 0;
        print(stderr, compiler.faults());
    } catch (const core::Error &error) {
        print(stderr, {error.description()});
    }
    return 1;
}
