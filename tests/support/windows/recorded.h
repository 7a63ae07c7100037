#pragma once

#include "platform/core/files.h"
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
        return std::make_unique<Recorder>(*this, job.landscape);
    }

    // A text or picture at its place. Every character of the recorded fonts is 96 twips wide and
    // 161 high.
    struct Drawn {
        int page;
        windows::Twips place;
        QString text; // or the path of the picture
        QString font;
        bool landscape;
        bool picture;
        double room = windows::Printer::unlimited;
    };

    std::vector<windows::PrintJob> jobs;
    std::vector<Drawn> drawn;
    QStringList unknownFonts; // printed in "Arial"
    RecordedLines paper;      // of all jobs, one after the other
    QStringList html;

private:
    class Recorder : public windows::Printer {
    public:
        Recorder(RecordedPrinters &printers, bool landscape)
            : printers_(printers), landscape_(landscape)
        {
        }

        void line(const QString &text, const core::LineStyle &style) override
        {
            printers_.paper.line(text, style);
        }
        void endPage() override
        {
            printers_.paper.endPage();
            page_ += begun_;
            begun_ = false;
        }
        bool endDocument() override { return printers_.paper.endDocument(); }
        void html(const QString &text) override { printers_.html.append(text); }
        void landscape(bool lying) override { landscape_ = lying; }
        QString font(const QString &name, double) override
        {
            return font_ = printers_.unknownFonts.contains(name) ? QString("Arial") : name;
        }
        windows::Twips size(const QString &text) override { return {96.0 * text.size(), 161}; }
        bool text(windows::Twips place, const QString &text, double room) override
        {
            begun_ = true;
            printers_.drawn.push_back({page_, place, text, font_, landscape_, false, room});
            return true;
        }
        bool picture(windows::Twips place, const QString &file, windows::White) override
        {
            if (!core::fileExists(file))
                return false;
            begun_ = true;
            printers_.drawn.push_back({page_, place, file, {}, landscape_, true});
            return true;
        }

    private:
        int page_ = 1;
        bool begun_ = false;
        QString font_;
        RecordedPrinters &printers_;
        bool landscape_;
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
