#pragma once

#include <utility>

namespace core {

// Puts a service of the whole program in the place of the one in use, for as long as this object
// lives: a program its real boxes, a test what records them.
template<class Service>
class ServiceScope {
public:
    explicit ServiceScope(Service &service) : previous_(std::exchange(inPlace_, &service)) {}
    ~ServiceScope() { inPlace_ = previous_; }
    ServiceScope(const ServiceScope &) = delete;
    ServiceScope &operator=(const ServiceScope &) = delete;

    // The service put in place, or the usual one.
    static Service &current(Service &usual) { return inPlace_ ? *inPlace_ : usual; }

private:
    static inline Service *inPlace_ = nullptr;
    Service *previous_;
};

} // namespace core
