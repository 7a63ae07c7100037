#pragma once

#include <utility>

namespace core {

// A member of a class that is read as p.strNombre() and written as p.strNombre(t), without any
// check.
template<class Type>
class Property {
public:
    Property() = default;
    Property(Type value) : value_(std::move(value)) {}

    const Type &operator()() const { return value_; }
    void operator()(Type value) { value_ = std::move(value); }

private:
    Type value_{};
};

} // namespace core
