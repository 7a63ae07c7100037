#include "files/braces.h"

#include "platform/core/text.h"

namespace files {

QString strComponerLlaves(const QStringList &valores)
{
    QStringList items;
    for (const QString &value : valores)
        items += u'{' + core::trimmed(value) + u'}';
    return items.join(u',');
}

QStringList descomponerLlaves(const QString &linea)
{
    QStringList values;
    for (qsizetype at = 0; at >= 0;) {
        const qsizetype begin = linea.indexOf(u'{', at);
        const qsizetype end = begin < 0 ? -1 : linea.indexOf(u'}', begin);
        if (end < 0)
            break;
        values += core::trimmed(QStringView(linea).sliced(begin + 1, end - begin - 1));
        at = linea.indexOf(u',', end);
    }
    return values;
}

} // namespace files
