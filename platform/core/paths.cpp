#include "platform/core/paths.h"

#include "platform/core/text.h"

#include <QDir>

#include <algorithm>

namespace core {
namespace {

bool isSeparator(QChar character)
{
    return character == u'/' || character == u'\\';
}

bool exists(const QString &path)
{
    const QFileInfo info(path);
    return info.exists() || info.isSymLink();
}

QString endedBySeparator(QString folder)
{
    while (!folder.isEmpty() && isSeparator(folder.back()))
        folder.chop(1);
    return folder + u'/';
}

// Where the file name begins.
qsizetype nameBegin(const QString &path)
{
    qsizetype at = path.size();
    while (at > 0 && !isSeparator(path[at - 1]))
        --at;
    return at;
}

// The name in a folder in any letter case, or the name itself. Names from other systems may also
// have their accents apart from the letters.
QString spelledAs(const QString &folder, const QString &name)
{
    const QString wanted = name.normalized(QString::NormalizationForm_C);
    const QDir::Filters all = QDir::AllEntries | QDir::Hidden | QDir::System;
    const QStringList entries = QDir(folder.isEmpty() ? "." : folder).entryList(all, QDir::Name);
    for (const QString &entry : entries)
        if (sameText(entry.normalized(QString::NormalizationForm_C), wanted))
            return entry;
    return name;
}

} // namespace

QString nativePath(const QString &path)
{
    if (path.isEmpty() || exists(path))
        return path;
    const QStringList parts = QString(path).replace(u'\\', u'/').split(u'/');
    QString found;
    for (qsizetype i = 0; i < parts.size(); ++i) {
        if (i > 0)
            found += u'/';
        if (!parts[i].isEmpty())
            found += exists(found + parts[i]) ? parts[i] : spelledAs(found, parts[i]);
    }
    return found;
}

QString joinPath(const QString &folder, const QString &name)
{
    const qsizetype skipped = !name.isEmpty() && isSeparator(name[0]) ? 1 : 0;
    return folder.isEmpty() ? name : endedBySeparator(folder) + name.sliced(skipped);
}

QString withSeparator(const QString &folder)
{
    return endedBySeparator(trimmed(folder));
}

bool isFileName(const QString &name)
{
    return !blank(name) && name != u"." && name != u".." && name.size() <= 255 &&
           std::none_of(name.begin(), name.end(),
                        [](QChar c) { return c < u' ' || c == u'/' || c == u'\\' || c == u':'; });
}

QString fileName(const QString &path)
{
    return path.sliced(nameBegin(path));
}

QString folderName(const QString &path)
{
    const qsizetype begin = nameBegin(path);
    return path.left(begin > 1 ? begin - 1 : begin);
}

QString baseName(const QString &path)
{
    const QString name = fileName(path);
    const qsizetype dot = name.lastIndexOf(u'.');
    return dot < 0 ? name : name.left(dot);
}

QString extension(const QString &path)
{
    const QString name = fileName(path);
    const qsizetype dot = name.lastIndexOf(u'.');
    return dot < 0 ? QString() : name.sliced(dot + 1);
}

} // namespace core
