#include "platform/core/clock.h"

#include <QRandomGenerator>

namespace core {

QDateTime Clock::now() const
{
    return QDateTime::currentDateTime();
}

quint32 Clock::random()
{
    return QRandomGenerator::global()->generate();
}

Clock &clock()
{
    static Clock system;
    return ClockScope::current(system);
}

} // namespace core
