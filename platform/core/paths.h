#pragma once

#include <QString>

// Paths as the programs and their data write them: parts separated by "\" or "/", in any letter
// case. All file functions of the platform take such paths.
namespace core {

// The path as the system knows it: every part that exists is found in any letter case, the exact
// spelling first; new names keep theirs.
QString nativePath(const QString &path);

// Both parts with one separator between them; the name alone when there is no folder.
QString joinPath(const QString &folder, const QString &name);

// Without outer blanks and with one separator at the end.
QString withSeparator(const QString &folder);

// Whether a text from outside names a file and nothing else: no folder, drive or way out of one.
bool isFileName(const QString &name);

QString fileName(const QString &path);   // "a/b.txt" -> "b.txt"
QString folderName(const QString &path); // "a/b.txt" -> "a"; empty without a folder
QString baseName(const QString &path);   // "a/b.c.txt" -> "b.c"
QString extension(const QString &path);  // "a/b.c.txt" -> "txt"

} // namespace core
