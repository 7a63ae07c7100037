#include "platform/windows/drawing.h"
#include "printing/print/definition.h"
#include "tests/support/environment.h"

#include <QImage>
#include <QPainter>

using print::DefinitionLine;

namespace {

const QString forms = PROGRAM_FOLDER "/MODIMP/";
constexpr int scale = 8; // twips a pixel

QImage drawing(const QString &code)
{
    windows::Drawing form(forms + "_WMF/" + code + ".SVG");
    QImage image((form.size() / scale).toSize(), QImage::Format_Grayscale8);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(1.0 / scale, 1.0 / scale);
    form.draw(painter);
    return image;
}

// Whether something dark lies in a direction.
bool framed(const QImage &image, QPoint from, QPoint step)
{
    while (image.rect().contains(from) && qGray(image.pixel(from)) > 200)
        from += step;
    return image.rect().contains(from);
}

bool empty(const QImage &image, QRect area)
{
    for (int y = area.top(); y <= area.bottom(); ++y)
        for (int x = area.left(); x <= area.right(); ++x)
            if (!image.rect().contains(x, y) || qGray(image.pixel(x, y)) < 250)
                return false;
    return true;
}

} // namespace

// The values are 8 points high and stand 123 twips below their place.
TEST(Forms, EveryValueStandsInsideItsFrame)
{
    QImage spanish;
    QImage basque;
    int values = 0;
    for (const DefinitionLine &line : print::readDefinition(forms + "_PRN/DEF_IMP_200.TXT")) {
        const QString code = line.field(2);
        if (line.kind == DefinitionLine::Page) {
            if (const int page = code.toInt(); page / 100 == 200 || page / 100 == 201) {
                spanish = drawing(code);
                basque = drawing(QString::number(page + 200));
                ASSERT_EQ(spanish.size(), basque.size());
            }
            continue;
        }
        const int x = line.field(4).toInt();
        const int y = line.field(3).toInt();
        const int width = line.field(14).toInt() * 96;
        const QRect text(x / scale, (y + 20) / scale, width / scale, 130 / scale);
        for (const QImage &image : {spanish, basque}) {
            SCOPED_TRACE(line.fields.join(u'@').toStdString());
            EXPECT_TRUE(empty(image, text));
            for (const QPoint direction :
                 {QPoint(1, 0), QPoint(-1, 0), QPoint(0, 1), QPoint(0, -1)})
                EXPECT_TRUE(framed(image, text.center(), direction));
        }
        ++values;
    }
    EXPECT_GT(values, 800);
}
