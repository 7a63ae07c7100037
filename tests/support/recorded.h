#pragma once

#include "platform/core/clock.h"
#include "platform/core/lineprinter.h"
#include "platform/core/notices.h"
#include "platform/core/numbers.h"

#include <deque>
#include <gtest/gtest.h>
#include <vector>

// Stand-ins for what a user or the machine would bring into a test.
namespace support {

// Records all boxes and answers questions from a list. A question that nobody announced fails the
// test.
class RecordedNotices : public core::Notices {
public:
    core::Answer show(const core::Notice &notice) override;

    void answer(core::Answer answer) { answers_.push_back(answer); }

    const std::vector<core::Notice> &all() const { return shown_; }
    int count() const { return static_cast<int>(shown_.size()); }
    core::Notice last() const { return shown_.empty() ? core::Notice() : shown_.back(); }
    void clear() { shown_.clear(); }

private:
    std::vector<core::Notice> shown_;
    std::deque<core::Answer> answers_;
};

// Stands still at the time given; its random numbers are 1, 2, 3...
class FixedClock : public core::Clock {
public:
    QDateTime time = QDateTime(QDate(2004, 7, 1), QTime(10, 30, 0));

    QDateTime now() const override { return time; }
    quint32 random() override { return ++last_; }

private:
    quint32 last_ = 0;
};

// Keeps what a listing prints.
class RecordedLines : public core::LinePrinter {
public:
    struct Line {
        QString text;
        core::LineStyle style;
    };

    void line(const QString &text, const core::LineStyle &style) override
    {
        lines.push_back({text, style});
    }
    void endPage() override { ++pages; }
    bool endDocument() override
    {
        ++documents;
        return !fails;
    }

    std::vector<Line> lines;
    int pages = 0; // ended by the program, not because they were full
    int documents = 0;
    bool fails = false; // what the next documents answer
};

} // namespace support

// Readable failures.
inline void PrintTo(const QString &text, std::ostream *out)
{
    *out << '"' << text.toStdString() << '"';
}
inline void PrintTo(const QDate &date, std::ostream *out)
{
    *out << date.toString(Qt::ISODate).toStdString();
}
namespace core {
inline void PrintTo(Currency amount, std::ostream *out)
{
    *out << plainText(amount).toStdString();
}
} // namespace core
