#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/social/ISocialNetwork.h"

namespace platform {

/// The accounts of this computer's user with the social network and the games sign-in.
struct HostAccounts {
    /// Reads the accounts from the JSON file that the environment variable TARNWICK_ACCOUNTS names. Without a
    /// readable file, the user has no accounts. An example of the file:
    ///
    ///     {
    ///       "social": {"id": "17", "name": "Wren", "email": "", "picture": "http://...", "friends": ["18"]},
    ///       "games": "wren"
    ///     }
    static HostAccounts OfThisComputer();
    /// Throws a DataError if the JSON is invalid; its message begins with `file`.
    static HostAccounts Parse(std::string_view json, std::string_view file);

    std::optional<SocialProfile> social;
    /// The user's id with the games sign-in. Empty if there is no account.
    std::string games;
};

/// The result of an attempt to sign in. As on phones, each attempt covers the game for a moment and pauses
/// it, and the result arrives before the game resumes.
enum class SignInOutcome { Works, Cancelled, Fails, NeverAnswers };

}  // namespace platform
