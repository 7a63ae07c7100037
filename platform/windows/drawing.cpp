#include "platform/windows/drawing.h"

#include <QFile>
#include <QPainter>
#include <QXmlStreamReader>

namespace windows {

static QFont withAttributes(QFont font, const QXmlStreamAttributes &attributes)
{
    if (attributes.hasAttribute("font-family"))
        font.setFamily(attributes.value("font-family").toString());
    if (attributes.hasAttribute("font-size"))
        font.setPixelSize(qMax(1, attributes.value("font-size").toInt()));
    if (attributes.hasAttribute("font-weight"))
        font.setBold(attributes.value("font-weight") == u"bold");
    return font;
}

Drawing::Drawing(const QString &path)
{
    QFile file(path);
    if (!file.open(QFile::ReadOnly))
        return;
    QByteArray shapes;
    QXmlStreamReader reader(&file);
    QXmlStreamWriter writer(&shapes);
    std::vector<QFont> fonts(1);
    fonts[0].setHintingPreference(QFont::PreferNoHinting);
    while (!reader.atEnd()) {
        reader.readNext();
        if (reader.isStartElement()) {
            const QXmlStreamAttributes attributes = reader.attributes();
            const QFont font = withAttributes(fonts.back(), attributes);
            if (reader.name() == u"text") {
                texts_.push_back(
                    {{attributes.value("x").toDouble(), attributes.value("y").toDouble()},
                     reader.readElementText(QXmlStreamReader::IncludeChildElements),
                     font});
                continue;
            }
            fonts.push_back(font);
        } else if (reader.isEndElement()) {
            fonts.pop_back();
        }
        if (reader.tokenType() != QXmlStreamReader::Invalid)
            writer.writeCurrentToken(reader);
    }
    if (!reader.hasError())
        shapes_.load(shapes);
}

void Drawing::draw(QPainter &painter, QPointF place)
{
    painter.save();
    painter.translate(place - shapes_.viewBoxF().topLeft());
    shapes_.render(&painter, shapes_.viewBoxF());
    painter.setPen(Qt::black);
    for (const Text &text : texts_) {
        painter.setFont(text.font);
        painter.drawText(text.place, text.text);
    }
    painter.restore();
}

} // namespace windows
