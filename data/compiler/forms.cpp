/*
 * Lays the lines of the form sheets out as pages of frames, Spanish and Basque texts, and places
 * for values. Layout::run() first collects the counters and the common head, then opens a page for
 * each sheet line and places the head and the sheet's own lines on it. The placing methods share a
 * cursor, at_, and move it down by the height they used, so the order of the lines is the order on
 * paper. Mistakes become faults and the layout goes on, so callers have to look at the faults
 * before they use the pages. boxesWithoutPage() compares finished pages with the boxes of the
 * sheets.
 */
#include "data/compiler/forms.h"

#include "data/compiler/boxes.h"
#include "data/compiler/letters.h"

#include <QRect>

#include <algorithm>
#include <set>

namespace data {
namespace {

// The font of the values, and how far below the place of a field they stand.
constexpr int character = 96;
constexpr int baseline = 123;

// Lengths are in twips, 1440 to the inch, so a character of 96 gives 15 characters to the inch.
constexpr int margin = 560;
constexpr int gap = 150;    // between stacks
constexpr int padding = 50; // between a text and its frame
constexpr int letters = 130;
constexpr int smallLetters = 112;
constexpr int lineStep = 145;
// The height of a box whose caption takes one line. Each further line adds lineStep.
constexpr int boxStep = 240;
constexpr int rowStep = 200; // that of the print engine
constexpr int nameStep = 180;
constexpr int cellHeight = 400;
constexpr int numberWidth = 330;
constexpr int namesOfEntity = 6;
constexpr int amount = 18; // characters
// print() gives an amount at most 18 characters and reports a fault below 16. With the padding, a
// frame for an amount must be at least 16 * 96 + 100 = 1636 wide.
constexpr int leastAmount = 16;

// How the values of a storage kind are printed.
struct Kind {
    char type;
    char alignment;
    int characters; // 0: the type says how many
};

// In the alignment, print() takes 'D' as right, 'C' as centred and anything else as left. A kind
// that is not named here becomes text on the left, and its 0 characters make value() look for the
// length in the item and then in its type.
Kind printedKind(const QString &kind)
{
    if (kind == u"IM")
        return {'I', 'D', amount};
    if (kind == u"ND" || kind == u"NB")
        return {'%', 'D', 9};
    if (kind == u"NE")
        return {'N', 'D', 11};
    if (kind == u"BO")
        return {'T', 'C', 1};
    return {'T', 'I', kind == u"FE" ? 10 : 0};
}

QString escaped(const QString &text)
{
    QString result;
    // The markup characters are escaped before the loop adds references of its own. The other way
    // round, the & of "&#241;" for ñ would be escaped as well. What comes out is plain ASCII.
    for (const QChar letter : text.toHtmlEscaped())
        result +=
            letter.unicode() < 128 ? QString(letter) : QString("&#%1;").arg(int(letter.unicode()));
    return result;
}

// Serves for one run(), which moves the pages out at its end. The last page is the one being
// filled, so sheet() has to come before anything that calls page().
class Layout {
public:
    Layout(const Sheets &sheets, Faults &faults) : sheets_(sheets), faults_(faults) {}

    std::vector<FormPage> run()
    {
        std::vector<Line> head;
        bool common = false;
        // A pass of its own, so that a counter or a common line may stand below the sheets that
        // need it. Lines after "common" belong to the head until the next "sheet".
        for (const Line &line : sheets_.forms) {
            if (line.kind == u"counter")
                counter(line);
            else if (line.kind == u"common" || line.kind == u"sheet")
                common = line.kind == u"common";
            else if (common)
                head.push_back(line);
        }
        for (const Line &line : sheets_.forms) {
            if (line.kind == u"common")
                common = true;
            if (line.kind == u"sheet") {
                common = false;
                sheet(line);
                // The head is placed anew on each page, before the page's own lines, which then go
                // on below it. While inHead_ is set, values get the use 'N' and place() doesn't
                // report a head that runs off the page.
                inHead_ = true;
                std::ranges::for_each(head, [&](const Line &one) { place(one); });
                inHead_ = false;
            } else if (!common && line.kind != u"counter") {
                // Without a page there is nothing to draw on: page() would take the last of an
                // empty list.
                if (pages_.empty())
                    fault(line, QString("%1 belongs to no sheet").arg(line.kind));
                else
                    place(line);
            }
        }
        for (const FormPage &page : pages_)
            checkPlaces(page);
        return std::move(pages_);
    }

private:
    // An item that is printed, with the number under which its value arrives.
    struct Value {
        // Not null once value() has returned. It points into the sheets, into own_ or to an empty
        // item, so none of these may lose the item while the Value is in use.
        const Item *item = nullptr;
        QString name;
        // 0 if value() found none. It has reported that already, so print() doesn't complain again
        // about missing room.
        int counter = 0;
        Kind kind = {};
        // The width that is wanted. cells(), rows() and picture() may change it, and print() cuts
        // it to the room in the frame.
        int characters = 0;
    };
    // The free part of the current stack: its left edge, its width and the y where the next line
    // begins.
    struct Area {
        int left = margin;
        int width = 0;
        int y = margin;
    };

