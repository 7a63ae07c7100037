#pragma once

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

// Puts others in their place for as long as this object lives.
class FileDialogsScope {
public:
    explicit FileDialogsScope(FileDialogs &dialogs);
    ~FileDialogsScope();
    FileDialogsScope(const FileDialogsScope &) = delete;
    FileDialogsScope &operator=(const FileDialogsScope &) = delete;

private:
    FileDialogs *previous_;
};

// Opens a file, "http://..." or "mailto:..." with the program that the desktop associates with it.
// False when there is none.
inline bool openAssociated(const QString &address)
{
    return fileDialogs().openAssociated(address);
}

} // namespace windows
