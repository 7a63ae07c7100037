#pragma once

#include <QString>

#include <optional>
#include <vector>

namespace files {

// A type of field: how its values look in a record. A sign and a written point are part of the
// length; prefix and suffix stand around it.
struct FieldType {
    enum Kind { Text, Integer, WrittenPoint, ImpliedPoint };

    QString name;
    Kind kind;
    bool sign;
    int decimals;
    QString standard; // the value of a field that has none
    QString prefix;
    QString suffix;

    static const std::vector<FieldType> &all();
    // By its exact name; nothing for an unknown one.
    static const FieldType *find(const QString &name);

    int smallestLength() const { return 1 + sign + decimals + (kind == WrittenPoint); }

    // The value in the given length. Nothing is ever rounded: a number with other characters, more
    // digits or more decimals than there is room for is refused. Only texts are cut.
    std::optional<QString> format(const QString &value, int length) const;
    // What a field holds instead of a refused value.
    QString zero(int length) const;
    // Whether a text found in a record can be such a value.
    bool accepts(QStringView content) const;
};

} // namespace files
