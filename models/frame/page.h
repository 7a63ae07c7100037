#pragma once

#include "models/frame/condition.h"

#include <map>

// What most page models are: a table.
//
//     const Page PYG_200B = {
//         .records = {"DEBE_200B", "HABER_200B"},
//         .inner = {"VOLUMEN_OPER_G"},
//         .sums = {{"DEBE_200B.BENEFICIO", INCOME, EXPENSES, "HABER_200B.PERDIDAS"},
//                  {"DEBE_200B.TOTAL", EXPENSES + " +BENEFICIO"},
//                  {"HABER_200B.TOTAL", INCOME + " +PERDIDAS"}},
//         .content = {"PYG_200B", "DEBE_200B"},
//     };
//
// Amounts are read as stored and added exactly, from left to right; a result is written only when
// every term could be read. A row is written in the order of its fields, or with their names.
namespace models {

// The largest amount that a printed form can hold: 999,999,999,999.99.
inline constexpr core::Currency MAX_AMOUNT = core::Currency::scaled(9'999'999'999'999'900);

// Writes an amount. Sums run in order: a later one sees what an earlier one stored.
struct Sum {
    Item target = {};    // a bare name belongs to the page's first record
    Terms terms = {};    // bare names belong to the target's record; no terms: 0
    Terms less = {};     // taken off as a whole
    Item opposite = {};  // takes a negative result as a positive amount; the other one becomes 0
    bool floor = false;  // a negative result is written as 0
    Condition when = {}; // unless it holds, nothing is written
};
using Sums = std::vector<Sum>;

enum Comparison {
    Greater,
    Differs,
    Exceeds, // is greater, and not 0
};

// The field of a fault of the page as a whole.
inline constexpr char WHOLE_PAGE[] = "";

// Adds a note when what it says is so. An empty side is 0; with both sides empty `when` decides
// alone. Bare names belong to the page's first record.
struct Rule {
    Terms left = {};
    Comparison comparison = Greater;
    Terms right = {};
    int code = 0;
    // The item to be mended; by default the first one of `left`. A bare name belongs to `record`,
    // if that is one of the page's own, or else to the record of the first item of `left`.
    QString field = {};
    // Where the text is looked up; by default the record of the field.
    QString record = {};
    Condition when = {};
    bool stops = false;    // after its note the later rules are skipped
    bool joined = false;   // judged whenever the rule above was, whatever that one found
    bool always = false;   // judged even after a rule stopped
    bool describe = false; // the text is followed by the field's description, on a line of its own
    QString (*explain)(const PageContext &) = nullptr; // or by what this tells, if anything

    // The field with its record, on a page with these records of its own.
    Item noteField(const std::vector<QString> &own) const;
};
using Rules = std::vector<Rule>;

// Amounts of the record that its definition forbids to be negative, each with a note.
struct Sign {
    QString record = {}; // by default the page's first
    int code = 50;
    QString block = {}; // by default the record
};

// An active company must fill in its account (note 31), an inactive one must not (32).
struct Content {
    QString container = {}; // the record whose content counts, with all below it
    QString record = {};    // of the notes
};

// What is wrong with an item: the code of the text and what follows it; 0 when nothing is.
struct Finding {
    Finding(int faultCode = 0, const QString &faultTag = {}) : code(faultCode), tag(faultTag) {}
    int code;
    QString tag;
};

// One pass over the items of a record, in the order of its definition, with a note at most for
// each: an obligatory one that is empty, or else what the check of its name finds.
struct Items {
    using Check = std::function<Finding(const PageContext &, const QString &item)>;

    QString record = {}; // by default the page's first
    std::map<QString, Check> checks = {};
    int obligatory = 1; // its code, followed by the item's description; 0: nothing is obligatory
};

struct Page {
    std::vector<QString> records = {}; // by default the one named like the page

    // The calculation: inner pages, sums, marks.
    // The validation: signs, items, inner pages, rules, content; and with the whole return each row
    // of its lists, by the model of its window.
    std::vector<QString> inner = {}; // pages that run inside this one, on the return's own records
    Sums sums = {};
    std::map<QString, Condition> dropped = {}; // marks of its first record, each with when it falls
    std::vector<Sign> signs = {};
    std::vector<Items> items = {};
    Rules rules = {};
    bool firstFaultOnly = false; // as if every rule had `stops`
    Content content = {};
};

// Pages that are tables, by page key.
using Pages = std::map<QString, Page>;

} // namespace models
