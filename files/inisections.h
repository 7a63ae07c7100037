#pragma once

#include "files/texts.h"
#include "platform/core/collection.h"
#include "platform/core/inifile.h"
#include "platform/core/steps.h"

// Items of an INI file that have a section each: Formato01, Formato02...
namespace files {

inline QString numberedSection(const QString &name, int number)
{
    return name + QString::number(number).rightJustified(2, u'0');
}

template<class Item>
void numberItems(core::Collection<Item> &items)
{
    for (int i = 1; i <= items.count(); ++i)
        items[i].lngNumero = i;
}

// Loads as many items as the count says. One that cannot be loaded is left out, a section that is
// missing ends the loading; both fail the steps.
template<class Item>
void loadItems(core::Steps &steps, const core::IniContent &ini, const QString &count,
               const QString &name, core::Collection<Item> &items)
{
    items.clear();
    steps.run([&] {
        const auto number = wholeNumber(count);
        if (!number)
            throw core::Error(core::Error::TypeMismatch);
        for (int i = 1; i <= *number; ++i) {
            const QString section = numberedSection(name, i);
            if (!ini.hasSection(section))
                throw core::Error(core::Error::InvalidCall, "Falta la sección '" + section + "'.");
            Item item;
            item.lngNumero = i;
            if (item.booCargar(ini, section))
                steps.run([&] { items.add(item, item.strNombre); });
            else
                steps.fail();
        }
    });
}

template<class Item>
void saveItems(core::IniContent &ini, const QString &name, const core::Collection<Item> &items)
{
    for (int i = 1; i <= items.count(); ++i)
        items[i].Guardar(ini, numberedSection(name, i));
}

} // namespace files
