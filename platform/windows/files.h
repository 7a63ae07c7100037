#pragma once

#include "platform/core/servicescope.h"

#include <QString>

#include <optional>
#include <vector>

namespace windows {

struct FileKind {
    QString description; // "Declaraciones"
    QString pattern;     // "*.S03"
};

struct FileQuestion {
    QString title = {};
    QString folder = {};
    QString name = {};
    std::vector<FileKind> kinds = {};
    bool mayReplace = false; // the caller asks himself before he replaces a file
};

// The system's dialogs for files and folders, and the programs that it opens them with. A test
// answers and records.
class FileDialogs {
public:
    virtual ~FileDialogs() = default;

    // The path that the user chose, or none.
    virtual std::optional<QString> save(const FileQuestion &question);
    virtual std::optional<QString> open(const FileQuestion &question);
    virtual std::optional<QString> folder(const FileQuestion &question);

    virtual bool openAssociated(const QString &address);
};

FileDialogs &fileDialogs();

using FileDialogsScope = core::ServiceScope<FileDialogs>;

// Asks for the file of a PDF, first in the folder of the one before, whichever program wrote it.
// Its name says what it is and whose.
std::optional<QString> savePdf(const QString &title, const QString &owner = {});

// Opens a file, "http://..." or "mailto:..." with the program that the desktop associates with it.
// False when there is none.
inline bool openAssociated(const QString &address)
{
    return fileDialogs().openAssociated(address);
}

} // namespace windows
