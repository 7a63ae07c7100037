#pragma once

#include "data/compiler/sheet.h"
#include "platform/core/collection.h"

#include <QString>

#include <map>
#include <span>
#include <vector>

// What the sheets say, in the order in which they say it. Names are found in any letter case.
namespace data {

struct Texts {
    QString spanish;
    QString basque;

    bool isEmpty() const { return spanish.isEmpty() && basque.isEmpty(); }
    const Texts &otherwise(const Texts &others) const { return isEmpty() ? others : *this; }
};

// The four forms of the return, as flags.
enum Form : unsigned { Ordinary = 1, Insurer = 2, Bank = 4, Simplified = 8, AllForms = 15 };
using Forms = unsigned;

// What they are called, and the groups of them that sheets name.
struct FormGroup {
    const char *name; // in a `forms` line
    Forms forms;
    const char *number; // of the printed form, and letter of the kind of company; "*" is any
    const char *letter;
    const char *model = ""; // as the return itself holds it, where it is a single one
};
inline constexpr FormGroup formGroups[] = {
    {"200 N", Ordinary, "200", "N", "200"},
    {"200 A", Insurer, "200", "A", "200A"},
    {"200 B", Bank, "200", "B", "200B"},
    {"201", Simplified, "201", "*", "201"},
    {"200", Ordinary | Insurer | Bank, "200", "*"},
    {"N", Ordinary | Simplified, "*", "N"},
    {"all", AllForms, "*", "*"},
};
inline constexpr std::span<const FormGroup> singleForms(formGroups, 4);

// A value of a record, or what it holds in its place.
struct Item {
    enum Kind { Value, Record, List };

    Place place;
    Kind kind = Value;
    QString name;
    QString record; // of a record or list: the record that it holds
    int number = 0;
    int printed = 0;
    QString type;
    int length = 0;
    bool obligatory = false;
    QString sign;    // "+", "-" or nothing
    QString carried; // why a new return takes it over
    Texts captions;
};

struct Record {
    Place place;
    QString name;
    QString holder; // the record named in its line
    bool outside = false;
    Texts description;
    Forms forms = 0;
    core::Collection<Item> items;

    // Found by walking the tree of the return.
    bool inReturn = false;
    bool isRow = false;
};

struct Control {
    Place place;
    QString kind; // as "dpTipoControl" holds it
    QString name;
    int index = 0;
    int last = 0; // of a range, else the same
    QString record;
    QString item;
    bool output = false;
    bool edits = false; // its record is written back
    int column = 0;     // of a button: 0 is the end of its line
    QString label;
    int labelIndex = 0;
    Texts captions;
    int panel = 0;
    int line = 0;
    bool beside = false;
    QString opens;    // of a list: the window of one of its rows, found by their record
    QString argument; // of a list: the items that name a row
    int points = 0;   // of a printed list
    bool lying = false;
};

// Buttons that work on the list above them, in place of opening a page.
struct ListCommand {
    const char *name;
    Texts captions;
};
const ListCommand *listCommand(const QString &name);

struct Name {
    Place place;
    QString text;
};

struct Screen {
    Place place;
    QString name;
    Texts titles;
    bool page = false;
    std::vector<Control> controls;
    std::vector<Name> uses;
    std::vector<Name> records; // of its own sheet
};

struct Column {
    Place place;
    QString item;
    int width = 0;
    Texts captions;
};

// The columns of a list or grid that shows rows of a record.
struct Columns {
    enum Kind { List, Grid, EditGrid };

    Place place;
    Kind kind = List;
    QString name;
    QString record;
    std::vector<Column> columns;
};

struct Type {
    Place place;
    QString key;
    QString kind; // "TX", "IM"...
    std::map<QString, QString> settings;

