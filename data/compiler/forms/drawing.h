#pragma once

#include "data/compiler/forms/forms.h"
#include "data/compiler/forms/letters.h"
#include "data/compiler/forms/values.h"

#include <QRect>

namespace data {

// The letters of captions, and the room around a text; all in twips.
constexpr int letterSize = 130;
constexpr int lineStep = 145;
constexpr int padding = 50;
// A character of a value, and a row of a list as the print engine advances.
constexpr int characterWidth = 96;
constexpr int baseline = 123; // below the place of its field
constexpr int rowStep = 200;

// Puts frames, texts and values onto a page.
class FormDrawing {
public:
    FormDrawing(FormPage &page, Faults &faults) : page_(page), faults_(faults) {}

    void rectangle(QRect at, const char *fill = "none");
    // The text in each language, broken into lines of that width, "most" of them. The last one
    // stands where told.
    void write(const Line &line, const Texts &texts, QPoint lastLine, int width, int size, int most,
               Weight weight = Weight::Normal);
    // The value in its frame, on a line that far below the top. The height is that of all rows.
    void print(const Line &line, const FormValue &value, QRect frame, int textLine, char use,
               int height = rowStep);

private:
    FormPage &page_;
    Faults &faults_;
};

} // namespace data
