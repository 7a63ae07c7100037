#include "platform/windows/files.h"

#include "platform/core/files.h"
#include "platform/core/folders.h"
#include "platform/core/inifile.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

#include <QDesktopServices>
#include <QDir>
#include <QFileDialog>
#include <QFileInfo>
#include <QHeaderView>
#include <QRegularExpression>
#include <QScreen>
#include <QStandardPaths>
#include <QTreeView>
#include <QUrl>

#include <algorithm>

namespace windows {

namespace {

QString filterOf(const std::vector<FileKind> &kinds)
{
    QStringList filters;
    for (const FileKind &kind : kinds)
        filters.append(kind.description + " (" + kind.pattern + ")");
    return filters.join(";;");
}

// While the user types "/home/A2" Qt also selects "/home/A", and would answer that.
class Dialog : public QFileDialog {
public:
    using QFileDialog::QFileDialog;
    void accept() override
    {
        // Nobody can have chosen what the list does not show.
        auto *list = findChild<QTreeView *>();
        if (list &&
            std::ranges::any_of(list->selectionModel()->selectedRows(),
                                [&](const auto &row) { return row.parent() != list->rootIndex(); }))
            list->clearSelection();
        QFileDialog::accept();
    }
};

// Without a folder the user begins among his documents, not where the program happens to run.
void preset(QFileDialog &dialog, const FileQuestion &question)
{
    QDir folder(core::nativePath(question.folder));
    if (question.folder.isEmpty())
        folder.setPath(QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation));
    dialog.setDirectory(folder.exists() ? folder : QDir::home());
    if (!question.name.isEmpty())
        dialog.selectFile(question.name);
    // Its own widths cut sizes, kinds and dates short.
    if (const auto *list = dialog.findChild<QTreeView *>()) {
        list->header()->setSectionResizeMode(QHeaderView::ResizeToContents);
        list->header()->setSectionResizeMode(0, QHeaderView::Stretch);
        dialog.resize(QSize(dialog.width() * 5 / 4, dialog.height())
                          .boundedTo(dialog.screen()->availableSize() * 0.95));
    }
}

// A title may end with a full stop and hold what no name of a file may.
QString pdfName(const QString &title, const QString &owner)
{
    static const QRegularExpression forbidden("[/\\\\:]");
    QString name = title.simplified();
    while (name.endsWith(u'.'))
        name.chop(1);
    name += u' ' + owner;
    return name.replace(forbidden, " ").simplified() + ".pdf";
}

std::optional<QString> chosen(QFileDialog &dialog)
{
    const QString path =
        dialog.exec() == QDialog::Accepted ? dialog.selectedFiles().value(0) : QString();
    return path.isEmpty() ? std::nullopt : std::optional(QDir::cleanPath(path));
}

// Qt takes the end of "Escrito Ibaialde S.L" for the kind of the file.
QString withEnding(const QString &path, const QString &ending)
{
    const bool complete = ending.isEmpty() || core::sameText(core::extension(path), ending);
    return complete ? path : path + u'.' + ending;
}

bool replaces(const QFileDialog &dialog, const QString &path)
{
    const QString question =
        QFileDialog::tr("%1 already exists.\nDo you want to replace it?").arg(core::fileName(path));
    return core::notices().show({dialog.windowTitle(), question, core::Icon::Warning,
                                 core::Buttons::YesNo, core::Answer::No}) == core::Answer::Yes;
}

FileDialogs theDialogs;

} // namespace

std::optional<QString> FileDialogs::save(const FileQuestion &question)
{
    Dialog dialog(nullptr, question.title, {}, filterOf(question.kinds));
    dialog.setAcceptMode(QFileDialog::AcceptSave);
    dialog.setOption(QFileDialog::DontConfirmOverwrite);        // it takes silence for a free name
    dialog.setDefaultSuffix(QFileInfo(question.name).suffix()); // of a name typed without one
    preset(dialog, question);
    while (const auto typed = chosen(dialog)) {
        const QString path = withEnding(*typed, dialog.defaultSuffix());
        // While the server of one folder does not answer, another one may do.
        if (core::Steps(dialog.windowTitle()).met([&] {
                return core::fileMissing(path) || question.mayReplace || replaces(dialog, path);
            }))
            return path;
    }
    return {};
}

std::optional<QString> FileDialogs::open(const FileQuestion &question)
{
    Dialog dialog(nullptr, question.title, {}, filterOf(question.kinds));
    dialog.setFileMode(QFileDialog::ExistingFile);
    preset(dialog, question);
    return chosen(dialog);
}

std::optional<QString> FileDialogs::folder(const FileQuestion &question)
{
    Dialog dialog(nullptr, question.title);
    dialog.setFileMode(QFileDialog::Directory);
    dialog.setOption(QFileDialog::ShowDirsOnly);
    preset(dialog, question);
    return chosen(dialog);
}

bool FileDialogs::openAssociated(const QString &address)
{
    const QString file = core::nativePath(address);
    return QDesktopServices::openUrl(QFile::exists(file) ? QUrl::fromLocalFile(file)
                                                         : QUrl(address, QUrl::TolerantMode));
}

FileDialogs &fileDialogs()
{
    return FileDialogsScope::current(theDialogs);
}

std::optional<QString> savePdf(const QString &title, const QString &owner)
{
    const core::IniFile settings(core::joinPath(core::sharedSettingsFolder(), "KVA.INI"));
    const QString last = settings.value("PDF", "Carpeta");
    const auto file = fileDialogs().save({.folder = core::folderExists(last) ? last : QString(),
                                          .name = pdfName(title, owner),
                                          .kinds = {{"PDF", "*.pdf"}}});
    if (file)
        settings.write("PDF", "Carpeta", core::folderName(*file));
    return file;
}

} // namespace windows
