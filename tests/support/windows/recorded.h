#pragma once

#include "platform/windows/files.h"
#include "platform/windows/printer.h"
#include "tests/support/recorded.h"

namespace support {

// Keeps what is printed, whichever printer is asked for.
class RecordedPrinters : public windows::Printers {
public:
    QStringList names() const override { return {"HP", "PDF"}; }
    QString preset() const override { return "HP"; }
    std::unique_ptr<windows::Printer> open(const windows::PrintJob &job) override
    {
        jobs.push_back(job);
        return std::make_unique<Recorder>(*this);
    }

    std::vector<windows::PrintJob> jobs;
    RecordedLines paper; // of all jobs, one after the other
    QStringList html;

private:
    class Recorder : public windows::Printer {
    public:
        explicit Recorder(RecordedPrinters &printers) : printers_(printers) {}

        void line(const QString &text, const core::LineStyle &style) override
        {
            printers_.paper.line(text, style);
        }
        void endPage() override { printers_.paper.endPage(); }
        bool endDocument() override { return printers_.paper.endDocument(); }
        void html(const QString &text) override { printers_.html.append(text); }

    private:
        RecordedPrinters &printers_;
    };
};

// Answers every question for a file or folder with one path; none is Cancel. Keeps what is opened
// with other programs.
class AnsweredFileDialogs : public windows::FileDialogs {
public:
    std::optional<QString> answer;
    std::vector<windows::FileQuestion> asked;
    QStringList opened;

    std::optional<QString> save(const windows::FileQuestion &question) override
    {
        asked.push_back(question);
        return answer;
    }
    std::optional<QString> open(const windows::FileQuestion &question) override
    {
        return save(question);
    }
    std::optional<QString> folder(const windows::FileQuestion &question) override
    {
        return save(question);
    }
    bool openAssociated(const QString &address) override
    {
        opened.append(address);
        return true;
    }
};

} // namespace support
