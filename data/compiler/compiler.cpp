/*
 * Reading gathers sheets and faults in sheets_ and faults_, and write() turns them into databases,
 * printed forms and print files. write() links and checks the sheets, builds its databases and
 * pages in memory, and changes the folder only if faults_ is still empty at two gates. Faults pile
 * up across calls, so one found while reading also stops a later write(). Reading therefore has to
 * be finished before write() is called.
 */
#include "data/compiler/compiler.h"

#include "data/compiler/checks.h"
#include "data/compiler/forms/forms.h"
#include "data/compiler/links.h"
#include "data/compiler/outputs/outputs.h"
#include "data/compiler/print/files.h"
#include "data/compiler/print/objects.h"
#include "data/compiler/print/places.h"
#include "data/compiler/print/records.h"
#include "platform/core/files.h"
#include "platform/core/textfile.h"

#include <QDir>

namespace data {

// This is also the order of reading. "base" has to stay first, because readBase() takes the first
// name.
static const QStringList folders = {"base",     "types", "tables",  "order", "records", "values",
                                    "messages", "pages", "windows", "forms", "print",   "accounts"};

void Compiler::readFolder(const QString &folder)
{
    for (const QString &name : folders)
        readSheets(folder, name);
}

void Compiler::readBase(const QString &folder)
{
    readSheets(folder, folders.first());
}

void Compiler::readSheets(const QString &folder, const QString &name)
{
    const QDir root(folder);
    for (const QString &sheet : core::listFiles(root.filePath(name), "*.txt")) {
        const QString path = QString("%1/%2").arg(name, sheet);
        // With the folder /a/sheets, the sheet x.txt in types gets the place "sheets/types/x.txt",
        // while the file is opened by its full path.
        const QString place = root.dirName() + u'/' + path;
        try {
            Reader(sheets_, faults_)
                .read(place, core::readLines(root.filePath(path), core::Encoding::Utf8));
        } catch (const core::Error &error) {
            // The loop goes on after a file that failed, so one run can report several of them.
            // The fault still keeps write() from writing.
            faults_.add({place, 1}, error.description());
        }
    }
}

void Compiler::readText(const QString &name, const QString &text)
{
    Reader(sheets_, faults_).read(name, core::linesOf(text));
}

static void make(const Sheets &sheets, Databases &made, Faults &faults)
{
    for (const auto output : {makeTypes, makeTexts, makeValueLists, makeRecords, makeScreens,
                              makeColumns, makeMenus, makeCarriedItems})
        output(sheets, made);
    makeStorage(sheets, made, faults);
    // This group is left out after any fault, those of makeStorage() included. The databases are
    // then incomplete, but write() gives them up at its second gate.
    if (faults.isEmpty())
        for (const auto output :
             {makeFormRules, makeSections, makeCalculation, makeDeductions, makeChart})
            output(sheets, made);
}

bool Compiler::write(const QString &folder)
{
    link(sheets_, faults_);
    linkObjects(sheets_, faults_);
    check(sheets_, faults_);
    if (!faults_.isEmpty())
        return false;
    Databases made;
    make(sheets_, made, faults_);
    const std::vector<FormDocument> documents = layForms(sheets_, faults_);
    const std::vector<FormPage> &pages = documents.front().pages;
    formats_ = formatLines(sheets_, faults_);
    codes_ = codeLines(sheets_, faults_);
    checkLists(sheets_, formats_, pages, faults_);
    const QStringList filing = filingLines(sheets_, faults_);
    // The steps since the first gate run even if one of them adds a fault, so the user sees their
    // faults together. This is the last exit with false: what follows changes the folder.
    if (!faults_.isEmpty())
        return false;
    makePrintMasters(sheets_, pages, made);
    makeLooseSheets(sheets_, pages, made);

    const QDir target(folder);
    // New databases are first written in full beside the old ones. If writing one fails, none has
    // been replaced yet.
    const auto unfinished = [&](const char *path) { return target.filePath(path) + ".part"; };
    for (const auto &[name, path] : databaseFiles()) {
        core::createFolder(QFileInfo(target.filePath(path)).path());
        core::deleteFile(unfinished(path));
        made.files[name].write(unfinished(path));
    }
    for (const auto &[name, path] : databaseFiles()) {
        // Unlike what the programs write, installed files are for every user.
        QFile::setPermissions(unfinished(path), QFile::ReadOwner | QFile::WriteOwner |
                                                    QFile::ReadGroup | QFile::ReadOther);
        core::moveFile(unfinished(path), target.filePath(path));
    }
    for (const FormDocument &document : documents)
        writeForms(document, folder);
    writePrintFiles(sheets_, pages, made.files["definitions"], folder);
    core::createFolder(target.filePath("MODIMP/_TAB"));
    core::writeLines(target.filePath("MODIMP/_TAB/F_XML_200.TXT"), filing);
    writeProvinces(made.files["definitions"], folder);
    return true;
}

QStringList Compiler::missingPages() const
{
    // The map brings the buttons of one page together, so each page gives one line, sorted by
    // name.
    std::map<QString, QStringList> missing;
    for (const Screen &screen : sheets_.screens)
        for (const Control &control : screen.controls)
            if (!control.opens.isEmpty() && !listCommand(control.opens) &&
                !sheets_.screens.contains(control.opens))
                missing[control.opens] += control.place.text();
    QStringList result;
    for (const auto &[page, buttons] : missing)
        result += QString("%1 (%2)").arg(page, buttons.join(", "));
    return result;
}

QStringList Compiler::boxesWithoutForm()
{
    // Unlike write(), this neither checks the sheets nor stops at faults: the boxes are compared
    // with whatever pages could be laid.
    link(sheets_, faults_);
    linkObjects(sheets_, faults_);
    return boxesWithoutPage(sheets_, layForms(sheets_, faults_).front().pages);
}

} // namespace data
