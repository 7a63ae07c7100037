#include "platform/core/value.h"

#include "platform/core/dates.h"
#include "platform/core/numbers.h"

namespace core {
namespace {

template<class... Cases>
struct Overloaded : Cases... {
    using Cases::operator()...;
};
template<class... Cases>
Overloaded(Cases...) -> Overloaded<Cases...>;

[[noreturn]] void refuseNull()
{
    throw Error(Error::InvalidNull);
}

[[noreturn]] void refuseType()
{
    throw Error(Error::TypeMismatch);
}

} // namespace

QString Value::toText() const
{
    return std::visit(
        Overloaded{[](std::monostate) { return QString(); }, [](Null) -> QString { refuseNull(); },
                   [](const QString &text) { return text; },
                   [](qint32 number) { return QString::number(number); },
                   [](Currency amount) { return plainText(amount).replace(u'.', u','); },
                   [](double number) { return plainText(number).replace(u'.', u','); },
                   [](QDate date) { return shortDate(date); },
                   [](bool truth) { return truth ? QStringLiteral("-1") : QStringLiteral("0"); },
                   [](const std::shared_ptr<Object> &) -> QString { refuseType(); }},
        data_);
}

double Value::toDouble() const
{
    return std::visit(Overloaded{[](std::monostate) { return 0.0; },
                                 [](Null) -> double { refuseNull(); },
                                 [](const QString &text) {
                                     const auto number = strictNumber(text);
                                     return number ? *number : throw Error(Error::TypeMismatch);
                                 },
                                 [](qint32 number) { return static_cast<double>(number); },
                                 [](Currency amount) { return amount.toDouble(); },
                                 [](double number) { return number; },
                                 [](QDate date) { return static_cast<double>(dateSerial(date)); },
                                 [](bool truth) { return truth ? -1.0 : 0.0; },
                                 [](const std::shared_ptr<Object> &) -> double { refuseType(); }},
                      data_);
}

qint32 Value::toInt() const
{
    if (const auto number = std::get_if<qint32>(&data_))
        return *number;
    return toInt32(toDouble());
}

Currency Value::toCurrency() const
{
    if (const auto amount = std::get_if<Currency>(&data_))
        return *amount;
    if (const auto number = std::get_if<qint32>(&data_))
        return Currency(*number);
    if (const auto text = std::get_if<QString>(&data_)) {
        const auto amount = strictAmount(*text);
        return amount ? *amount : throw Error(Error::TypeMismatch);
    }
    return Currency(toDouble());
}

QDate Value::toDate() const
{
    if (const auto date = std::get_if<QDate>(&data_))
        return *date;
    if (const auto text = std::get_if<QString>(&data_)) {
        const QDate date = readDate(*text);
        return date.isValid() ? date : throw Error(Error::TypeMismatch);
    }
    return dateFromSerial(toInt());
}

bool Value::toBool() const
{
    if (const auto truth = std::get_if<bool>(&data_))
        return *truth;
    return toDouble() != 0;
}

std::partial_ordering operator<=>(const Value &a, const Value &b)
{
    if (a.isNull() || b.isNull())
        return std::partial_ordering::unordered;
    if (a.isObject() || b.isObject()) {
        const bool same =
            a.isObject() && b.isObject() && a.toObject<Object>() == b.toObject<Object>();
        return same ? std::partial_ordering::equivalent : std::partial_ordering::unordered;
    }
    if (a.isText() || b.isText()) {
        if ((a.isText() || a.isEmpty()) && (b.isText() || b.isEmpty()))
            return a.toText().compare(b.toText()) <=> 0;
        return a.isText() ? std::partial_ordering::greater : std::partial_ordering::less;
    }
    const bool exact = !a.isDouble() && !b.isDouble();
    return exact ? std::partial_ordering(a.toCurrency() <=> b.toCurrency())
                 : a.toDouble() <=> b.toDouble();
}

} // namespace core
