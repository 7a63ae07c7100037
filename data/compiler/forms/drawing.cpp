#include "data/compiler/forms/drawing.h"

#include <algorithm>

namespace data {

static constexpr int leastAmount = 16;

static QString escaped(const QString &text)
{
    QString result;
    for (const QChar letter : text.toHtmlEscaped())
        result +=
            letter.unicode() < 128 ? QString(letter) : QString("&#%1;").arg(int(letter.unicode()));
    return result;
}

void FormDrawing::rectangle(QRect at, const char *fill)
{
    page_.frames += QString("<rect x=\"%1\" y=\"%2\" width=\"%3\" height=\"%4\" fill=\"%5\"/>")
                        .arg(at.left())
                        .arg(at.top())
                        .arg(at.width())
                        .arg(at.height())
                        .arg(QLatin1String(fill));
}

void FormDrawing::write(const Line &line, const Texts &texts, QPoint place, int width, int size,
                        int most, Weight weight)
{
    const std::pair<const QString &, QStringList &> drawings[] = {{texts.spanish, page_.spanish},
                                                                  {texts.basque, page_.basque}};
    for (const auto &[text, drawing] : drawings) {
        const QStringList lines = brokenText(text, size, width, weight);
        const bool fits = std::ranges::all_of(
            lines, [&](const QString &one) { return textWidth(one, size, weight) <= width; });
        if (!fits || lines.size() > most)
            faults_.add(line.place, QString("\"%1\" does not fit").arg(text));
        int y = place.y() - static_cast<int>(lines.size() - 1) * lineStep * size / letterSize;
        for (const QString &one : lines) {
            drawing += QString("<text x=\"%1\" y=\"%2\" font-size=\"%3\"%4>%5</text>")
                           .arg(place.x())
                           .arg(y)
                           .arg(size)
                           .arg(weight == Weight::Bold ? " font-weight=\"bold\"" : "")
                           .arg(escaped(one));
            y += lineStep * size / letterSize;
        }
    }
}
void FormDrawing::print(const Line &line, const FormValue &value, QRect frame, int textLine,
                        char use, int height)
{
    rectangle(frame);
    const int room = (frame.width() - 2 * padding) / characterWidth;
    const int characters =
        value.type == 'I' ? qMin(room, amountCharacters) : qMin(room, value.characters);
    if (value.type == 'I' && characters < leastAmount)
        faults_.add(line.place, QString("%1 has room for %2 characters: an amount takes %3")
                                    .arg(value.name)
                                    .arg(characters)
                                    .arg(leastAmount));
    if (characters < 1 && value.counter)
        faults_.add(line.place, QString("there is no room for %1").arg(value.name));
    PrintedValue printed;
    printed.place = line.place;
    printed.name = value.name;
    printed.description = value.item->captions.spanish;
    printed.counter = value.counter;
    const int rest = frame.width() - 2 * padding - characters * characterWidth;
    printed.x = frame.left() + padding +
                (value.alignment == 'D'   ? rest
                 : value.alignment == 'C' ? rest / 2
                                          : 0);
    printed.y = frame.top() + textLine - baseline;
    printed.characters = characters;
    printed.type = value.type;
    printed.alignment = value.alignment;
    printed.use = use;
    printed.height = height;
    page_.values.push_back(printed);
}
} // namespace data
