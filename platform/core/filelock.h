#pragma once

#include "platform/core/error.h"

#include <QString>

namespace core {

// A lock on a file that is there for nothing else. It holds against other locks in this process, in
// others and on other machines of a network folder, and ends with the process at the latest.
class FileLock {
public:
    enum class Kind { Shared, Exclusive };

    FileLock() = default;
    ~FileLock() { release(); }
    FileLock(FileLock &&other) noexcept;
    FileLock &operator=(FileLock &&other) noexcept;

    // Makes the file when it is missing. False when somebody else holds it, after waiting for the
    // time given; an Error when the file cannot be made.
    bool take(const QString &path, Kind kind = Kind::Exclusive, int milliseconds = 0);
    bool held() const { return handle_ >= 0; }
    // Takes it once more if it was lost with the connection to its folder. False when somebody else
    // has it by now.
    bool renew();

    // The last holder removes the file, unless it is to stay. On an SMB server it stays anyway.
    void release();
    void releaseAndKeep();

    // Whether anybody holds a lock on this file; also when the system cannot tell.
    static bool heldByAnybody(const QString &path);

private:
    QString path_;
    Kind kind_ = Kind::Exclusive;
    int handle_ = -1;
    bool onSmb_ = false;
};

} // namespace core
