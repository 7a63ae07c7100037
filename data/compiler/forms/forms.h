#pragma once

#include "data/compiler/sheets.h"

// The printed forms. Nobody draws or measures them: both the drawing of a page and the places of
// its values come from the same lines.
namespace data {

// A value on a page, as a print-definition file describes it. Lengths are in twips.
struct PrintedValue {
    Place place;
    QString name; // RECORD.ITEM
    QString description;
    int counter = 0;
    int x = 0;
    int y = 0;
    int characters = 0;
    char type = 'T';
    char alignment = 'I';
    // "P" a box, "S" a value of the print module, "L" a column of a list, "T" a part of the block
    // of entities. "B" is a box and "N" a value that are no reason to print the page.
    char use = 'P';
    int height = 0; // down to the end of its last row
};

// A list on a page: what does not fit goes on the continuation.
struct FormList {
    Line line;
    Texts heading; // of the band above it
    QString object;
    int counter = 0; // of its first column
    int rows = 0;
    int continuation = 0;
};

struct FormPage {
    Place place;
    int code = 0;
    QString name; // as people call it: its number, or "A1" to "A4" for an annex
    bool ofReturn = true;
    bool bilingual = false; // one drawing has both languages
    Texts titles;
    int width = 11906; // A4
    int height = 16838;
    QStringList frames; // elements of both drawings
    QStringList spanish;
    QStringList basque;
    std::vector<PrintedValue> values;
    std::vector<FormList> lists;
    std::vector<int> accounts; // lines of the annual accounts

    // When it is printed, as the print module reads it.
    QString filing = "N";
    QString annex = "N";
    QString condition;
    QStringList noReason; // RECORD.ITEM

    int form() const { return code / 100; }
    Forms forms() const; // none for an unknown one
};

// Pages that belong together, and where they are written.
struct FormDocument {
    Place place; // none for the return
    QString drawings = "MODIMP/_WMF";
    QString definition = "../_PRN/DEF_IMP_200.TXT"; // as seen from there
    int basque = 200; // what the Basque drawing adds to the code of a page; 0 is one for both
    std::vector<FormPage> pages = {};
    std::map<QString, QStringList> others = {}; // files beside the definition file

    bool isReturn() const { return place.file.isEmpty(); }
};

// The return comes first. Pages are sorted by their codes.
std::vector<FormDocument> layForms(const Sheets &sheets, Faults &faults);

// Boxes that stand on no page of a form although it has pages.
QStringList boxesWithoutPage(const Sheets &sheets, const std::vector<FormPage> &pages);

// Drawings and print-definition file, below the folder of the suite.
void writeForms(const FormDocument &document, const QString &folder);

} // namespace data
