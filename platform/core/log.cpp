#include "platform/core/log.h"

#include "platform/core/bytefile.h"
#include "platform/core/clock.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"

#include <QCoreApplication>

namespace core {

void log(const QString &text) noexcept
{
    Steps::silent().run([&] {
        const QString name = QCoreApplication::applicationName() + ".log";
        ByteFile file(joinPath(settingsFolder(), name), ByteFile::Mode::Change);
        const QString time = clock().now().toString("yyyy-MM-dd HH:mm:ss");
        file.append((time + u' ' + text.simplified() + u'\n').toUtf8());
    });
}

} // namespace core
