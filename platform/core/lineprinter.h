#pragma once

#include <QString>

namespace core {

struct LineStyle {
    double points = 10;
    bool bold = false;
    bool underlined = false;
};

// Prints text line by line in a font of fixed pitch, for libraries without windows. A page that is
// full ends by itself. The first line begins a document.
class LinePrinter {
public:
    virtual ~LinePrinter() = default;
    virtual void line(const QString &text, const LineStyle &style = {}) = 0;
    virtual void endPage() = 0;
    // Sends the document to the printer. False when it, or a part of it, could not be printed; a
    // PDF file that cannot be written is an Error, which says why.
    virtual bool endDocument() = 0;
};

} // namespace core
