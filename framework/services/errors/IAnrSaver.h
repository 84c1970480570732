#pragma once

#include <optional>
#include <string>

namespace framework {

/// Records that the main thread hangs (ANR, "application not responding").
class IAnrSaver {
public:
    virtual ~IAnrSaver() = default;

    /// Writes the record before it returns, and returns its path. Nothing if this run has already written
    /// one.
    virtual std::optional<std::string> SaveAnr(const std::string& dir) = 0;
};

}  // namespace framework
