#pragma once

#include <QString>

// What the file functions of the platform share. Not for other folders.
namespace core {

// What to tell for a system error number, with the name of the file or folder; or throws it.
QString describeFailure(const QString &path, int reason);
[[noreturn]] void failOnFile(const QString &path, int reason);

// A new file or folder belongs to its owner alone, and to the group as well when the folder around
// it is shared: open to its group, and made to hand this group on (mode 2770). That a group may
// merely write there says nothing, because many systems make all folders so.
void shareWithGroup(int handle, const QString &path);

// Gives these rights to what is made while it lives, from the first moment on: others may come upon
// a lock or a folder before its maker has done anything more.
class RightsOfNew {
public:
    explicit RightsOfNew(const QString &path);
    ~RightsOfNew();
    RightsOfNew(const RightsOfNew &) = delete;
    RightsOfNew &operator=(const RightsOfNew &) = delete;

private:
    unsigned before_;
};

// Brings the names in the folder of a file to the disk: a file that was made or renamed there is on
// the medium then.
void syncFolderOf(const QString &path);

} // namespace core
