#include "files/values.h"

#include "platform/core/numbers.h"

namespace files {

Values &Values::addInner(const QString &key)
{
    const auto added = std::make_shared<Values>();
    add(added, key);
    return *added;
}

QString Values::recordText(const core::Value &value)
{
    if (value.isCurrency())
        return core::plainText(value.toCurrency());
    if (value.isDouble())
        return core::plainText(value.toDouble());
    return value.toText();
}

Values &Values::asCollection(const core::Value &value)
{
    const auto collection = value.toObject<Values>();
    if (!collection)
        throw core::Error(core::Error::TypeMismatch);
    return *collection; // kept alive by the value
}

} // namespace files
