#pragma once

#include <functional>
#include <utility>

#include "engine/core/Routine.h"

namespace framework {

/// A routine that waits, for example for `engine::Seconds(1)`, and then calls `action`.
template <class Condition>
engine::Routine CallAfter(Condition wait, std::function<void()> action) {
    co_await std::move(wait);
    action();
}

/// A routine that calls `action` after each wait, until the routine is stopped or `action` throws.
template <class Condition>
engine::Routine CallAfterEach(Condition wait, std::function<void()> action) {
    while (true) {
        co_await Condition(wait);
        action();
    }
}

}  // namespace framework
