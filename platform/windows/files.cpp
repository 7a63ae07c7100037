#include "platform/windows/files.h"

#include <QDesktopServices>
#include <QDir>
#include <QFileDialog>
#include <QUrl>

namespace windows {

namespace {

QString filterOf(const std::vector<FileKind> &kinds)
{
    QStringList filters;
    for (const FileKind &kind : kinds)
        filters.append(kind.description + " (" + kind.pattern + ")");
    return filters.join(";;");
}

std::optional<QString> chosen(const QString &path)
{
    return path.isEmpty() ? std::nullopt : std::optional(path);
}

FileDialogs theDialogs;

} // namespace

std::optional<QString> FileDialogs::save(const FileQuestion &question)
{
    const QString preset = QDir(question.folder).filePath(question.name);
    return chosen(QFileDialog::getSaveFileName(
        nullptr, question.title, preset, filterOf(question.kinds), nullptr,
        question.mayReplace ? QFileDialog::DontConfirmOverwrite : QFileDialog::Options()));
}

std::optional<QString> FileDialogs::open(const FileQuestion &question)
{
    const QString preset = QDir(question.folder).filePath(question.name);
    return chosen(
        QFileDialog::getOpenFileName(nullptr, question.title, preset, filterOf(question.kinds)));
}

std::optional<QString> FileDialogs::folder(const FileQuestion &question)
{
    return chosen(QFileDialog::getExistingDirectory(nullptr, question.title, question.folder));
}

FileDialogs &fileDialogs()
{
    return FileDialogsScope::current(theDialogs);
}

bool openAssociated(const QString &address)
{
    const bool file = QFileInfo(address).isAbsolute();
    return QDesktopServices::openUrl(file ? QUrl::fromLocalFile(address)
                                          : QUrl(address, QUrl::TolerantMode));
}

} // namespace windows
