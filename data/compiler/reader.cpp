#include "data/compiler/reader.h"

#include "platform/core/codepage.h"

#include <QRegularExpression>

#include <array>

namespace data {

// The cells of each kind of line: "!" must be there, "texts" are two, Spanish and Basque, and "..."
// are as many as the author likes.
struct Reader::Grammar {
    const char *kind;
    const char *cells;
    void (Reader::*read)(const Line &);
};

const Reader::Grammar Reader::grammar[] = {
    {"page", "key! texts!", &Reader::page},
    {"window", "key! texts!", &Reader::window},
    {"forms", "forms!", &Reader::forms},
    {"section", "name!", &Reader::section},
    {"record", "name! place texts", &Reader::record},
    {"box", "item! number type! marks control texts", &Reader::box},
    {"show", "item! control! texts", &Reader::show},
    {"edit", "item! control! texts", &Reader::show},
    {"uses", "records!", &Reader::uses},
    {"holds", "item! record!", &Reader::holds},
    {"list", "item! control record named print", &Reader::list},
    {"column", "item! width! texts", &Reader::column},
    {"panel", "texts beside", &Reader::panel},
    {"heads", "texts! ...", &Reader::heads},
    {"button", "control! page argument texts", &Reader::button},
    {"text", "control! texts!", &Reader::text},
    {"note", "code! texts!", &Reader::note},
    {"block", "name!", &Reader::block},
    {"message", "block! code! texts!", &Reader::message},
    {"longmessage", "block! code! texts!", &Reader::message},
    {"toolmessage", "group! code! texts!", &Reader::message},
    {"type", "key! kind! settings", &Reader::type},
    {"values", "name!", &Reader::values},
    {"value", "internal external! texts", &Reader::value},
    {"table", "table! file! columns access", &Reader::table},
    {"key", "number! items! unique", &Reader::key},
    {"row", "...", &Reader::row},
    {"grid", "name! record! edit", &Reader::grid},
    {"menu", "name!", &Reader::menu},
    {"entry", "level! control! action button view texts check", &Reader::entry},
    {"calculate", "page! form! company", &Reader::calculate},
    {"deduction", "kind! record! totals! lines! texts!", &Reader::deduction},
    {"deferral", "kind! record! totals! lines! texts!", &Reader::deduction},
    {"concept", "code! years! rule! type group limit texts!", &Reader::deductionConcept},
    {"formula", "item! formula! first", &Reader::formula},
    {"signed", "accounts!", &Reader::signedAccounts},
    {"format", "names! objects field! ...", &Reader::format},
    {"code", "format! constant fields ...", &Reader::code},
    {"filing", "groups! fields! ...", &Reader::filing},
    {"object", "name! kind", &Reader::object},
    {"property", "name! type! texts", &Reader::property},
    {"reports", "file!", &Reader::reports},
    {"report", "type code! texts!", &Reader::report},
    {"document", "drawings! definition! basque!", &Reader::form},
    {"common", "", &Reader::form},
    {"sheet", "code! texts! lying", &Reader::form},
    {"prints", "filing annex condition items", &Reader::form},
    {"stack", "place!", &Reader::form},
    {"emblem", "letters!", &Reader::form},
    {"number", "number! texts!", &Reader::form},
    {"authority", "texts!", &Reader::form},
    {"title", "texts!", &Reader::form},
    {"subtitle", "texts!", &Reader::form},
    {"foot", "texts! values!", &Reader::form},
    {"heading", "texts!", &Reader::form},
    {"remark", "texts!", &Reader::form},
    {"boxes", "record! items", &Reader::form},
    {"panels", "page! panels without", &Reader::form},
    {"signs", "record! items!", &Reader::form},
    {"result", "values!", &Reader::form},
    {"marks", "values!", &Reader::form},
    {"cells", "value! ...", &Reader::form},
    {"rows", "list! number columns!", &Reader::form},
    {"totals", "values! texts!", &Reader::form},
    {"years", "values!", &Reader::form},
    {"account", "number! terms simplified texts", &Reader::form},
    {"concepts", "deduction!", &Reader::form},
    {"picture", "size! values!", &Reader::form},
    {"entities", "number!", &Reader::form},
    {"space", "height texts!", &Reader::form},
};

void Reader::read(const QString &file, const QStringList &lines)
{
    at_ = {};
    for (const Line &line : sheetLines(file, lines)) {
        const auto rule = std::ranges::find_if(
            grammar, [&](const Grammar &known) { return line.kind == QLatin1String(known.kind); });
        if (rule == std::end(grammar))
            fault(line, QString("there is no line \"%1\"").arg(line.kind));
        else if (checkCells(line, *rule))
            (this->*rule->read)(line);
    }
}

bool Reader::checkCells(const Line &line, const Grammar &rule)
{
    bool complete = true;
    int at = 0;
    bool more = false;
    const auto missing = [&](const QString &what) {
        fault(line, QString("%1 without %2").arg(line.kind, what));
        complete = false;
    };
    for (QString name : QString(rule.cells).split(u' ')) {
        if (name == u"...") {
            more = true;
            break;
        }
        const bool needed = name.endsWith(u'!');
        if (needed)
            name.chop(1);
        if (name != u"texts") {
            if (needed && line.cell(at).isEmpty())
                missing("its " + name);
            ++at;
            continue;
        }
        const QString spanish = line.cell(at);
        const QString basque = line.cell(at + 1);
        if (spanish.isEmpty() && (needed || !basque.isEmpty()))
            missing("its Spanish text");
        if (basque.isEmpty() && (needed || !spanish.isEmpty()))
            missing("its Basque text");
        checkText(line, spanish);
        checkText(line, basque);
        at += 2;
    }
    if (!more && line.cells.size() > at)
        fault(line, QString("%1 has no cell for \"%2\"").arg(line.kind, line.cell(at)));
    return complete;
}

void Reader::checkText(const Line &line, const QString &text)
{
    if (text.size() > 1 && (text.endsWith(u'_') || text.endsWith(u'*')))
        fault(line, QString("\"%1\" ends with \"%2\"").arg(text, text.last(1)));
    if (text.contains("  "))
        fault(line, QString("doubled blanks in \"%1\"").arg(text));
    const QString composed = text.normalized(QString::NormalizationForm_C);
    const QString held = core::ansiText(composed);
    for (qsizetype i = 0; i < composed.size() && i < held.size(); ++i)
        if (composed[i] != held[i]) {
            fault(line,
                  QString("Windows-1252 has no \"%1\" (in \"%2\")").arg(composed[i]).arg(text));
            break;
        }
}

void Reader::checkName(const Line &line, const QString &name)
{
    static const QRegularExpression valid("^[\\p{L}\\d_]+$",
                                          QRegularExpression::UseUnicodePropertiesOption);
    if (!valid.match(name).hasMatch())
        fault(line, QString("\"%1\" is no name: only letters, digits and _").arg(name));
}

Texts Reader::texts(const Line &line, int at)
{
    const auto text = [&](int cell) {
        return line.cell(cell).replace("\\n", "\n").normalized(QString::NormalizationForm_C);
    };
    return {text(at), text(at + 1)};
}

int Reader::number(const Line &line, const QString &text, int least)
{
    bool valid = false;
    const int result = text.toInt(&valid);
    if (valid && result >= least)
        return result;
    fault(line, QString("\"%1\" is no number from %2 on").arg(text).arg(least));
    return least;
}

template<class Thing>
Thing *Reader::add(const Line &line, core::Collection<Thing> &things, Thing thing,
                   const QString &name, const QString &what)
{
    checkName(line, name);
    if (const Thing *other = things.find(name)) {
        fault(line, QString("%1 %2 is also in %3").arg(what, name, other->place.text()));
        return nullptr;
    }
    things.add(std::move(thing), name);
    return things.find(name);
}

void Reader::screen(const Line &line, bool page)
{
    const QString key = line.cell(0);
    const Context before = at_;
    at_ = {};
    at_.forms = before.forms;
    at_.section = before.section;
    Screen made{line.place, key, texts(line, 1), page, {}, {}, {}};
    at_.screen = add(line, sheets_.screens, made, key, "screen");
    if (!at_.screen) // the rest of the sheet is still read for its own faults
        at_.screen = sheets_.screens.find(key);
}

void Reader::page(const Line &line)
{
    screen(line, true);
}

void Reader::window(const Line &line)
{
    screen(line, false);
}

void Reader::forms(const Line &line)
{
    const auto group = std::ranges::find(formGroups, line.cell(0).simplified(), &FormGroup::name);
    if (group == std::end(formGroups))
        fault(line, QString("there are no forms \"%1\"").arg(line.cell(0)));
    else
        at_.forms = group->forms;
}

void Reader::section(const Line &line)
{
    at_.section = {line.place, line.cell(0)};
}

Record *Reader::makeRecord(const Line &line, const QString &name)
{
    Record made;
    made.place = line.place;
    made.name = name;
    made.forms = at_.forms;
    if (at_.screen) {
        made.description = at_.screen->titles;
        at_.screen->records.push_back({line.place, name});
    }
    at_.record = add(line, sheets_.records, made, name, "record");
    if (!at_.record)
        at_.record = sheets_.records.find(name);
    at_.block = name;
    at_.storage = nullptr;
    at_.columns = nullptr;
    return at_.record;
}

void Reader::record(const Line &line)
{
    Record *made = makeRecord(line, line.cell(0));
    made->outside = line.cell(1) == u"-";
    if (!made->outside)
        made->holder = line.cell(1);
    made->description = texts(line, 2).otherwise(made->description);
}

Record *Reader::currentRecord(const Line &line)
{
    if (at_.record)
        return at_.record;
    if (at_.screen)
        return makeRecord(line, at_.screen->name);
    fault(line, QString("%1 belongs to no record").arg(line.kind));
    return nullptr;
}

Item *Reader::addItem(const Line &line, Item item)
{
    Record *record = currentRecord(line);
    if (!record)
        return nullptr;
    item.place = line.place;
    const QString name = item.name;
    return add(line, record->items, std::move(item), name, "item");
}

void Reader::box(const Line &line)
{
    Item item;
    item.name = line.cell(0);
    if (const QString numbers = line.cell(1); !numbers.isEmpty()) {
        item.number = number(line, numbers.section(u':', 0, 0), 1);
        item.printed =
            numbers.contains(u':') ? number(line, numbers.section(u':', 1)) : item.number;
    }
    const QStringList type = line.cell(2).simplified().split(u' ');
    item.type = type[0];
    if (type.size() > 1)
        item.length = number(line, type[1], 1);
    if (type.size() > 2)
        fault(line, QString("\"%1\" is more than a type and a length").arg(line.cell(2)));
    for (const QString &mark : line.cell(3).split(u' ', Qt::SkipEmptyParts)) {
        if (mark == u"!")
            item.obligatory = true;
        else if ((mark == u"+" || mark == u"-") && item.sign.isEmpty())
            item.sign = mark;
        else if (mark.size() > 1 && mark == mark.toUpper() && item.carried.isEmpty())
            item.carried = mark;
        else
            fault(line, QString("\"%1\" is no mark, or one too many").arg(mark));
    }
    item.captions = texts(line, 5);
    if (item.captions.isEmpty() && (item.number || !line.cell(4).isEmpty()))
        fault(line, "box without its texts");

    const Item *added = addItem(line, item);
    if (line.cell(4).isEmpty() || !at_.record)
        return;
    if (!at_.screen) {
        fault(line, "a control, but no page or window");
        return;
    }
    Control shown = control(line, line.cell(4));
    shown.record = at_.record->name;
    shown.item = item.name;
    shown.captions = item.captions;
    shown.edits = true;
    if (added)
        place(line, shown);
}

void Reader::show(const Line &line)
{
    Control shown = control(line, line.cell(1));
    shown.record = line.cell(0).section(u'.', 0, 0);
    shown.item = line.cell(0).section(u'.', 1);
    shown.captions = texts(line, 2);
    shown.edits = line.kind == u"edit";
    shown.output = shown.output || !shown.edits;
    place(line, shown);
}

void Reader::uses(const Line &line)
{
    if (!at_.screen)
        fault(line, "uses belongs to no page or window");
    else
        for (const QString &name : line.cell(0).split(u' ', Qt::SkipEmptyParts))
            at_.screen->uses.push_back({line.place, name});
}

void Reader::holds(const Line &line)
{
    Item item;
    item.kind = Item::Record;
    item.name = line.cell(0);
    item.record = line.cell(1);
    addItem(line, item);
}

void Reader::list(const Line &line)
{
    Item item;
    item.kind = Item::List;
    item.name = line.cell(0);
    item.record = line.cell(2).isEmpty() ? item.name : line.cell(2);
    if (!addItem(line, item))
        return;
    if (line.cell(1).isEmpty()) {
        at_.columns = nullptr;
        return;
    }
    Control shown = control(line, line.cell(1));
    shown.record = at_.record->name;
    shown.item = item.name;
    shown.edits = true;
    shown.argument = line.cell(3).simplified();
    QStringList print = line.cell(4).split(u' ', Qt::SkipEmptyParts);
    shown.lying = print.removeAll("lying") > 0;
    shown.points = print.isEmpty() ? 7 : number(line, print.join(u' '), 1);
    place(line, shown);
    at_.columns =
        add(line, sheets_.columns, Columns{line.place, Columns::List, item.name, item.record, {}},
            item.name, "list");
}

void Reader::column(const Line &line)
{
    if (!at_.columns) {
        fault(line, "column without a list that is shown, or a grid, above it");
        return;
    }
    at_.columns->columns.push_back(
        {line.place, line.cell(0), number(line, line.cell(1)), texts(line, 2)});
}

void Reader::panel(const Line &line)
{
    const Texts heading = texts(line, 0);
    if (!line.cell(2).isEmpty() && line.cell(2) != u"beside")
        fault(line, QString("\"%1\" is not \"beside\"").arg(line.cell(2)));
    at_.panel = 0;
    if (heading.isEmpty())
        return;
    Control frame;
    frame.kind = "FRA";
    frame.name = "fraPanel";
    frame.index = frame.last = ++at_.panels;
    frame.captions = heading;
    frame.beside = !line.cell(2).isEmpty();
    ++at_.line;
    place(line, frame);
    at_.panel = at_.panels;
}

void Reader::heads(const Line &line)
{
    ++at_.line;
    for (int cell = 0; cell < line.cells.size(); cell += 2) {
        const Texts heading = texts(line, cell);
        checkText(line, heading.spanish);
        checkText(line, heading.basque);
        if (heading.spanish.isEmpty() != heading.basque.isEmpty())
            fault(line, "a heading in one language only");
        if (heading.isEmpty())
            continue;
        Control head;
        head.kind = "LBL";
        head.name = "lblColumna";
        head.index = head.last = ++at_.heads;
        head.column = cell / 2 + 1;
        head.captions = heading;
        place(line, head);
    }
}

void Reader::button(const Line &line)
{
    const int above = at_.line;
    Control button = control(line, line.cell(0));
    at_.line = qMax(above, 1);
    button.opens = line.cell(1);
    button.argument = line.cell(2);
    button.captions = texts(line, 3);
    if (const ListCommand *command = listCommand(button.opens)) {
        button.captions = button.captions.otherwise(command->captions);
        belowList(line);
    }
    if (button.kind != u"BOT")
        fault(line, QString("\"%1\" is no button").arg(button.name));
    place(line, button);
}

// The buttons of a list stand side by side, on a line of their own.
void Reader::belowList(const Line &line)
{
    const auto *controls = at_.screen ? &at_.screen->controls : nullptr;
    if (controls && !controls->empty() && listCommand(controls->back().opens))
        return;
    if (controls && !controls->empty() && controls->back().kind == u"LSV")
        ++at_.line;
    else
        fault(line, QString("%1 stands below no list").arg(line.cell(1)));
}

void Reader::text(const Line &line)
{
    Control shown = control(line, line.cell(0));
    shown.captions = texts(line, 1);
    place(line, shown);
}

Control Reader::control(const Line &line, const QString &text)
{
    static const std::array<std::pair<const char *, const char *>, 7> kinds = {{{"ed", "TBX"},
                                                                                {"chk", "CHK"},
                                                                                {"opb", "OPB"},
                                                                                {"cbo", "CBO"},
                                                                                {"lbl", "LBL"},
                                                                                {"lsv", "LSV"},
                                                                                {"cmd", "BOT"}}};
    static const QRegularExpression number("^(\\d+)(-(\\d+))?$");

    Control result;
    QStringList words = text.simplified().split(u' ');
    result.name = words.takeFirst();
    checkName(line, result.name);
    for (const auto &[beginning, kind] : kinds)
        if (result.name.startsWith(QLatin1String(beginning), Qt::CaseInsensitive))
            result.kind = kind;
    if (result.kind.isEmpty())
        fault(line,
              QString("\"%1\" is no control: ed, chk, opb, cbo, lbl, lsv or cmd").arg(result.name));
    if (!words.isEmpty()) {
        if (const auto match = number.match(words[0]); match.hasMatch()) {
            result.index = match.captured(1).toInt();
            result.last = match.captured(3).isEmpty() ? result.index : match.captured(3).toInt();
            words.removeFirst();
        }
    }

    bool same = false;
    while (!words.isEmpty()) {
        const QString word = words.takeFirst();
        const auto next = [&] { return words.isEmpty() ? QString() : words.takeFirst(); };
        if (word == u"out") {
            result.output = true;
        } else if (word == u"same") {
            same = true;
        } else if (word == u"col") {
            result.column = this->number(line, next(), 1);
        } else if (word == u"lbl") {
            result.label = "lbl";
            result.labelIndex = this->number(line, next());
        } else {
            fault(line, QString("\"%1\" says nothing about a control").arg(word));
        }
    }
    if (!same)
        ++at_.line;
    else if (result.label.isEmpty())
        result.label = "-";
    return result;
}

void Reader::place(const Line &line, Control control)
{
    if (!at_.screen) {
        fault(line, QString("%1 belongs to no page or window").arg(line.kind));
        return;
    }
    if (control.column == 0 && control.kind != u"BOT")
        control.column = 1;
    control.place = line.place;
    control.line = at_.line;
    control.panel = at_.panel;
    at_.screen->controls.push_back(std::move(control));
}

// The block of that name, made when it is first spoken of, with one more text.
static Block &addText(core::Collection<Block> &blocks, const QString &name, const Message &text)
{
    if (!blocks.contains(name))
        blocks.add({text.place, name, {}, {}}, name);
    Block &block = blocks[name];
    block.notes.push_back(text);
    return block;
}

void Reader::note(const Line &line)
{
    const QString name = !at_.block.isEmpty() ? at_.block : at_.screen ? at_.screen->name : "";
    if (name.isEmpty()) {
        fault(line, "note belongs to no record and no block");
        return;
    }
    Block &block = addText(sheets_.blocks, name, {line.place, line.cell(0), texts(line, 1)});
    const auto same = [&](const Name &known) {
        return core::sameText(known.text, at_.section.text);
    };
    if (!at_.section.text.isEmpty() && std::ranges::none_of(block.sections, same))
        block.sections.push_back(at_.section);
}

void Reader::block(const Line &line)
{
    checkName(line, line.cell(0));
    at_.block = line.cell(0);
}

void Reader::message(const Line &line)
{
    static const std::map<QString, QString> tables = {
        {"message", "Mensajes"}, {"longmessage", "MENSAJESLARGOS"}, {"toolmessage", "T_MENSAJES"}};
    addText(sheets_.messages[tables.at(line.kind)], line.cell(0),
            {line.place, line.cell(1), texts(line, 2)});
}

void Reader::type(const Line &line)
{
    static const QRegularExpression setting("\\G\\s*(\\w+)=(?:\"([^\"]*)\"|(\\S*))");
    Type type{line.place, line.cell(0), line.cell(1), {}};
    const QString settings = line.cell(2);
    qsizetype end = 0;
    for (auto found = setting.globalMatch(settings); found.hasNext();) {
        const auto match = found.next();
        type.settings[match.captured(1).toUpper()] = match.captured(2) + match.captured(3);
        end = match.capturedEnd();
    }
    if (end < settings.size())
        fault(line, QString("\"%1\" is no COLUMN=value").arg(settings.sliced(end).trimmed()));
    add(line, sheets_.types, type, type.key, "type");
}

void Reader::values(const Line &line)
{
    at_.values = add(line, sheets_.valueLists, ValueList{line.place, line.cell(0), {}},
                     line.cell(0), "value list");
}

void Reader::value(const Line &line)
{
    if (at_.values)
        at_.values->entries.push_back({line.place, line.cell(0), line.cell(1), texts(line, 2)});
    else
        fault(line, "value belongs to no value list");
}

void Reader::table(const Line &line)
{
    const Record *record = currentRecord(line);
    if (!record)
        return;
    Storage storage;
    storage.place = line.place;
    storage.record = record->name;
    storage.access = line.cell(3).isEmpty() ? record->name : line.cell(3);
    storage.table = line.cell(0);
    checkName(line, storage.table);
    storage.file = line.cell(1);
    QStringList files;
    for (const DatabaseFile &known : databaseFiles())
        files += known.name;
    if (!files.contains(storage.file))
        fault(line, QString("\"%1\" is no file: %2").arg(storage.file, files.join(", ")));
    for (const QString &name : line.cell(2).split(u' ', Qt::SkipEmptyParts)) {
        const QStringList pair = name.split(u'=');
        if (pair.size() == 2)
            storage.names[pair[0]] = pair[1];
        else
            fault(line, QString("\"%1\" is no ITEM=column").arg(name));
    }
    at_.storage = add(line, sheets_.storages, storage, storage.access, "access to a table");
}

void Reader::key(const Line &line)
{
    if (!at_.storage) {
        fault(line, "key belongs to no table");
        return;
    }
    const int number = this->number(line, line.cell(0), 1);
    if (number > 9)
        fault(line, "keys have the numbers 1 to 9");
    if (!line.cell(2).isEmpty() && line.cell(2) != u"unique")
        fault(line, QString("\"%1\" is not \"unique\"").arg(line.cell(2)));
    at_.storage->keys.push_back({line.place, number, line.cell(1).split(u' ', Qt::SkipEmptyParts),
                                 !line.cell(2).isEmpty()});
}

void Reader::row(const Line &line)
{
    if (at_.storage)
        at_.storage->rows.push_back({line.place, line.cells});
    else
        fault(line, "row belongs to no table");
}

void Reader::grid(const Line &line)
{
    const bool edit = line.cell(2) == u"edit";
    if (!edit && !line.cell(2).isEmpty())
        fault(line, QString("\"%1\" is not \"edit\"").arg(line.cell(2)));
    at_.columns = add(
        line, sheets_.columns,
        Columns{
            line.place, edit ? Columns::EditGrid : Columns::Grid, line.cell(0), line.cell(1), {}},
        line.cell(0), "grid");
}

void Reader::menu(const Line &line)
{
    at_.menu = add(line, sheets_.menus, Menu{line.place, line.cell(0), {}}, line.cell(0), "menu");
}

void Reader::entry(const Line &line)
{
    if (!at_.menu) {
        fault(line, "entry belongs to no menu");
        return;
    }
    const QStringList control = line.cell(1).simplified().split(u' ');
    at_.menu->entries.push_back({line.place, number(line, line.cell(0)), control[0],
                                 number(line, control.value(1, "0")), line.cell(2), line.cell(3),
                                 line.cell(4), texts(line, 5), line.cell(7) == u"check"});
}

void Reader::calculate(const Line &line)
{
    const QString form = line.cell(1);
    const QString company = line.cell(2);
    if (form != u"COMUN" &&
        std::ranges::find(singleForms, form, &FormGroup::model) == singleForms.end())
        fault(line, QString("there is no form \"%1\"").arg(form));
    if (!QStringList{"", "PATRIMONIAL", "NO_PATRIMONIAL"}.contains(company))
        fault(line, QString("there is no kind of company \"%1\"").arg(company));
    sheets_.calculations.push_back({line.place, line.cell(0), form, company});
}

void Reader::deduction(const Line &line)
{
    Deduction made{line.place,     line.kind == u"deferral",
                   line.cell(0),   line.cell(1),
                   line.cell(2),   line.cell(3),
                   texts(line, 4), {}};
    if (made.deferral) {
        const auto deferred = std::ranges::find(sheets_.deductions, made.kind, &Deduction::kind);
        if (deferred == sheets_.deductions.end())
            fault(line, QString("no deduction %1 stands above its deferral").arg(made.kind));
        else
            made.concepts = deferred->concepts;
    }
    sheets_.deductions.push_back(made);
}

void Reader::formula(const Line &line)
{
    sheets_.formulas.push_back({line.place, line.cell(0).section(u'.', 0, 0),
                                line.cell(0).section(u'.', 1), line.cell(1), line.cell(2)});
}

void Reader::signedAccounts(const Line &line)
{
    for (const QString &range : line.cell(0).split(u' ', Qt::SkipEmptyParts)) {
        const int first = number(line, range.section(u'-', 0, 0), 1);
        const int last = range.contains(u'-') ? number(line, range.section(u'-', 1), first) : first;
        for (int account = first; account <= last; ++account)
            sheets_.signedAccounts.push_back(account);
    }
}

void Reader::deductionConcept(const Line &line)
{
    if (sheets_.deductions.empty()) {
        fault(line, "concept belongs to no deduction");
        return;
    }
    const QString years = line.cell(1);
    const int first = number(line, years.section(u'-', 0, 0).trimmed(), 1000);
    const int last =
        years.contains(u'-') ? number(line, years.section(u'-', 1).trimmed(), first) : first;
    const QString limit = line.cell(5);
    sheets_.deductions.back().concepts.push_back(
        {line.place, line.cell(0), first, last, line.cell(2), line.cell(3), line.cell(4),
         limit.isEmpty() ? 100 : number(line, limit, 1), texts(line, 6)});
}

void Reader::object(const Line &line)
{
    static const std::map<QString, PrintObject::Kind> kinds = {
        {"", PrintObject::Single}, {"rows", PrintObject::Rows}, {"boxes", PrintObject::Boxes}};
    const auto kind = kinds.find(line.cell(1));
    if (kind == kinds.end())
        fault(line, QString("\"%1\" is not \"rows\" or \"boxes\"").arg(line.cell(1)));
    else
        at_.object = add(line, sheets_.objects, {line.place, line.cell(0), kind->second, {}},
                         line.cell(0), "object");
}

void Reader::property(const Line &line)
{
    if (!at_.object) {
        fault(line, "property belongs to no object");
        return;
    }
    const QStringList name = line.cell(0).simplified().split(u' ');
    QStringList type = line.cell(1).simplified().split(u' ');
    Property made;
    made.place = made.item.place = line.place;
    made.name = made.item.name = name[0];
    if (name.size() > 1)
        made.counter = number(line, name[1], 1);
    made.box = name.value(2).toInt();
    made.item.obligatory = type.removeAll("!") > 0;
    made.ofBox = type.removeAll("box") > 0;
    if (type.value(0).contains(u'.'))
        made.source = type[0];
    else
        made.item.type = type.value(0);
    if (type.size() > 1)
        made.item.length = number(line, type[1], 1);
    made.item.captions = texts(line, 2);
    add(line, at_.object->properties, made, made.name, "property");
}

void Reader::reports(const Line &line)
{
    sheets_.reports.push_back({line.place, line.cell(0), {}});
}

void Reader::report(const Line &line)
{
    if (sheets_.reports.empty())
        fault(line, "report belongs to no reports");
    else
        sheets_.reports.back().reports.push_back(
            {line.place, line.cell(0), line.cell(1), texts(line, 2)});
}

} // namespace data
