#include "platform/core/clock.h"

#include <QRandomGenerator>

namespace core {
namespace {

Clock *current = nullptr;

} // namespace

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
    return current ? *current : system;
}

ClockScope::ClockScope(Clock &clock) : previous_(current)
{
    current = &clock;
}

ClockScope::~ClockScope()
{
    current = previous_;
}

} // namespace core
