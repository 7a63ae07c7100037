#pragma once

#include "data/compiler/reader.h"

namespace data {

// Turns sheets into the databases that the programs read.
class Compiler {
public:
    // All sheets of a folder like this one. Their places begin with its name.
    void readFolder(const QString &folder);
    // Only those that every database needs.
    void readBase(const QString &folder);
    // A sheet without a file, under the name that faults give it.
    void readText(const QString &name, const QString &text);

    // Writes the databases and the printed forms into a folder. If anything is wrong with
    // the sheets the old files stay and the answer is false: see faults.
    bool write(const QString &folder);

    // The format files of the data file of a return and of its bar code, once the rest is written.
    // They are installed by the program that can check them.
    const QStringList &formats() const { return formats_; }
    const QStringList &codes() const { return codes_; }

    QStringList faults() const { return faults_.lines(); }

    // The pages that buttons open although they have no sheet yet, each with its buttons.
    QStringList missingPages() const;
    // The boxes that no printed page shows. After it nothing can be written.
    QStringList boxesWithoutForm();

private:
    void readSheets(const QString &folder, const QString &name);

    Sheets sheets_;
    Faults faults_;
    QStringList formats_;
    QStringList codes_;
};

} // namespace data
