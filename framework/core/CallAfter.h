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

}  // namespace framework
