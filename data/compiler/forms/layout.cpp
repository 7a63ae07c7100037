#include "data/compiler/forms/layout.h"

#include <algorithm>

namespace data {

FormLayout::FormLayout(const Sheets &sheets, FormValues &values, const Accounts &accounts,
                       FormPage &page, Faults &faults)
    : sheets_(sheets), values_(values), accounts_(accounts), page_(page), faults_(faults),
      drawing_(page, faults), at_{leftMargin, full(), topMargin},
      levels_(accounts.levels(page.accounts))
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
        {"prints", &FormLayout::prints},     {"stack", &FormLayout::stack},
        {"emblem", &FormLayout::emblem},     {"number", &FormLayout::number},
        {"authority", &FormLayout::text},    {"title", &FormLayout::text},
        {"subtitle", &FormLayout::text},     {"remark", &FormLayout::text},
        {"foot", &FormLayout::foot},         {"heading", &FormLayout::heading},
        {"boxes", &FormLayout::boxes},       {"panels", &FormLayout::panels},
        {"result", &FormLayout::result},     {"cells", &FormLayout::cells},
        {"rows", &FormLayout::rows},         {"totals", &FormLayout::totals},
        {"concepts", &FormLayout::concepts}, {"picture", &FormLayout::picture},
        {"years", &FormLayout::years},       {"account", &FormLayout::account},
        {"marks", &FormLayout::marks},       {"entities", &FormLayout::entities},
        {"space", &FormLayout::space}};
    (this->*kinds.at(line.kind))(line);
    if (line.kind != u"heading")
        band_ = {};
    bottom_ = qMax(bottom_, at_.y);
    if (at_.y > end())
        fault(line, QString("%1 lies below the end of page %2").arg(line.kind).arg(page_.code));
}

char FormLayout::use(const FormValue &value) const
{
    const bool noReason = common_ || page_.noReason.contains(value.name, Qt::CaseInsensitive);
    return !noReason ? value.use : value.use == 'P' ? 'B' : 'N';
}

QString FormLayout::filled(QString text, const QString &title) const
{
    return text.replace("%form", QString::number(page_.form()))
        .replace("%page", page_.name)
        .replace("%title", title);
}

Texts FormLayout::texts(const Line &line, int cell) const
{
    return shown({filled(line.cell(cell), page_.titles.spanish),
                  filled(line.cell(cell + 1), page_.titles.basque)});
}

Texts FormLayout::shown(const Texts &texts) const
{
    if (!page_.bilingual || texts.spanish == texts.basque)
        return texts;
    const QString both = texts.basque + " · " + texts.spanish;
    return {both, both};
}

void FormLayout::below(int width)
{
    stack_ = width;
    if (bottom_ > top_) // an empty stack takes no room
        top_ = bottom_ + gap;
    at_ = {leftMargin, width, top_};
}

void FormLayout::right()
{
    at_ = {leftMargin + stack_ + gap, full() - stack_ - gap, top_};
}

void FormLayout::turn(int height)
{
    bottom_ = qMax(bottom_, at_.y);
    if (at_.y + height > end() && at_.left == leftMargin && at_.width < full())
        right();
}

void FormLayout::prints(const Line &line)
{
    const auto given = [&](int cell, QString &field) {
        if (!line.cell(cell).isEmpty())
            field = line.cell(cell);
    };
    given(0, page_.filing);
    given(1, page_.annex);
    given(2, page_.condition);
    page_.noReason = line.cell(3).split(u' ', Qt::SkipEmptyParts);
}

void FormLayout::addList(const Line &line, const FormValue &first, int rows)
{
    page_.lists.push_back({line, band_, first.name.section(u'.', 0, 0), first.counter, rows, 0});
}

void FormLayout::stack(const Line &line)
{
    const QStringList where = line.cell(0).simplified().split(u' ');
    captions_.clear();
    if (where[0] == u"right")
        right();
    else if (where[0] == u"left")
        below((full() - gap) * where.value(1, "50").toInt() / 100);
    else if (where[0] == u"full")
        below(full());
    else
        fault(line, QString("\"%1\" is not left, right or full").arg(where[0]));
}

// Letters in a double frame. The other texts of the head stand beside it.
void FormLayout::emblem(const Line &line)
{
    const QRect frame(at_.left, at_.y, headHeight, headHeight);
    drawing_.rectangle(frame, "none", strong);
    drawing_.rectangle(frame.adjusted(padding, padding, -padding, -padding));
    drawing_.write(line, {line.cell(0), line.cell(0)}, {frame.left(), frame.top() + 620},
                   headHeight, {480, Weight::Bold, 'C'});
    bottom_ = at_.y + headHeight;
    at_.left += headHeight + gap;
    at_.width -= headHeight + gap;
}