    void fault(const Line &line, const QString &text) { faults_.add(line.place, text); }
    FormPage &page() { return pages_.back(); }

    // --- values

    void counter(const Line &line)
    {
        const QString name = line.cell(1);
        const int number = line.cell(0).toInt();
        // toInt() answers 0 for a text that is no number, so this test catches such a text as well
        // as 0 and negative numbers.
        if (number < 1)
            fault(line, QString("\"%1\" is no counter").arg(line.cell(0)));
        else if (!numbers_.insert(number).second)
            fault(line, QString("counter %1 is given twice").arg(number));
        if (!counters_.emplace(name, number).second)
            fault(line, QString("%1 has a counter already").arg(name));
        // The part before the first dot names the record and the rest the item: TFI.NOMBRE is
        // NOMBRE in TFI. A value that a sheet describes needs nothing but its number here.
        if (sheets_.item(name.section(u'.', 0, 0), name.section(u'.', 1)))
            return;
        // Splitting an empty cell still gives one empty text, so type[0] exists. A missing length
        // becomes 0, and value() then asks the type for it.
        const QStringList type = line.cell(2).simplified().split(u' ');
        Item item;
        item.name = name;
        item.type = type[0];
        item.length = type.value(1).toInt();
        item.captions = {line.cell(3), line.cell(4)};
        if (!sheets_.type(item) || item.captions.isEmpty())
            fault(line, QString("%1 is in no sheet: it needs a type and captions").arg(name));
        // Kept even after a fault, so that the lines that print this value don't report it as
        // unknown too.
        own_[name] = item;
    }

    Value value(const Line &line, const QString &name)
    {
        Value result;
        result.name = name;
        // Sheets come before own_, which holds the values that only a counter line describes.
        result.item = sheets_.item(name.section(u'.', 0, 0), name.section(u'.', 1));
        if (const auto own = own_.find(name); !result.item && own != own_.end())
            result.item = &own->second;
        if (!result.item) {
            // Callers read the captions and the number of the item without a test, so an unknown
            // name gets an empty item instead of none.
            static const Item nothing;
            result.item = &nothing;
            fault(line, QString("there is no value %1").arg(name));
            return result;
        }
        const auto counter = counters_.find(name);
        // A counter line takes precedence over the item's own box number.
        result.counter = counter == counters_.end() ? result.item->number : counter->second;
        if (!result.counter)
            fault(line, QString("%1 has neither a box nor a counter").arg(name));
        result.kind = printedKind(sheets_.kind(*result.item));
        const Type *type = sheets_.type(*result.item);
        // The first length that isn't 0 counts: that of the kind, of the item, then of the type.
        // An item of kind FE with a length of 30 still gets 10.
        result.characters = result.kind.characters ? result.kind.characters
                            : result.item->length  ? result.item->length
                            : type                 ? type->setting("LONGITUD").toInt()
                                                   : 0;
        return result;
    }

