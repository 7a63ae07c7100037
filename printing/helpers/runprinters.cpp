#include "printing/helpers/runprinters.h"

#include "platform/core/error.h"
#include "platform/core/files.h"
#include "platform/core/notices.h"
#include "platform/core/paths.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"
#include "platform/windows/files.h"

namespace helpers {

// The printer that is meant by a name.
QString RunPrinters::named(const QString &printer)
{
    if (names_.isEmpty())
        names_ = machine_.names();
    const QString wanted = core::trimmed(printer);
    for (const QString &name : std::as_const(names_))
        if (core::sameText(name, wanted))
            return name;
    if (chosen_ && !wanted.isEmpty())
        throw core::Error(
            core::Error::FileFailure,
            core::inLanguage("La impresora '%1' ya no está disponible. Compruébela o utilice otra.",
                             "'%1' inprimagailua jada ez dago erabilgarri. Egiaztatu edo erabili "
                             "beste bat.")
                .arg(wanted));
    return preset_ = preset();
}

bool RunPrinters::prepare(const windows::PrintJob &job)
{
    if (!core::sameText(named(job.printer), u"PDF") || !file_.isEmpty())
        return true;
    file_ = qEnvironmentVariable("JV200_PDF");
    if (file_.isEmpty()) {
        file_ = windows::savePdf(job.title, job.owner).value_or(QString());
        replacing_ = core::fileExists(file_);
        if (replacing_)
            replaced_ = core::fileTime(file_);
    }
    return !file_.isEmpty();
}

QString RunPrinters::numbered(int document) const
{
    return core::joinPath(
        core::folderName(file_),
        QString("%1-%2.pdf").arg(core::baseName(file_), QString::number(document)));
}

QString RunPrinters::next()
{
    if (++documents_ == 1)
        return file_;
    const QString file = numbered(documents_);
    return core::fileMissing(file) || replaces(file) ? file : next();
}

bool RunPrinters::replaces(const QString &file)
{
    if (replacing_)
        replacing_ =
            core::notices().show(
                {core::fileName(file_),
                 core::inLanguage("También existe ya esta copia:\r\n%1\r\n\r\n¿Desea "
                                  "reemplazarla?",
                                  "Kopia hau ere badago lehendik:\r\n%1\r\n\r\nOrdeztu nahi "
                                  "duzu?")
                     .arg(file),
                 core::Icon::Question, core::Buttons::YesNo, core::Answer::No}) ==
            core::Answer::Yes;
    return replacing_;
}

void RunPrinters::leaves(const QString &file, const QDateTime &replaced)
{
    if (core::fileExists(file) && (replaced.isNull() || core::fileTime(file) >= replaced))
        older_ += file;
}

void RunPrinters::end()
{
    core::Steps steps(core::fileName(file_));
    steps.run([&] {
        if (!replacing_ || core::fileTime(file_) == replaced_) // it may have failed
            return;
        // The first document is the oldest of this run.
        for (int document = 2; core::fileExists(numbered(document)); ++document)
            if (core::fileTime(numbered(document)) < core::fileTime(file_))
                leaves(numbered(document), replaced_);
    });
    const QStringList older = std::exchange(older_, {});
    if (older.isEmpty() ||
        core::notices().show(
            {core::fileName(older.first()),
             core::inLanguage("Todavía existe lo que se generó antes, y sus importes pueden ser "
                              "distintos:\r\n%1\r\n\r\n¿Desea borrarlo?",
                              "Lehen sortutakoa hor dago oraindik, eta haren zenbatekoak "
                              "desberdinak izan daitezke:\r\n%1\r\n\r\nEzabatu nahi duzu?")
                 .arg(older.join("\r\n")),
             core::Icon::Question, core::Buttons::YesNo, core::Answer::No}) != core::Answer::Yes)
        return;
    for (const QString &file : older)
        steps.run([&] { core::deleteFile(file); });
}

std::unique_ptr<windows::Printer> RunPrinters::open(const windows::PrintJob &job)
{
    windows::PrintJob complete = job;
    if (job.file.isEmpty()) {
        if (!prepare(job))
            return nullptr;
        complete.printer = named(job.printer);
        if (core::sameText(complete.printer, u"PDF"))
            complete.file = next();
    }
    return machine_.open(complete);
}

} // namespace helpers
