#pragma once

#include "platform/core/servicescope.h"

#include <QDate>
#include <QDateTime>

namespace core {

// The only place that asks the system for the time and for chance.
class Clock {
public:
    virtual ~Clock() = default;
    virtual QDateTime now() const;
    virtual quint32 random();

    QDate today() const { return now().date(); }
};

Clock &clock();

using ClockScope = ServiceScope<Clock>;

} // namespace core
