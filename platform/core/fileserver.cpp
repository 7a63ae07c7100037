#include "platform/core/fileserver.h"

#include "platform/core/log.h"
#include "platform/core/paths.h"

#include <QFile>

#include <algorithm>
#include <array>
#include <cerrno>
#include <cstdarg>
#include <fcntl.h>
#include <linux/magic.h>
#include <sqlite3.h>
#include <sys/stat.h>
#include <sys/vfs.h>
#include <unistd.h>

namespace core {
namespace {

bool isSmb(const struct statfs &medium)
{
    return medium.f_type == CIFS_SUPER_MAGIC || medium.f_type == SMB2_SUPER_MAGIC;
}

bool isServer(const struct statfs &medium)
{
    return isSmb(medium) || medium.f_type == NFS_SUPER_MAGIC || medium.f_type == FUSE_SUPER_MAGIC;
}

// How the engine locks a file. It changes one lock, that of the readers, from reading to writing
// and back, which SMB servers refuse. It does so only while another lock keeps everybody from
// taking a new one, so that the old one can be given back first.
int lockOnServer(int file, int command, ...)
{
    va_list rest;
    va_start(rest, command);
    auto *lock = va_arg(rest, struct flock *);
    va_end(rest);
    if (command == F_SETLK && lock->l_type != F_UNLCK && !answers(file))
        return -1;
    constexpr off_t readers = 510; // the length of the lock that changes
    const int result = fcntl(file, command, lock);
    // A machine that was away goes on with what it knows of the file, though others have changed
    // it.
    if (result == 0 && lock->l_type == F_RDLCK && lock->l_len == readers && onSmb(file))
        posix_fadvise(file, 0, 0, POSIX_FADV_DONTNEED);
    if (result == 0 || command != F_SETLK || lock->l_type == F_UNLCK || lock->l_len != readers ||
        (errno != EACCES && errno != EAGAIN))
        return result;
    struct flock old = *lock;
    old.l_type = F_UNLCK;
    fcntl(file, F_SETLK, &old);
    if (fcntl(file, F_SETLK, lock) == 0)
        return 0;
    const int reason = errno;
    if (lock->l_type == F_WRLCK) { // others are still reading, and so is this one
        old.l_type = F_RDLCK;
        fcntl(file, F_SETLK, &old);
    }
    errno = reason;
    return -1;
}

// The size of a file that another machine may just have made longer: on SMB folders it is a second
// old, unless somebody looks for the end. With fewer pages than its head tells, a file is damaged.
int sizeOnServer(int file, struct stat *state)
{
    return answers(file) ? fstat(file, state) : -1;
}

// A file that others have deleted keeps its name on an SMB folder as long as somebody has it open.
int stateOnServer(const char *path, struct stat *state)
{
    struct statx fresh;
    statx(AT_FDCWD, path, AT_STATX_FORCE_SYNC, STATX_NLINK, &fresh);
    if (stat(path, state) != 0)
        return -1;
    errno = ENOENT;
    return state->st_nlink > 0 ? 0 : -1;
}

// The engine calls a file damaged that the system cannot read. On a server that is a connection.
ssize_t readOnServer(int file, void *bytes, size_t count, off_t position)
{
    const ssize_t result = pread(file, bytes, count, position);
    if (result < 0 && errno == EIO) {
        struct statfs medium;
        errno = fstatfs(file, &medium) != 0 || isServer(medium) ? ETIMEDOUT : EIO;
    }
    return result;
}

// 0 for a name that no file has.
quint64 numberOf(const QByteArray &name)
{
    struct statx file;
    return statx(AT_FDCWD, name, AT_STATX_FORCE_SYNC, STATX_INO, &file) == 0 ? file.stx_ino : 0;
}

// A server may have done it although its answer was lost.
int renameOnce(const QByteArray &from, const QByteArray &to)
{
    const quint64 number = numberOf(from);
    if (rename(from, to) == 0)
        return 0;
    const int reason = errno;
    // On another file system any file may bear the same number.
    if (reason != EXDEV && number != 0 && numberOf(to) == number)
        return 0;
    errno = reason;
    return -1;
}

} // namespace

bool onServer(const QString &path)
{
    struct statfs medium;
    return statfs(QFile::encodeName(nativePath(path)), &medium) != 0 || isServer(medium);
}

bool onSmb(int handle)
{
    struct statfs medium;
    return fstatfs(handle, &medium) == 0 && isSmb(medium);
}

bool answers(int handle)
{
    return lseek(handle, 0, SEEK_END) >= 0;
}

bool letEngineUseServers()
{
    static const bool done = [] {
        sqlite3_vfs *files = sqlite3_vfs_find(nullptr);
        const auto set = [files](const char *name, auto *call) {
            // One that it knows but does not use is null.
            const bool taken =
                files->xGetSystemCall(files, name) &&
                files->xSetSystemCall(files, name, reinterpret_cast<sqlite3_syscall_ptr>(call)) ==
                    SQLITE_OK;
            if (!taken)
                log(QString("database: files on servers are not safe, the engine lacks ") + name);
            return taken;
        };
        const std::array taken = {set("fcntl", lockOnServer), set("fstat", sizeOnServer),
                                  set("stat", stateOnServer), set("pread64", readOnServer)};
        return std::ranges::find(taken, false) == taken.end();
    }();
    return done;
}

// In one step, except on an SMB server: there the old file would lose its name before the new one
// can take it when another program of this machine has it open. So it is moved aside first.
int takePlace(const QByteArray &made, const QByteArray &name)
{
    struct stat old;
    struct statfs medium;
    if (stat(name, &old) != 0 || !S_ISREG(old.st_mode) || statfs(name, &medium) != 0 ||
        !isSmb(medium))
        return renameOnce(made, name);
    // Its own number keeps it apart from an older one that is still open.
    const QString path = QFile::decodeName(name);
    const QByteArray aside = QFile::encodeName(
        joinPath(folderName(path), asideOf + QString::number(old.st_ino) + '-' + fileName(path)));
    if (renameOnce(name, aside) == 0 && renameOnce(made, name) == 0) {
        unlink(aside);
        return 0;
    }
    const int reason = errno;
    // The new one may have taken its place although no answer came.
    if (numberOf(name) == 0 && errno == ENOENT)
        rename(aside, name);
    errno = reason;
    return -1;
}

} // namespace core
