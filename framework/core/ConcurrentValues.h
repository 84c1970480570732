#pragma once

#include <atomic>
#include <cstdint>

namespace framework {

/// A thread-safe flag and a thread-safe counter, which start as false and 0.
using ConcurrentBool = std::atomic<bool>;
using ConcurrentLong = std::atomic<std::int64_t>;

}  // namespace framework
