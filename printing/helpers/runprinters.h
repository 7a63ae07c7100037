#pragma once

#include "platform/windows/printer.h"

#include <QDateTime>

namespace helpers {

// The printers during a run that prints several documents. "PDF" asks for a file once: the first
// document gets it, further ones the same name with a number. One that is there already may be an
// older copy, whose figures would mislead, or anything else: who replaces the first file is asked,
// and else the next free number is taken. JV200_PDF names the file without any question.
class RunPrinters : public windows::Printers {
public:
    // Stands before the printers in use as long as it lives.
    RunPrinters() : machine_(windows::printers()), scope_(*this) {}

    QStringList names() const override { return machine_.names(); }
    QString preset() const override { return machine_.preset(); }
    std::unique_ptr<windows::Printer> open(const windows::PrintJob &job) override;

    // Asks now, if there is anything to ask. False when the user gave no file.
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
    bool pdf(const windows::PrintJob &job) const;
    QString numbered(int document) const;
    QString next();
    bool replaces(const QString &file);

    windows::Printers &machine_;
    windows::PrintersScope scope_;
    QString file_;
    bool replacing_ = false; // older files, as the user said so far
    QDateTime replaced_;     // when the older first file was printed
    int documents_ = 0;
    QStringList older_;
};

} // namespace helpers
