#include "platform/windows/printqueue.h"

#include "platform/core/error.h"
#include "platform/core/text.h"

#include <cups/cups.h>

namespace windows {

namespace {

// The number of the job, or 0.
int beginJob(const QByteArray &queue, const QByteArray &instance, const QByteArray &title)
{
    cups_dest_t *printer = cupsGetNamedDest(CUPS_HTTP_DEFAULT, queue.constData(),
                                            instance.isEmpty() ? nullptr : instance.constData());
    if (!printer)
        return 0;
    int &count = printer->num_options;
    cups_option_t **options = &printer->options;
    count = cupsRemoveOption("PageSize", count, options); // it would go before the other
    count = cupsAddOption("media", "A4", count, options);
    const int job =
        cupsCreateJob(CUPS_HTTP_DEFAULT, queue.constData(), title.constData(), count, *options);
    cupsFreeDests(1, printer);
    return job;
}

bool addDocument(const QByteArray &queue, int job, const QByteArray &title, const QByteArray &pdf)
{
    return cupsStartDocument(CUPS_HTTP_DEFAULT, queue.constData(), job, title.constData(),
                             CUPS_FORMAT_PDF, 1) == HTTP_STATUS_CONTINUE &&
           cupsWriteRequestData(CUPS_HTTP_DEFAULT, pdf.constData(),
                                static_cast<std::size_t>(pdf.size())) == HTTP_STATUS_CONTINUE &&
           cupsFinishDocument(CUPS_HTTP_DEFAULT, queue.constData()) == IPP_STATUS_OK;
}

} // namespace

void sendToPrinter(const QString &printer, const QString &title, const QByteArray &pdf)
{
    const QByteArray queue = printer.section(u'/', 0, 0).toUtf8();
    const QByteArray name = title.toUtf8();
    const int job = beginJob(queue, printer.section(u'/', 1).toUtf8(), name);
    if (job > 0 && addDocument(queue, job, name, pdf))
        return;
    const QString reason = QString::fromUtf8(cupsLastErrorString());
    if (job > 0)
        cupsCancelJob2(CUPS_HTTP_DEFAULT, queue.constData(), job, 0);
    throw core::Error(
        core::Error::FileFailure,
        core::inLanguage(
            "La impresora '%1' no ha aceptado el documento. Compruébela o utilice otra.",
            "'%1' inprimagailuak ez du dokumentua onartu. Egiaztatu edo erabili beste bat.")
                .arg(printer) +
            (core::blank(reason) ? QString() : "\r\n" + reason));
}

} // namespace windows
