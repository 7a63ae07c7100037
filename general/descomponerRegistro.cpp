#include "general/descomponerRegistro.h"

#include "platform/core/text.h"

namespace general {

QStringList descomponerRegistro(const QString &line, const QString &separator, int fields)
{
    QString clean = line;
    clean.remove(u'\t').remove(u'\r').remove(u'\n');

    // A separator of several characters never matches.
    QStringList items = core::split(clean, separator.size() == 1 ? separator : QString());
    for (QString &item : items)
        item = core::trimmed(item);
    while (items.size() < fields)
        items.append(QString());
    return items;
}

} // namespace general
