#include "platform/core/folders.h"

#include "platform/core/filefailure.h"
#include "platform/core/files.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"

#include <QCoreApplication>
#include <QDir>
#include <QStandardPaths>
#include <QTemporaryDir>

#include <cerrno>
#include <memory>

namespace core {
namespace {

// A folder that cannot be made shows when something is written there.
QString made(const QString &folder)
{
    Steps::silent().run([&] { createFolder(folder); });
    return folder;
}

} // namespace

QString programFolder()
{
    if (qEnvironmentVariableIsSet("JV200_PROGRAM"))
        return qEnvironmentVariable("JV200_PROGRAM");
    QDir folder(QCoreApplication::applicationDirPath());
    while (!fileExists(folder.filePath("JV200R03.MDB")))
        if (!folder.cdUp())
            return QCoreApplication::applicationDirPath();
    return folder.path();
}

QString settingsFolder(const QString &program)
{
    return made(joinPath(sharedSettingsFolder(),
                         program.isEmpty() ? QCoreApplication::applicationName() : program));
}

QString sharedSettingsFolder()
{
    return made(QStandardPaths::writableLocation(QStandardPaths::GenericConfigLocation) + "/jv200");
}

QString workingFolder()
{
    return made(QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/jv200");
}

QString temporaryFolder()
{
    // Made anew when TMPDIR was moved meanwhile or somebody tidied up.
    static std::unique_ptr<QTemporaryDir> folder;
    const QString name = QDir::tempPath() + "/jv200-";
    if (!folder || !folder->path().startsWith(name) || !folderExists(folder->path()))
        folder = std::make_unique<QTemporaryDir>(name + "XXXXXX");
    if (!folder->isValid())
        failOnFile(QDir::tempPath(), EACCES);
    return folder->path();
}

QString settingsFile(const QString &name, const QString &program)
{
    const QString own = joinPath(settingsFolder(program), name);
    const QString installed = joinPath(programFolder(), name);
    return !fileExists(own) && fileExists(installed) ? installed : own;
}

} // namespace core