    // The value and its frame. Its text stands on a line that far below the top of the frame.
    void print(const Line &line, const Value &value, QRect frame, int textLine, char use,
               int height = rowStep)
    {
        rectangle(frame);
        // A frame of 1828 has room for (1828 - 100) / 96 = 18 characters. An amount takes what
        // room there is up to 18, whatever its item says; other values are cut to the room.
        const int room = (frame.width() - 2 * padding) / character;
        const int characters =
            value.kind.type == 'I' ? qMin(room, amount) : qMin(room, value.characters);
        if (value.kind.type == 'I' && characters < leastAmount)
            fault(line, QString("%1 has room for %2 characters: an amount takes %3")
                            .arg(value.name)
                            .arg(characters)
                            .arg(leastAmount));
        if (characters < 1 && value.counter)
            fault(line, QString("there is no room for %1").arg(value.name));
        PrintedValue printed;
        printed.place = line.place;
        printed.name = value.name;
        printed.description = value.item->captions.spanish;
        printed.counter = value.counter;
        // What the characters leave free between the paddings. Nine characters in a frame of 1828
        // leave 1728 - 864 = 864: on the right they start 914 from its left edge, centred 482.
        const int rest = frame.width() - 2 * padding - characters * character;
        printed.x = frame.left() + padding +
                    (value.kind.alignment == 'D'   ? rest
                     : value.kind.alignment == 'C' ? rest / 2
                                                   : 0);
        // The place of a field is the top of its characters' area, not the line they stand on. In
        // a box of one line, textLine is 165, so the field begins 42 below the frame's top.
        printed.y = frame.top() + textLine - baseline;
        printed.characters = characters;
        printed.type = value.kind.type;
        printed.alignment = value.kind.alignment;
        printed.use = use;
        printed.height = height;
        page().values.push_back(printed);
    }
    // Tells values with a box number of their own from those that have just a counter line. Lists
    // and entities don't ask here: they pass 'L' and 'T'.
    char use(const Value &value) const { return inHead_ ? 'N' : value.item->number ? 'P' : 'S'; }

    // --- drawing

    void rectangle(QRect at, const char *fill = "none")
    {
        // Frames are kept once for both languages, so heights and widths have to suit the longer
        // of the two texts.
        page().frames += QString("<rect x=\"%1\" y=\"%2\" width=\"%3\" height=\"%4\" fill=\"%5\"/>")
                             .arg(at.left())
                             .arg(at.top())
                             .arg(at.width())
                             .arg(at.height())
                             .arg(QLatin1String(fill));
    }
    // The text in each language, broken into lines of that width. Its last line stands where told.
    void write(const Line &line, const Texts &texts, int x, int lastLine, int width, int size,
               int most, Weight weight = Weight::Normal)
    {
        const std::pair<const QString &, QStringList &> drawings[] = {
            {texts.spanish, page().spanish}, {texts.basque, page().basque}};
        for (const auto &[text, drawing] : drawings) {
            const QStringList lines = brokenText(text, size, width, weight);
            // Breaking can leave a line that is still too wide, so the width is tested as well as
            // the number of lines. The text is drawn even if it doesn't fit.
            const bool fits = std::ranges::all_of(
                lines, [&](const QString &one) { return textWidth(one, size, weight) <= width; });
            if (!fits || lines.size() > most)
                fault(line, QString("\"%1\" does not fit").arg(text));
            // Counts back from the last line. Three lines of size 130 begin 2 * 145 = 290 above
            // it. If one language needs fewer lines, its text ends at the same height as the
            // other.
            int y = lastLine - static_cast<int>(lines.size() - 1) * lineStep * size / letters;
            for (const QString &one : lines) {
                drawing += QString("<text x=\"%1\" y=\"%2\" font-size=\"%3\"%4>%5</text>")
                               .arg(x)
                               .arg(y)
                               .arg(size)
                               .arg(weight == Weight::Bold ? " font-weight=\"bold\"" : "")
                               .arg(escaped(one));
                y += lineStep * size / letters;
            }
        }
    }
    // The larger count of the two languages, since both are drawn over the same frames.
    static int lineCount(const Texts &texts, int size, int width, Weight weight = Weight::Normal)
    {
        return static_cast<int>(qMax(brokenText(texts.spanish, size, width, weight).size(),
                                     brokenText(texts.basque, size, width, weight).size()));
    }

    // --- lines of a sheet

