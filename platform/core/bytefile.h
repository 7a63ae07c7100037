#pragma once

#include "platform/core/error.h"

#include <QByteArray>
#include <QString>

namespace core {

// A file of bytes. Whatever cannot be done throws an Error that names the file and the reason.
class ByteFile {
public:
    enum class Mode {
        Read,
        Change, // reads and writes; made when it is missing
        Replace // a new file that takes the old one's place with commit(), and is dropped without
    };

    explicit ByteFile(const QString &path, Mode mode = Mode::Read);
    ~ByteFile();
    ByteFile(const ByteFile &) = delete;
    ByteFile &operator=(const ByteFile &) = delete;

    const QString &path() const { return path_; }
    qint64 length() const;

    // A place that lies beyond the end is an error.
    QByteArray read(qint64 position, qint64 count) const;
    QByteArray readAll() const;

    void append(QByteArrayView bytes);
    // A part of another file, copied in blocks.
    void append(const ByteFile &source, qint64 position, qint64 count);
    void cut(qint64 length);

    // The end of a replacement: brings everything to the disk and closes the file.
    void commit();

private:
    [[noreturn]] void fail(int reason) const;

    QString path_;
    QString written_; // where a replacement waits for its commit
    int handle_ = -1;
};

} // namespace core