    QString setting(const QString &name) const
    {
        const auto found = settings.find(name);
        return found == settings.end() ? QString() : found->second;
    }
};

struct ValueList {
    struct Entry {
        Place place;
        QString internal;
        QString external;
        Texts texts;
    };
    Place place;
    QString name;
    std::vector<Entry> entries;
};

struct Message {
    Place place;
    QString code;
    Texts texts;
};

// The fault texts of a record, or of whatever else a page model names.
struct Block {
    Place place;
    QString name;
    std::vector<Message> notes;
    std::vector<Name> sections; // each only once
};

struct Key {
    Place place;
    int number = 0;
    QStringList items;
    bool unique = false;
};

// A database that is made from the sheets.
struct DatabaseFile {
    const char *name; // in `table` lines
    const char *path; // among what is installed
};
// All of them: a further one is a row here.
std::span<const DatabaseFile> databaseFiles();

// Where the rows of a record lie, under the name by which programs ask for it.
struct Storage {
    struct Row {
        Place place;
        QStringList values;
    };
    Place place;
    QString access;
    QString record;
    QString table;
    QString file;                                     // the name of its database
    std::map<QString, QString, core::TextLess> names; // of columns that differ from their item
    std::vector<Key> keys;
    std::vector<Row> rows;
};

struct MenuEntry {
    Place place;
    int level = 0;
    QString control;
    int index = 0;
    QString action;
    QString button;
    QString view;
    Texts captions;
    bool check = false;
};

struct Menu {
    Place place;
    QString name;
    std::vector<MenuEntry> entries;
};

struct Calculation {
    Place place;
    QString page;
    QString form;
    QString company;
};

// A kind of deduction or deferral, and what a user can choose in its list.
struct Deduction {
    struct Concept {
        Place place;
        QString code;
        int first = 0; // years in which it arose
        int last = 0;
        QString rule;
        QString type;
        QString group;
        int limit = 100; // per cent of the quota
        Texts texts;
    };
    Place place;
    bool deferral = false;
    QString kind;
    QString record; // in the return
    QString totals; // the items of that record
    QString lines;
    Texts texts;
    std::vector<Concept> concepts;

    // In which what arose in a year can first be applied: any until this one for a deferral, else
    // only 0.
    std::vector<int> firstYears(int year) const;
};

// A value that the print module holds besides the boxes.
struct Property {
    Place place;
    QString name;
    int counter = 0;    // under which it is printed
    bool ofBox = false; // takes its value from the box, and is found by the number of that
    int box = 0;        // that number
    QString source;     // RECORD.ITEM that gives its type and texts
    Item item;
};

struct PrintObject {
    // With one value each, with a row of values, or lying among the boxes.
    enum Kind { Single, Rows, Boxes };

    Place place;
    QString name;
    Kind kind = Single;
    core::Collection<Property> properties;
};

// What a print program says, in a file of its own.
struct Reports {
    struct Report {
        Place place;
        QString type;
        QString code;
        Texts texts;
    };
    Place place;
    QString file;
    std::vector<Report> reports;
};

// How a box follows from the balances of accounts.
struct Formula {
    Place place;
    QString record;
    QString item;
    QString text;
    QString first; // before it was corrected
};

// "200, 200A"
QString formNames(Forms forms);

// How values of a storage kind are kept.
struct StorageKind {
    const char *kind;
    const char *database; // the type of its column; empty for what no table holds
    const char *types;    // the table of its fields
};
std::span<const StorageKind> allStorageKinds();
const StorageKind *storageKind(const QString &kind);

struct Sheets {
    core::Collection<Type> types;
    core::Collection<ValueList> valueLists;
    core::Collection<Record> records;
    core::Collection<Screen> screens;
    core::Collection<Columns> columns;
    core::Collection<Block> blocks;
    std::map<QString, core::Collection<Block>> messages; // by their table
    core::Collection<Storage> storages;
    core::Collection<Menu> menus;
    std::vector<Calculation> calculations;
    std::vector<Deduction> deductions;
    std::vector<Formula> formulas;
    std::vector<int> signedAccounts; // may stand on the debit and on the credit side
    std::vector<Line> forms;         // those that describe printed pages
    std::vector<Line> formats;       // and those that lay out the data file of a return,
    std::vector<Line> codes;         // its bar code
    std::vector<Line> filings;       // and the file with which it is filed
    core::Collection<PrintObject> objects;
    std::vector<Reports> reports;

    // The records and lists of the return by the name under which the programs reach them, each
    // with the name of its definition. Filled by walking the tree.
    std::map<QString, QString, core::TextLess> routes;

    // By its own name, or by that of the item that holds it.
    const Record *record(const QString &name) const;
    const Item *item(const QString &record, const QString &item) const;
    const Type *type(const Item &item) const { return types.find(item.type); }
    // "TX" and the like; "REG" and "LREG" for what holds records; empty for an unknown type.
    QString kind(const Item &item) const;
    // How many characters it takes, by itself or by its type; 0 when neither says it.
    int length(const Item &item) const;
};

} // namespace data
