#pragma once

#include <functional>
#include <utility>

#include "engine/core/Routine.h"

namespace framework {

/// A routine that waits, for instance for `engine::Seconds(1)`, and then calls.
template <class Condition>
engine::Routine CallAfter(Condition wait, std::function<void()> action) {
    co_await std::move(wait);
    action();
}

/// Calls after each wait, for as long as the routine runs.
template <class Condition>
engine::Routine CallAfterEach(Condition wait, std::function<void()> action) {
    while (true) {
        co_await Condition(wait);
        action();
    }
}

}  // namespace framework
