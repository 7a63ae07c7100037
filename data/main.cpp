#include "data/compiler/compiler.h"
#include "platform/core/error.h"
#include "platform/core/textfile.h"

#include <cstdio>

static void print(std::FILE *stream, const QStringList &lines)
{
    for (const QString &line : lines)
        std::fprintf(stream, "%s\n", qUtf8Printable(line));
}

// data-compiler SHEETS TARGET FORMATS CODES  writes what is installed, and two format files to be
//                                            checked: of the data file and of the bar code
// data-compiler --missing SHEETS             lists the pages that buttons open and nobody has
//                                            written yet, and the boxes that stand on no form
int main(int argc, char **argv)
{
    const QStringList arguments(argv + 1, argv + argc);
    const bool missing = arguments.value(0) == u"--missing";
    if (arguments.size() != (missing ? 2 : 4)) {
        std::fputs("data-compiler SHEETS TARGET FORMATS CODES\ndata-compiler --missing SHEETS\n",
                   stderr);
        return 2;
    }
    try {
        data::Compiler compiler;
        if (missing) {
            compiler.readFolder(arguments[1]);
            print(stdout, compiler.missingPages());
            print(stdout, compiler.boxesWithoutForm());
            return 0;
        }
        compiler.readFolder(arguments[0]);
        if (compiler.write(arguments[1])) {
            core::writeLines(arguments[2], compiler.formats());
            core::writeLines(arguments[3], compiler.codes());
            return 0;
        }
        print(stderr, compiler.faults());
    } catch (const core::Error &error) {
        print(stderr, {error.description()});
    }
    return 1;
}
