#pragma once

#include <atomic>
#include <cstdint>

namespace framework {

/// A flag and a counter that several threads share; they start as false and 0.
using ConcurrentBool = std::atomic<bool>;
using ConcurrentLong = std::atomic<std::int64_t>;

}  // namespace framework
