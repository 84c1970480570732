#pragma once

#include <optional>
#include <string>
#include <vector>

namespace framework {

/// The lines typed before, for those who walk through them.
class IHistory {
public:
    virtual ~IHistory() = default;

    /// Nothing behind the newest one.
    virtual std::optional<std::string> GetCurrent() const = 0;
    virtual void MoveToNext() = 0;
    virtual void MoveToPrevious() = 0;
};

/// Where they outlive the run.
class IHistoryStorage {
public:
    virtual ~IHistoryStorage() = default;

    virtual void StoreCommand(const std::string& command) = 0;
    /// The oldest first.
    virtual std::vector<std::string> Load() = 0;
};

}  // namespace framework
