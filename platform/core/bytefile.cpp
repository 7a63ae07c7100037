#include "platform/core/bytefile.h"

#include "platform/core/filefailure.h"
#include "platform/core/fileserver.h"
#include "platform/core/paths.h"

#include <QFile>
#include <QFileInfo>

#include <cerrno>
#include <fcntl.h>
#include <sys/stat.h>
#include <tuple>
#include <unistd.h>
#include <utility>

namespace core {
namespace {

constexpr qint64 blockSize = 1 << 20;

} // namespace

ByteFile::ByteFile(const QString &path, Mode mode) : path_(nativePath(path))
{
    const QByteArray name = QFile::encodeName(path_);
    struct stat old;
    const bool exists = stat(name, &old) == 0;
    if (exists && S_ISDIR(old.st_mode))
        fail(EISDIR);

    if (mode == Mode::Read) {
        handle_ = open(name, O_RDONLY | O_CLOEXEC);
    } else if (mode == Mode::Change || (exists && !S_ISREG(old.st_mode))) {
        handle_ = open(name, O_RDWR | O_CREAT | O_APPEND | O_CLOEXEC, S_IRUSR | S_IWUSR);
    } else {
        // A link stays one: what it points to is replaced.
        if (exists)
            path_ = QFileInfo(path_).canonicalFilePath();
        QByteArray beside = QFile::encodeName(joinPath(folderName(path_), ".new-XXXXXX"));
        handle_ = mkostemp(beside.data(), O_CLOEXEC);
        if (handle_ >= 0)
            written_ = QFile::decodeName(beside);
    }
    if (handle_ < 0)
        fail(errno);

    if (!exists)
        shareWithGroup(handle_, path_);
    else if (!written_.isEmpty() && fchown(handle_, static_cast<uid_t>(-1), old.st_gid) == 0)
        fchmod(handle_, old.st_mode & 0777);
}

ByteFile::~ByteFile()
{
    if (!written_.isEmpty())
        unlink(QFile::encodeName(written_));
    if (handle_ >= 0)
        close(handle_);
}

void ByteFile::fail(int reason) const
{
    failOnFile(path_, reason);
}

qint64 ByteFile::length() const
{
    struct stat state;
    if (fstat(handle_, &state) != 0)
        fail(errno);
    return state.st_size;
}

QByteArray ByteFile::read(qint64 position, qint64 count) const
{
    if (position < 0 || count < 0 || position > length() - count)
        fail(ENODATA);
    QByteArray bytes(count, Qt::Uninitialized);
    for (qint64 done = 0; done < count;) {
        const ssize_t got = pread(handle_, bytes.data() + done, count - done, position + done);
        if (got > 0)
            done += got;
        else if (got == 0)
            fail(ENODATA);
        else if (errno != EINTR)
            fail(errno);
    }
    return bytes;
}

QByteArray ByteFile::readAll() const
{
    return read(0, length());
}

void ByteFile::append(QByteArrayView bytes)
{
    const qint64 before = length();
    while (!bytes.isEmpty()) {
        const ssize_t done = write(handle_, bytes.data(), bytes.size());
        if (done >= 0) {
            bytes = bytes.sliced(done);
        } else if (errno != EINTR) {
            const int reason = errno;
            std::ignore = ftruncate(handle_, before); // half a piece is worse than none
            fail(reason);
        }
    }
}

void ByteFile::append(const ByteFile &source, qint64 position, qint64 count)
{
    if (position < 0 || count < 0 || position > source.length() - count)
        source.fail(ENODATA);
    for (; count > 0; position += blockSize, count -= blockSize)
        append(source.read(position, qMin(count, blockSize)));
}

void ByteFile::cut(qint64 length)
{
    if (ftruncate(handle_, length) != 0)
        fail(errno);
}

void ByteFile::commit()
{
    if (fsync(handle_) != 0 && errno != EINVAL) // a device cannot be synchronised
        fail(errno);
    if (close(std::exchange(handle_, -1)) != 0)
        fail(errno);
    if (written_.isEmpty())
        return;
    if (takePlace(QFile::encodeName(written_), QFile::encodeName(path_)) != 0)
        fail(errno);
    written_.clear();
    // The name too is on the medium when the user hears that he may take it away.
    syncFolderOf(path_);
}

} // namespace core
