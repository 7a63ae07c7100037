#include "models/frame/page.h"

#include <algorithm>

namespace models {

Item Rule::noteField(const std::vector<QString> &own) const
{
    const Item first = left.first();
    Item result = field.isNull() ? first : Item(field);
    if (result.record.isEmpty())
        result.record =
            std::find(own.begin(), own.end(), record) != own.end() ? record : first.record;
    return result;
}

} // namespace models
