#include "tests/support/environment.h"

#include <QDir>

namespace support {

Environment::Environment() : noticesScope_(notices), clockScope_(clock)
{
    move("XDG_CONFIG_HOME", path("config"));
    move("XDG_DATA_HOME", path("data"));
    move("JV200_DOCUMENTS", path("documents"));
    move("TMPDIR", path("temporary"));
    move("JV200_PROGRAM", PROGRAM_FOLDER);
    move("CUPS_SERVER", path("printers")); // there are none
}

Environment::~Environment()
{
    for (const auto &[variable, value] : previous_) {
        if (value.isNull())
            qunsetenv(variable);
        else
            qputenv(variable, value);
    }
}

void Environment::move(const char *variable, const QString &folder)
{
    previous_.emplace(variable, qgetenv(variable));
    QDir().mkpath(folder);
    qputenv(variable, folder.toLocal8Bit());
}

} // namespace support
