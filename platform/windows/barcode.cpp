#include "platform/windows/barcode.h"

#include "platform/core/error.h"

#include <QImage>

#include <cstdio>
#include <memory>
#include <zint.h>

namespace windows {
namespace {

constexpr int ROW_HEIGHT = 3;
constexpr int QUIET_ZONE = 4;
constexpr int DOTS_PER_METRE = 3937; // 100 dots an inch

// The lowest correction level whose check words are a tenth of the symbol.
int correctionLevel(int words)
{
    int level = 0;
    while (level < 8 && 10 * (2 << level) < words)
        ++level;
    return level;
}

QImage picture(const zint_symbol &symbol)
{
    QImage image(symbol.width + 2 * QUIET_ZONE, symbol.rows * ROW_HEIGHT + 2 * QUIET_ZONE,
                 QImage::Format_Mono);
    image.setColorTable({qRgb(255, 255, 255), qRgb(0, 0, 0)});
    image.setDotsPerMeterX(DOTS_PER_METRE);
    image.setDotsPerMeterY(DOTS_PER_METRE);
    image.fill(0);
    for (int row = 0; row < symbol.rows; ++row)
        for (int x = 0; x < symbol.width; ++x)
            if (symbol.encoded_data[row][x / 8] >> (x % 8) & 1)
                for (int y = 0; y < ROW_HEIGHT; ++y)
                    image.setPixel(QUIET_ZONE + x, QUIET_ZONE + row * ROW_HEIGHT + y, 1);
    return image;
}

} // namespace

BarCodeResult writeBarCode(const BarCodeSymbol &symbol, const QString &path)
{
    if (symbol.rows < 3 || symbol.rows > 90 || symbol.columns < 1 || symbol.columns > 30)
        return BarCodeResult::Refused;

    const std::unique_ptr<zint_symbol, decltype(&ZBarcode_Delete)> code(ZBarcode_Create(),
                                                                        &ZBarcode_Delete);
    if (!code)
        throw core::Error(core::Error::NoObject);
    code->symbology = BARCODE_PDF417;
    code->input_mode = DATA_MODE;
    code->option_1 = correctionLevel(symbol.rows * symbol.columns);
    code->option_2 = symbol.columns;
    code->option_3 = symbol.rows;
    if (symbol.count > 1) {
        code->structapp.index = symbol.index;
        code->structapp.count = symbol.count;
        std::snprintf(code->structapp.id, sizeof code->structapp.id, "%s",
                      symbol.identification.toLatin1().constData());
    }

    const int result = ZBarcode_Encode(
        code.get(), reinterpret_cast<const unsigned char *>(symbol.data.constData()),
        static_cast<int>(symbol.data.size()));
    // Data that are a little too long come with a warning and more rows than asked for.
    if (result == ZINT_ERROR_TOO_LONG || (result < ZINT_ERROR && code->rows != symbol.rows))
        return BarCodeResult::TooLong;
    if (result >= ZINT_ERROR)
        throw core::Error(core::Error::InvalidCall, QString::fromUtf8(code->errtxt));
    if (!path.isEmpty() && !picture(*code).save(path, "BMP"))
        throw core::Error(core::Error::FileFailure, {}, path);
    return BarCodeResult::Written;
}

} // namespace windows
