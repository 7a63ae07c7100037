#pragma once

#include <QString>
#include <QStringList>

#include <vector>

namespace data {

// Where something was written.
struct Place {
    QString file;
    int line = 0;

    QString text() const { return file + u':' + QString::number(line); }
};

// What is wrong with the sheets: all of it is collected before anybody is told.
class Faults {
public:
    void add(const Place &place, const QString &text) { faults_.push_back({place, text}); }
    bool isEmpty() const { return faults_.empty(); }

    // One line a fault, in the order of files and lines.
    QStringList lines() const;

private:
    struct Fault {
        Place place;
        QString text;
    };
    std::vector<Fault> faults_;
};

// A line of a sheet: its first cell tells what the others mean.
struct Line {
    Place place;
    QString kind;
    QStringList cells; // the cells behind it

    // Empty when the line ends before it.
    QString cell(int at) const { return cells.value(at); }
};

// The lines that are neither empty nor a comment.
std::vector<Line> sheetLines(const QString &file, const QStringList &lines);

} // namespace data
