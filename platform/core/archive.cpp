#include "platform/core/archive.h"

#include "platform/core/bytefile.h"
#include "platform/core/error.h"
#include "platform/core/filefailure.h"
#include "platform/core/files.h"
#include "platform/core/paths.h"

#include <QFile>
#include <QtEndian>

#include <memory>
#include <optional>
#include <zip.h>

namespace core {
namespace {

[[noreturn]] void fail(const QString &path, int reason)
{
    const bool password = reason == ZIP_ER_NOPASSWD || reason == ZIP_ER_WRONGPASSWD;
    throw Error(Error::FileFailure,
                (password ? inLanguage("La contraseña de '%1' no es correcta",
                                       "'%1' fitxategiaren pasahitza ez da zuzena")
                          : inLanguage("El fichero comprimido '%1' está dañado o no se puede usar",
                                       "'%1' konprimatutako fitxategia hondatuta dago edo ezin da "
                                       "erabili"))
                    .arg(path));
}

int reasonOf(zip *archive)
{
    return zip_error_code_zip(zip_get_error(archive));
}

// The disk that it is written to may be full.
[[noreturn]] void failToWrite(const QString &path, zip *archive)
{
    zip_error_t *error = zip_get_error(archive);
    if (zip_error_system_type(error) == ZIP_ET_SYS && zip_error_code_system(error) != 0)
        failOnFile(path, zip_error_code_system(error));
    fail(path, zip_error_code_zip(error));
}

// The format itself only knows every second second, in local time. All common programs read and
// write this field beside it.
constexpr zip_uint16_t unixTime = 0x5455;
constexpr zip_flags_t everywhere = ZIP_FL_CENTRAL | ZIP_FL_LOCAL;

bool writeTime(zip *archive, zip_uint64_t entry, const QDateTime &time)
{
    QByteArray field(5, 1); // of the last change alone
    qToLittleEndian(static_cast<quint32>(time.toSecsSinceEpoch()), field.data() + 1);
    return zip_file_extra_field_set(archive, entry, unixTime, ZIP_EXTRA_FIELD_NEW,
                                    reinterpret_cast<const zip_uint8_t *>(field.constData()),
                                    static_cast<zip_uint16_t>(field.size()), everywhere) == 0;
}

std::optional<QDateTime> readTime(zip *archive, zip_uint64_t entry)
{
    zip_uint16_t length = 0;
    const zip_uint8_t *field =
        zip_file_extra_field_get_by_id(archive, entry, unixTime, 0, &length, ZIP_FL_CENTRAL);
    if (field && length >= 5 && (field[0] & 1))
        return QDateTime::fromSecsSinceEpoch(qFromLittleEndian<quint32>(field + 1));
    zip_stat_t about;
    if (zip_stat_index(archive, entry, 0, &about) == 0 && (about.valid & ZIP_STAT_MTIME))
        return QDateTime::fromSecsSinceEpoch(about.mtime);
    return {};
}

constexpr zip_uint64_t largestEntry = 200'000'000;

using OpenArchive = std::unique_ptr<zip, decltype(&zip_discard)>;

} // namespace

void packFiles(const QString &archive, const QStringList &files, const QString &password)
{
    // Packed in a folder of our own: no half archive, and none that others can read.
    const QString packed = createTemporaryFile("zip");
    OpenArchive open(zip_open(QFile::encodeName(packed), ZIP_TRUNCATE, nullptr), &zip_discard);
    if (!open)
        fail(archive, ZIP_ER_OPEN);
    for (const QString &path : files) {
        const ByteFile file(path);
        zip_source *source = zip_source_file(open.get(), QFile::encodeName(file.path()), 0, -1);
        const zip_int64_t entry =
            zip_file_add(open.get(), fileName(file.path()).toUtf8(), source, ZIP_FL_ENC_UTF_8);
        if (entry < 0) {
            zip_source_free(source);
            if (reasonOf(open.get()) == ZIP_ER_EXISTS)
                throw Error::keyExists(fileName(file.path()));
            fail(archive, reasonOf(open.get()));
        }
        if (!writeTime(open.get(), entry, fileTime(path)))
            fail(archive, reasonOf(open.get()));
        if (!password.isEmpty() &&
            zip_file_set_encryption(open.get(), entry, ZIP_EM_AES_256, password.toUtf8()) != 0)
            fail(archive, reasonOf(open.get()));
    }
    if (zip_close(open.get()) != 0)
        failToWrite(packed, open.get());
    open.release();
    copyFile(packed, archive);
    deleteFile(packed);
}

Archive::Archive(const QString &path, const QString &password)
{
    const ByteFile file(path);
    path_ = file.path();
    int reason = ZIP_ER_NOZIP;
    // The library takes an empty file for an archive without entries.
    archive_ =
        file.length() == 0 ? nullptr : zip_open(QFile::encodeName(path_), ZIP_RDONLY, &reason);
    if (!archive_)
        fail(path_, reason);
    if (!password.isEmpty())
        zip_set_default_password(archive_, password.toUtf8());
    for (zip_int64_t entry = 0; entry < zip_get_num_entries(archive_, 0); ++entry)
        names_.append(QString::fromUtf8(zip_get_name(archive_, entry, ZIP_FL_ENC_GUESS)));
}

Archive::~Archive()
{
    zip_discard(archive_);
}

void Archive::extract(int index, const QString &target, const Check &check) const
{
    const std::unique_ptr<zip_file, decltype(&zip_fclose)> entry(
        index < 0 ? nullptr : zip_fopen_index(archive_, index, 0), &zip_fclose);
    zip_stat_t about;
    if (!entry || zip_stat_index(archive_, index, 0, &about) != 0)
        fail(path_, reasonOf(archive_));
    if (about.size > largestEntry)
        throw Error(
            Error::FileFailure,
            inLanguage("El fichero comprimido '%1' ocuparía demasiado espacio al descomprimirlo",
                       "'%1' konprimatutako fitxategiak leku gehiegi hartuko luke "
                       "deskonprimatzean")
                .arg(path_));
    ByteFile file(target, ByteFile::Mode::Replace);
    QByteArray block(1 << 16, Qt::Uninitialized);
    zip_int64_t read = 0;
    zip_uint64_t done = 0;
    while ((read = zip_fread(entry.get(), block.data(), block.size())) > 0) {
        const auto piece = QByteArrayView(block).first(read);
        if (check && done == 0)
            check(piece);
        done += static_cast<zip_uint64_t>(read);
        if (done > about.size) // it told less than it holds
            fail(path_, ZIP_ER_INCONS);
        file.append(piece);
    }
    if (read < 0)
        fail(path_, zip_error_code_zip(zip_file_get_error(entry.get())));
    file.commit();
    if (const auto time = readTime(archive_, index))
        fileTime(target, *time);
}

} // namespace core
