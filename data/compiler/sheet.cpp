#include "data/compiler/sheet.h"

#include <algorithm>
#include <tuple>

namespace data {

QStringList Faults::lines() const
{
    std::vector<Fault> sorted = faults_;
    std::ranges::stable_sort(sorted, {}, [](const Fault &fault) {
        return std::tie(fault.place.file, fault.place.line);
    });
    QStringList result;
    for (const auto &[place, text] : sorted)
        result += place.text() + ": " + text;
    result.removeDuplicates();
    return result;
}

std::vector<Line> sheetLines(const QString &file, const QStringList &lines)
{
    std::vector<Line> result;
    int number = 0;
    for (const QString &text : lines) {
        ++number;
        const QString content = text.trimmed();
        if (content.isEmpty() || content.startsWith(u'#'))
            continue;
        QStringList cells = content.split(u'|');
        for (QString &cell : cells)
            cell = cell.trimmed();
        while (cells.size() > 1 && cells.last().isEmpty())
            cells.removeLast();
        result.push_back({{file, number}, cells.takeFirst(), cells});
    }
    return result;
}

} // namespace data
