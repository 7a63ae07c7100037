#pragma once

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

// Puts another clock in its place for as long as this object lives.
class ClockScope {
public:
    explicit ClockScope(Clock &clock);
    ~ClockScope();
    ClockScope(const ClockScope &) = delete;
    ClockScope &operator=(const ClockScope &) = delete;

private:
    Clock *previous_;
};

} // namespace core
