#include "data/compiler/forms/values.h"

#include "data/compiler/print/objects.h"

namespace data {

void FormValues::addSigns(const Line &line)
{
    for (const QString &sign : line.cell(1).split(u' ', Qt::SkipEmptyParts)) {
        if (!sheets_.item(line.cell(0), sign.sliced(1)) || !QString("-=").contains(sign[0]))
            faults_.add(line.place,
                        QString("\"%1\" is no - or = and an item of %2").arg(sign, line.cell(0)));
        signs_[line.cell(0) + u'.' + sign.sliced(1)] = sign[0];
    }
}

QChar FormValues::sign(const QString &name) const
{
    const auto given = signs_.find(name);
    return given == signs_.end() ? QChar() : given->second;
}

Texts FormValues::heading(const QString &value) const
{
    const Property *known = property(sheets_, value);
    const QString name = known && !known->source.isEmpty() ? known->source : value;
    if (const Columns *list = sheets_.columns.find(name.section(u'.', 0, 0)))
        for (const Column &column : list->columns)
            if (core::sameText(column.item, name.section(u'.', 1)))
                return column.captions;
    for (const Screen &screen : sheets_.screens)
        for (const Control &control : screen.controls) {
            if (!core::sameText(control.record + u'.' + control.item, name))
                continue;
            for (const Control &head : screen.controls)
                if (head.name == u"lblColumna" && head.panel == control.panel &&
                    head.column == control.column)
                    return head.captions;
        }
    return {};
}

int FormValues::number(const QString &name)
{
    const auto [known, added] = numbers_.try_emplace(name, 0);
    if (added)
        known->second = nextNumber();
    return known->second;
}

FormValue FormValues::find(const Line &line, const QString &name)
{
    static const Item nothing;
    FormValue result{&nothing, name};
    const Property *known = property(sheets_, name);
    const Item *item = sheets_.item(name.section(u'.', 0, 0), name.section(u'.', 1));
    if (item && (item->number || !ofReturn_)) {
        result.item = item;
        result.counter = ofReturn_ ? item->number : number(name);
    } else if (known) {
        result.item = &known->item;
        result.counter = known->counter;
        const PrintObject &object = sheets_.objects[name.section(u'.', 0, 0)];
        result.use = object.kind == PrintObject::Single ? 'S'
                     : object.kind == PrintObject::Rows ? 'L'
                                                        : 'P';
    } else {
        faults_.add(line.place,
                    QString(item ? "%1 has no number" : "there is no value %1").arg(name));
        return result;
    }

    result.sign = sign(name);
    if (result.sign.isNull() && result.item->name == u"TOTAL")
        result.sign = u'=';

    const auto printed = [&](char type, char alignment, int characters) {
        result.type = type;
        result.alignment = alignment;
        result.characters = characters;
    };
    const QString kind = sheets_.kind(*result.item);
    if (kind == u"IM")
        printed('I', 'D', amountCharacters);
    else if (kind == u"ND" || kind == u"NB")
        printed('%', 'D', 9);
    else if (kind == u"NE" && result.use == 'L') // a year
        printed('T', 'C', qMax(4, result.item->length));
    else if (kind == u"NE")
        printed('N', 'D', 11);
    else if (kind == u"BO")
        printed('T', 'C', 1);
    else if (kind == u"FE")
        printed('T', 'I', 10);
    else
        result.characters = sheets_.length(*result.item);
    if (result.characters == 1)
        result.alignment = 'C';
    return result;
}

} // namespace data
