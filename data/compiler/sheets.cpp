#include "data/compiler/sheets.h"

#include "general/taxreturn.h"

#include <algorithm>

namespace data {

const ListCommand *listCommand(const QString &name)
{
    static const ListCommand all[] = {{"NUEVO", {"Nuevo", "Berria"}},
                                      {"MODIFICAR", {"Modificar", "Aldatu"}},
                                      {"BORRAR", {"Borrar", "Ezabatu"}}};
    for (const ListCommand &command : all)
        if (name == QLatin1String(command.name))
            return &command;
    return nullptr;
}

static constexpr StorageKind storageKinds[] = {
    {"TX", "TX", "TiposTexto"},     {"NE", "NE", "TiposNumericos"}, {"ND", "ND", "TiposNumericos"},
    {"NB", "NB", "TiposNumericos"}, {"IM", "ND", "TiposNumericos"}, {"FE", "TX", "TiposFecha"},
    {"BO", "TX", "TiposTexto"},     {"OBJ", "", "TiposObjeto"},     {"REG", "", "TiposObjeto"},
    {"LREG", "", "TiposObjeto"}};

static constexpr DatabaseFile files[] = {
    {"return", "_NEW/NEW.MDB"},      {"work", "_NEW/JV200W03.MDB"}, {"definitions", "JV200R03.MDB"},
    {"network", "_NEW/QK03RED.mdb"}, {"accounts", "_PGC/LT03.MDB"}, {"letters", "_NEW/QKVX03.MDB"}};

std::span<const DatabaseFile> databaseFiles()
{
    return files;
}

std::span<const StorageKind> allStorageKinds()
{
    return storageKinds;
}

const StorageKind *storageKind(const QString &kind)
{
    const auto found = std::ranges::find_if(
        storageKinds, [&](const StorageKind &known) { return kind == QLatin1String(known.kind); });
    return found == std::end(storageKinds) ? nullptr : found;
}

QString formNames(Forms forms)
{
    QStringList names;
    for (const FormGroup &form : singleForms)
        if (forms & form.forms)
            names += form.model;
    return names.join(", ");
}

std::vector<int> Deduction::firstYears(int year) const
{
    if (!deferral)
        return {0};
    std::vector<int> result;
    for (; year <= general::TAX_YEAR; ++year)
        result.push_back(year);
    return result;
}

const Record *Sheets::record(const QString &name) const
{
    if (const Record *found = records.find(name))
        return found;
    const auto route = routes.find(name);
    return route == routes.end() ? nullptr : records.find(route->second);
}

const Item *Sheets::item(const QString &record, const QString &item) const
{
    const Record *found = this->record(record);
    return found ? found->items.find(item) : nullptr;
}

QString Sheets::kind(const Item &item) const
{
    if (item.kind != Item::Value)
        return item.kind == Item::List ? "LREG" : "REG";
    const Type *found = type(item);
    return found ? found->kind : QString();
}

int Sheets::length(const Item &item) const
{
    const Type *known = type(item);
    return item.length || !known ? item.length : known->setting("LONGITUD").toInt();
}

} // namespace data
