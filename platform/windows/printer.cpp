#include "platform/windows/printer.h"

#include "platform/core/paths.h"
#include "platform/windows/files.h"

#include <QFontInfo>
#include <QPainter>
#include <QPdfWriter>
#include <QPrinter>
#include <QPrinterInfo>
#include <QSaveFile>
#include <QTextDocument>

namespace windows {

namespace {

const QString pdf = QStringLiteral("PDF");

// Draws on a printer, or on a PDF file that takes its name only when it is complete.
class PaperPrinter : public Printer {
public:
    explicit PaperPrinter(const PrintJob &job)
    {
        if (job.file.isEmpty()) {
            auto printer = std::make_unique<QPrinter>(QPrinter::HighResolution);
            if (!job.printer.isEmpty())
                printer->setPrinterName(job.printer);
            printer->setDocName(job.title);
            printer->setCopyCount(job.copies);
            ok_ = printer->isValid();
            device_ = std::move(printer);
        } else {
            file_ = std::make_unique<QSaveFile>(core::nativePath(job.file));
            ok_ = file_->open(QIODevice::WriteOnly);
            auto writer = std::make_unique<QPdfWriter>(file_.get());
            writer->setResolution(600);
            writer->setTitle(job.title);
            device_ = std::move(writer);
        }
        device_->setPageLayout({QPageSize(QPageSize::A4),
                                job.landscape ? QPageLayout::Landscape : QPageLayout::Portrait,
                                QMarginsF(10, 10, 10, 10), QPageLayout::Millimeter});
    }

    void line(const QString &text, const core::LineStyle &style) override
    {
        if (!begin())
            return;
        QFont font("Courier New");
        font.setStyleHint(QFont::Monospace);
        font.setFixedPitch(true);
        font.setBold(style.bold);
        font.setUnderline(style.underlined);
        font.setPointSizeF(style.points * shrink_);
        const double width = QFontMetricsF(font, device_.get()).horizontalAdvance(text);
        if (width > painter_.window().width()) {
            shrink_ *= painter_.window().width() / width;
            font.setPointSizeF(style.points * shrink_);
        }
        const QFontMetricsF metrics(font, device_.get());
        if (pageEnded_ || y_ + metrics.height() > painter_.window().height())
            newPage();
        painter_.setFont(font);
        painter_.drawText(QPointF(0, y_ + metrics.ascent()), text);
        y_ += metrics.lineSpacing();
    }

    void endPage() override
    {
        if (begin())
            pageEnded_ = true;
    }

    void html(const QString &text) override
    {
        if (!ok_ || painter_.isActive())
            return;
        QTextDocument document;
        document.setHtml(text);
        document.print(device_.get());
        written_ = true;
    }

    bool endDocument() override
    {
        if (painter_.isActive())
            ok_ = painter_.end() && ok_;
        if (const auto *printer = dynamic_cast<QPrinter *>(device_.get()))
            ok_ = ok_ && printer->printerState() != QPrinter::Error;
        if (file_)
            ok_ = ok_ && written_ && file_->commit();
        return ok_;
    }

private:
    bool begin()
    {
        if (ok_ && !painter_.isActive()) {
            ok_ = painter_.begin(device_.get());
            written_ = true;
        }
        return ok_;
    }
    void newPage()
    {
        ok_ = device_->newPage() && ok_;
        pageEnded_ = false;
        y_ = 0;
    }

    std::unique_ptr<QSaveFile> file_;
    std::unique_ptr<QPagedPaintDevice> device_;
    QPainter painter_;
    double y_ = 0;
    double shrink_ = 1; // once a line was too wide, the following ones stay aligned with it
    bool pageEnded_ = false;
    bool written_ = false;
    bool ok_ = true;
};

Printers theMachines;

} // namespace

QStringList Printers::names() const
{
    return QPrinterInfo::availablePrinterNames() << pdf;
}

QString Printers::preset() const
{
    const QString name = QPrinterInfo::defaultPrinterName();
    return name.isEmpty() ? pdf : name;
}

std::unique_ptr<Printer> Printers::open(const PrintJob &job)
{
    PrintJob complete = job;
    if (complete.printer.isEmpty())
        complete.printer = preset();
    if (complete.file.isEmpty() && complete.printer == pdf) {
        const auto file =
            fileDialogs().save({.name = job.title + ".pdf", .kinds = {{pdf, "*.pdf"}}});
        if (!file)
            return nullptr;
        complete.file = *file;
    }
    return std::make_unique<PaperPrinter>(complete);
}

Printers &printers()
{
    return PrintersScope::current(theMachines);
}

} // namespace windows
