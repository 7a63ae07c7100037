#pragma once

#include "platform/core/currency.h"

#include <QString>

#include <vector>

namespace models {

// An item of a record: "RECORD.ITEM", or "ITEM" alone, whose record is told by where it stands.
struct Item {
    Item() = default;
    Item(const QString &text);
    Item(const char *text) : Item(QString::fromUtf8(text)) {}
    Item(const QString &itemRecord, const QString &itemName) : record(itemRecord), name(itemName) {}

    QString record;
    QString name;
};

// A signed sum, written as "+A -B". A bare name belongs to the record told by where the sum stands;
// "HABER_200B:" names another one for the bare names after it, "DEUDORES_200.TOTAL" one item
// elsewhere. "3005.06" is a number and "#SOCIOS_LST" the number of rows of a list. (An item whose
// name is a number is written with its record: "DED_CON_LIM_G.1999".)
class Terms {
public:
    struct Term {
        enum Kind { Value, Number, Rows };
        Kind kind;
        bool minus;
        Item item; // of rows: the list
        core::Currency number;
    };

    Terms() = default;
    Terms(const QString &text);
    Terms(const char *text) : Terms(QString::fromUtf8(text)) {}
    Terms(const Item &item)
        : Terms(item.record.isEmpty() ? item.name : item.record + '.' + item.name)
    {
    }

    // As it was written.
    const QString &text() const { return text_; }
    bool isEmpty() const { return terms_.empty(); }
    // The first item; without a name when there is none.
    Item first() const;
    auto begin() const { return terms_.begin(); }
    auto end() const { return terms_.end(); }

private:
    QString text_;
    std::vector<Term> terms_;
};

} // namespace models
