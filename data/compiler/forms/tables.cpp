// How a form shows boxes and lists.
#include "data/compiler/forms/layout.h"

#include <algorithm>

namespace data {

void FormLayout::band(const Line &line, const Texts &texts)
{
    const int width = at_.width - 2 * padding;
    const int lines = lineCount(texts, bandLetters, width);
    const int height = lines * lineStep(bandLetters) + lowerEdge;
    if (at_.y > top_)
        at_.y += gap / 2;
    turn(height + boxStep);
    drawing_.rectangle({at_.left, at_.y, at_.width, height}, dark);
    drawing_.write(line, texts, {at_.left + padding, at_.y + height - lowerEdge}, width,
                   bandLetters, 2);
    at_.y += height;
    captions_.clear();
    band_ = texts;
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
        if (const Item *item = record->items.find(name))
            row(line, {item->captions, {{1, values_.find(line, record->name + u'.' + name)}}});
        else
            fault(line, QString("%1 has no %2").arg(record->name, name));
}

// A window as it stands on the screen, or some of its panels.
void FormLayout::panels(const Line &line)
{
    const Screen *screen = sheets_.screens.find(line.cell(0));
    if (!screen)
        return fault(line, QString("there is no page %1").arg(line.cell(0)));
    const QStringList wanted = line.cell(1).split(u' ', Qt::SkipEmptyParts);
    const auto tables = panelTables(line, *screen, page_.forms(), sheets_, values_);
    const auto beside = [&](std::size_t table) {
        return wanted.isEmpty() && table < tables.size() && tables[table].beside;
    };
    for (std::size_t i = 0; i < tables.size(); ++i) {
        if (!wanted.isEmpty() && !wanted.contains(QString::number(i + 1)))
            continue;
        if (beside(i))
            right();
        else if (beside(i + 1))
            below((full() - gap) / 2);
        else if (beside(i - 1))
            below(full());
        if (!tables[i].title.isEmpty() || i == 0)
            band(line, tables[i].title.otherwise(screen->titles));
        else
            at_.y += gap / 2;
        for (const TableLine &one : tables[i].lines)
            if (one.heads.empty())
                row(line, one);
            else
                heads(line, one);
        bottom_ = qMax(bottom_, at_.y);
    }
}

void FormLayout::heads(const Line &line, const TableLine &heads)
{
    const int room = columnWidth - 2 * padding;
    int lines = 1;
    for (const auto &[column, texts] : heads.heads)
        lines = qMax(lines, lineCount(texts, headLetters, room));
    const int height = lines * lineStep(headLetters) + 60;
    turn(height + boxStep);
    drawing_.rectangle({at_.left, at_.y, at_.width, height}, light);
    for (const auto &[column, texts] : heads.heads) {
        const int end = at_.left + at_.width - (heads.columns - column) * columnWidth;
        drawing_.write(line, texts, {end - padding - room, at_.y + height - padding}, room,
                       headLetters, lines);
    }
    at_.y += height;
}

// Takes the sign off the end of a caption: it stands at the right, under those of other lines.
static QString takeSign(Texts &caption)
{
    for (const QString sign : {" (-)", " (+/-)"})
        if (caption.spanish.endsWith(sign) && caption.basque.endsWith(sign)) {
            caption.spanish.chop(sign.size());
            caption.basque.chop(sign.size());
            return sign.trimmed();
        }
    return {};
}

// The caption, then number and value of each column. Columns are as wide as an amount; a longer
// text takes what it needs, and a mark stands in a square.
void FormLayout::row(const Line &line, const TableLine &row)
{
    // Empty columns leave their room to the caption.
    const int empty = row.values.empty() ? 0 : row.values.begin()->first - 1;
    int captionWidth = at_.width - (row.columns - empty) * columnWidth;
    bool total = false;
    Texts caption = row.caption;
    QString sign = takeSign(caption);
    for (const auto &[column, value] : row.values) {
        captionWidth -= qMax(0, value.characters - amountCharacters) * characterWidth;
        total = total || value.sign == u'=';
        if (value.sign == u'-')
            sign = "(-)";
    }
    const Letters &letters = total ? totalLetters : captionLetters;
    const int indent = padding + row.level * levelStep;
    const int signWidth = sign.isEmpty() ? 0 : textWidth(sign, captionLetters) + padding;
    const int room = captionWidth - indent - signWidth - padding;
    const int lines = lineCount(caption, letters, room);
    const int height = boxStep + (lines - 1) * lineStep(letters);
    turn(height);
    const int textLine = height - lowerEdge;
    const int y = at_.y + textLine;
    drawing_.rectangle({at_.left, at_.y, at_.width, height}, total ? light : "none");
    drawing_.write(line, caption, {at_.left + indent, y}, room, letters, 6);
    if (signWidth)
        drawing_.write(line, {sign, sign}, {at_.left + captionWidth - signWidth, y}, signWidth,
                       captionLetters);
    for (const auto &[column, value] : row.values) {
        const int end = at_.left + at_.width - (row.columns - column) * columnWidth;
        const int width =
            value.characters == 1
                ? boxStep
                : qMax(value.characters, amountCharacters) * characterWidth + 2 * padding;
        const QRect frame(end - width, at_.y, width, height);
        const QRect number(frame.left() - numberWidth, at_.y, numberWidth, height);
        const QString text = QString::number(value.item->printed);
        drawing_.rectangle(number, light);
        drawing_.write(line, {text, text}, {number.left(), y}, numberWidth, numberLetters);
        drawing_.rectangle(frame, white);
        if (total)
            drawing_.rectangle({frame.left(), frame.top(), width, strong}, black, 0);
        drawing_.print(line, value, frame, textLine, use(value));
    }
    at_.y += height;
}

// What a reader looks for first: a mark behind its caption, and an amount.
void FormLayout::result(const Line &line)
{
    const int height = 320;
    const int textLine = 215;
    const int end = at_.left + at_.width;
    const QRect amount(end - amountWidth, at_.y, amountWidth, height);
    const QRect mark(amount.left() - height, at_.y, height, height);
    drawing_.rectangle({at_.left, at_.y, at_.width, height});
    for (const QString &name : line.cell(0).split(u' ', Qt::SkipEmptyParts)) {
        const FormValue value = values_.find(line, name);
        const bool first = value.characters == 1;
        if (first)
            drawing_.write(line, value.item->captions, {at_.left + padding, at_.y + textLine},
                           mark.left() - at_.left - padding, resultLetters);
        drawing_.rectangle(first ? mark : amount, white, strong);
        drawing_.print(line, value, first ? mark : amount, textLine, use(value));
    }
    at_.y += height;
}

// Marks side by side, each in front of its caption.
void FormLayout::marks(const Line &line)
{
    const QStringList names = line.cell(0).split(u' ', Qt::SkipEmptyParts);
    const int width = at_.width / static_cast<int>(names.size());
    const int height = boxStep + padding;
    const int textLine = height - lowerEdge - padding / 2;
    drawing_.rectangle({at_.left, at_.y, at_.width, height});
    int x = at_.left + padding / 2;
    for (const QString &name : names) {
        const FormValue mark = values_.find(line, name);
        const QRect square(x, at_.y + padding / 2, boxStep, boxStep);
        drawing_.rectangle(square, white, strong);
        drawing_.print(line, mark, square, boxStep - lowerEdge, use(mark));
        drawing_.write(line, shown(mark.item->captions), {x + boxStep + padding, at_.y + textLine},
                       width - boxStep - 2 * padding, captionLetters);
        x += width;
    }
    at_.y += height;
}

// Values side by side, each with its caption above it unless the cells above have the same. The
// widest takes the room that is left.
void FormLayout::cells(const Line &line)
{
    struct Cell {
        FormValue value;
        Texts caption;
        int width = 0;
    };
    std::vector<Cell> cells;
    QStringList captions;
    int rest = at_.width;
    for (const QString &cell : line.cells) {
        const QStringList words = cell.simplified().split(u' ');
        Cell one{values_.find(line, words[0]), {}};
        one.caption = caption(one.value);
        if (words.size() > 1)
            one.value.characters = words[1].toInt();
        if (one.value.characters > 1 && one.value.alignment == 'C')
            one.value.alignment = 'I';
        one.width =
            qMax(one.value.characters * characterWidth, textWidth(one.caption, smallLetters)) +
            2 * padding;
        rest -= one.width;
        captions += one.caption.spanish;
        cells.push_back(one);
    }
    if (rest < 0)
        return fault(line, QString("the cells are %1 twips too wide").arg(-rest));
    std::ranges::max_element(cells, {}, &Cell::width)->width += rest;
    const int height = captions == captions_ ? boxStep : cellHeight;
    int x = at_.left;
    for (const Cell &one : cells) {
        const QRect frame(x, at_.y, one.width, height);
        drawing_.rectangle(frame);
        if (height == cellHeight)
            drawing_.write(line, one.caption, {x + padding, at_.y + captionLine}, one.width,
                           smallLetters);
        drawing_.print(line, one.value, frame, height - lowerEdge, use(one.value));
        x += one.width;
    }
    captions_ = captions;
    at_.y += height;
}

// That of its column in a window, or else its own.
Texts FormLayout::caption(const FormValue &value) const
{
    return shown(values_.heading(value.name).otherwise(value.item->captions));
}

// A list of the print module, with the columns that the line names. Without a number of rows it
// takes the rest of the page.
void FormLayout::rows(const Line &line)
{
    const QString name = line.cell(0);
    const QStringList columns = line.cell(2).simplified().split(u' ', Qt::SkipEmptyParts);
    const PrintObject *object = sheets_.objects.find(name);
    const bool list = page_.ofReturn ? object && object->kind == PrintObject::Rows
                                     : sheets_.records.contains(name);
    if (!list || columns.size() % 2)
        return fault(line, QString("%1 is no list with columns and their widths").arg(name));

    int lines = 1;
    for (qsizetype i = 0; i < columns.size(); i += 2)
        lines = qMax(lines,
                     lineCount(caption(values_.find(line, name + u'.' + columns[i])), smallLetters,
                               at_.width * columns[i + 1].toInt() / 100 - 2 * padding));
    const int top = at_.y + lines * lineStep(smallLetters) + 60;
    const int room = (end() - top) / rowStep;
    const int count = line.cell(1).isEmpty() ? room : line.cell(1).toInt();
    if (count < 1)
        return fault(line, QString("there is no room for a row of %1").arg(name));
    columns_.clear();
    int percent = 0;
    int x = at_.left;
    for (qsizetype i = 0; i < columns.size(); i += 2) {
        percent += columns[i + 1].toInt();
        const int width = at_.left + at_.width * percent / 100 - x;
        FormValue one = values_.find(line, name + u'.' + columns[i]);
        if (i == 0)
            addList(line, one, count);
        if (one.alignment == 'I')
            one.characters = qMax(one.characters, width / characterWidth);
        drawing_.rectangle({x, at_.y, width, top - at_.y}, light);
        drawing_.write(line, caption(one), {x + padding, top - padding}, width - 2 * padding,
                       one.alignment == 'D' ? headLetters : smallLetters, lines);
        for (int row = 0; row < count; ++row)
            drawing_.rectangle({x, top + row * rowStep, width, rowStep});
        columns_.emplace_back(x, top, width, rowStep);
        drawing_.print(line, one, columns_.back(), 148, page_.ofReturn ? use(one) : 'L',
                       count * rowStep);
        x += width;
    }
    if (percent > 100)
        fault(line, QString("the columns of %1 take %2 per cent").arg(name).arg(percent));
    at_.y = top + count * rowStep;
}

// Below the last columns of the list above.
void FormLayout::totals(const Line &line)
{
    const QStringList names = line.cell(0).split(u' ', Qt::SkipEmptyParts);
    const qsizetype first = static_cast<qsizetype>(columns_.size()) - names.size();
    if (first < 1)
        return fault(line, "there is no list above with more columns");
    const int textLine = boxStep - lowerEdge;
    drawing_.rectangle({at_.left, at_.y, at_.width, boxStep}, light);
    drawing_.write(line, texts(line, 1), {at_.left + padding, at_.y + textLine},
                   columns_[static_cast<std::size_t>(first)].left() - at_.left, totalLetters);
    for (qsizetype i = 0; i < names.size(); ++i) {
        const FormValue value = values_.find(line, names[i]);
        QRect frame = columns_[static_cast<std::size_t>(first + i)];
        frame.moveTop(at_.y);
        frame.setHeight(boxStep);
        drawing_.rectangle(frame, white);
        drawing_.rectangle({frame.left(), frame.top(), frame.width(), strong}, black, 0);
        drawing_.print(line, value, frame, textLine, use(value));
    }
    at_.y += boxStep;
}

// What the codes of a deduction mean.
void FormLayout::concepts(const Line &line)
{
    const auto kind = std::ranges::find(sheets_.deductions, line.cell(0), &Deduction::kind);
    if (kind == sheets_.deductions.end())
        return fault(line, QString("there is no deduction %1").arg(line.cell(0)));
    QStringList spanish;
    QStringList basque;
    for (const Deduction::Concept &one : kind->concepts) {
        spanish += one.code + u' ' + one.texts.spanish;
        basque += one.code + u' ' + one.texts.basque;
    }
    paragraph(line, {spanish.join(" · "), basque.join(" · ")}, captionLetters);
}

// The two years, above the columns of their accounts.
void FormLayout::years(const Line &line)
{
    const QStringList names = line.cell(0).split(u' ', Qt::SkipEmptyParts);
    if (names.size() != 2)
        return fault(line, "years are two values");
    drawing_.rectangle({at_.left, at_.y, at_.width, boxStep}, light);
    const Texts captions = values_.find(line, names[0]).item->captions;
    const int y = at_.y + boxStep - lowerEdge;
    const int right = accountFrame(1, 0).left() + amountWidth;
    drawing_.write(line, {captions.spanish, captions.spanish},
                   {at_.left + accountNumberWidth + padding, y}, amountWidth, captionLetters);
    drawing_.write(line, {captions.basque, captions.basque}, {right + padding, y}, amountWidth,
                   captionLetters);
    for (int year = 0; year < 2; ++year) {
        FormValue value = values_.find(line, names[year]);
        value.alignment = 'D';
        drawing_.print(line, value, accountFrame(year, boxStep), boxStep - lowerEdge, 'N');
    }
    at_.y += boxStep;
}

// Of this year and of the last one, in the middle between the captions in both languages.
QRect FormLayout::accountFrame(int year, int height) const
{
    const int first = at_.left + (at_.width + accountNumberWidth) / 2 - amountWidth;
    return {first + year * amountWidth, at_.y, amountWidth, height};
}

void FormLayout::account(const Line &line)
{
    const Account *account = accounts_.find(line);
    if (!account)
        return;
    const int level = levels_.front();
    levels_.erase(levels_.begin());
    const bool total = account->number % 100000 == 0 || (!levels_.empty() && levels_[0] > level);
    const Letters &letters = total ? totalLetters : captionLetters;
    const int indent = padding + level * levelStep;
    const int left = at_.left + accountNumberWidth;
    const int room = accountFrame(0, 0).left() - left - indent - padding;
    const int lines = lineCount(account->captions, letters, room);
    const int height = boxStep + (lines - 1) * lineStep(letters);
    const int y = at_.y + height - lowerEdge;
    const QString number = QString::number(account->number);
    drawing_.rectangle({at_.left, at_.y, at_.width, height}, total ? light : "none");
    drawing_.write(line, {number, number}, {at_.left, y}, accountNumberWidth, numberLetters);
    drawing_.write(line, {account->captions.spanish, account->captions.spanish}, {left + indent, y},
                   room, letters, lines);
    const int right = accountFrame(1, 0).left() + amountWidth;
    drawing_.write(line, {account->captions.basque, account->captions.basque}, {right + indent, y},
                   room, letters, lines);
    Item item;
    item.captions = account->captions;
    for (int year = 0; year < 2; ++year) {
        const QRect frame = accountFrame(year, height);
        drawing_.rectangle(frame, white);
        if (total)
            drawing_.rectangle({frame.left(), frame.top(), frame.width(), strong}, black, 0);
        const FormValue value{&item,
                              "CUENTA." + number,
                              account->counters[year],
                              account->amount ? 'I' : 'T',
                              'D',
                              amountCharacters,
                              'S'};
        drawing_.print(line, value, frame, height - lowerEdge, 'S');
    }
    at_.y += height;
}

} // namespace data
