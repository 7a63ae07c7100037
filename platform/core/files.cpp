#include "platform/core/files.h"

#include "platform/core/bytefile.h"
#include "platform/core/error.h"
#include "platform/core/filefailure.h"
#include "platform/core/filelock.h"
#include "platform/core/fileserver.h"
#include "platform/core/folders.h"
#include "platform/core/paths.h"
#include "platform/core/text.h"

#include <QDir>
#include <QRegularExpression>

#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <sys/stat.h>
#include <unistd.h>

namespace core {
namespace {

std::filesystem::path systemPath(const QString &path)
{
    return QFile::encodeName(nativePath(path)).toStdString();
}

struct stat stateOf(const QString &path)
{
    struct stat found;
    if (stat(QFile::encodeName(nativePath(path)), &found) != 0)
        failOnFile(path, errno);
    return found;
}

// 0 for none; nothing while the system cannot tell.
std::optional<quint64> deviceOf(const QString &path)
{
    struct stat found;
    if (stat(QFile::encodeName(nativePath(path)), &found) == 0)
        return found.st_dev;
    return errno == ENOENT ? std::optional<quint64>(0) : std::nullopt;
}

// Runs the copying or moving of a file; its failure names both places.
template<class Step>
void betweenFiles(const QString &source, const QString &target, Step step)
{
    try {
        step();
    } catch (const Error &error) {
        throw Error(error.number(), inLanguage("No se ha podido copiar '%1' en '%2': %3",
                                               "Ezin izan da '%1' hemen kopiatu: '%2'. %3")
                                        .arg(source, target, error.description()));
    }
}

} // namespace

bool fileExists(const QString &path)
{
    const QFileInfo info(nativePath(path));
    return info.exists() && !info.isDir();
}

bool fileMissing(const QString &path)
{
    // What this machine remembers of a file may be a minute old, so that the server is asked. The
    // name of one that it does not know has just been looked for in a list of the whole folder.
    const QByteArray name = QFile::encodeName(nativePath(path));
    struct statx found;
    if (statx(AT_FDCWD, name, AT_STATX_FORCE_SYNC, STATX_BASIC_STATS, &found) == 0)
        return S_ISDIR(found.stx_mode);
    // The last two are names that no file can have.
    if (errno != ENOENT && errno != ENOTDIR && errno != ENAMETOOLONG && errno != EINVAL)
        failOnFile(path, errno);
    return true;
}

bool folderExists(const QString &path)
{
    return QFileInfo(nativePath(path)).isDir();
}

bool sameFile(const QString &a, const QString &b)
{
    std::error_code missing;
    return std::filesystem::equivalent(systemPath(a), systemPath(b), missing);
}

Medium::Medium(const QString &folder) : folder_(folder), device_(deviceOf(folder)) {}

void Medium::check() const
{
    const auto now = deviceOf(folder_);
    if (now && device_ && now != device_)
        throw Error(Error::FileNotFound, inLanguage("La carpeta '%1' se ha desconectado.",
                                                    "'%1' karpeta deskonektatu egin da.")
                                             .arg(folder_));
}

qint64 fileSize(const QString &path)
{
    // Not by opening it: that would cost an open database its locks.
    const struct stat found = stateOf(path);
    if (S_ISDIR(found.st_mode))
        failOnFile(path, ENOENT);
    return found.st_size;
}

QDateTime fileTime(const QString &path)
{
    // QFileInfo has no time for a file of 1970, as some devices and servers make them.
    const struct stat found = stateOf(path);
    return QDateTime::fromMSecsSinceEpoch(found.st_mtim.tv_sec * 1000 +
                                          found.st_mtim.tv_nsec / 1'000'000);
}

void fileTime(const QString &path, const QDateTime &time)
{
    const timespec times[] = {{0, UTIME_OMIT}, {time.toSecsSinceEpoch(), 0}};
    if (utimensat(AT_FDCWD, QFile::encodeName(nativePath(path)), times, 0) != 0)
        failOnFile(path, errno);
}

void copyFile(const QString &source, const QString &target)
{
    betweenFiles(source, target, [&] {
        const ByteFile from(source);
        if (sameFile(source, target))
            return;
        ByteFile to(target, ByteFile::Mode::Replace);
        to.append(from, 0, from.length());
        to.commit();
        copyFileTime(source, target);
    });
}

void copyFileTime(const QString &source, const QString &target)
{
    std::error_code ignored;
    std::filesystem::last_write_time(
        systemPath(target), std::filesystem::last_write_time(systemPath(source), ignored), ignored);
}

void moveFile(const QString &source, const QString &target)
{
    const QString from = nativePath(source);
    const QString to = nativePath(target);
    if (takePlace(QFile::encodeName(from), QFile::encodeName(to)) == 0)
        return syncFolderOf(to);
    if (errno == EXDEV) {
        copyFile(from, to);
        deleteFile(from);
    } else {
        const int reason = errno;
        betweenFiles(source, target, [&] { failOnFile(reason == ENOENT ? from : to, reason); });
    }
}

void undoReplacements(const QString &folder)
{
    for (const QString &moved : listFiles(folder, QString(asideOf) + "*-?*")) {
        const QString aside = joinPath(folder, moved);
        const QString path = joinPath(folder, moved.section('-', 2));
        // Another machine may be about to replace it.
        FileLock lock;
        if (!lock.take(path + "-lock"))
            continue;
        if (fileMissing(path))
            moveFile(aside, path);
        else
            deleteFile(aside);
    }
}

bool sameContent(const QString &original, const QString &copy)
{
    // What was written a moment ago is still in memory, whatever became of it on the medium.
    const int handle = open(QFile::encodeName(nativePath(copy)), O_RDONLY | O_CLOEXEC);
    if (handle >= 0) {
        posix_fadvise(handle, 0, 0, POSIX_FADV_DONTNEED);
        close(handle);
    }
    const ByteFile a(original);
    const ByteFile b(copy);
    const qint64 length = a.length();
    if (b.length() != length)
        return false;
    constexpr qint64 block = 1 << 20;
    for (qint64 at = 0; at < length; at += block)
        if (a.read(at, qMin(block, length - at)) != b.read(at, qMin(block, length - at)))
            return false;
    return true;
}

bool deleteFile(const QString &path)
{
    const QString name = nativePath(path);
    if (unlink(QFile::encodeName(name)) == 0)
        return true;
    if (errno != ENOENT)
        failOnFile(name, errno);
    return false;
}

void createFile(const QString &path)
{
    const QString name = nativePath(path);
    const RightsOfNew rights(name);
    const int handle = open(QFile::encodeName(name), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0666);
    if (handle < 0) {
        const int reason = errno;
        failOnFile(reason == ENOENT ? folderName(name) : name, reason); // a new file is never there
    }
    close(handle);
}

void createFolder(const QString &path, Above above)
{
    const QString name = QDir::cleanPath(nativePath(path));
    if (folderExists(name))
        return;
    if (above == Above::Made && !folderName(name).isEmpty())
        createFolder(folderName(name));
    const RightsOfNew rights(name);
    if (mkdir(QFile::encodeName(name), 0777) != 0 &&
        (errno != EEXIST || !folderExists(name))) // made by somebody else meanwhile
        failOnFile(name, errno);
}

void deleteFolder(const QString &path)
{
    std::error_code failure;
    std::filesystem::remove_all(systemPath(path), failure);
    if (failure)
        failOnFile(path, failure.value());
}

QStringList listFolders(const QString &folder)
{
    return QDir(nativePath(folder))
        .entryList(QDir::Dirs | QDir::Hidden | QDir::NoDotAndDotDot, QDir::Name);
}

QStringList listFiles(const QString &folder, const QString &pattern)
{
    QString expression = QRegularExpression::escape(pattern == "*.*" ? "*" : pattern);
    expression.replace("\\*", ".*").replace("\\?", ".");
    const QRegularExpression wanted(QRegularExpression::anchoredPattern(expression),
                                    QRegularExpression::CaseInsensitiveOption |
                                        QRegularExpression::DotMatchesEverythingOption);
    const QDir::Filters kinds =
        pattern.startsWith('.') ? QDir::Files | QDir::Hidden : QDir::Filters(QDir::Files);
    QStringList names = QDir(nativePath(folder)).entryList(kinds, QDir::Name | QDir::IgnoreCase);
    names.removeIf([&](const QString &name) { return !wanted.match(name).hasMatch(); });
    return names;
}

QString createTemporaryFile(const QString &prefix, const QString &folder)
{
    const QString place = folder.isEmpty() ? temporaryFolder() : nativePath(folder);
    QByteArray name = QFile::encodeName(joinPath(place, prefix + "XXXXXX.tmp"));
    const int handle = mkostemps(name.data(), 4, O_CLOEXEC);
    if (handle < 0)
        failOnFile(place, errno);
    shareWithGroup(handle, QFile::decodeName(name));
    close(handle);
    return QFile::decodeName(name);
}

} // namespace core
