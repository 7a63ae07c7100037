#include "platform/core/numberedfile.h"

#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"

namespace core {

QString NumberedName::code(int number) const
{
    return QString::number(number).rightJustified(digits, u'0');
}

QString NumberedName::path(int number) const
{
    return joinPath(folder, prefix + code(number) + extension);
}

bool NumberedFile::take(const NumberedName &name, int first)
{
    release();
    if (name.digits < 1 || !folderExists(name.folder))
        return false;
    name_ = name;
    for (number_ = first; code().size() <= name.digits; ++number_) {
        Steps attempt = Steps::silent();
        if (attempt.met([&] { return lock_.take(path()); })) {
            ByteFile(path(), ByteFile::Mode::Change)
                .cut(0); // a dead holder may have left something
            return true;
        }
        // A file that cannot be used counts as taken; one that cannot be made never will be.
        if (!attempt.ok() && !fileExists(path()))
            return false;
    }
    return false;
}

bool NumberedFile::alive(const NumberedName &name, int number)
{
    return FileLock::heldByAnybody(name.path(number));
}

} // namespace core
