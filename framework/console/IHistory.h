#pragma once

#include <optional>
#include <string>
#include <vector>

namespace framework {

/// The previously typed lines, with a current position that the arrow keys move.
class IHistory {
public:
    virtual ~IHistory() = default;

    /// Returns nothing if the current position is after the newest line.
    virtual std::optional<std::string> GetCurrent() const = 0;
    virtual void MoveToNext() = 0;
    virtual void MoveToPrevious() = 0;
};

/// Keeps the typed lines for later runs.
class IHistoryStorage {
public:
    virtual ~IHistoryStorage() = default;

    virtual void StoreCommand(const std::string& command) = 0;
    /// Returns the oldest line first.
    virtual std::vector<std::string> Load() = 0;
};

}  // namespace framework
