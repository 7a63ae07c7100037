#pragma once

#include <QByteArray>

// The compressed format that the bar code of the return carries: copies of earlier text and single
// bytes, both written with fixed prefix codes. Small data become small without a table of their
// own.
namespace helpers {

enum class Literals { Plain = 0, Coded = 1 };

// The dictionary, how far back a copy can reach, has 1024, 2048 or 4096 bytes.
QByteArray compress(QByteArrayView data, int dictionary = 4096,
                    Literals literals = Literals::Coded);

// Throws when the data are damaged or in another format.
QByteArray expand(QByteArrayView compressed);

} // namespace helpers
