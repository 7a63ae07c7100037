#pragma once

#include "models/frame/page.h"

#include <set>

namespace models {

// What a page model names, so that a test can hold it against the definitions.
class References {
public:
    // Of a page with these records; bare names belong to the first.
    explicit References(std::vector<QString> own);

    void record(const QString &name);
    void item(const Item &item);
    void note(const QString &record, int code); // of a record or block; empty: the first record
    void add(const Terms &terms, const QString &record = {});
    void add(const Condition &condition);
    void add(const Sums &sums);
    void total(const Item &item);
    void add(const Rules &rules);
    void add(const Page &page);

    std::set<QString> records;
    std::set<std::pair<QString, QString>> items; // record, item
    // The items that sum or compare others.
    std::set<std::pair<QString, QString>> totals;
    // What a sum takes off, each with the sum: "RECORD.ITEM".
    std::set<std::pair<QString, QString>> takenOff;
    std::set<QString> lists;
    std::set<std::pair<QString, int>> notes; // block, code
    std::set<QString> pages;                 // that it checks inside itself

private:
    const QString &name(const QString &record) const
    {
        return record.isEmpty() ? own_.front() : record;
    }

    std::vector<QString> own_;
};

} // namespace models
