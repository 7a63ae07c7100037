#include "platform/core/folders.h"

#include "platform/core/filefailure.h"
#include "platform/core/filelock.h"
#include "platform/core/files.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"

#include <QCoreApplication>
#include <QDateTime>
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

// The temporary folder of this run. A program that ended suddenly could not remove its own, which
// may hold tax data: the next one does.
class Temporary {
public:
    Temporary() : folder_(begin() + "XXXXXX")
    {
        if (!folder_.isValid())
            failOnFile(QDir::tempPath(), EACCES);
        Steps::silent().run([&] { inUse_.take(lockOf(folder_.path())); });
        Steps::silent().run([] { removeLeftOvers(); });
    }

    QString path() const { return folder_.path(); }
    bool usable() const { return path().startsWith(begin()) && folderExists(path()); }

private:
    static QString begin() { return QDir::tempPath() + "/jv200-"; }
    static QString lockOf(const QString &folder) { return folder + "/.in-use"; }

    static void removeLeftOvers()
    {
        const QFileInfo first(begin());
        for (const QFileInfo &found :
             QDir(first.path())
                 .entryInfoList({first.fileName() + "??????"}, QDir::Dirs | QDir::NoSymLinks)) {
            const QString lock = lockOf(found.filePath());
            // One without a lock may just be in the making.
            const bool old = found.lastModified().daysTo(QDateTime::currentDateTime()) > 0;
            if (found.isWritable() && (fileExists(lock) ? !FileLock::heldByAnybody(lock) : old))
                QDir(found.filePath()).removeRecursively();
        }
    }

    FileLock inUse_; // goes after the folder
    QTemporaryDir folder_;
};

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

QString documentsFolder()
{
    const QString moved = qEnvironmentVariable("JV200_DOCUMENTS");
    return made(!moved.isEmpty()
                    ? moved
                    : QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation) +
                          "/Impuesto sobre Sociedades 2003");
}

QString temporaryFolder()
{
    // Made anew when TMPDIR was moved meanwhile or somebody tidied up.
    static std::unique_ptr<Temporary> folder;
    while (!folder || !folder->usable())
        folder = std::make_unique<Temporary>();
    return folder->path();
}

QString settingsFile(const QString &name, const QString &program)
{
    const QString own = joinPath(settingsFolder(program), name);
    const QString installed = joinPath(programFolder(), name);
    return !fileExists(own) && fileExists(installed) ? installed : own;
}

} // namespace core
