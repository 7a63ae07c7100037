#pragma once

#include <QStringList>

#include <vector>

namespace print {

// A line of a print-definition file, which describes the pages of the forms and their fields.
struct DefinitionLine {
    enum Kind { Page, Field };

    Kind kind;
    QStringList fields; // 25 at least

    // Counted from 1, as the layout of the file is described.
    const QString &field(int number) const { return fields[number - 1]; }
};

// Throws when the file cannot be read. Lines of other kinds are left out.
std::vector<DefinitionLine> readDefinition(const QString &path, const QString &separator = "@");

} // namespace print
