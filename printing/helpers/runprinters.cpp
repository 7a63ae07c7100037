#include "printing/helpers/runprinters.h"

#include "platform/core/files.h"
#include "platform/core/paths.h"
#include "platform/core/text.h"
#include "platform/windows/files.h"

namespace helpers {

bool RunPrinters::pdf(const windows::PrintJob &job) const
{
    const QString printer = core::trimmed(job.printer);
    if (!job.file.isEmpty())
        return false;
    // An unknown name is the desktop's own printer.
    const auto same = [&](const QString &name) { return core::sameText(name, printer); };
    const QStringList known = names();
    return core::sameText(std::ranges::any_of(known, same) ? printer : preset(), u"PDF");
}

bool RunPrinters::prepare(const windows::PrintJob &job)
{
    if (!pdf(job) || !file_.isEmpty())
        return true;
    file_ = qEnvironmentVariable("JV200_PDF");
    if (file_.isEmpty())
        file_ = windows::savePdf(job.title, job.owner).value_or(QString());
    return !file_.isEmpty();
}

QString RunPrinters::next()
{
    if (++documents_ == 1)
        return file_;
    const QString file = core::joinPath(
        core::folderName(file_),
        QString("%1-%2.pdf").arg(core::baseName(file_), QString::number(documents_)));
    return core::fileExists(file) ? next() : file;
}

std::unique_ptr<windows::Printer> RunPrinters::open(const windows::PrintJob &job)
{
    if (!pdf(job))
        return machine_.open(job);
    if (!prepare(job))
        return nullptr;
    windows::PrintJob complete = job;
    complete.file = next();
    return machine_.open(complete);
}

} // namespace helpers
