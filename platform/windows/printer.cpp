#include "platform/windows/printer.h"

#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "platform/core/paths.h"
#include "platform/core/text.h"
#include "platform/windows/drawing.h"
#include "platform/windows/files.h"
#include "platform/windows/printqueue.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QFontInfo>
#include <QPainter>
#include <QPdfWriter>
#include <QPrinterInfo>
#include <QTextDocument>

#include <map>
#include <span>

namespace windows {

namespace {

const QString pdf = QStringLiteral("PDF");

constexpr double twipsAnInch = 1440;
constexpr double twipsAPoint = 20;
constexpr double pointsAnInch = 72;

// The font that stands in for Courier, with the same widths. Texts keep the height that they have
// in Courier, so that they stand on the lines of a form.
const QString courier = QStringLiteral("Nimbus Mono PS");
constexpr double courierAscent = 0.8333; // of the size
constexpr double courierHeight = 1.1328;

QFont courierFont()
{
    QFont font(courier);
    font.setStyleHint(QFont::Monospace);
    font.setFixedPitch(true);
    font.setStyleStrategy(QFont::PreferNoShaping); // "fi" takes two places
    return font;
}

// Drawings are parsed once, however many pages and documents show them.
Drawing *drawing(const QString &path)
{
    struct Parsed {
        std::unique_ptr<Drawing> drawing;
        QDateTime time;
    };
    static std::map<QString, Parsed> all;
    Parsed &parsed = all[path];
    const QDateTime time = core::fileTime(path);
    if (!parsed.drawing || parsed.time != time)
        parsed = {std::make_unique<Drawing>(path), time};
    return parsed.drawing->isValid() ? parsed.drawing.get() : nullptr;
}

// The picture as ink on the paper: the lighter a pixel, the more shows through.
QImage asInk(const QImage &image)
{
    QImage result = image.convertToFormat(QImage::Format_ARGB32);
    for (int y = 0; y < result.height(); ++y) {
        auto *row = reinterpret_cast<QRgb *>(result.scanLine(y));
        for (QRgb &pixel : std::span(row, static_cast<std::size_t>(result.width()))) {
            const int light = std::min({qRed(pixel), qGreen(pixel), qBlue(pixel)});
            const int ink = 255 - light;
            const auto part = [&](int colour) { return ink ? (colour - light) * 255 / ink : 0; };
            pixel = qRgba(part(qRed(pixel)), part(qGreen(pixel)), part(qBlue(pixel)), ink);
        }
    }
    return result;
}

// Draws a PDF document, which goes into its file or to its printer when it is complete.
class PaperPrinter : public Printer {
public:
    explicit PaperPrinter(PrintJob job)
        : job_(std::move(job)),
          orientation_(job_.landscape ? QPageLayout::Landscape : QPageLayout::Portrait)
    {
        pdf_.open(QIODevice::WriteOnly);
        device_.setResolution(600);
        device_.setTitle(job_.title);
        font(courier, 10);
        device_.setPageLayout({QPageSize(QPageSize::A4), orientation_, QMarginsF(10, 10, 10, 10),
                               QPageLayout::Millimeter});
    }

    void line(const QString &text, const core::LineStyle &style) override
    {
        if (!begin())
            return;
        QFont font = courierFont();
        font.setBold(style.bold);
        font.setPointSizeF(style.points * shrink_);
        const double width = QFontMetricsF(font, &device_).horizontalAdvance(text);
        if (width > painter_.window().width()) {
            shrink_ *= painter_.window().width() / width;
            font.setPointSizeF(style.points * shrink_);
        }
        // Whoever prints a list counts the lines of a page: they must not depend on the font.
        const double size = font.pointSizeF() * device_.logicalDpiY() / pointsAnInch;
        if (pageEnded_ || y_ + size * courierHeight > painter_.window().height())
            newPage();
        painter_.setFont(font);
        painter_.drawText(QPointF(0, y_ + size * courierAscent), text);
        if (style.underlined) { // the font's own line would touch its bold letters
            const double length = QFontMetricsF(font, &device_).horizontalAdvance(text);
            painter_.fillRect(QRectF(0, y_ + size * (courierAscent + 0.1), length, size * 0.05),
                              Qt::black);
        }
        y_ += size * courierHeight;
    }

    void endPage() override { pageEnded_ = painter_.isActive(); }

    void html(const QString &text) override
    {
        if (!ok_ || painter_.isActive())
            return;
        QTextDocument document;
        document.setHtml(text);
        document.print(&device_);
        written_ = true;
    }

