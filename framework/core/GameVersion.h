#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>

namespace framework {

/// A version number. The parts are compared one by one, in this order.
struct VersionNumber {
    int major = 0;
    int minor = 0;
    int build = 0;
    int revision = 0;

    auto operator<=>(const VersionNumber&) const = default;

    /// Reads two to four parts, such as 1.2.1.726. Missing parts are 0. Returns nothing if the text isn't a
    /// version number.
    static std::optional<VersionNumber> Parse(std::string_view text);
    /// Returns all four parts, even if the last ones are 0.
    std::string ToString() const;
};

/// The version of this build, as set in the CMake files.
namespace GameVersion {

VersionNumber Version();
std::string VersionString();
std::string GetVersionWithoutBuildNumber();
int GetBuildNumber();
std::string GetBuildBranch();
bool IsMasterBranch();

}  // namespace GameVersion
}  // namespace framework
