#include "platform/core/bytefile.h"
#include "platform/core/files.h"
#include "printing/helpers/clsCompresorPkware.h"
#include "printing/helpers/clsPDF.h"
#include "printing/helpers/compression.h"
#include "tests/support/environment.h"

#include <QImage>

#include <ZXing/ReadBarcode.h>
#include <random>

using namespace helpers;

namespace {

class BarCode : public support::Test {
protected:
    // Data that do not get smaller.
    QString noise(int size)
    {
        std::mt19937 random(3);
        QByteArray data;
        for (int i = 0; i < size; ++i)
            data += static_cast<char>(random());
        const QString path = machine.path("datos.txt");
        core::ByteFile file(path, core::ByteFile::Mode::Replace);
        file.append(data);
        file.commit();
        return path;
    }
};

} // namespace

TEST_F(BarCode, DividesTheDataOverEqualBlocks)
{
    QStringList blocks;
    {
        clsPDF code;
        EXPECT_FALSE(code.booGenerar());
        code.intFormato(68);
        code.intNum_Maximo_Bloques(8);
        code.strNF_Origen(noise(2000));
        ASSERT_TRUE(code.booGenerar());
        ASSERT_EQ(code.intNum_Bloques(), 4);
        EXPECT_EQ(code.strNF_Bloque(0), "");
        EXPECT_EQ(code.strNF_Bloque(5), "");
        for (int i = 1; i <= 4; ++i) {
            blocks += code.strNF_Bloque(i);
            const QImage image(blocks.back());
            EXPECT_EQ(image.height(), 68 * 3 + 8);
            EXPECT_EQ(image.width(), (13 + 4) * 17 + 1 + 8);
            EXPECT_EQ(image.dotsPerMeterX(), 3937);
        }
        EXPECT_EQ(QSet(blocks.begin(), blocks.end()).size(), 4);
    }
    for (const QString &path : blocks)
        EXPECT_FALSE(core::fileExists(path));
    EXPECT_EQ(machine.notices.count(), 0);
}

// Whoever scans the form has another program than ours.
TEST_F(BarCode, IsReadByOthers)
{
    clsPDF code;
    code.intFormato(68);
    code.intNum_Maximo_Bloques(8);
    const QString source = noise(1700);
    code.strNF_Origen(source);
    ASSERT_TRUE(code.booGenerar());
    ASSERT_EQ(code.intNum_Bloques(), 3);
    QByteArray joined;
    for (int block = 1; block <= 3; ++block) {
        const QImage image =
            QImage(code.strNF_Bloque(block)).convertToFormat(QImage::Format_Grayscale8);
        const auto result =
            ZXing::ReadBarcode({image.constBits(), image.width(), image.height(),
                                ZXing::ImageFormat::Lum, static_cast<int>(image.bytesPerLine())});
        ASSERT_TRUE(result.isValid());
        EXPECT_EQ(result.format(), ZXing::BarcodeFormat::PDF417);
        EXPECT_EQ(result.sequenceSize(), 3);
        EXPECT_EQ(result.sequenceIndex(), block - 1);
        const auto &bytes = result.bytes();
        joined.append(reinterpret_cast<const char *>(bytes.data()),
                      static_cast<qsizetype>(bytes.size()));
    }
    EXPECT_EQ(helpers::expand(joined), core::ByteFile(source).readAll());
}

TEST_F(BarCode, SaysWhyThereIsNone)
{
    clsPDF code;
    code.strNF_Origen(noise(2000));
    EXPECT_FALSE(code.booGenerar());
    EXPECT_EQ(code.intError(), 30);
    code.intFormato(91);
    EXPECT_FALSE(code.booGenerar());
    EXPECT_EQ(code.intError(), 20);
    code.strNF_Origen(machine.path("falta.txt"));
    EXPECT_FALSE(code.booGenerar());
    EXPECT_EQ(code.intError(), 200);
    EXPECT_EQ(machine.notices.last().title, "Generar PDF");
    EXPECT_EQ(code.intNum_Bloques(), 0);
}

TEST_F(BarCode, CompressesWholeFiles)
{
    const QString source = noise(5000);
    const QString packed = machine.path("a.dat");
    const QString target = machine.path("b.txt");
    EXPECT_TRUE(clsCompresorPkware().bPKWCompress(source, packed));
    EXPECT_TRUE(clsCompresorPkware().bPKWExtract(packed, target));
    EXPECT_EQ(core::ByteFile(target).readAll(), core::ByteFile(source).readAll());
    EXPECT_FALSE(clsCompresorPkware().bPKWExtract(source, machine.path("c.txt")));
    EXPECT_FALSE(core::fileExists(machine.path("c.txt")));
}
