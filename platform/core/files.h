#pragma once

#include "platform/core/error.h"

#include <QDateTime>
#include <QString>
#include <QStringList>

#include <optional>

// Files and folders. Whatever cannot be done throws an Error that names the file and the reason.
// New files and folders are open to their owner alone, in a shared folder to its group too.
namespace core {

bool fileExists(const QString &path); // no for a folder
// Whether there is surely none. While a server does not answer fileExists says no, and this fails:
// for whoever would then replace a file, or do without it.
bool fileMissing(const QString &path);
bool folderExists(const QString &path);
bool sameFile(const QString &a, const QString &b); // one file under two names
qint64 fileSize(const QString &path);
QDateTime fileTime(const QString &path); // of the last change
void fileTime(const QString &path, const QDateTime &time);

// The target is replaced once the copy is complete; a file copied onto itself stays as it is.
void copyFile(const QString &source, const QString &target);
// A folder moves too, within its file system and to a place that is free or an empty folder.
void moveFile(const QString &source, const QString &target);
// Some file servers replace a file in two steps. One that a killed program left without its name
// gets it back.
void undoReplacements(const QString &folder);
// Whether a copy holds the same, as it is read from its medium.
bool sameContent(const QString &original, const QString &copy);
// Gives a copy the time of its original, as copyFile does.
void copyFileTime(const QString &source, const QString &target);

// False when there was no such file.
bool deleteFile(const QString &path);

// An empty file; error when there is one already.
void createFile(const QString &path);

// The medium on which a folder lies. What is written after it has gone lands in the bare folder
// beneath, where nobody will look for it.
class Medium {
public:
    explicit Medium(const QString &folder);
    void check() const; // an error when it has surely gone

private:
    QString folder_;
    std::optional<quint64> device_;
};

// The folder with all folders above it, unless these must be there: the folder of a share that is
// away for a moment would come back closed to everybody else.
enum class Above { Made, Required };
void createFolder(const QString &path, Above above = Above::Made);
// With everything in it; nothing happens when there is none.
void deleteFolder(const QString &path);
QStringList listFolders(const QString &folder);

// The names of the ordinary files that match a pattern of "*" and "?" in any letter case, sorted.
// Hidden ones only for a pattern that begins with a point.
QStringList listFiles(const QString &folder, const QString &pattern = "*");

// A new empty file with a unique name, in the run's temporary folder unless another is named.
QString createTemporaryFile(const QString &prefix = {}, const QString &folder = {});

} // namespace core
