#pragma once

#include "platform/core/collection.h"
#include "platform/core/value.h"

namespace files {

// What callers and the record processor exchange: values in order, with or without a key. An
// element may be another such collection, which copies share with the original.
//
//   Values datos;
//   datos.add("612", "K_1");
//   datos.addInner("DETALLE").addInner().add(12, "CODIGO");
//   datos.inner("DETALLE").inner(1).text("CODIGO");
class Values : public core::Object, public core::Collection<core::Value> {
public:
    // An element as a record holds it: numbers with a point before the decimals.
    template<class Position>
    QString text(const Position &position) const
    {
        return recordText((*this)[position]);
    }

    // The collection at a position or key; any other kind of element is error 13.
    template<class Position>
    Values &inner(const Position &position) const
    {
        return asCollection((*this)[position]);
    }

    // Adds an empty collection.
    Values &addInner(const QString &key = {});

    static QString recordText(const core::Value &value);
    static Values &asCollection(const core::Value &value);
};

} // namespace files