    void sheet(const Line &line)
    {
        FormPage made;
        made.place = line.place;
        made.code = line.cell(0).toInt();
        made.titles = {line.cell(1), line.cell(2)};
        if (made.form() != 200 && made.form() != 201)
            fault(line, QString("\"%1\" is no page of form 200 or 201").arg(line.cell(0)));
        // The sides are swapped before the page is stored, because the first area is taken from
        // its width.
        if (line.cell(3) == u"lying")
            std::swap(made.width, made.height);
        else if (!line.cell(3).isEmpty())
            fault(line, QString("\"%1\" is not \"lying\"").arg(line.cell(3)));
        const auto same = std::ranges::find(pages_, made.code, &FormPage::code);
        if (same != pages_.end())
            fault(line, QString("page %1 is also in %2").arg(made.code).arg(same->place.text()));
        // A page with faults is added too, so that its lines have a place to go and can report
        // their own faults.
        pages_.push_back(made);
        at_ = {margin, page().width - 2 * margin, margin};
        bottom_ = top_ = margin;
    }

    // run() handles "counter", "common" and "sheet" itself. Any other kind needs an entry in this
    // table, as at() throws for a kind it doesn't find.
    void place(const Line &line)
    {
        static const std::map<QString, void (Layout::*)(const Line &)> kinds = {
            {"stack", &Layout::stack},      {"title", &Layout::heading},
            {"heading", &Layout::heading},  {"remark", &Layout::heading},
            {"boxes", &Layout::boxes},      {"cells", &Layout::cells},
            {"rows", &Layout::rows},        {"picture", &Layout::picture},
            {"entities", &Layout::entities}};
        (this->*kinds.at(line.kind))(line);
        // Remembers the lowest point of the stacks side by side, so that the next stack can begin
        // below the longer one.
        bottom_ = qMax(bottom_, at_.y);
        if (at_.y > page().height - margin && !inHead_)
            fault(line,
                  QString("%1 lies below the end of page %2").arg(line.kind).arg(page().code));
    }

    // Two halves and the gap fill the space between the margins. On a page 11000 wide each half is
    // (11000 - 1120 - 150) / 2 = 4865.
    int half() const { return (pages_.back().width - 2 * margin - gap) / 2; }

    void right() { at_ = {margin + half() + gap, half(), top_}; }

    // What no longer fits below the left stack goes on at the right.
    void turn(int height)
    {
        // The cursor may jump back up to top_, so the depth of the left stack has to be noted
        // first.
        bottom_ = qMax(bottom_, at_.y);
        // A full stack begins at the same margin as a left one, and only the width tells them
        // apart. Full and right stacks don't turn: what is too long there becomes a fault in
        // place().
        if (at_.y + height > page().height - margin && at_.left == margin && at_.width == half())
            right();
    }

    void stack(const Line &line)
    {
        // Returns before top_ changes, so the right stack begins level with the left one.
        if (line.cell(0) == u"right")
            return right();
        if (line.cell(0) != u"left" && line.cell(0) != u"full")
            fault(line, QString("\"%1\" is not left, right or full").arg(line.cell(0)));
        // Left and full stacks begin below all that has been placed so far. An unknown word is
        // reported and then laid out like "full".
        top_ = bottom_ + gap;
        at_ = {margin, line.cell(0) == u"left" ? half() : page().width - 2 * margin, top_};
    }

    void heading(const Line &line)
    {
        const auto filled = [&](QString text, const QString &title) {
            // The title goes in last, so a % word inside the title itself stays as it is. For the
            // code 20103, %page becomes 3.
            return text.replace("%form", QString::number(page().form()))
                .replace("%page", QString::number(page().code % 100))
                .replace("%title", title);
        };
        const Texts texts{filled(line.cell(0), page().titles.spanish),
                          filled(line.cell(1), page().titles.basque)};
        const int width = at_.width - 2 * padding;
        if (line.kind == u"remark") {
            const int lines = lineCount(texts, letters, width);
            // The cursor moves first because write() wants the height of the last line. A remark
            // of two lines takes 340, and its last line stands 290 below the old cursor.
            at_.y += lines * lineStep + padding;
            write(line, texts, at_.left + padding, at_.y - padding, width, letters, lines);
            return;
        }
        if (line.kind == u"heading")
            return band(line, texts);
        // A title takes a fixed 360 and has to fit on one line, which stands 280 below its top.
        at_.y += 360;
        write(line, texts, at_.left + padding, at_.y - 80, width, 230, 1, Weight::Bold);
    }
    void band(const Line &line, const Texts &texts)
    {
        const int width = at_.width - 2 * padding;
        const int height = 95 + lineCount(texts, 150, width, Weight::Bold) * 165;
        // Asks for the height of a box as well, so that a band doesn't stay alone at the foot of
        // the left stack. With one line the band itself takes 260, with two 425.
        turn(height + boxStep);
        rectangle({at_.left, at_.y, at_.width, height}, "#d8d8d8");
        write(line, texts, at_.left + padding, at_.y + height - 80, width, 150, 2, Weight::Bold);
        at_.y += height;
    }

