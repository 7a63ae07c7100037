#include "tests/support/damage.h"

#include "platform/core/database.h"

#include <QDir>
#include <QFile>

#include <cerrno>
#include <gtest/gtest.h>
#include <sqlite3.h>
#include <unistd.h>
#include <utility>

namespace {

std::function<void()> atRemoval;

// Linux asks once more after a lost connection, and the server finds no such file.
int removeWithoutAnswer(const char *path)
{
    unlink(path);
    sqlite3_vfs *files = sqlite3_vfs_find(nullptr);
    files->xSetSystemCall(files, "unlink", nullptr);
    if (const auto meanwhile = std::exchange(atRemoval, {}))
        meanwhile();
    errno = ENOENT;
    return -1;
}

int goodReads = 0;

ssize_t failOnce(int file, void *bytes, size_t count, off_t position)
{
    if (goodReads-- > 0)
        return pread(file, bytes, count, position);
    sqlite3_vfs *files = sqlite3_vfs_find(nullptr);
    files->xSetSystemCall(files, "pread64", nullptr);
    errno = EIO;
    return -1;
}

// Changes the bytes of the first page of a table or index.
void change(const QString &file, const QString &name, const std::function<void(QByteArray &)> &how)
{
    core::Database database;
    ASSERT_EQ(database.open(file, core::Database::Access::ReadOnly),
              core::Database::Opening::Opened);
    const auto place = database.query("SELECT rootpage, page_size FROM sqlite_schema, "
                                      "pragma_page_size WHERE name = ?",
                                      {name});
    ASSERT_EQ(place.count(), 1);
    database.close();
    const int size = place[1][2].toInt();
    QFile bytes(file);
    ASSERT_TRUE(bytes.open(QFile::ReadWrite) && bytes.seek((place[1][1].toInt() - 1) * size));
    QByteArray page = bytes.read(size);
    how(page);
    ASSERT_TRUE(bytes.seek((place[1][1].toInt() - 1) * size));
    ASSERT_EQ(bytes.write(page), size);
}

} // namespace

void support::spoilIndex(const QString &file, const QString &index)
{
    // The first entry ends with the page.
    change(file, index, [](QByteArray &page) { page.back() = static_cast<char>(page.back() ^ 1); });
}

void support::spoilTable(const QString &file, const QString &table)
{
    change(file, table, [](QByteArray &page) { page.fill('x'); });
}

void support::loseConnection(const QString &file)
{
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    const QString handles = "/proc/self/fd/";
    for (const QString &handle : QDir(handles).entryList(QDir::Files))
        if (QFile::symLinkTarget(handles + handle) == file)
            dup2(ends[0], handle.toInt());
    close(ends[0]);
    close(ends[1]);
}

void support::loseAnswer(std::function<void()> meanwhile)
{
    atRemoval = std::move(meanwhile);
    sqlite3_vfs *files = sqlite3_vfs_find(nullptr);
    files->xSetSystemCall(files, "unlink",
                          reinterpret_cast<sqlite3_syscall_ptr>(removeWithoutAnswer));
}

void support::failRead(int behind)
{
    goodReads = behind;
    sqlite3_vfs *files = sqlite3_vfs_find(nullptr);
    files->xSetSystemCall(files, "pread64", reinterpret_cast<sqlite3_syscall_ptr>(failOnce));
}
