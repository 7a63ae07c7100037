#pragma once

#include <QByteArray>
#include <QString>

namespace windows {

// One symbol of a PDF417 bar code. Data that need several symbols are divided by the caller, who
// numbers them and gives all the same identification: groups of three digits below 900.
struct BarCodeSymbol {
    QByteArray data;
    int rows = 0;    // 3 to 90
    int columns = 0; // 1 to 30
    int index = 1;
    int count = 1;
    QString identification = {};
};

enum class BarCodeResult {
    Written,
    TooLong, // the data do not fit into a symbol of this shape
    Refused  // the shape is not possible
};

// Writes the symbol as a black-and-white bitmap, one pixel a module, with its quiet zone, a tenth
// of the symbol serving to correct reading errors. Without a path it only tells whether the data
// fit.
BarCodeResult writeBarCode(const BarCodeSymbol &symbol, const QString &path = {});

} // namespace windows