    void boxes(const Line &line)
    {
        const Record *record = sheets_.record(line.cell(0));
        if (!record)
            return fault(line, QString("there is no sheet %1").arg(line.cell(0)));
        QStringList wanted = line.cell(1).split(u' ', Qt::SkipEmptyParts);
        // Without names, the record's description becomes a band above its items that have both a
        // number and a printed number. Names in the sheet choose the items and their order, and
        // then there is no band.
        if (wanted.isEmpty()) {
            band(line, record->description);
            for (const Item &item : record->items)
                if (item.number && item.printed)
                    wanted += item.name;
        }
        for (const QString &name : wanted)
            if (record->items.contains(name))
                box(line, value(line, record->name + u'.' + name));
            else
                fault(line, QString("%1 has no %2").arg(record->name, name));
    }

    // Caption, printed number and value side by side.
    void box(const Line &line, const Value &value)
    {
        // Even a short value gets the width of an amount, 1828, so that boxes of a stack line up.
        // The caption takes what the value and the number leave.
        const int valueWidth = qMax(value.characters, amount) * character + 2 * padding;
        const int captionWidth = at_.width - valueWidth - numberWidth;
        const int room = captionWidth - 2 * padding;
        const int lines = lineCount(value.item->captions, letters, room);
        const int height = boxStep + (lines - 1) * lineStep;
        const int textLine = height - 75;
        // May move the cursor to the right stack, so no position is taken from at_ before it. The
        // widths above stay valid, because both stacks are equally wide.
        turn(height);
        const int left = at_.left + at_.width - valueWidth;
        rectangle({at_.left, at_.y, captionWidth, height});
        write(line, value.item->captions, at_.left + padding, at_.y + textLine, room, letters, 4);
        rectangle({left - numberWidth, at_.y, numberWidth, height}, "#ececec");
        number(line, *value.item, left - numberWidth + padding, at_.y + textLine);
        print(line, value, {left, at_.y, valueWidth, height}, textLine, use(value));
        at_.y += height;
    }
    void number(const Line &line, const Item &item, int x, int y)
    {
        // An item without a printed number leaves the grey field empty.
        if (item.printed)
            write(line, {QString::number(item.printed), QString::number(item.printed)}, x, y,
                  numberWidth, letters, 1);
    }

    // Values side by side, each with its caption above it. Who has room left gets a share of it.
    void cells(const Line &line)
    {
        std::vector<std::pair<Value, int>> parts;
        int sum = 0;
        for (const QString &cell : line.cells) {
            const QStringList words = cell.simplified().split(u' ');
            Value one = value(line, words[0]);
            // A second word in the cell replaces the length of the value: "TFI.NOMBRE 20" asks for
            // 20 characters.
            if (words.size() > 1)
                one.characters = words[1].toInt();
            const Texts &captions = one.item->captions;
            // The longer caption of the two languages counts, with the printed number beside it if
            // there is one. The cell is as wide as this or its value, whichever needs more.
            const int captionWidth = qMax(textWidth(captions.spanish, smallLetters),
                                          textWidth(captions.basque, smallLetters)) +
                                     (one.item->printed ? numberWidth : 0);
            const int width = qMax(one.characters * character, captionWidth) + 2 * padding;
            parts.emplace_back(one, width);
            sum += width;
        }
        if (sum > at_.width)
            return fault(line, QString("the cells are %1 twips too wide").arg(sum - at_.width));
        // Cells of 2000, 3000 and 2500 in a width of 9000 leave 1500, so each gets 500 more.
        const int share = (at_.width - sum) / static_cast<int>(parts.size());
        int x = at_.left;
        for (const auto &[one, least] : parts) {
            // The last cell ends at the edge of the stack and so takes up what the division left
            // over. The comparison of addresses works because the loop binds references to the
            // parts.
            const bool last = &one == &parts.back().first;
            const int width = last ? at_.left + at_.width - x : least + share;
            int captionLeft = x + padding;
            if (one.item->printed) {
                number(line, *one.item, captionLeft, at_.y + 130);
                captionLeft += numberWidth - padding;
            }
            write(line, one.item->captions, captionLeft, at_.y + 130, x + width - captionLeft,
                  smallLetters, 1);
            print(line, one, {x, at_.y, width, cellHeight}, cellHeight - 70, use(one));
            x += width;
        }
        at_.y += cellHeight;
    }

