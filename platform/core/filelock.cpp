#include "platform/core/filelock.h"

#include "platform/core/filefailure.h"
#include "platform/core/paths.h"

#include <QDeadlineTimer>
#include <QFile>
#include <QThread>

#include <cerrno>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace core {
namespace {

// Locks that belong to the opening of a file, not to the process: two objects of one process keep
// each other out, and closing another opening of the same file does not drop them.
struct flock wholeFile(FileLock::Kind kind)
{
    struct flock lock = {};
    lock.l_type = kind == FileLock::Kind::Exclusive ? F_WRLCK : F_RDLCK;
    lock.l_whence = SEEK_SET;
    return lock;
}

// Whether the file has been removed, or made anew, since it was opened.
bool stillThere(int handle, const QByteArray &name)
{
    struct stat opened;
    struct stat found;
    return fstat(handle, &opened) == 0 && stat(name, &found) == 0 &&
           opened.st_dev == found.st_dev && opened.st_ino == found.st_ino;
}

} // namespace

FileLock::FileLock(FileLock &&other) noexcept
    : path_(std::move(other.path_)), handle_(std::exchange(other.handle_, -1))
{
}

FileLock &FileLock::operator=(FileLock &&other) noexcept
{
    std::swap(path_, other.path_);
    std::swap(handle_, other.handle_);
    return *this;
}

bool FileLock::take(const QString &path, Kind kind, int milliseconds)
{
    release();
    path_ = nativePath(path);
    const QByteArray name = QFile::encodeName(path_);
    // The last holder of a shared lock has it alone for the moment in which it removes the file.
    const QDeadlineTimer deadline(qMax(milliseconds, 3));
    for (;;) {
        const int handle = open(name, O_RDWR | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR);
        if (handle < 0)
            failOnFile(path_, errno);
        struct flock lock = wholeFile(kind);
        const bool taken = fcntl(handle, F_OFD_SETLK, &lock) == 0;
        const int reason = errno;
        if (taken && stillThere(handle, name)) {
            shareWithGroup(handle, path_);
            handle_ = handle;
            return true;
        }
        close(handle);
        if (taken)
            continue;
        if (reason != EAGAIN && reason != EACCES)
            failOnFile(path_, reason);
        if (deadline.hasExpired())
            return false;
        QThread::msleep(1);
    }
}

void FileLock::release()
{
    if (!held())
        return;
    struct flock lock = wholeFile(Kind::Exclusive);
    if (fcntl(handle_, F_OFD_SETLK, &lock) == 0)
        unlink(QFile::encodeName(path_));
    releaseAndKeep();
}

void FileLock::releaseAndKeep()
{
    if (held())
        close(std::exchange(handle_, -1));
}

bool FileLock::heldByAnybody(const QString &path)
{
    const int handle = open(QFile::encodeName(nativePath(path)), O_RDONLY | O_CLOEXEC);
    if (handle < 0)
        return false;
    struct flock lock = wholeFile(Kind::Exclusive);
    const bool asked = fcntl(handle, F_OFD_GETLK, &lock) == 0;
    close(handle);
    return asked && lock.l_type != F_UNLCK;
}

} // namespace core
