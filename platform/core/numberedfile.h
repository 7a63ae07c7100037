#pragma once

#include "platform/core/filelock.h"

namespace core {

// How the files of one kind are called: prefix, number with leading zeros, extension with its ".".
struct NumberedName {
    QString folder;
    QString prefix;
    int digits = 0;
    QString extension;

    QString code(int number) const;
    QString path(int number) const;
};

// An empty file whose number marks one running process among several that share a folder. The
// number is taken as long as the object lives; the file of a process that ended is taken over.
class NumberedFile {
public:
    // Takes the first free number, or none: false when all are taken or the folder is missing.
    bool take(const NumberedName &name, int first = 0);
    bool held() const { return lock_.held(); }
    int number() const { return number_; }
    const NumberedName &name() const { return name_; }
    QString code() const { return name_.code(number_); }
    QString path() const { return name_.path(number_); }

    // Gives the number back. The file is removed, unless it is to stay.
    void release() { lock_.release(); }
    void releaseAndKeep() { lock_.releaseAndKeep(); }

    // Whether the holder of a number is alive.
    static bool alive(const NumberedName &name, int number);

private:
    NumberedName name_;
    int number_ = 0;
    FileLock lock_;
};

} // namespace core
