#pragma once

#include "platform/core/lineprinter.h"
#include "platform/core/servicescope.h"

#include <QStringList>

#include <limits>
#include <memory>

namespace windows {

struct PrintJob {
    QString title = {};
    QString owner = {};   // whose it is, for the name of a PDF: year and company number
    QString printer = {}; // empty: the desktop's own
    QString file = {};    // write a PDF here; without it "PDF" asks the user for one
    bool landscape = false;
};

// A place on a page or a size, in twips (1/1440 inch) from the top left corner of the paper.
struct Twips {
    double x = 0;
    double y = 0;
};

enum class White { Covers, Transparent };

// A document on its way to a printer or a PDF file. It is made in one of three ways: of lines of
// text, of HTML, or of texts and pictures at their places. A line too wide for the page, and those
// after it, are printed as much smaller as it takes.
class Printer : public core::LinePrinter {
public:
    static constexpr double unlimited = std::numeric_limits<double>::infinity();

    // A whole document: headings, tables and pictures, on as many pages as they need.
    virtual void html(const QString &text) = 0;

    // What follows is for texts and pictures at their places. The first one begins a page, which
    // lies as was said last; a page that ends without any costs no paper.
    virtual void landscape(bool lying) = 0;
    // The font of the following texts. Answers the name of the one that was really taken.
    virtual QString font(const QString &name, double points) = 0;
    virtual Twips size(const QString &text) = 0;
    // From the top edge of the text. Where there is less room than it needs, its letters become
    // narrower. Like a picture it answers whether it could be printed.
    virtual bool text(Twips place, const QString &text, double room = unlimited) = 0;
    // A picture file in its natural size: a bitmap by the resolution that it states, an SVG drawing
    // with a twip for its unit.
    virtual bool picture(Twips place, const QString &file, White white = White::Covers) = 0;
};

// The printers of this machine. A test puts a recorder in their place.
class Printers {
public:
    virtual ~Printers() = default;

    // Their names; the last one is always "PDF".
    virtual QStringList names() const;
    virtual QString preset() const;

    // None when the user was asked for a file and gave none.
    virtual std::unique_ptr<Printer> open(const PrintJob &job);
};

Printers &printers();

using PrintersScope = core::ServiceScope<Printers>;

// Prints every document into one PDF file, whichever printer is asked for.
class PdfPrinters : public Printers {
public:
    explicit PdfPrinters(QString file) : file_(std::move(file)) {}
    std::unique_ptr<Printer> open(const PrintJob &job) override;

private:
    QString file_;
};

} // namespace windows