// Large and framed, each at the left of the one before.
void FormLayout::number(const Line &line)
{
    const int width = 1500;
    at_.width -= width;
    const QRect frame(at_.left + at_.width, at_.y, width, headHeight);
    drawing_.rectangle(frame, "none", strong);
    drawing_.write(line, texts(line, 1), {frame.left() + padding, frame.top() + 160}, width,
                   smallLetters);
    const QString number = filled(line.cell(0), {});
    drawing_.write(line, {number, number}, {frame.left(), frame.top() + 730}, width,
                   {600, Weight::Bold, 'C'});
}

void FormLayout::text(const Line &line)
{
    static const std::map<QString, Letters> kinds = {{"authority", {170, Weight::Bold}},
                                                     {"title", {300, Weight::Bold}},
                                                     {"subtitle", {200}},
                                                     {"remark", captionLetters}};
    paragraph(line, texts(line, 0), kinds.at(line.kind));
}

void FormLayout::paragraph(const Line &line, const Texts &texts, const Letters &letters)
{
    const int width = at_.width - 2 * padding;
    const int lines = lineCount(texts, letters, width);
    at_.y += lines * lineStep(letters) + padding;
    drawing_.write(line, texts, {at_.left + padding, at_.y - padding}, width, letters, lines);
}

// The last line of a page: values behind their captions, the last one at the right end, and between
// them a text.
void FormLayout::foot(const Line &line)
{
    const QRect frame(leftMargin, page_.height - footMargin - boxStep, full(), boxStep);
    const int textLine = boxStep - lowerEdge;
    const int y = frame.top() + textLine;
    drawing_.rectangle(frame);
    int x = frame.left();
    const QStringList names = line.cell(2).split(u' ', Qt::SkipEmptyParts);
    for (const QString &name : names) {
        const FormValue one = values_.find(line, name);
        const Texts text = shown(one.item->captions);
        const int caption = textWidth(text, smallLetters) + 2 * padding;
        const int value = one.characters * characterWidth + 2 * padding;
        if (name == names.last()) {
            const int last = frame.left() + frame.width() - caption - value;
            drawing_.write(line, texts(line, 0), {x, y}, last - x, numberLetters);
            x = last;
        }
        drawing_.write(line, text, {x + padding, y}, caption, smallLetters);
        drawing_.print(line, one, {x + caption, frame.top(), value, boxStep}, textLine, use(one));
        x += caption + value + gap;
    }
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
        drawing_.rectangle(frame);
        drawing_.print(line, one, frame, padding + baseline, use(one), height - padding);
        ++done;
    }
    at_.y += (done + inARow - 1) / inARow * height;
}

// Blocks of an entity with its administrators beside it, in the order in which the print module
// fills them.
void FormLayout::entities(const Line &line)
{
    const int names = nameStep * 6;
    const int height = (names + 200) / 3;
    const int half = at_.width / 2;
    addList(line, values_.find(line, "TFI.NOMBRE"), line.cell(0).toInt());
    for (int block = 0; block < line.cell(0).toInt(); ++block) {
        const auto part = [&](const char *name, QRect frame, int room = rowStep) {
            const FormValue one = values_.find(line, QString("TFI.") + name);
            drawing_.rectangle(frame);
            drawing_.write(line, one.item->captions,
                           {frame.left() + padding, frame.top() + captionLine}, frame.width(),
                           smallLetters);
            drawing_.print(line, one, frame, captionLine + 200, 'T', room);
        };
        const int y = at_.y;
        part("NOMBRE", {at_.left, y, half, height});
        part("DOMICILIO", {at_.left, y + height, half, height});
        part("CLAVE_PAIS", {at_.left, y + 2 * height, half / 2, height});
        part("IMP_RENTA", {at_.left + half / 2, y + 2 * height, half - half / 2, height});
        part("ADMINISTRADORES", {at_.left + half, y, at_.width - half, 3 * height}, names);
        at_.y += 3 * height + gap / 2;
    }
}

// A frame for what is stamped or written by hand: so many millimetres high and down to the end of
// what stands beside it, or without a height to the end of the page.
void FormLayout::space(const Line &line)
{
    const int least = line.cell(0).toInt() * 567 / 10;
    const int height = qMax(least, (least ? bottom_ : end()) - at_.y);
    const int width = at_.width - 2 * padding;
    const int lines = lineCount(texts(line, 1), captionLetters, width);
    drawing_.rectangle({at_.left, at_.y, at_.width, height}, "none", strong);
    drawing_.write(line, texts(line, 1),
                   {at_.left + padding, at_.y + 20 + lines * lineStep(captionLetters)}, width,
                   captionLetters, lines);
    at_.y += height;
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
