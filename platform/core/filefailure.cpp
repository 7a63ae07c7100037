#include "platform/core/filefailure.h"

#include "platform/core/error.h"
#include "platform/core/paths.h"

#include <QFile>

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace core {
namespace {

QString descriptionOf(int reason)
{
    switch (reason) {
    case ENOENT:
        return inLanguage("No se encuentra '%1'", "Ez da '%1' aurkitu");
    case EACCES:
    case EPERM:
    case EROFS:
        return inLanguage("No hay permiso para acceder a '%1'", "Ez dago '%1' atzitzeko baimenik");
    case ENOSPC:
    case EDQUOT:
        return inLanguage("No queda espacio en el disco para '%1'",
                          "Ez da lekurik geratzen diskoan '%1' gordetzeko");
    case EEXIST:
        return inLanguage("Ya existe '%1'", "'%1' badago lehendik ere");
    case EBUSY: // a server says so of a file that another machine does not give up
        return inLanguage("'%1' está en uso", "'%1' erabiltzen ari dira");
    case EISDIR:
        return inLanguage("'%1' es una carpeta", "'%1' karpeta bat da");
    case ENOTDIR:
        return inLanguage("Una parte de la ruta '%1' no es una carpeta",
                          "'%1' bide-izenaren zati bat ez da karpeta bat");
    case ENODATA:
        return inLanguage("'%1' está incompleto", "'%1' ez dago osorik");
    case ENOLCK:
    case ENOSYS:
    case EOPNOTSUPP:
        return inLanguage("La carpeta de '%1' no admite bloqueos de ficheros. Si está en la red, "
                          "móntela en este ordenador con NFS versión 4 o con SMB",
                          "'%1' fitxategiaren karpetak ez du fitxategiak blokeatzen uzten. Sarean "
                          "badago, muntatu ordenagailu honetan NFS 4. bertsioarekin edo SMBrekin");
    case EAGAIN: // SMB, when its connection was lost in the middle
    case EHOSTDOWN:
    case EHOSTUNREACH:
    case ENOTCONN:
    case ETIMEDOUT:
        return inLanguage("El servidor de '%1' no responde. Compruebe la conexión con la red",
                          "'%1' dagoen zerbitzariak ez du erantzuten. Egiaztatu sarearekiko "
                          "konexioa");
    default:
        return inLanguage("No se puede leer ni escribir '%1' (error %2)",
                          "Ezin da '%1' irakurri edo idatzi (%2 errorea)")
            .replace("%2", QString::number(reason));
    }
}

bool isShared(const QString &path, struct stat &folder)
{
    constexpr mode_t shared = S_ISGID | S_IWGRP;
    const QString name = folderName(path).isEmpty() ? QString(".") : folderName(path);
    return stat(QFile::encodeName(name), &folder) == 0 && (folder.st_mode & shared) == shared;
}

} // namespace

QString describeFailure(const QString &path, int reason)
{
    return descriptionOf(reason).replace("%1", path);
}

void failOnFile(const QString &path, int reason)
{
    const Error::Number number = reason == ENOENT                       ? Error::FileNotFound
                                 : reason == ENOSPC || reason == EDQUOT ? Error::DiskFull
                                                                        : Error::FileFailure;
    throw Error(number, describeFailure(path, reason));
}

void syncFolderOf(const QString &path)
{
    const QString name = folderName(path).isEmpty() ? QString(".") : folderName(path);
    const int folder = open(QFile::encodeName(name), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder < 0)
        return; // it may be closed to reading
    const bool done = fsync(folder) == 0 || errno == EINVAL;
    const int reason = errno;
    close(folder);
    if (!done)
        failOnFile(path, reason);
}

void shareWithGroup(int handle, const QString &path)
{
    struct stat folder;
    struct stat made;
    if (!isShared(path, folder) || fstat(handle, &made) != 0 ||
        fchown(handle, static_cast<uid_t>(-1), folder.st_gid) != 0)
        return;
    // What others put into a shared folder belongs to its group too.
    fchmod(handle, S_ISDIR(made.st_mode) ? S_IRWXU | S_IRWXG | S_ISGID
                                         : S_IRUSR | S_IWUSR | S_IRGRP | S_IWGRP);
}

RightsOfNew::RightsOfNew(const QString &path)
{
    struct stat folder;
    before_ = umask(isShared(path, folder) ? S_IRWXO : S_IRWXG | S_IRWXO);
}

RightsOfNew::~RightsOfNew()
{
    umask(before_);
}

} // namespace core
