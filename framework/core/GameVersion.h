#pragma once

#include <compare>
#include <optional>
#include <string>
#include <string_view>

namespace framework {

/// Compared part by part, in this order.
struct VersionNumber {
    int major = 0;
    int minor = 0;
    int build = 0;
    int revision = 0;

    auto operator<=>(const VersionNumber&) const = default;

    /// From two to four parts such as 1.2.1.726; what is left out counts as 0.
    static std::optional<VersionNumber> Parse(std::string_view text);
    /// All four parts.
    std::string ToString() const;
};

/// Which build this is. The numbers come from the project file.
namespace GameVersion {

VersionNumber Version();
std::string VersionString();
std::string GetVersionWithoutBuildNumber();
int GetBuildNumber();
std::string GetBuildBranch();
bool IsMasterBranch();

}  // namespace GameVersion
}  // namespace framework
