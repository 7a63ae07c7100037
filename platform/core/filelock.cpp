#include "platform/core/filelock.h"

#include "platform/core/filefailure.h"
#include "platform/core/files.h"
#include "platform/core/fileserver.h"
#include "platform/core/paths.h"

#include <QDeadlineTimer>
#include <QFile>
#include <QThread>

#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>
#include <utility>

namespace core {
namespace {

// The lock proper is one byte. The other is held for the moment in which the lock is taken or given
// back, so that nobody locks a file that its last holder is about to remove.
enum Byte { Door, Lock };

// These locks belong to the opening of a file, not to the process: two objects of one process keep
// each other out, and closing another opening of the same file does not drop them.
struct flock on(Byte byte, FileLock::Kind kind = FileLock::Kind::Exclusive)
{
    struct flock lock = {};
    lock.l_type = kind == FileLock::Kind::Exclusive ? F_WRLCK : F_RDLCK;
    lock.l_whence = SEEK_SET;
    lock.l_start = byte;
    lock.l_len = 1;
    return lock;
}

int openLock(const QString &path, const QByteArray &name)
{
    const RightsOfNew rights(path);
    return open(name, O_RDWR | O_CREAT | O_CLOEXEC, 0666);
}

// Waits a little longer each time: who asks again and again keeps others from the door.
class Pause {
public:
    void operator()()
    {
        QThread::msleep(milliseconds_);
        milliseconds_ = std::min(2 * milliseconds_, 50ul);
    }

private:
    unsigned long milliseconds_ = 1;
};

bool isHeld(int reason)
{
    return reason == EAGAIN || reason == EACCES;
}

// Asks again instead of waiting for its turn: a file server may let it wait for seconds. A machine
// that loses its connection inside would keep the door closed to all others.
bool openDoor(int handle)
{
    struct flock door = on(Door);
    const QDeadlineTimer patience(5000);
    for (Pause pause; fcntl(handle, F_OFD_SETLK, &door) != 0; pause())
        if ((!isHeld(errno) && errno != EINTR) || patience.hasExpired())
            return false;
    return true;
}

void closeDoor(int handle)
{
    struct flock door = on(Door);
    door.l_type = F_UNLCK;
    fcntl(handle, F_OFD_SETLK, &door);
}

// In doubt they do.
bool heldByOthers(int handle)
{
    struct flock lock = on(Lock);
    return fcntl(handle, F_OFD_GETLK, &lock) != 0 || lock.l_type != F_UNLCK;
}

// Whether the file has been removed, or made anew, since it was opened. What the system knows of a
// name on a server may be a second old, so the server is asked.
bool stillThere(int handle, const QByteArray &name)
{
    struct stat opened;
    struct statx found;
    return fstat(handle, &opened) == 0 &&
           statx(AT_FDCWD, name, AT_STATX_FORCE_SYNC, STATX_INO, &found) == 0 &&
           opened.st_ino == found.stx_ino;
}

} // namespace

FileLock::FileLock(FileLock &&other) noexcept
    : path_(std::exchange(other.path_, {})), kind_(other.kind_),
      handle_(std::exchange(other.handle_, -1)), onSmb_(other.onSmb_)
{
}

FileLock &FileLock::operator=(FileLock &&other) noexcept
{
    std::swap(path_, other.path_);
    std::swap(kind_, other.kind_);
    std::swap(handle_, other.handle_);
    std::swap(onSmb_, other.onSmb_);
    return *this;
}

bool FileLock::take(const QString &path, Kind kind, int milliseconds)
{
    release();
    kind_ = kind;
    // All write the name of a lock alike: a folder with thousands of returns need not be searched.
    path_ = joinPath(nativePath(folderName(path)), fileName(path));
    const QByteArray name = QFile::encodeName(path_);
    const QDeadlineTimer deadline(milliseconds);
    const QDeadlineTimer removal(std::max(milliseconds, 1000));
    for (Pause pause;;) {
        const int handle = openLock(path_, name);
        if (handle < 0) {
            // An SMB server gives the name of a removed file free when nobody has that open.
            const int reason = errno;
            if (reason != ENOENT || !folderExists(folderName(path_)) || removal.hasExpired())
                failOnFile(path_, reason);
            pause();
            continue;
        }
        const bool entered = openDoor(handle);
        const bool current = entered && stillThere(handle, name);
        struct flock lock = on(Lock, kind);
        if (current && fcntl(handle, F_OFD_SETLK, &lock) == 0) {
            closeDoor(handle);
            handle_ = handle;
            onSmb_ = onSmb(handle);
            return true;
        }
        const int reason = errno;
        close(handle);
        if (entered && !current)
            continue;
        if (!isHeld(reason))
            failOnFile(path_, reason);
        if (deadline.hasExpired())
            return false;
        pause();
    }
}

bool FileLock::renew()
{
    if (path_.isEmpty())
        return false;
    // Its server may not have answered the last time.
    if (!held() || !answers(handle_))
        return take(QString(path_), kind_);
    // An SMB server forgets a lock that was taken twice when another machine opens the file. An NFS
    // server gives it back to who asks for it.
    if (onSmb_)
        return true;
    struct flock lock = on(Lock, kind_);
    return fcntl(handle_, F_OFD_SETLK, &lock) == 0 || !heldByOthers(handle_);
}

void FileLock::release()
{
    const QByteArray name = QFile::encodeName(path_);
    // The name of a removed file may be blocked on an SMB server for long. Elsewhere a machine that
    // had lost its connection may find the lock of others there.
    if (held() && !onSmb_ && openDoor(handle_) && stillThere(handle_, name) &&
        !heldByOthers(handle_))
        unlink(name);
    releaseAndKeep();
}

void FileLock::releaseAndKeep()
{
    if (held())
        close(std::exchange(handle_, -1));
    path_.clear();
}

bool FileLock::heldByAnybody(const QString &path)
{
    const int handle = open(QFile::encodeName(nativePath(path)), O_RDONLY | O_CLOEXEC);
    if (handle < 0)
        return errno != ENOENT;
    const bool held = heldByOthers(handle);
    close(handle);
    return held;
}

} // namespace core
