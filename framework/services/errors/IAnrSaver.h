#pragma once

#include <optional>
#include <string>

namespace framework {

/// Keeps a record of a main thread that hangs.
class IAnrSaver {
public:
    virtual ~IAnrSaver() = default;

    /// Returns when the record is written, with its path; nothing when this run has one already.
    virtual std::optional<std::string> SaveAnr(const std::string& dir) = 0;
};

}  // namespace framework