    // The rows of a list, with the columns that it has on the screen or others.
    void rows(const Line &line)
    {
        const Columns *list = sheets_.columns.find(line.cell(0));
        const int count = line.cell(1).toInt();
        std::vector<Column> columns;
        if (list && line.cell(2).isEmpty())
            columns = list->columns;
        // The third cell holds pairs of an item and its percentage. If it is empty, the columns of
        // the list on the screen are used.
        const QStringList own = line.cell(2).simplified().split(u' ', Qt::SkipEmptyParts);
        for (qsizetype i = 0; i + 1 < own.size(); i += 2)
            columns.push_back({line.place, own[i], own[i + 1].toInt(), {}});
        if (!sheets_.record(line.cell(0)) || columns.empty() || count < 1)
            return fault(
                line, QString("%1 is no list with columns and a number of rows").arg(line.cell(0)));
        int percent = 0;
        int x = at_.left;
        const int headHeight = 2 * lineStep + 60;
        for (const Column &column : columns) {
            percent += column.width;
            // Each right edge comes from the sum of the percentages, so rounding doesn't add up.
            // With 33, 33 and 34 % of 1001 the edges are 330, 660 and 1001.
            const int width = at_.left + at_.width * percent / 100 - x;
            Value one = value(line, line.cell(0) + u'.' + column.item);
            // Values on the left may use the whole column, even beyond their own length. A column
            // of 2000 asks for 20 characters, and print() cuts them to the 19 that fit between the
            // paddings.
            if (one.kind.alignment == 'I')
                one.characters = qMax(one.characters, width / character);
            rectangle({x, at_.y, width, headHeight}, "#ececec");
            write(line, column.captions.otherwise(one.item->captions), x + padding,
                  at_.y + headHeight - 50, width - 2 * padding, smallLetters, 2);
            // One value stands for the whole column: its height covers all rows. print() draws the
            // frame of the first row, so the loop below begins with the second.
            print(line, one, {x, at_.y + headHeight, width, rowStep}, 148, 'L', count * rowStep);
            for (int row = 1; row < count; ++row)
                rectangle({x, at_.y + headHeight + row * rowStep, width, rowStep});
            x += width;
        }
        if (percent > 100)
            fault(line, QString("the columns of %1 take %2 %").arg(line.cell(0)).arg(percent));
        at_.y += headHeight + count * rowStep;
    }

    // Pictures of one size, side by side as long as there is room.
    void picture(const Line &line)
    {
        const QStringList size = line.cell(0).simplified().split(u' ');
        const int width = size.value(0).toInt();
        const int height = size.value(1).toInt();
        // Besides reporting a wrong size, this keeps inARow at 1 or more for the divisions below.
        if (width < 1 || height < 1 || width > at_.width)
            return fault(line, QString("\"%1\" is no size that fits").arg(line.cell(0)));
        const int inARow = at_.width / width;
        // The room that is left is shared out: pictures of 2000 in a width of 9000 stand four in a
        // row, 2250 apart, and their frames are 2250 wide.
        const int step = at_.width / inARow;
        int done = 0;
        for (const QString &name : line.cell(1).split(u' ', Qt::SkipEmptyParts)) {
            Value one = value(line, name);
            // Replaces the kind of the item, as a picture is no text of some length. One character
            // keeps print() from reporting missing room.
            one.kind = {'B', 'I', 1};
            one.characters = 1;
            const QRect frame(at_.left + done % inARow * step, at_.y + done / inARow * height, step,
                              height);
            // print() subtracts the baseline again, so the picture begins just the padding below
            // the top of its frame.
            print(line, one, frame, padding + baseline, use(one), height - padding);
            ++done;
        }
        // Rounds up to whole rows: five pictures at four in a row take two, and none take no
        // height.
        at_.y += (done + inARow - 1) / inARow * height;
    }

