#include "data/compiler/forms/values.h"

namespace data {

void FormValues::addCounter(const Line &line)
{
    const QString name = line.cell(1);
    const int number = line.cell(0).toInt();
    if (number < 1)
        faults_.add(line.place, QString("\"%1\" is no counter").arg(line.cell(0)));
    else if (!numbers_.insert(number).second)
        faults_.add(line.place, QString("counter %1 is given twice").arg(number));
    if (!counters_.emplace(name, number).second)
        faults_.add(line.place, QString("%1 has a counter already").arg(name));
    if (sheets_.item(name.section(u'.', 0, 0), name.section(u'.', 1)))
        return;
    const QStringList type = line.cell(2).simplified().split(u' ');
    Item item;
    item.name = name;
    item.type = type[0];
    item.length = type.value(1).toInt();
    item.captions = {line.cell(3), line.cell(4)};
    if (!sheets_.type(item) || item.captions.isEmpty())
        faults_.add(line.place,
                    QString("%1 is in no sheet: it needs a type and captions").arg(name));
    own_[name] = item;
}

void FormValues::addSigns(const Line &line)
{
    for (const QString &sign : line.cell(1).split(u' ', Qt::SkipEmptyParts)) {
        if (!sheets_.item(line.cell(0), sign.sliced(1)) || !QString("-=").contains(sign[0]))
            faults_.add(line.place,
                        QString("\"%1\" is no - or = and an item of %2").arg(sign, line.cell(0)));
        signs_[line.cell(0) + u'.' + sign.sliced(1)] = sign[0];
    }
}

Texts FormValues::heading(const QString &name) const
{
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

FormValue FormValues::find(const Line &line, const QString &name)
{
    static const Item nothing;
    FormValue result{&nothing, name};
    const auto own = own_.find(name);
    if (const Item *item = sheets_.item(name.section(u'.', 0, 0), name.section(u'.', 1))) {
        result.item = item;
    } else if (own != own_.end()) {
        result.item = &own->second;
    } else {
        faults_.add(line.place, QString("there is no value %1").arg(name));
        return result;
    }
    const auto counter = counters_.find(name);
    result.counter = counter == counters_.end() ? result.item->number : counter->second;
    if (!result.counter)
        faults_.add(line.place, QString("%1 has neither a box nor a counter").arg(name));

    if (const auto sign = signs_.find(name); sign != signs_.end())
        result.sign = sign->second;
    else if (result.item->name == u"TOTAL")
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
    else if (kind == u"NE")
        printed('N', 'D', 11);
    else if (kind == u"BO")
        printed('T', 'C', 1);
    else if (kind == u"FE")
        printed('T', 'I', 10);
    else if (result.item->length)
        result.characters = result.item->length;
    else if (const Type *type = sheets_.type(*result.item))
        result.characters = type->setting("LONGITUD").toInt();
    if (result.characters == 1)
        result.alignment = 'C';
    return result;
}

} // namespace data
