#pragma once

#include <cstdint>

namespace framework {

/// The calendar's time, on any thread.
class IUnixTimeProvider {
public:
    virtual ~IUnixTimeProvider() = default;

    /// Whole seconds since the beginning of 1970, UTC.
    virtual std::int64_t GetUnixTimeSeconds() const = 0;
};

}  // namespace framework