    void landscape(bool lying) override
    {
        orientation_ = lying ? QPageLayout::Landscape : QPageLayout::Portrait;
    }

    QString font(const QString &name, double points) override
    {
        const QString wanted = core::upper(core::trimmed(name));
        const bool standsIn = wanted == u"COURIER" || wanted == u"COURIER NEW";
        font_ = standsIn ? courierFont() : QFont(name);
        font_.setHintingPreference(QFont::PreferNoHinting);
        font_.setPixelSize(std::max(1, qRound(points * twipsAPoint)));
        const QFontMetricsF metrics(font_);
        ascent_ = standsIn ? font_.pixelSize() * courierAscent : metrics.ascent();
        height_ = standsIn ? font_.pixelSize() * courierHeight : metrics.height();
        return standsIn ? name : QFontInfo(font_).family();
    }

    Twips size(const QString &text) override
    {
        return {QFontMetricsF(font_).horizontalAdvance(text), height_};
    }

    bool text(Twips place, const QString &text, double room) override
    {
        if (!beginPlaces())
            return false;
        const double width = size(text).x;
        painter_.setFont(font_);
        painter_.save();
        painter_.translate(place.x, place.y + ascent_);
        if (width > room)
            painter_.scale(room / width, 1);
        painter_.drawText(QPointF(), text);
        painter_.restore();
        return true;
    }

    bool picture(Twips place, const QString &file, White white) override
    {
        const QString path = core::nativePath(file);
        if (!core::fileExists(path))
            return false;
        if (core::sameText(core::extension(path), u"svg")) {
            Drawing *parsed = drawing(path);
            if (!parsed || !beginPlaces())
                return false;
            parsed->draw(painter_, {place.x, place.y});
            return true;
        }
        QImage image(path);
        if (image.isNull() || !beginPlaces())
            return false;
        const QSizeF size(image.width() / (image.dotsPerMeterX() * 0.0254) * twipsAnInch,
                          image.height() / (image.dotsPerMeterY() * 0.0254) * twipsAnInch);
        if (white == White::Transparent)
            image = asInk(image);
        painter_.drawImage(QRectF(QPointF(place.x, place.y), size), image);
        return true;
    }

    bool endDocument() override
    {
        if (painter_.isActive())
            ok_ = painter_.end() && ok_;
        if (!ok_ || !written_)
            return ok_ && job_.file.isEmpty();
        if (job_.file.isEmpty()) {
            sendToPrinter(job_.printer, job_.title, pdf_.data());
            return true;
        }
        core::ByteFile file(job_.file, core::ByteFile::Mode::Replace);
        file.append(pdf_.data());
        file.commit();
        return true;
    }

private:
    bool begin()
    {
        if (ok_ && !painter_.isActive()) {
            ok_ = painter_.begin(&device_);
            written_ = true;
        }
        return ok_;
    }
    // Makes sure that there is a page to draw on, counted in twips from the corner of the paper.
    bool beginPlaces()
    {
        if (pageEnded_ || !painter_.isActive()) {
            QPageLayout layout = device_.pageLayout();
            layout.setMode(QPageLayout::FullPageMode);
            layout.setOrientation(orientation_);
            device_.setPageLayout(layout);
        }
        if (pageEnded_)
            newPage();
        if (painter_.isActive() || !begin())
            return ok_;
        painter_.scale(device_.logicalDpiX() / twipsAnInch, device_.logicalDpiY() / twipsAnInch);
        // Bar codes must stay sharp.
        painter_.setRenderHint(QPainter::LosslessImageRendering);
        return true;
    }
    void newPage()
    {
        ok_ = device_.newPage() && ok_;
        pageEnded_ = false;
        y_ = 0;
    }

    PrintJob job_;
    QBuffer pdf_;
    QPdfWriter device_{&pdf_};
    QPainter painter_;
    QPageLayout::Orientation orientation_;
    QFont font_;
    double ascent_ = 0; // of the font, in twips
    double height_ = 0;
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
        const auto file = savePdf(job.title, job.owner);
        if (!file)
            return nullptr;
        complete.file = *file;
    }
    return std::make_unique<PaperPrinter>(complete);
}

std::unique_ptr<Printer> PdfPrinters::open(const PrintJob &job)
{
    PrintJob complete = job;
    complete.file = file_;
    return Printers::open(complete);
}

Printers &printers()
{
    return PrintersScope::current(theMachines);
}

} // namespace windows
