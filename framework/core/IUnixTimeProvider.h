#pragma once

#include <cstdint>

namespace framework {

/// Provides the current date and time, on any thread.
class IUnixTimeProvider {
public:
    virtual ~IUnixTimeProvider() = default;

    /// Returns whole seconds since 1 January 1970, UTC.
    virtual std::int64_t GetUnixTimeSeconds() const = 0;
};

}  // namespace framework
