#pragma once

#include "data/compiler/forms/forms.h"
#include "data/compiler/forms/look.h"

#include <QRect>

namespace data {

// Of the longer one of both languages.
int textWidth(const Texts &texts, const Letters &letters);
int lineCount(const Texts &texts, const Letters &letters, int width);

// Puts frames, texts and values onto a page.
class FormDrawing {
public:
    FormDrawing(FormPage &page, Faults &faults) : page_(page), faults_(faults) {}

    void rectangle(QRect at, const char *fill = "none", int stroke = thin);
    // The text in each language, broken into lines of that width, "most" of them. The last one
    // stands where told.
    void write(const Line &line, const Texts &texts, QPoint lastLine, int width,
               const Letters &letters, int most = 1);
    // The value inside a frame, on a line that far below the top. The height is that of all rows.
    void print(const Line &line, const FormValue &value, QRect frame, int textLine, char use,
               int height = rowStep);

private:
    FormPage &page_;
    Faults &faults_;
};

} // namespace data
