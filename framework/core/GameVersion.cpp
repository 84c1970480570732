/*
 * Parses version numbers and exposes the version, build number and branch that the build sets
 * through macros. `Version` joins the version text and the build number and parses the result
 * once.
 */
#include "framework/core/GameVersion.h"

#include <charconv>

#include "framework/core/Format.h"

namespace framework {

std::optional<VersionNumber> VersionNumber::Parse(std::string_view text) {
    VersionNumber version;
    int parts = 0;
    const char* next = text.data();
    const char* const end = next + text.size();
    for (int* part : {&version.major, &version.minor, &version.build, &version.revision}) {
        const auto [stop, error] = std::from_chars(next, end, *part);
        // `from_chars` accepts a minus sign, so negative parts are refused here. An empty part, as
        // in 1..2 or 1.2., is an error as well.
        if (error != std::errc() || *part < 0) return std::nullopt;
        ++parts;
        // A single number isn't a version.
        if (stop == end) return parts > 1 ? std::optional(version) : std::nullopt;
        if (*stop != '.') return std::nullopt;
        next = stop + 1;
    }
    // Reached if a point follows the fourth part, as in 1.2.3.4.5.
    return std::nullopt;
}

std::string VersionNumber::ToString() const {
    return SafeFormat("{0}.{1}.{2}.{3}", major, minor, build, revision);
}

namespace GameVersion {

namespace {

constexpr std::string_view VERSION = PROJECT_VERSION_TEXT;
constexpr int BUILD_NUMBER = PROJECT_BUILD_NUMBER;
constexpr std::string_view GIT_BRANCH = PROJECT_BRANCH;
constexpr std::string_view MASTER_BRANCH = "master";

}  // namespace

VersionNumber Version() {
    // Version 1.2.1 with build 726 gives 1.2.1.726. If the text can't be parsed, all parts are 0.
    static const VersionNumber version =
        VersionNumber::Parse(SafeFormat("{0}.{1}", VERSION, BUILD_NUMBER)).value_or(VersionNumber());
    return version;
}

std::string VersionString() {
    return Version().ToString();
}
std::string GetVersionWithoutBuildNumber() {
    return std::string(VERSION);
}
int GetBuildNumber() {
    return BUILD_NUMBER;
}
std::string GetBuildBranch() {
    return std::string(GIT_BRANCH);
}
bool IsMasterBranch() {
    return GIT_BRANCH == MASTER_BRANCH;
}

}  // namespace GameVersion
}  // namespace framework
