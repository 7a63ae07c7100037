#pragma once

#include <QString>

#include <exception>

namespace core {

enum class Language { Spanish, Basque };

// The language of the descriptions below and of other texts of the platform. Set by each program.
Language language();
void setLanguage(Language language);

// The text in the current language.
inline QString inLanguage(const QString &spanish, const QString &basque)
{
    return language() == Language::Basque ? basque : spanish;
}

// A failure with the number that callers test, a description for the user and the place it came
// from.
class Error : public std::exception {
public:
    enum Number {
        InvalidCall = 5, // no such position or key, argument out of range
        Overflow = 6,
        TypeMismatch = 13,
        FileNotFound = 53,
        DiskFull = 61,
        FileFailure = 75, // a file or folder cannot be read or written
        NoObject = 91,
        InvalidNull = 94,
        KeyExists = 457,
        DuplicateRow = 3022, // a second row with the same unique key
        Database = 3000      // any other failure of a database
    };

    // Without a description that of the number is used, with the source where that is a file.
    explicit Error(int number, const QString &description = {}, const QString &source = {});

    static Error keyNotFound(const QString &key);
    static Error keyExists(const QString &key);

    int number() const { return number_; }
    const QString &description() const { return description_; }
    const QString &source() const { return source_; }
    const char *what() const noexcept override { return what_.constData(); }

private:
    int number_;
    QString description_;
    QString source_;
    QByteArray what_;
};

} // namespace core
