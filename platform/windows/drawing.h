#pragma once

#include <QFont>
#include <QSvgRenderer>

#include <vector>

class QPainter;

namespace windows {

// An SVG drawing whose texts stay texts, so that a printed form is small, quick and can be
// searched. Texts have their place in the units of the drawing; only a font can be inherited.
class Drawing {
public:
    explicit Drawing(const QString &path);

    bool isValid() const { return shapes_.isValid(); }
    QSizeF size() const { return shapes_.viewBoxF().size(); }

    // One unit of the drawing is one of the painter.
    void draw(QPainter &painter, QPointF place = {});

private:
    struct Text {
        QPointF place;
        QString text;
        QFont font;
    };

    QSvgRenderer shapes_;
    std::vector<Text> texts_;
};

} // namespace windows
