#pragma once

#include "platform/core/text.h"

#include <QStringList>

#include <functional>
#include <map>
#include <optional>
#include <vector>

namespace core {

enum class Blanks {
    Trimmed, // a value loses outer blanks and one pair of quotes
    Kept     // everything behind the "="
};

// The content of an INI file. Sections and keys are found in any letter case, the first match wins.
// Changing it keeps all other lines, comments too.
class IniContent {
public:
    IniContent() = default;
    explicit IniContent(const QStringList &lines);
    QStringList lines() const;

    QStringList sections() const;
    bool hasSection(const QString &section) const;
    QStringList keys(const QString &section) const; // in file order

    // Nothing when the section or key is missing; an empty value is an empty text.
    std::optional<QString> value(const QString &section, const QString &key,
                                 Blanks blanks = Blanks::Trimmed) const;

    // Makes what is missing. A name or value that would break the file's lines is error 5.
    void set(const QString &section, const QString &key, const QString &value);
    void remove(const QString &section, const QString &key);

private:
    struct Section {
        QString head{}; // its line as it stands in the file
        QString name{};
        QStringList lines{};

        qsizetype find(const QString &key) const; // -1 for none
    };
    const Section *find(const QString &section) const;
    Section &add(const QString &head, const QString &name);

    QStringList before_; // what stands before the first section
    std::vector<Section> sections_;
    std::map<QString, std::size_t, TextLess> places_; // of the first one of each name
};

// An INI file. Every call reads it anew: nothing is kept.
class IniFile {
public:
    // While the file does not exist, the installed one (if named) is read in its place.
    explicit IniFile(QString path, QString installed = {});

    const QString &path() const { return path_; }

    // A missing file is an empty one, and so is one that cannot be read.
    IniContent read() const;
    // For whoever would then lose what it holds: throws why it cannot be read.
    IniContent mustRead() const;

    QString value(const QString &section, const QString &key, const QString &otherwise = {},
                  Blanks blanks = Blanks::Trimmed) const;

    // All changes in one go, while other writers wait. False when they could not be written: then
    // the file is as it was.
    bool change(const std::function<void(IniContent &)> &changes) const;
    bool write(const QString &section, const QString &key, const QString &value) const;
    // The same for who has to tell the user: they throw why it could not be written.
    void mustChange(const std::function<void(IniContent &)> &changes) const;
    void mustWrite(const QString &section, const QString &key, const QString &value) const;

private:
    QString path_;
    QString installed_;
};

// A file that belongs to a program (without a name, the running one): its own copy in the settings
// folder, or the installed one until something is written.
IniFile settingsIni(const QString &name, const QString &program = {});

} // namespace core
