#include "data/compiler/boxes.h"

#include "data/compiler/links.h"

namespace data {

Texts Box::title() const
{
    const auto joined = [](const QString &title, const QString &caption) {
        const bool said = caption.startsWith(title, Qt::CaseInsensitive);
        return said ? caption : title + ": " + caption;
    };
    const Texts &title = record->description;
    return {joined(title.spanish, item->captions.spanish),
            joined(title.basque, item->captions.basque)};
}

std::vector<Box> boxes(const Sheets &sheets)
{
    std::map<QString, QString, core::TextLess> routes;
    for (const auto &[route, record] : sheets.routes)
        routes.try_emplace(record, route);
    std::vector<Box> result;
    for (const Record &record : sheets.records) {
        if (!record.inReturn || record.isRow)
            continue;
        const auto route = routes.find(record.name);
        for (const Item &item : record.items)
            if (item.number)
                result.push_back(
                    {&record, &item, route == routes.end() ? record.name : route->second});
    }
    return result;
}

QString countingLetter(Forms forms)
{
    if (forms & (Ordinary | Simplified))
        return "N";
    return forms & Insurer ? "A" : "B";
}

QString itemKind(const Sheets &sheets, const Item &item)
{
    if (item.type == u"EPIGRAFE")
        return "EP";
    const QString kind = sheets.kind(item);
    if (kind == u"BO")
        return "MR";
    if (kind == u"ND" || kind == u"NB")
        return sheets.type(item)->setting("SIGNO") == u"S" ? "N3" : "PR";
    return kind;
}

} // namespace data
