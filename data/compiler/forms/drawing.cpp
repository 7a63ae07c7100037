#include "data/compiler/forms/drawing.h"

#include <algorithm>

namespace data {

int textWidth(const Texts &texts, const Letters &letters)
{
    return qMax(textWidth(texts.spanish, letters), textWidth(texts.basque, letters));
}

int lineCount(const Texts &texts, const Letters &letters, int width)
{
    return static_cast<int>(qMax(brokenText(texts.spanish, letters, width).size(),
                                 brokenText(texts.basque, letters, width).size()));
}

static QString escaped(const QString &text)
{
    QString result;
    for (const QChar letter : text.toHtmlEscaped())
        result +=
            letter.unicode() < 128 ? QString(letter) : QString("&#%1;").arg(int(letter.unicode()));
    return result;
}

// How far a text moves to the right when it leaves so much room.
static int shift(char alignment, int rest)
{
    return alignment == 'D' ? rest : alignment == 'C' ? rest / 2 : 0;
}

void FormDrawing::rectangle(QRect at, const char *fill, int stroke)
{
    page_.frames += QString("<rect x=\"%1\" y=\"%2\" width=\"%3\" height=\"%4\" fill=\"%5\"%6/>")
                        .arg(at.left())
                        .arg(at.top())
                        .arg(at.width())
                        .arg(at.height())
                        .arg(QLatin1String(fill))
                        .arg(stroke == thin ? QString()
                             : stroke       ? QString(" stroke-width=\"%1\"").arg(stroke)
                                            : QString(" stroke=\"none\""));
}

void FormDrawing::write(const Line &line, const Texts &texts, QPoint place, int width,
                        const Letters &letters, int most)
{
    const std::pair<const QString &, QStringList &> drawings[] = {{texts.spanish, page_.spanish},
                                                                  {texts.basque, page_.basque}};
    for (const auto &[text, drawing] : drawings) {
        const QStringList lines = brokenText(text, letters, width);
        int y = place.y() - static_cast<int>(lines.size() - 1) * lineStep(letters);
        bool fits = lines.size() <= most;
        for (const QString &one : lines) {
            const int rest = width - textWidth(one, letters);
            fits = fits && rest >= 0;
            drawing += QString("<text x=\"%1\" y=\"%2\" font-size=\"%3\"%4>%5</text>")
                           .arg(place.x() + shift(letters.alignment, rest))
                           .arg(y)
                           .arg(letters.size)
                           .arg(letters.weight == Weight::Bold ? " font-weight=\"bold\"" : "")
                           .arg(escaped(one));
            y += lineStep(letters);
        }
        if (!fits)
            faults_.add(line.place, QString("\"%1\" does not fit").arg(text));
    }
}

void FormDrawing::print(const Line &line, const FormValue &value, QRect frame, int textLine,
                        char use, int height)
{
    const int room = (frame.width() - 2 * padding) / characterWidth;
    const int characters = qMin(room, value.characters);
    if (value.type == 'I' && characters < amountCharacters)
        faults_.add(line.place, QString("%1 has room for %2 characters: an amount takes %3")
                                    .arg(value.name)
                                    .arg(characters)
                                    .arg(amountCharacters));
    // What is longer than its frame gets narrower letters, but they must be read.
    if (value.type == 'T' && characters * 100 < value.characters * narrowest)
        faults_.add(line.place, QString("%1 has room for %2 characters of %3")
                                    .arg(value.name)
                                    .arg(characters)
                                    .arg(value.characters));
    if (characters < 1 && value.counter)
        faults_.add(line.place, QString("there is no room for %1").arg(value.name));
    PrintedValue printed;
    printed.place = line.place;
    printed.name = value.name;
    printed.description = value.item->captions.spanish;
    printed.counter = value.counter;
    const int rest = frame.width() - 2 * padding - characters * characterWidth;
    printed.x = frame.left() + padding + shift(value.alignment, rest);
    printed.y = frame.top() + textLine - baseline;
    printed.characters = characters;
    printed.type = value.type;
    printed.alignment = value.alignment;
    printed.use = use;
    printed.height = height;
    page_.values.push_back(printed);
}
} // namespace data
