#include "data/compiler/print/objects.h"

#include <algorithm>
#include <set>

namespace data {
namespace {

// Free numbers from here on.
constexpr int firstCounter = 5000;

void takeFromBox(const Sheets &sheets, Property &property, Faults &faults)
{
    const QString name = property.source;
    const Item *box = sheets.item(name.section(u'.', 0, 0), name.section(u'.', 1));
    if (!box || box->kind != Item::Value) {
        faults.add(property.place, QString("there is no box %1").arg(name));
        return;
    }
    Item &item = property.item;
    item.type = box->type;
    if (!item.length)
        item.length = box->length;
    item.obligatory = item.obligatory || box->obligatory;
    item.captions = item.captions.otherwise(box->captions);
    if (property.ofBox) {
        property.box = box->printed;
        property.counter = box->number;
    }
}

// How the print module holds a value, and how a list gives it to the bar code.
struct Held {
    const char *memory;
    const char *type;
    int decimals;
    int length;
    const char *output;
};

Held heldAs(const Sheets &sheets, const PrintObject &object, const Item &item)
{
    const bool rows = object.kind == PrintObject::Rows;
    const QString kind = sheets.kind(item);
    if (kind == u"IM")
        return {"CUR", "IMPORTE", 2, 14, "E"};
    if (kind == u"ND" || kind == u"NB")
        return {"CUR", "PORCENTAJE", 3, 14, "E"};
    // In a row a year would get a thousands point.
    if (kind == u"NE")
        return rows ? Held{"STR", "TEXTO", 0, 9, "D"} : Held{"LNG", "ENTERO", 0, 9, "D"};
    if (kind == u"BO")
        return {"STR", "MARCA", 0, 1, "T"};
    return {"STR", "TEXTO", 0, kind == u"FE" ? 10 : 75, "T"};
}

int lengthOf(const Sheets &sheets, const Item &item, const Held &held)
{
    const int own = sheets.length(item);
    return own ? own : held.length;
}

QString propertyLine(const Sheets &sheets, const PrintObject &object, const Property &property,
                     int order)
{
    const Item &item = property.item;
    const Held held = heldAs(sheets, object, item);
    const QString length = QString::number(lengthOf(sheets, item, held));
    const QString box = property.box ? QString::number(property.box) : "";
    return QStringList{object.name,
                       QString::number(order),
                       property.name,
                       item.captions.spanish,
                       item.captions.basque,
                       held.memory,
                       item.obligatory ? "S" : "N",
                       "",
                       length,
                       "",
                       QString::number(property.counter),
                       box,
                       object.kind == PrintObject::Rows ? "X" : "",
                       held.type,
                       QString::number(held.decimals),
                       "",
                       length,
                       held.output,
                       length,
                       item.sign == u"+" ? "N" : "S",
                       "0",
                       ""}
        .join(u'|');
}

} // namespace

void linkObjects(Sheets &sheets, Faults &faults)
{
    std::map<int, const Property *> numbers;
    std::map<int, const Property *> amongBoxes; // the print module never has them beside the others
    for (PrintObject &object : sheets.objects)
        for (Property &property : object.properties) {
            if (!property.source.isEmpty())
                takeFromBox(sheets, property, faults);
            else if (!sheets.type(property.item))
                faults.add(property.place,
                           QString("there is no type \"%1\"").arg(property.item.type));
            if (property.item.captions.isEmpty())
                faults.add(property.place, QString("%1 has no texts").arg(property.name));
            if (!property.counter)
                continue;
            auto &taken = object.kind == PrintObject::Boxes ? amongBoxes : numbers;
            const auto [other, added] = taken.try_emplace(property.counter, &property);
            if (!added)
                faults.add(property.place,
                           QString("the counter %1 is that of %2 (%3)")
                               .arg(property.counter)
                               .arg(other->second->name, other->second->place.text()));
        }
    int next = firstCounter;
    for (PrintObject &object : sheets.objects)
        for (Property &property : object.properties)
            if (!property.counter) {
                while (numbers.contains(next))
                    ++next;
                property.counter = next++;
            }
}

const Property *property(const Sheets &sheets, const QString &name)
{
    const PrintObject *object = sheets.objects.find(name.section(u'.', 0, 0));
    return object ? object->properties.find(name.section(u'.', 1)) : nullptr;
}

int dataLength(const Sheets &sheets, const PrintObject &object, const Property &property)
{
    return lengthOf(sheets, property.item, heldAs(sheets, object, property.item));
}

int codeLength(const Sheets &sheets, const PrintObject &object, const Property &property)
{
    constexpr int marks = 4; // sign and frame of a packed number: "*@+...#"
    const Held held = heldAs(sheets, object, property.item);
    const bool packed = object.kind == PrintObject::Rows && QLatin1String(held.output) == u"E";
    return dataLength(sheets, object, property) + (packed ? marks : 0);
}

// Values that lie among the boxes are no objects for the print module.
static bool isWritten(const PrintObject &object)
{
    return object.kind != PrintObject::Boxes;
}

QStringList objectLines(const Sheets &sheets)
{
    QStringList result;
    for (const PrintObject &object : sheets.objects)
        if (isWritten(object))
            result += object.name;
    return result;
}

QStringList propertyLines(const Sheets &sheets)
{
    QStringList result;
    for (const PrintObject &object : sheets.objects) {
        int order = 0;
        if (isWritten(object))
            for (const Property &property : object.properties)
                result += propertyLine(sheets, object, property, ++order);
    }
    return result;
}

} // namespace data
