#pragma once

#include "platform/windows/printer.h"

#include <QDateTime>

namespace helpers {

// The printers during a run that prints several documents. The print system is asked for them once,
// when the first document begins: it may look through the network for them. "PDF" asks for a file
// once: the first document gets it, further ones the same name with a number. One that is there
// already may be an older copy, whose figures would mislead, or anything else: who replaces the
// first file is asked, and else the next free number is taken. JV200_PDF names the file without any
// question.
class RunPrinters : public windows::Printers {
public:
    // Stands before the printers in use as long as it lives.
    RunPrinters() : machine_(windows::printers()), scope_(*this) {}

    QStringList names() const override { return names_.isEmpty() ? machine_.names() : names_; }
    QString preset() const override { return preset_.isEmpty() ? machine_.preset() : preset_; }
    std::unique_ptr<windows::Printer> open(const windows::PrintJob &job) override;

    // Whether the user chose the printer for this run, as is taken for granted. No other one takes
    // the place of a chosen one that has gone: it may stand where others read what comes out of it.
    // A name out of a file that no printer has is the desktop's own.
    void chosen(bool chosen) { chosen_ = chosen; }
    // Asks now, if there is anything to ask. False when the user gave no file. Throws when the
    // chosen printer has gone.
    bool prepare(const windows::PrintJob &job);
    // Takes this one: nobody is asked.
    void file(const QString &path) { file_ = path; }

    // A file, if it is there, that stays although this run has replaced what it belongs to. One
    // that is older than what was replaced was kept before: nobody is asked again.
    void leaves(const QString &file, const QDateTime &replaced);
    // Asks whether such files may go, among them the copies beside the first file that this run
    // replaced and did not print.
    void end();

private:
    QString named(const QString &printer);
    QString numbered(int document) const;
    QString next();
    bool replaces(const QString &file);

    windows::Printers &machine_;
    windows::PrintersScope scope_;
    QStringList names_; // as they were when the first document began
    QString preset_;
    bool chosen_ = true;
    QString file_;
    bool replacing_ = false; // older files, as the user said so far
    QDateTime replaced_;     // when the older first file was printed
    int documents_ = 0;
    QStringList older_;
};

} // namespace helpers
