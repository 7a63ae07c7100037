#pragma once

#include "platform/core/error.h"

#include <QByteArrayView>
#include <QString>
#include <QStringList>

#include <functional>

struct zip;

namespace core {

// Packs files under their plain names into a zip archive. An older archive is replaced once the new
// one is complete. A missing file is an Error, and so are two files of the same name.
void packFiles(const QString &archive, const QStringList &files, const QString &password = {});

// A zip archive to read. What cannot be read throws an Error.
class Archive {
public:
    explicit Archive(const QString &path, const QString &password = {});
    ~Archive();
    Archive(const Archive &) = delete;
    Archive &operator=(const Archive &) = delete;

    // In archive order, as they are stored: never use one as a path unchecked.
    const QStringList &names() const { return names_; }

    // Throws when the beginning of an entry is not what the caller expects.
    using Check = std::function<void(QByteArrayView beginning)>;
    // The entry at an index of names(). The target is replaced once the new file is complete. One
    // of more than 200 MB is an Error: a small archive could fill the disk.
    void extract(int index, const QString &target, const Check &check = {}) const;

private:
    QString path_;
    zip *archive_;
    QStringList names_;
};

} // namespace core
