#pragma once

#include "platform/core/error.h"

#include <optional>
#include <type_traits>
#include <utility>

namespace core {

// Runs the steps of a routine. A step that fails shows its error under the routine's title and
// marks the routine as failed; the next step runs all the same. No exception gets out.
class Steps {
public:
    enum class Box {
        Description, // the error's description
        Numbered,    // "[number]:description" with the warning icon
        None         // silent
    };

    explicit Steps(QString title, Box box = Box::Description) : title_(std::move(title)), box_(box)
    {
    }
    static Steps silent() { return Steps({}, Box::None); }

    // True when the step ended without an error.
    template<class Step>
    bool run(Step &&step) noexcept
    {
        try {
            std::forward<Step>(step)();
            return true;
        } catch (...) {
            caught();
            return false;
        }
    }

    // A condition: one that cannot be evaluated is a failure and does not count as met.
    template<class Condition>
    bool met(Condition &&condition) noexcept
    {
        bool answer = false;
        run([&] { answer = std::forward<Condition>(condition)(); });
        return answer;
    }

    // The result of a step, or the given one when it failed.
    template<class Step>
    auto value(Step &&step, std::decay_t<std::invoke_result_t<Step>> otherwise = {}) noexcept
    {
        run([&] { otherwise = std::forward<Step>(step)(); });
        return otherwise;
    }

    void fail() noexcept { ok_ = false; }
    bool ok() const noexcept { return ok_; }

    // The last error that a step threw.
    const std::optional<Error> &error() const { return error_; }

private:
    void caught() noexcept;

    QString title_;
    Box box_;
    bool ok_ = true;
    std::optional<Error> error_;
};

} // namespace core
