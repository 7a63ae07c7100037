#include "data/compiler/outputs/outputs.h"
#include "data/compiler/print/objects.h"

namespace data {

namespace {

// "IMPORTE IMP_NOMINAL NUM 14": key, property, type and length; those between may be missing.
QString fieldLine(const QString &format, const QString &prefix, const QString &object,
                  QStringList words)
{
    static const QStringList types = {"NUM", "NUM+-", "DEC3"};
    const QString length = words.takeLast();
    const QString type = types.contains(words.value(words.size() - 1)) ? words.takeLast() : "TXT";
    const QString property = words.last() == u"-" ? QString() : words.last();
    const bool withProperty = !object.isEmpty() && !property.isEmpty();
    return QStringList{format,
                       "-",
                       prefix + words.first(),
                       type,
                       length,
                       "",
                       "",
                       "",
                       "",
                       withProperty ? object : "",
                       withProperty ? property : ""}
        .join(u'|');
}

// The print module must have the property that a field fills. A representative has three of each.
void checkProperty(const Sheets &sheets, const Line &line, const QString &field, Faults &faults)
{
    const QStringList cells = field.split(u'|');
    const QString name = cells[9] + u'.' + cells[10] + (cells[10].endsWith(u'_') ? "1" : "");
    if (!cells[10].isEmpty() && !property(sheets, name))
        faults.add(line.place, QString("there is no property %1").arg(name));
}

} // namespace

QStringList formatLines(const Sheets &sheets, Faults &faults)
{
    QStringList result;
    for (const Line &line : sheets.formats) {
        const QStringList names = line.cell(0).split(u' ', Qt::SkipEmptyParts);
        const QStringList objects = line.cell(1).split(u' ', Qt::SkipEmptyParts);
        if (!objects.isEmpty() && objects.size() != names.size() && objects.size() != 1)
            faults.add(line.place, "formats have one object, or each its own");
        for (qsizetype at = 0; at < names.size(); ++at) {
            const QString name = names[at];
            const QString object = objects.value(at, objects.value(0));
            const bool item = name.startsWith("A03");
            const QString prefix = item ? "" : QString("F%1E_").arg(name.mid(1, 2).toInt());
            result += QString("%1|-|TIPO_REG|TXT|%2|%1|S").arg(name).arg(name.size());
            if (item)
                result += name + "|-|PARTIDA|NUM|4";
            for (const QString &field : line.cells.sliced(2)) {
                const QStringList words = field.simplified().split(u' ');
                if (words.size() < 2 || words.size() > 4)
                    faults.add(line.place, QString("\"%1\" is no field").arg(field));
                else
                    checkProperty(sheets, line,
                                  result.emplace_back(fieldLine(name, prefix, object, words)),
                                  faults);
            }
            // Readers trim lines: without it a record would lose its last blanks.
            if (!item)
                result += name + "|-|FIN|TXT|1|.";
        }
    }
    return result;
}

} // namespace data
