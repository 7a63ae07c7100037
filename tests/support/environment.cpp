#include "tests/support/environment.h"

#include <QDir>

namespace support {

Environment::Environment() : noticesScope_(notices), clockScope_(clock)
{
    move("XDG_CONFIG_HOME", "config");
    move("XDG_DATA_HOME", "data");
    move("TMPDIR", "temporary");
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
    previous_[variable] = qgetenv(variable);
    QDir().mkpath(path(folder));
    qputenv(variable, path(folder).toLocal8Bit());
}

} // namespace support
