#pragma once

#include "platform/core/currency.h"
#include "platform/core/error.h"

#include <QDate>
#include <QString>

#include <compare>
#include <concepts>
#include <memory>
#include <variant>

namespace core {

// What a Value can hold besides plain data derives from this.
class Object {
public:
    virtual ~Object() = default;
};

struct Null {};

// A value of any kind, as a record item, a database column or a collection holds it.
//
// Reading converts: nothing reads as 0, "" or no date; true is -1 as a number, and a number other
// than 0 is true; a text must be a number (in Spanish form) to become one, else error 13; null
// throws error 94.
class Value {
public:
    Value() = default;
    Value(Null) : data_(Null()) {}
    Value(const QString &text) : data_(text) {}
    Value(const char *text) : data_(QString::fromUtf8(text)) {}
    Value(Currency amount) : data_(amount) {}
    Value(double number) : data_(number) {}
    Value(QDate date) : data_(date) {}
    Value(std::same_as<bool> auto truth) : data_(truth) {}
    template<std::integral Integer>
    requires(!std::same_as<Integer, bool>) Value(Integer number)
    {
        if (std::in_range<qint32>(number))
            data_ = static_cast<qint32>(number);
        else
            data_ = static_cast<double>(number);
    }
    template<std::derived_from<Object> Type>
    Value(std::shared_ptr<Type> object) : data_(std::shared_ptr<Object>(std::move(object)))
    {
    }

    bool isEmpty() const { return holds<std::monostate>(); } // never set
    bool isNull() const { return holds<Null>(); }
    bool isText() const { return holds<QString>(); }
    bool isInteger() const { return holds<qint32>(); }
    bool isCurrency() const { return holds<Currency>(); }
    bool isDouble() const { return holds<double>(); }
    bool isDate() const { return holds<QDate>(); }
    bool isBoolean() const { return holds<bool>(); }
    bool isObject() const { return holds<std::shared_ptr<Object>>(); }

    QString toText() const; // numbers with a comma, dates d/m/yyyy
    qint32 toInt() const;   // halves to the even neighbour
    Currency toCurrency() const;
    double toDouble() const;
    QDate toDate() const;
    bool toBool() const;

    // The object, or none when there is none of this type.
    template<class Type>
    std::shared_ptr<Type> toObject() const
    {
        const auto object = std::get_if<std::shared_ptr<Object>>(&data_);
        return object ? std::dynamic_pointer_cast<Type>(*object) : nullptr;
    }

    // Numbers, dates and truth values by value, a number before any text, texts by character code;
    // nothing is equal to 0 and to "". Null has no order, not even with itself.
    friend std::partial_ordering operator<=>(const Value &a, const Value &b);
    friend bool operator==(const Value &a, const Value &b) { return (a <=> b) == 0; }

private:
    template<class Type>
    bool holds() const
    {
        return std::holds_alternative<Type>(data_);
    }

    std::variant<std::monostate, Null, QString, qint32, Currency, double, QDate, bool,
                 std::shared_ptr<Object>>
        data_;
};

} // namespace core
