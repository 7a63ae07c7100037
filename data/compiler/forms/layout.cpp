#include "data/compiler/forms/layout.h"

#include <algorithm>

namespace data {
namespace {

constexpr int margin = 560;
constexpr int gap = 150; // between stacks
constexpr int smallLetters = 112;
constexpr int headingSize = 150;
constexpr int titleSize = 230;
constexpr int boxStep = 240;
constexpr int cellHeight = 400;
constexpr int captionLine = 130; // of a cell
constexpr int numberWidth = 330;
constexpr int nameStep = 180; // as the print module advances in a block of administrators
constexpr int namesOfEntity = 6;
const char *const light = "#ececec";
const char *const dark = "#d8d8d8";

// The lines that the longer of both languages takes.
int lineCount(const Texts &texts, int size, int width, Weight weight = Weight::Normal)
{
    return static_cast<int>(qMax(brokenText(texts.spanish, size, width, weight).size(),
                                 brokenText(texts.basque, size, width, weight).size()));
}

} // namespace

FormLayout::FormLayout(const Sheets &sheets, FormValues &values, FormPage &page, Faults &faults)
    : sheets_(sheets), values_(values), page_(page), faults_(faults),
      drawing_(page, faults), at_{margin, page.width - 2 * margin, margin}, top_(margin),
      bottom_(margin)
{
}

void FormLayout::common(const Line &line)
{
    common_ = true;
    place(line);
    common_ = false;
}

void FormLayout::place(const Line &line)
{
    static const std::map<QString, void (FormLayout::*)(const Line &)> kinds = {
        {"stack", &FormLayout::stack},      {"title", &FormLayout::heading},
        {"heading", &FormLayout::heading},  {"remark", &FormLayout::heading},
        {"boxes", &FormLayout::boxes},      {"cells", &FormLayout::cells},
        {"rows", &FormLayout::rows},        {"picture", &FormLayout::picture},
        {"entities", &FormLayout::entities}};
    (this->*kinds.at(line.kind))(line);
    bottom_ = qMax(bottom_, at_.y);
    if (at_.y > page_.height - margin)
        fault(line, QString("%1 lies below the end of page %2").arg(line.kind).arg(page_.code));
}

char FormLayout::use(const FormValue &value) const
{
    return common_ ? 'N' : value.item->number ? 'P' : 'S';
}

int FormLayout::half() const
{
    return (page_.width - 2 * margin - gap) / 2;
}

void FormLayout::right()
{
    at_ = {margin + half() + gap, half(), top_};
}

void FormLayout::turn(int height)
{
    bottom_ = qMax(bottom_, at_.y);
    if (at_.y + height > page_.height - margin && at_.left == margin && at_.width == half())
        right();
}

void FormLayout::stack(const Line &line)
{
    const QString where = line.cell(0);
    if (where == u"right")
        return right();
    if (where != u"left" && where != u"full")
        fault(line, QString("\"%1\" is not left, right or full").arg(where));
    top_ = bottom_ + gap;
    at_ = {margin, where == u"left" ? half() : page_.width - 2 * margin, top_};
}

void FormLayout::heading(const Line &line)
{
    const auto filled = [&](QString text, const QString &title) {
        return text.replace("%form", QString::number(page_.form()))
            .replace("%page", QString::number(page_.code % 100))
            .replace("%title", title);
    };
    const Texts texts{filled(line.cell(0), page_.titles.spanish),
                      filled(line.cell(1), page_.titles.basque)};
    const int left = at_.left + padding;
    const int width = at_.width - 2 * padding;
    if (line.kind == u"heading") {
        band(line, texts);
    } else if (line.kind == u"title") {
        at_.y += 360;
        drawing_.write(line, texts, {left, at_.y - 80}, width, titleSize, 1, Weight::Bold);
    } else {
        const int lines = lineCount(texts, letterSize, width);
        at_.y += lines * lineStep + padding;
        drawing_.write(line, texts, {left, at_.y - padding}, width, letterSize, lines);
    }
}

void FormLayout::band(const Line &line, const Texts &texts)
{
    const int width = at_.width - 2 * padding;
    const int height = 95 + lineCount(texts, headingSize, width, Weight::Bold) * 165;
    turn(height + boxStep);
    drawing_.rectangle({at_.left, at_.y, at_.width, height}, dark);
    drawing_.write(line, texts, {at_.left + padding, at_.y + height - 80}, width, headingSize, 2,
                   Weight::Bold);
    at_.y += height;
}

void FormLayout::boxes(const Line &line)
{
    const Record *record = sheets_.record(line.cell(0));
    if (!record)
        return fault(line, QString("there is no sheet %1").arg(line.cell(0)));
    if (!(record->forms & page_.forms()))
        fault(line, QString("%1 does not belong to form %2").arg(record->name).arg(page_.form()));
    QStringList wanted = line.cell(1).split(u' ', Qt::SkipEmptyParts);
    if (wanted.isEmpty()) {
        band(line, record->description);
        for (const Item &item : record->items)
            if (item.number && item.printed)
                wanted += item.name;
    }
    for (const QString &name : wanted)
        if (record->items.contains(name))
            box(line, values_.find(line, record->name + u'.' + name));
        else
            fault(line, QString("%1 has no %2").arg(record->name, name));
}

// Caption, printed number and value side by side.
void FormLayout::box(const Line &line, const FormValue &value)
{
    const int valueWidth = qMax(value.characters, amountCharacters) * characterWidth + 2 * padding;
    const int captionWidth = at_.width - valueWidth - numberWidth;
    const int room = captionWidth - 2 * padding;
    const Texts &captions = value.item->captions;
    const int height = boxStep + (lineCount(captions, letterSize, room) - 1) * lineStep;
    const int textLine = height - 75;
    turn(height);
    const int numberLeft = at_.left + captionWidth;
    const int valueLeft = numberLeft + numberWidth;
    drawing_.rectangle({at_.left, at_.y, captionWidth, height});
    drawing_.write(line, captions, {at_.left + padding, at_.y + textLine}, room, letterSize, 4);
    drawing_.rectangle({numberLeft, at_.y, numberWidth, height}, light);
    number(line, *value.item, {numberLeft + padding, at_.y + textLine});
    drawing_.print(line, value, {valueLeft, at_.y, valueWidth, height}, textLine, use(value));
    at_.y += height;
}

void FormLayout::number(const Line &line, const Item &item, QPoint at)
{
    const QString text = QString::number(item.printed);
    if (item.printed)
        drawing_.write(line, {text, text}, at, numberWidth, letterSize, 1);
}

// Values side by side, each with its caption above it. Who has room left gets a share of it.
void FormLayout::cells(const Line &line)
{
    std::vector<std::pair<FormValue, int>> parts;
    int sum = 0;
    for (const QString &cell : line.cells) {
        const QStringList words = cell.simplified().split(u' ');
        FormValue one = values_.find(line, words[0]);
        if (words.size() > 1)
            one.characters = words[1].toInt();
        const Texts &captions = one.item->captions;
        const int captionWidth = qMax(textWidth(captions.spanish, smallLetters),
                                      textWidth(captions.basque, smallLetters)) +
                                 (one.item->printed ? numberWidth : 0);
        const int width = qMax(one.characters * characterWidth, captionWidth) + 2 * padding;
        parts.emplace_back(one, width);
        sum += width;
    }
    if (sum > at_.width)
        return fault(line, QString("the cells are %1 twips too wide").arg(sum - at_.width));
    const int share = (at_.width - sum) / static_cast<int>(parts.size());
    int x = at_.left;
    for (const auto &[one, least] : parts) {
        const bool last = &one == &parts.back().first;
        const int width = last ? at_.left + at_.width - x : least + share;
        number(line, *one.item, {x + padding, at_.y + captionLine});
        const int left = x + (one.item->printed ? numberWidth : padding);
        drawing_.write(line, one.item->captions, {left, at_.y + captionLine}, x + width - left,
                       smallLetters, 1);
        drawing_.print(line, one, {x, at_.y, width, cellHeight}, cellHeight - 70, use(one));
        x += width;
    }
    at_.y += cellHeight;
}

// The rows of a list, with the columns that it has on the screen or others.
void FormLayout::rows(const Line &line)
{
    const QString name = line.cell(0);
    const int count = line.cell(1).toInt();
    const QStringList own = line.cell(2).simplified().split(u' ', Qt::SkipEmptyParts);
    std::vector<Column> columns;
    if (const Columns *list = sheets_.columns.find(name); list && own.isEmpty())
        columns = list->columns;
    for (qsizetype i = 0; i + 1 < own.size(); i += 2)
        columns.push_back({line.place, own[i], own[i + 1].toInt(), {}});
    if (!sheets_.record(name) || columns.empty() || count < 1)
        return fault(line, QString("%1 is no list with columns and a number of rows").arg(name));

    const int headHeight = 2 * lineStep + 60;
    const int top = at_.y + headHeight;
    int percent = 0;
    int x = at_.left;
    for (const Column &column : columns) {
        percent += column.width;
        const int width = at_.left + at_.width * percent / 100 - x;
        FormValue one = values_.find(line, name + u'.' + column.item);
        if (one.alignment == 'I')
            one.characters = qMax(one.characters, width / characterWidth);
        drawing_.rectangle({x, at_.y, width, headHeight}, light);
        drawing_.write(line, column.captions.otherwise(one.item->captions), {x + padding, top - 50},
                       width - 2 * padding, smallLetters, 2);
        drawing_.print(line, one, {x, top, width, rowStep}, 148, 'L', count * rowStep);
        for (int row = 1; row < count; ++row)
            drawing_.rectangle({x, top + row * rowStep, width, rowStep});
        x += width;
    }
    if (percent > 100)
        fault(line, QString("the columns of %1 take %2 per cent").arg(name).arg(percent));
    at_.y = top + count * rowStep;
}

// Pictures of one size, side by side as long as there is room.
void FormLayout::picture(const Line &line)
{
    const QStringList size = line.cell(0).simplified().split(u' ');
    const int width = size.value(0).toInt();
    const int height = size.value(1).toInt();
    if (width < 1 || height < 1 || width > at_.width)
        return fault(line, QString("\"%1\" is no size that fits").arg(line.cell(0)));
    const int inARow = at_.width / width;
    const int step = at_.width / inARow;
    int done = 0;
    for (const QString &name : line.cell(1).split(u' ', Qt::SkipEmptyParts)) {
        FormValue one = values_.find(line, name);
        one.type = 'B';
        one.characters = 1;
        const QRect frame(at_.left + done % inARow * step, at_.y + done / inARow * height, step,
                          height);
        drawing_.print(line, one, frame, padding + baseline, use(one), height - padding);
        ++done;
    }
    at_.y += (done + inARow - 1) / inARow * height;
}

// Blocks of an entity with its administrators beside it, in the order in which the print module
// fills them.
void FormLayout::entities(const Line &line)
{
    const int names = nameStep * namesOfEntity;
    const int height = (names + 200) / 3;
    const int half = at_.width / 2;
    for (int block = 0; block < line.cell(0).toInt(); ++block) {
        const auto part = [&](const char *name, QRect frame, int room = rowStep) {
            const FormValue one = values_.find(line, QString("TFI.") + name);
            drawing_.write(line, one.item->captions,
                           {frame.left() + padding, frame.top() + captionLine}, frame.width(),
                           smallLetters, 1);
            drawing_.print(line, one, frame, captionLine + 200, 'T', room);
        };
        const int y = at_.y;
        part("NOMBRE", {at_.left, y, half, height});
        part("DOMICILIO", {at_.left, y + height, half, height});
        part("PAIS", {at_.left, y + 2 * height, half / 2, height});
        part("RENTA", {at_.left + half / 2, y + 2 * height, half - half / 2, height});
        part("ADMINISTRADOR", {at_.left + half, y, at_.width - half, 3 * height}, names);
        at_.y += 3 * height + 60;
    }
}

void FormLayout::check() const
{
    const auto area = [](const PrintedValue &value) {
        return QRect(value.x, value.y, value.characters * characterWidth, value.height - 1);
    };
    const QRect paper(0, 0, page_.width, page_.height);
    const auto &values = page_.values;
    for (auto one = values.begin(); one != values.end(); ++one) {
        if (!paper.contains(area(*one)))
            faults_.add(one->place, QString("%1 lies outside the paper").arg(one->name));
        const auto other = std::find_if(values.begin(), one, [&](const PrintedValue &before) {
            return area(before).intersects(area(*one));
        });
        if (other != one)
            faults_.add(one->place, QString("%1 lies on %2").arg(one->name, other->name));
    }
}

} // namespace data
