#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/social/ISocialNetwork.h"

namespace platform {

/// Who this computer's user is elsewhere.
struct HostAccounts {
    /// From the JSON file that the environment variable TARNWICK_ACCOUNTS names; nobody without one:
    ///
    ///     {
    ///       "social": {"id": "17", "name": "Wren", "email": "", "picture": "http://...", "friends": ["18"]},
    ///       "games": "wren"
    ///     }
    static HostAccounts OfThisComputer();
    /// Throws a DataError that begins with `file`.
    static HostAccounts Parse(std::string_view json, std::string_view file);

    std::optional<SocialProfile> social;
    /// Empty for nobody.
    std::string games;
};

/// What becomes of an attempt to sign in. Each covers the game for a moment and sends it to sleep, as phones
/// do; the answer comes before it wakes.
enum class HostSignIn { Works, Cancelled, Fails, NeverAnswers };

}  // namespace platform
