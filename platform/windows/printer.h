#pragma once

#include "platform/core/lineprinter.h"
#include "platform/core/servicescope.h"

#include <QStringList>

#include <memory>

namespace windows {

struct PrintJob {
    QString title = {};
    QString printer = {}; // empty: the desktop's own
    QString file = {};    // write a PDF here; without it "PDF" asks the user for one
    bool landscape = false;
    int copies = 1;
};

// A document on its way to a printer or a PDF file: lines of text, or HTML. A line too wide for the
// page, and those after it, are printed as much smaller as it takes.
class Printer : public core::LinePrinter {
public:
    // A whole document: headings, tables and pictures, on as many pages as they need.
    virtual void html(const QString &text) = 0;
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

} // namespace windows