    // Blocks of an entity with its administrators beside it.
    void entities(const Line &line)
    {
        const int names = nameStep * namesOfEntity;
        const int half = at_.width / 2;
        for (int block = 0; block < line.cell(0).toInt(); ++block) {
            const int top = at_.y;
            // Each part has its caption 130 below its top and its value 207 below it. The value of
            // the administrators is as high as six names, the others take one row.
            const auto part = [&](const char *name, QRect frame) {
                const Value one = value(line, QString("TFI.") + name);
                write(line, one.item->captions, frame.left() + padding, frame.top() + 130,
                      frame.width(), smallLetters, 1);
                print(line, one, frame, 130 + 200, 'T',
                      one.name.endsWith("ADMINISTRADOR") ? names : rowStep);
            };
            // A third of the height of the administrators, so that the three rows on the left end
            // level with them: 1280 / 3 gives 426, and the frame beside them is 1278 high.
            const int height = (names + 200) / 3;
            part("NOMBRE", {at_.left, top, half, height});
            part("DOMICILIO", {at_.left, top + height, half, height});
            part("PAIS", {at_.left, top + 2 * height, half / 2, height});
            part("RENTA", {at_.left + half / 2, top + 2 * height, half - half / 2, height});
            part("ADMINISTRADOR", {at_.left + half, top, at_.width - half, 3 * height});
            at_.y += 3 * height + 60;
        }
    }

    // --- checks

    void checkPlaces(const FormPage &page)
    {
        const auto area = [](const PrintedValue &value) {
            // One less than the height, so values that merely touch, or share a single twip, don't
            // count as lying on each other.
            return QRect(value.x, value.y, value.characters * character, value.height - 1);
        };
        const QRect paper(0, 0, page.width, page.height);
        for (auto one = page.values.begin(); one != page.values.end(); ++one) {
            if (!paper.contains(area(*one)))
                faults_.add(one->place, QString("%1 lies outside the paper").arg(one->name));
            // Looks only at the values before this one, so a pair is reported once, and for each
            // value just the first that it lies on. If there is none, the search ends at one
            // itself.
            const auto other = std::find_if(page.values.begin(), one, [&](const auto &before) {
                return area(before).intersects(area(*one));
            });
            if (other != one)
                faults_.add(one->place, QString("%1 lies on %2").arg(one->name, other->name));
        }
    }

    const Sheets &sheets_;
    Faults &faults_;
    std::vector<FormPage> pages_;
    std::map<QString, int, core::TextLess> counters_;
    // The numbers given by counter lines, kept to find one that is given twice.
    std::set<int> numbers_;
    std::map<QString, Item, core::TextLess> own_; // values that no sheet has
    Area at_;
    int top_ = margin;    // of the stacks side by side
    int bottom_ = margin; // of all that stands on the page
    bool inHead_ = false;
};

} // namespace

std::vector<FormPage> layForms(const Sheets &sheets, Faults &faults)
{
    return Layout(sheets, faults).run();
}

QStringList boxesWithoutPage(const Sheets &sheets, const std::vector<FormPage> &pages)
{
    QStringList result;
    // Each form is paired with the kinds of return that use it, as bits that are compared with
    // those of a record.
    for (const auto &[form, forms] :
         {std::pair{200, Ordinary | Insurer | Bank}, std::pair{201, unsigned(Simplified)}}) {
        std::set<int> printed;
        for (const FormPage &page : pages)
            if (page.form() == form)
                for (const PrintedValue &value : page.values)
                    printed.insert(value.counter);
        // A form of which no value is printed is passed over. Otherwise each of its boxes would be
        // reported as missing.
        if (printed.empty())
            continue;
        // A box is expected on a form if its record belongs there and its item has a printed
        // number. It counts as shown if a value on one of the form's pages arrives under its
        // number.
        for (const Box &box : boxes(sheets))
            if (box.record->forms & forms && box.item->printed &&
                !printed.contains(box.item->number))
                result += QString("form %1: box %2 %3 (%4)")
                              .arg(form)
                              .arg(box.item->number)
                              .arg(box.name(), box.item->place.text());
    }
    return result;
}

} // namespace data
