#include "data/compiler/outputs/outputs.h"
#include "data/compiler/print/objects.h"

#include <optional>

namespace data {

namespace {

// "IMPORTE IMP_NOMINAL NUM 14": key, property, type and length; all but the key may be missing.
struct Field {
    QString key;
    QString property; // the key unless given, empty for "-"
    QString type = "TXT";
    int length = 0;
    bool cut = false; // a longer text loses its end
};

std::optional<Field> readField(const QString &cell)
{
    static const QStringList types = {"NUM", "NUM+-", "DEC3"};
    QStringList words = cell.simplified().split(u' ');
    Field field;
    field.key = words.takeFirst();
    if (!words.isEmpty() && words.last() == u"cut") {
        field.cut = true;
        words.removeLast();
    }
    if (!words.isEmpty() && words.last().toInt() > 0)
        field.length = words.takeLast().toInt();
    if (!words.isEmpty() && types.contains(words.last()))
        field.type = words.takeLast();
    field.property = words.isEmpty() ? field.key : words.takeFirst();
    if (field.property == u"-")
        field.property.clear();
    return words.isEmpty() && !field.key.isEmpty() ? std::optional(field) : std::nullopt;
}

// How many characters can be typed into the box of a property, 0 for any number of them.
int typedLength(const Sheets &sheets, const Property &property)
{
    const Item *box =
        sheets.item(property.source.section(u'.', 0, 0), property.source.section(u'.', 1));
    const Item &item = box ? *box : property.item;
    return sheets.kind(item) == u"TX" ? sheets.length(item) : 1;
}

// The print module must have the property that a field fills, and nothing of it may get lost on the
// way. A representative has three of each.
void checkField(const Sheets &sheets, const Line &line, const QString &object, Field &field,
                Faults &faults)
{
    if (object.isEmpty() || field.property.isEmpty()) {
        if (!field.length)
            faults.add(line.place, QString("%1 has no length").arg(field.key));
        return;
    }
    const QString name =
        object + u'.' + field.property + (field.property.endsWith(u'_') ? "1" : "");
    const Property *known = property(sheets, name);
    if (!known)
        return faults.add(line.place, QString("there is no property %1").arg(name));
    if (!field.length)
        field.length = dataLength(sheets, *sheets.objects.find(object), *known);
    const int typed = typedLength(sheets, *known);
    if (!typed)
        faults.add(line.place, QString("%1 takes a text of any length").arg(name));
    if (field.type == u"TXT" && typed > field.length && !field.cut)
        faults.add(line.place, QString("%1 has room for %2 characters of %3")
                                   .arg(field.key)
                                   .arg(field.length)
                                   .arg(typed));
}

QString fieldLine(const QString &format, const QString &prefix, const QString &object,
                  const Field &field)
{
    const bool withProperty = !object.isEmpty() && !field.property.isEmpty();
    return QStringList{format,
                       "-",
                       prefix + field.key,
                       field.type,
                       QString::number(field.length),
                       "",
                       "",
                       "",
                       "",
                       withProperty ? object : "",
                       withProperty ? field.property : ""}
        .join(u'|');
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
            for (const QString &cell : line.cells.sliced(2)) {
                auto field = readField(cell);
                if (!field) {
                    faults.add(line.place, QString("\"%1\" is no field").arg(cell));
                    continue;
                }
                checkField(sheets, line, object, *field, faults);
                result += fieldLine(name, prefix, object, *field);
            }
            // Readers trim lines: without it a record would lose its last blanks.
            if (!item)
                result += name + "|-|FIN|TXT|1|.";
        }
    }
    return result;
}

} // namespace data
